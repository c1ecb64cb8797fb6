import { authStore } from './authStore';

/**
 * To be called once somebody's e-mail or password has changed: every start of the app would try the old
 * one, and the sign-in offer it. The change counts even when this fails.
 */
export async function forgetRememberedLogin(email = ''): Promise<void> {
  try {
    if (await authStore.getRememberedLoginForEmail(email)) await authStore.clearRememberedLogin();
  } catch (error) {
    console.warn('[session.forgetRememberedLogin] failed:', error);
  }
}
