import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('cards.title');
