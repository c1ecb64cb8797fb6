/*
 * Completes a web login or account action and returns its fields together with the JSON text of
 * its QR code.
 */
import type { World } from '../world/createWorld';
import { newSecret } from '../world/ids';
import type { AccountAction, WebLogin } from '../world/records';

const LIFETIME_MS = 5 * 60_000;

/** Plays the merchants' web console: completes what it would fill in, and shows its code. */
export function approvalWithCode(world: World, type: string, approval: WebLogin | AccountAction) {
  const usual = {
    scanSecret: newSecret(),
    status: 'WAITING',
    ipHint: '203.0.113.7',
    expiresAt: world.clock.isoIn(LIFETIME_MS),
    ...(type === 'tavrin_web_login'
      ? { origin: 'https://shops.tavrin.example', deviceName: 'Office computer' }
      : { merchantName: 'Corner Cafe', summary: {} }),
  };
  // Changes the record itself. Fields it already has win over the usual ones, so asking again
  // keeps the same secret and expiry.
  Object.assign(approval, { ...usual, ...approval });
  const { id: sessionId, scanSecret } = approval;
  const own = { type, version: 1, sessionId, scanSecret };
  return {
    ...approval,
    qrText: JSON.stringify({ ...own, protocol: 'tavrin', protocolVersion: 1 }),
  };
}
