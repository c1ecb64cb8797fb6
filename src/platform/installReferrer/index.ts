/*
 * Asks a native module for the referrer; a missing module or empty text gives null.
 */
import { requireOptionalNativeModule } from 'expo';

import type { ReadInstallReferrer } from './types';

const service = requireOptionalNativeModule<{ read: ReadInstallReferrer }>('TavrinInstallReferrer');

export const readInstallReferrer: ReadInstallReferrer = async () => (await service?.read()) || null;
