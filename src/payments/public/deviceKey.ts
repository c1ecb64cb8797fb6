/*
 * Joins the device key logic to the platform's stores and the server calls; where both services
 * export the same name, the one from paymentSessions wins.
 */
import { paymentKey } from '@/platform/paymentKey';
import { random } from '@/platform/random';
import { secureStore } from '@/platform/secureStore';
import * as paymentSecurity from '@/services/api/paymentSecurity';
import * as paymentSessions from '@/services/api/paymentSessions';

import { createDeviceKey } from '../deviceKey/createDeviceKey';

export const deviceKey = createDeviceKey({
  secureStore,
  paymentKey,
  random,
  server: { ...paymentSecurity, ...paymentSessions },
});
