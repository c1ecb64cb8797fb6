/*
 * Runs recovery and link redirection against a real public claim store on storage in memory; the
 * phone's own functions are stubs. The tests look at what ends up in the store and how often the
 * phone was asked.
 */
import { createClaimLinks } from '@/environment/createClaimLinks';

import { createClaimRecovery } from './createClaimRecovery';
import { createPublicClaimStore } from './createPublicClaimStore';
import { createRedirectSystemPath } from './createRedirectSystemPath';
import { createTestStorage } from './storage.testing';

const id = 'aaaaaaaa-0000-4000-8000-000000000001';
/**
 * The test storage starts at production, so links of `api.example` belong here and those of
 * `staging.example` are foreign.
 */
const links = createClaimLinks({ production: 'api.example', staging: 'staging.example' });
const target = { campaignId: id, environment: 'production' };

function setUp() {
  const storage = createTestStorage();
  const claims = createPublicClaimStore(storage);
  const device = {
    readInstallReferrer: jest.fn(async (): Promise<string | null> => null),
    pasteboardHasProbableWebURL: jest.fn(async () => false),
    readClipboard: jest.fn(async () => ` https://api.example/c/${id}\n`),
    // There is no companion module on this device, so `recoverAppClipClaim` would find nothing.
    iosAppClipClaimModule: () => null,
  };
  // The parsers come from the links, the remember functions from the store and the reading
  // functions from the stubs, which together fill the dependencies.
  const recovery = createClaimRecovery({ ...storage, ...links, ...claims, ...device });
  return { ...storage, ...claims, ...device, ...recovery };
}

test('a claim that came with the installation is saved once, to be claimed without a tap', async () => {
  const { recoverInstallClaim, readInstallReferrer, ...store } = setUp();
  // The link is percent-encoded because it is itself a value inside the referrer's query.
  const referrerFor = (host: string) =>
    `utm_source=x&tavrin_claim=${encodeURIComponent(`https://${host}/c/${id}`)}`;

  // Neither a rejected read nor a claim of the foreign server may leave anything behind. An empty
  // store means that the flag is unset too, so a later attempt is still possible.
  readInstallReferrer.mockRejectedValueOnce(new Error('no store'));
  await recoverInstallClaim();
  readInstallReferrer.mockResolvedValueOnce(referrerFor('staging.example'));
  await recoverInstallClaim();
  expect(store.items.size).toBe(0);

  readInstallReferrer.mockResolvedValue(referrerFor('api.example'));
  // Two calls overlap on purpose. The count of three is one rejection, one foreign referrer and
  // one good read; the last call stops at the flag.
  void recoverInstallClaim();
  await recoverInstallClaim();
  expect(readInstallReferrer).toHaveBeenCalledTimes(3);
  expect(await store.clearPendingPublicClaim({ ...target, environment: 'production' })).toEqual({
    autoClaim: true,
  });
});

test('the clipboard is looked at once, and read only when it seems to hold a link', async () => {
  const { recoverClipboardClaim, pasteboardHasProbableWebURL, readClipboard } = setUp();
  await recoverClipboardClaim();
  await recoverClipboardClaim();
  expect(pasteboardHasProbableWebURL).toHaveBeenCalledTimes(1);
  expect(readClipboard).not.toHaveBeenCalled();

  // The clipboard text has a space before and a newline after the link, so this also needs the
  // trimming.
  const other = setUp();
  other.pasteboardHasProbableWebURL.mockResolvedValue(true);
  await other.recoverClipboardClaim();
  expect(await other.takePendingPublicClaim()).toEqual(target);
});

describe('a link that opens the app', () => {
  const setUpLinks = () => {
    const store = setUp();
    const redirectSystemPath = createRedirectSystemPath({ ...links, ...store });
    return { ...store, open: (path: string) => redirectSystemPath({ path }) };
  };

  test('leads to the claim, which is saved for after the sign-in', async () => {
    const { open, takePendingPublicClaim, items } = setUpLinks();
    expect(open(`https://api.example/g/${id}`)).toBe(`/g/${id}?environment=production`);
    // `open` doesn't wait for its save. Taking goes through the same queue, so once it has
    // answered, a save started earlier would be visible.
    await takePendingPublicClaim();
    expect(items.size).toBe(0);

    const route = `/public-claim?campaignId=${id}&environment=production`;
    expect(open(`https://api.example/c/${id}`)).toBe(route);
    // The parameters come in the other order here, yet the route is the same.
    expect(open(`pexor://public-claim?environment=production&campaignId=${id}`)).toBe(route);
    expect(await takePendingPublicClaim()).toEqual(target);
    // A link that was opened by hand is saved without the flag, unlike one from the installation
    // or the clipboard.
    expect([...items.values()].join()).not.toContain('autoClaim');
  });

  // The third case names the claim page but lacks the environment, so it isn't taken for a claim
  // and passes unchanged.
  test.each([
    'pexor://ledger?post=1',
    'pexor://social-login?state=a&socialTicket=b',
    `pexor://public-claim?campaignId=${id}`,
    '/chatx?roomId=1',
    'anything',
  ])('%s goes on as it came', (link) => {
    expect(setUpLinks().open(link)).toBe(link);
  });
});
