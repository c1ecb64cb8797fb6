/*
 * Fills this route with comingScreen, under the key 'discount.submitBtn'.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('discount.submitBtn');
