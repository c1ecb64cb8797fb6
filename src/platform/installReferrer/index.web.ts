/*
 * Reads the simulated device at each call, so later changes count.
 */
import { browserDevice } from '../browserDevice';
import type { ReadInstallReferrer } from './types';

export const readInstallReferrer: ReadInstallReferrer = async () =>
  browserDevice.installReferrer ?? null;
