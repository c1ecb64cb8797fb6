/*
 * Fills this route with comingScreen, given the 'accountAction.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('accountAction.title');
