/*
 * Maps the state and callbacks of a payment authorization onto PinInputModal and adds nothing of
 * its own but the test ID, so the authorization decides when the window opens, asks again or
 * closes.
 */
import { PinInputModal } from './PinInputModal';
import type { DirectPaymentAuthorization } from './useDirectPaymentAuthorization';

type Props = { authorization: DirectPaymentAuthorization };

/** The PIN entry of a screen that pays. */
export const AuthorizationPinModal = ({ authorization }: Props) => (
  <PinInputModal
    testID="payment-pin-hidden-input"
    visible={authorization.pinVisible}
    attempt={authorization.pinAttempt}
    errorMessage={authorization.pinError}
    isBusy={authorization.isCheckingPin}
    onSubmit={authorization.onPinSubmit}
    onCancel={authorization.onPinCancel}
  />
);
