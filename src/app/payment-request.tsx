import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('paymentRequest.title');
