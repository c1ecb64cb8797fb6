/*
 * Fills this route with comingScreen, under the key 'login.title'.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('login.title');
