/*
 * Fills this route with comingScreen, given the 'discard.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('discard.title');
