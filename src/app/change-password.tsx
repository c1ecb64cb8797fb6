/*
 * Fills this route with comingScreen, under a key from the profile texts.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('profile.changePasswordTitle');
