import {
  type ClaimLinks,
  publicClaimRoute,
  type PublicClaimTarget,
  welcomeGiftRoute,
} from '@/environment/createClaimLinks';

type Dependencies = Pick<ClaimLinks, 'parseWelcomeGiftLink' | 'parsePublicClaimDeepLink'> & {
  rememberPublicClaim(target: PublicClaimTarget): Promise<boolean>;
};

/** What the router asks for every link that opens the app. It answers at once: the router waits. */
export function createRedirectSystemPath({
  parseWelcomeGiftLink,
  parsePublicClaimDeepLink,
  rememberPublicClaim,
}: Dependencies) {
  return function redirectSystemPath({ path }: { path: string }): string {
    const gift = parseWelcomeGiftLink(path);
    if (gift) return welcomeGiftRoute(gift);
    const claim = parsePublicClaimDeepLink(path);
    if (claim) {
      // For whoever has to sign in first. The claim's page opens all the same when it can't be saved.
      rememberPublicClaim(claim).catch(() => {});
      return publicClaimRoute(claim);
    }
    return path;
  };
}
