/*
 * Fills this route with comingScreen, given the 'directTransferRecovery.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('directTransferRecovery.title');
