/*
 * Fills this route with comingScreen, given the 'paymentScanConfirm.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('paymentScanConfirm.title');
