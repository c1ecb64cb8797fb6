/*
 * Fills the contacts route with comingScreen, under a key of the chatx texts.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('chatx.personalListTitle');
