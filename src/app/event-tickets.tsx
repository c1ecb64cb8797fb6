import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('eventTickets.title');
