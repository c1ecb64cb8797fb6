export { TabsLayout as default } from '@/start/TabsLayout';
