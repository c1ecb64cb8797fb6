import type { ServerEnvironmentName } from '@/environment';

export type PublicClaimTarget = { campaignId: string; environment: ServerEnvironmentName };
export type WelcomeGiftTarget = { merchantId: string; environment: ServerEnvironmentName };

const query = (values: Record<string, string>) =>
  Object.entries(values)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&');

export const publicClaimRoute = ({ campaignId, environment }: PublicClaimTarget) =>
  `/public-claim?${query({ campaignId, environment })}`;

export const welcomeGiftRoute = ({ merchantId, environment }: WelcomeGiftTarget) =>
  `/g/${encodeURIComponent(merchantId)}?${query({ environment })}`;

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
