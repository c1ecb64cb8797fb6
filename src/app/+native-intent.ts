export { redirectSystemPath } from '@/merchants/public/pendingClaims';
