import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('groups.title');
