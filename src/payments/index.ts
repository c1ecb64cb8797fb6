export { PendingPaymentRequestBanner } from './PendingPaymentRequestBanner';
