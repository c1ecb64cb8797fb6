/*
 * Fills this route with comingScreen, given the 'chatSettings.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('chatSettings.title');
