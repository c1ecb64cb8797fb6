/*
 * Accepts the same call and does nothing, so callers need no platform check.
 */
import type { ChooseSystemMode } from './types';

export const chooseSystemMode: ChooseSystemMode = () => {};
