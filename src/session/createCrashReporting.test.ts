/*
 * Runs createCrashReporting against a fake service that puts user ids, attributes and errors into
 * one list, `sent`, in the order in which they arrive. The tests read that list to see whom the
 * reports name, what remains after a change of person and how failed loads are survived.
 */
import { createCrashReporting } from './createCrashReporting';

function setUp({ fails = 0 } = {}) {
  const sent: unknown[] = [];
  const load = jest.fn(async () => {
    // The mock counts a call before it runs this, so the first `fails` loads throw: with 2, calls
    // 1 and 2 fail and call 3 succeeds.
    if (load.mock.calls.length <= fails) throw new Error('missing');
    return {
      enableCollection: async () => {},
      setUserId: async (id: string) => void sent.push(id),
      setAttributes: async (attributes: object) => void sent.push(attributes),
      log: () => {},
      recordError: (error: Error, label: string) => void sent.push(`${label}: ${error.message}`),
    };
  });
  const app = { bundle: 'b', version: '1', buildVersion: 'unknown' };
  const reporting = createCrashReporting({ crashReports: { load }, isPreviewClient: false, app });
  return { ...reporting, sent, load };
}

const staff = {
  loginType: 'staff-email',
  email: 'e',
  merchantId: 'm',
  staffId: 's',
  staffRole: 'MASTER',
} as const;

test.each([
  [{ loginType: 'consumer', did: '0xa' } as const, ['consumer:0xa'], { login_type: 'consumer' }],
  [staff, ['merchant-staff:s'], { app_role: 'merchant_staff', merchant_id: 'm' }],
  [null, [], { app_role: 'consumer', login_type: 'anonymous' }],
])('reports name %j', async (identity, userIds, attributes) => {
  const { setupCrashReporting, sent } = setUp();
  await setupCrashReporting(identity);
  expect(sent).toEqual([...userIds, expect.objectContaining(attributes)]);
});

test('a customer is reported without the shop that the same person worked for before', async () => {
  const { setupCrashReporting, sent } = setUp();
  await setupCrashReporting({ ...staff, subWalletId: 'w' });
  await setupCrashReporting({ loginType: 'consumer', did: '0xa' });
  // Merges both reports as a service that keeps old values would: without the empty strings,
  // merchant_id would still be 'm'.
  const kept = Object.assign({}, ...sent.filter((report) => typeof report === 'object'));
  expect(kept).toMatchObject({ merchant_id: '', staff_id: '', staff_role: '', sub_wallet_id: '' });
});

test('a service that is missing warns once and is tried again', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const { recordCrashError, sent } = setUp({ fails: 2 });
  for (let n = 0; n < 3; n += 1) await recordCrashError('text', 'Label');
  expect(warn).toHaveBeenCalledTimes(1);
  // The first two errors are lost with their loads; only the third arrives.
  expect(sent).toEqual(['Label: text']);
});
