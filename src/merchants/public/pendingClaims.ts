import type { PublicClaimTarget, WelcomeGiftTarget } from '@/environment/claimLinks';

// Claims can't be saved yet, so there is never one to take.
export const takePendingPublicClaim = async (): Promise<PublicClaimTarget | null> => null;
export const clearPendingPublicClaim = async (_target: PublicClaimTarget) => false;
export const takeWelcomeGift = async (): Promise<WelcomeGiftTarget | null> => null;
export const recoverAppClipClaim = async () => {};
export const takePendingAppClipClaim = async (
  _userId: string,
): Promise<(PublicClaimTarget & { id: string }) | null> => null;
export const recoverInstallClaim = async () => {};
export const recoverClipboardClaim = async () => {};

/** The route for a link that opens the app. */
export const redirectSystemPath = ({ path }: { path: string; initial: boolean }): string => path;
