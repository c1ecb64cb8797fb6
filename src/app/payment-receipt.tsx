/*
 * Fills this route with comingScreen, under the key 'receipt.pendingTitle'.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('receipt.pendingTitle');
