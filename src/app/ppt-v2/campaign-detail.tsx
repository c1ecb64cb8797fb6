/*
 * Fills this route with comingScreen, given the 'campaignDetail.detail' key.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('campaignDetail.detail');
