import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('dropbox.title');
