/*
 * Creates the shared accountWrites with the session's own registerLogoutHook.
 */
import { registerLogoutHook } from './authStore';
import { createAccountWrites } from './createAccountWrites';

export const accountWrites = createAccountWrites(registerLogoutHook);
