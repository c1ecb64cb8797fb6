/*
 * Fills the route g/<merchantId> with comingScreen; the id isn't read here.
 */
import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('welcomeGift.title');
