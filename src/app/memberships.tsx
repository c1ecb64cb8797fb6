import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('membershipOps.title');
