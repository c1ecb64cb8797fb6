import { comingScreen } from '@/start/ComingScreen';

export default comingScreen('walletAccounts.distribute');
