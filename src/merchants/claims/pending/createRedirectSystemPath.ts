import {
  type ClaimLinks,
  publicClaimRoute,
  type PublicClaimTarget,
  welcomeGiftRoute,
} from '@/environment/createClaimLinks';

type Dependencies = Pick<ClaimLinks, 'parseWelcomeGiftLink' | 'parsePublicClaimDeepLink'> & {
  rememberPublicClaim(target: PublicClaimTarget): Promise<boolean>;
};

/**
 * A link in a message could have somebody approve a stranger's sign-in, or show a payment that never was.
 * These pages open from inside the app alone.
 */
const INNER_PAGE =
  /(^|[^\w-])(web-login-confirm|account-action-confirm|payment-receipt)([^\w-]|$)/i;

/** Wherever the page is named: the router also opens links that are wrapped in others. */
function leadsToInnerPage(link: string) {
  let text = link;
  for (let layer = 0; layer < 5; layer += 1) {
    const plain = text.replace(/%([0-9a-f]{2})/gi, (_, code) =>
      String.fromCharCode(parseInt(code, 16)),
    );
    if (plain === text) break;
    text = plain;
  }
  return INNER_PAGE.test(text.replace(/[\t\r\n]/g, '')); // the router reads over these
}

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
    return leadsToInnerPage(path) ? '/' : path;
  };
}
