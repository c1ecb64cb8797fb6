import type { PublicClaimTarget, WelcomeGiftTarget } from '@/environment/claimLinks';

type HandOverClaim = PublicClaimTarget & { id: string };

type ClaimResumeDependencies = {
  takePendingPublicClaim(): Promise<PublicClaimTarget | null>;
  clearPendingPublicClaim(target: PublicClaimTarget): Promise<unknown>;
  publicClaimRoute(target: PublicClaimTarget): string;
  takeWelcomeGift(): Promise<WelcomeGiftTarget | null>;
  welcomeGiftRoute(target: WelcomeGiftTarget): string;
  recoverAppClipClaim(): Promise<void>;
  takePendingAppClipClaim(userId: string): Promise<HandOverClaim | null>;
  recoverInstallClaim(): Promise<void>;
  getUserId(): Promise<string | undefined>;
  /** Another number after each sign-in. */
  getSignIn(): number;
  openRoute(route: string): void;
};

/** Opens what somebody wanted to claim before they could: before signing in, or before installing. */
export function createClaimResume(dependencies: ClaimResumeDependencies) {
  const { openRoute, publicClaimRoute } = dependencies;
  const openedCampaigns = new Set<string>();
  let signIn: number | undefined;
  let lastHandOverId: string | undefined;

  /** What was opened before the last sign-in may be wanted again, also by somebody else. */
  function forgetFormerSignIn() {
    const current = dependencies.getSignIn();
    if (current !== signIn) openedCampaigns.clear();
    signIn = current;
  }

  /** True when it opened a claim. Every step ends early once the user has moved on. */
  async function openPublicClaim(isWanted: () => boolean): Promise<boolean> {
    const target = await dependencies.takePendingPublicClaim();
    if (!target || !isWanted()) return false;
    if (openedCampaigns.has(target.campaignId)) {
      await dependencies.clearPendingPublicClaim(target).catch(() => {});
      return false;
    }
    openedCampaigns.add(target.campaignId);
    openRoute(publicClaimRoute(target));
    return true;
  }

  async function openWelcomeGift(isWanted: () => boolean): Promise<boolean> {
    const gift = await dependencies.takeWelcomeGift();
    if (!gift || !isWanted()) return false;
    openRoute(dependencies.welcomeGiftRoute(gift));
    return true;
  }

  async function openHandOver(isWanted: () => boolean): Promise<boolean> {
    await dependencies.recoverAppClipClaim();
    const userId = await dependencies.getUserId();
    const claim = userId ? await dependencies.takePendingAppClipClaim(userId) : null;
    if (!claim || !isWanted()) return false;
    if (claim.id === lastHandOverId || openedCampaigns.has(claim.campaignId)) return false;
    lastHandOverId = claim.id;
    openedCampaigns.add(claim.campaignId);
    openRoute(publicClaimRoute(claim));
    return true;
  }

  /** Starts a resume; the returned function ends it at its next step. */
  return function resumeClaims(): () => void {
    let isCancelled = false;
    const isWanted = () => !isCancelled;
    const resume = async () => {
      forgetFormerSignIn();
      for (const open of [openPublicClaim, openWelcomeGift, openHandOver]) {
        if ((await open(isWanted)) || !isWanted()) return;
      }
      await dependencies.recoverInstallClaim();
      if (isWanted()) await openPublicClaim(isWanted);
    };
    resume().catch(() => {
      // What is saved stays saved; the next visit to the tabs tries again.
    });
    return () => {
      isCancelled = true;
    };
  };
}
