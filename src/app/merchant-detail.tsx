/*
 * Fills this route with comingScreen, under the 'home.merchants' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('home.merchants');
