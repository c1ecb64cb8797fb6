import { registerLogoutHook } from '@/session';
import { createStore } from '@/store/createStore';

/**
 * How far the erasing of an account from this device has come. Its page is mounted anew on the way and
 * then says farewell to somebody who is signed out: the start of the app leaves it alone meanwhile.
 */
export const accountErasure = createStore<'none' | 'running' | 'failed' | 'done'>('none');

export const isErasurePageShown = () => ['running', 'done'].includes(accountErasure.getSnapshot());

registerLogoutHook(() => {
  if (accountErasure.getSnapshot() !== 'running') accountErasure.set('none'); // somebody signs in
});
