/*
 * Fills this route with comingScreen, under the key 'walletTransfer.unresolvedTitle'.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('walletTransfer.unresolvedTitle');
