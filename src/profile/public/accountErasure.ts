import { registerLogoutHook } from '@/session';
import { createStore } from '@/store/createStore';

/**
 * How far the erasing of an account from this device has come. Its page is mounted anew on the way and
 * then says farewell to somebody who is signed out: the start of the app leaves it alone meanwhile.
 */
export const accountErasure = createStore<'none' | 'running' | 'done'>('none');

export const isErasurePageShown = () => accountErasure.getSnapshot() !== 'none';

registerLogoutHook(() => {
  if (accountErasure.getSnapshot() === 'done') accountErasure.set('none'); // somebody signs in
});
