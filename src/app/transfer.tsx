/*
 * Fills this route with comingScreen, under the key 'send.confirmTitleTransfer'.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('send.confirmTitleTransfer');
