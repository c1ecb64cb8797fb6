/*
 * Imports PaymentRequestApprovalScreen in a loader, apart from this route module.
 */
import { lazyScreen } from '@/ui/lazyScreen';

export default lazyScreen(
  async () =>
    (await import('@/payments/approval/PaymentRequestApprovalScreen')).PaymentRequestApprovalScreen,
);
