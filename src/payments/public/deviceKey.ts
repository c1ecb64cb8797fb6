import { paymentKey } from '@/platform/paymentKey';
import { random } from '@/platform/random';
import { secureStore } from '@/platform/secureStore';
import * as server from '@/services/api/payments';

import { createDeviceKey } from '../deviceKey/createDeviceKey';

export const deviceKey = createDeviceKey({ secureStore, paymentKey, random, server });
