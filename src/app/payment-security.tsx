/*
 * Fills this route with comingScreen, given the 'paymentSecurity.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('paymentSecurity.title');
