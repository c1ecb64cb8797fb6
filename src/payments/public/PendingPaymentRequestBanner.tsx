/** Merchants' requests for a payment can't be answered in the app yet, so none is announced. */
export const PendingPaymentRequestBanner = () => null;
