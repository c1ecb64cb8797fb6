/*
 * Fills this route with comingScreen, given the 'walletNotices.title' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('walletNotices.title');
