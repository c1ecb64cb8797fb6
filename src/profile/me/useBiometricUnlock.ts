import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { authStore } from '@/session';
import {
  authenticate,
  biometricIdentityKey,
  isBiometricAvailable,
  isBiometricEnabled,
  setBiometricEnabled,
} from '@/session/biometricUnlock';

async function loadUnlock() {
  const key = biometricIdentityKey(await authStore.getSessionIdentity());
  const isAvailable = await isBiometricAvailable();
  const isOn = isAvailable && key !== undefined && (await isBiometricEnabled(key));
  return { key, isAvailable, isOn };
}

/** Whether this device asks for a finger or a face before it opens the app for this person. */
export function useBiometricUnlock(promptText: string) {
  const loaded = useLoaded(loadUnlock, [], { onFocus: true });
  const change = useAction();
  const { key, isAvailable, isOn } =
    loaded.phase === 'ready' ? loaded.data : { isAvailable: false, isOn: false };

  return {
    isAvailable,
    isOn,
    /** Turning it on needs a passed prompt, turning it off none. */
    toggle(isWantedOn: boolean) {
      if (!isAvailable || key === undefined) return;
      void change.run(
        async ({ isWanted }) => {
          if (isWantedOn && !(await authenticate(promptText))) return false;
          if (!(await isWanted())) return false;
          await setBiometricEnabled(key, isWantedOn);
          return true;
        },
        (isChanged) => isChanged && loaded.update((unlock) => ({ ...unlock, isOn: isWantedOn })),
      );
    },
  };
}
