/*
 * Fills this route with comingScreen, given the 'receive.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('receive.title');
