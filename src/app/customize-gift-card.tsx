/*
 * Fills this route with comingScreen, given the 'giftCard.customizeTitle' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('giftCard.customizeTitle');
