import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { getPaymentSecurityStatus } from '@/services/api/paymentSecurity';
import { type AccountOwner, authStore } from '@/session';
import { isAppLocked, setAppLock } from '@/session/appLock';
import { authenticate, isBiometricAvailable } from '@/session/biometricUnlock';

async function loadUnlock() {
  const account = await authStore.getAuthUser();
  const isAvailable = await isBiometricAvailable();
  const isOn = isAvailable && account !== null && (await isAppLocked(account));
  return { account, isAvailable, isOn };
}

/** A refusal means no; silence says nothing, and the page asks again. */
const loadStrongAuth = (owner: AccountOwner) =>
  accepted(getPaymentSecurityStatus(owner)).then(
    (status) => status?.strongAuthReady === true,
    (error) => {
      if (isOutcomeUnknown(error)) throw error;
      return false;
    },
  );

/**
 * Whether this device asks for a finger or a face before it opens the app for this person, and whether
 * strong payments can be proved.
 */
export function useProfileSecurity(promptText: string) {
  const strongAuth = useLoaded(loadStrongAuth, [], { onFocus: true });
  const unlock = useLoaded(loadUnlock, [], { onFocus: true });
  const change = useAction();
  const { account, isAvailable, isOn } =
    unlock.phase === 'ready' ? unlock.data : { account: null, isAvailable: false, isOn: false };

  return {
    /** Unknown until somebody has answered. */
    strongAuthReady: strongAuth.phase === 'ready' ? strongAuth.data : undefined,
    biometricAvailable: isAvailable,
    biometricOn: isOn,

    /** Turning it on needs a passed prompt, turning it off none. */
    handleBiometricToggle(enable: boolean) {
      if (!isAvailable || !account) return;
      void change.run(
        async ({ isWanted }) => {
          if (enable && !(await authenticate(promptText))) return false;
          if (!(await isWanted())) return false;
          await setAppLock(account, enable);
          return true;
        },
        (isChanged) => isChanged && unlock.update((shown) => ({ ...shown, isOn: enable })),
      );
    },
  };
}
