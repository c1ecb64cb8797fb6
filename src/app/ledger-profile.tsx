/*
 * Fills this route with comingScreen, given the 'ledger.profileTitle' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('ledger.profileTitle');
