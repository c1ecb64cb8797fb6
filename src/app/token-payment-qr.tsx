/*
 * Fills this route with comingScreen, under the key 'card.qrPaymentTitle'.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('card.qrPaymentTitle');
