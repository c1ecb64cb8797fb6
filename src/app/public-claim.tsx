/*
 * Fills this route with comingScreen, given the 'publicClaim.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('publicClaim.title');
