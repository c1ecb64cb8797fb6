/*
 * Fills this route with comingScreen, under the key 'paymentQr.paymentSuccessTitle'.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('paymentQr.paymentSuccessTitle');
