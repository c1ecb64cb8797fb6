export { redirectSystemPath } from '@/merchants';
