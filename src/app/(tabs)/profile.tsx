/*
 * Builds the profile tab with comingTab from the 'tabs.me' key.
 */
import { comingTab } from '@/start/ComingScreen';

export default comingTab('tabs.me');
