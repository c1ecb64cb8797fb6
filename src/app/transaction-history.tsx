/*
 * Fills this route with comingScreen, given the 'txHistory.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('txHistory.title');
