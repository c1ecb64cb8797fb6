/*
 * Fills this route with comingScreen, under the key 'messages.remindersTitle'.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('messages.remindersTitle');
