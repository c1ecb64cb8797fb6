/*
 * Looks for a claim target in the install referrer, the clipboard and the companion module, and
 * passes what parses to the remember functions it is given. The referrer and the clipboard each
 * leave a flag in the plain store that ends later looks. The hand-over has no flag here, so its id
 * and time travel along and the receiver decides whether it is new.
 */
import type { PublicClaimTarget } from '@/environment/createClaimLinks';
import type { AppClipClaimModule } from '@/platform/otherPhones';
import type { PlainStore } from '@/platform/plainStore/types';
import { createQueue } from '@/store/createQueue';

type Dependencies = {
  plainStore: PlainStore;
  parseInstallClaim(referrer: string): PublicClaimTarget | null;
  parsePublicClaimLink(text: string): PublicClaimTarget | null;
  rememberPublicClaim(target: PublicClaimTarget, autoClaim: boolean): Promise<boolean>;
  rememberAppClipPublicClaim(target: PublicClaimTarget, id: string, savedAt: number): Promise<void>;
  readInstallReferrer(): Promise<string | null>;
  pasteboardHasProbableWebURL(): Promise<boolean>;
  readClipboard(): Promise<string>;
  iosAppClipClaimModule(): AppClipClaimModule | null;
};

const INSTALL_KEY = 'tavrin.installClaimConsumed.v1';
const CLIPBOARD_KEY = 'tavrin.clipboardClaimChecked.v1';

/**
 * Finds claims that nobody opened in the app: they came with its installation, lie in the clipboard or
 * were handed over. What can't be read holds no claim, so nothing here ever fails.
 */
export function createClaimRecovery(dependencies: Dependencies) {
  const { plainStore } = dependencies;
  // Two calls in flight would both find the flag unset and read the referrer twice. Queued, the
  // second one starts after the first has written it.
  const enqueueInstall = createQueue();

  async function readInstallation() {
    if (await plainStore.getItem(INSTALL_KEY)) return;
    const referrer = await dependencies.readInstallReferrer();
    const target = referrer && dependencies.parseInstallClaim(referrer);
    // The flag follows a successful save. A failed read, a referrer without a claim or a target
    // refused with false leaves it unset, so the next call tries again.
    if (target && (await dependencies.rememberPublicClaim(target, true))) {
      await plainStore.setItem(INSTALL_KEY, '1');
    }
  }

  async function readClipboardOnce() {
    if (await plainStore.getItem(CLIPBOARD_KEY)) return;
    await plainStore.setItem(CLIPBOARD_KEY, '1'); // first: people are warned of every look, so there is one
    if (!(await dependencies.pasteboardHasProbableWebURL())) return;
    const target = dependencies.parsePublicClaimLink((await dependencies.readClipboard()).trim());
    if (target) await dependencies.rememberPublicClaim(target, true);
  }

  async function readHandOver() {
    // Without the module this gives undefined, which ends below like a hand-over whose link
    // doesn't parse.
    const handOver = await dependencies.iosAppClipClaimModule()?.read();
    const target = handOver && dependencies.parsePublicClaimLink(handOver.link);
    if (!target) return;
    const { id, savedAt } = handOver;
    await dependencies.rememberAppClipPublicClaim(target, id, Number(savedAt));
  }

  const quietly = (work: Promise<unknown>): Promise<void> => work.then(() => {}).catch(() => {});

  return {
    recoverInstallClaim: () => quietly(enqueueInstall(readInstallation)),
    recoverClipboardClaim: () => quietly(readClipboardOnce()),
    recoverAppClipClaim: () => quietly(readHandOver()),
    // The async wrapper turns an error thrown straight from the module into a rejection, which
    // `quietly` can swallow.
    discardAppClipHandoff: (id: string) =>
      quietly((async () => dependencies.iosAppClipClaimModule()?.clear?.(id))()),
  };
}
