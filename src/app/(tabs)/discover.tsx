import { ComingTab } from '@/start/ComingTab';

export default function Tab() {
  return <ComingTab title="tabs.discover" />;
}
