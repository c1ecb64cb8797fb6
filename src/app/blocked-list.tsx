/*
 * Fills this route with comingScreen, given the 'blockedList.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('blockedList.title');
