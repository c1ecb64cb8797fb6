import { isStandardUuid } from '@tavrin/shared-domain';

import { routeAddress } from '@/platform/routes';

import { isEnvironmentName, type ServerEnvironmentName } from './createServerEnvironment';

export type PublicClaimTarget = { campaignId: string; environment: ServerEnvironmentName };
export type WelcomeGiftTarget = { merchantId: string; environment: ServerEnvironmentName };

/** The ids in claim links. They keep the letter case that they were written in. */
export const isClaimId = isStandardUuid;

function urlOf(text: string): URL | null {
  try {
    return new URL(text);
  } catch {
    return null; // any text can be scanned or pasted
  }
}

/**
 * What merchants hand out: links to a public claim (/c/…) and to a store's welcome gift (/g/…). The host
 * says which environment they belong to. Whatever else stands in a link makes it none.
 */
export function createClaimLinks(hosts: Record<ServerEnvironmentName, string>) {
  /** The path of a link that names nothing but a path, and whose host it is. */
  function readLink(text: string) {
    const url = urlOf(text);
    if (!url || url.protocol !== 'https:') return null;
    if (url.username || url.password || url.port || url.search || url.hash) return null;
    const environment = (['production', 'staging'] as const).find(
      (name) => hosts[name] === url.hostname,
    );
    return environment ? { environment, path: url.pathname } : null;
  }

  function parseLink(text: string, folder: 'c' | 'g') {
    const link = readLink(text);
    if (!link) return null;
    const [, place, id, ...rest] = link.path.replace(/\/$/, '').split('/');
    const isWhole = place === folder && rest.length === 0 && isClaimId(id);
    return isWhole ? { id, environment: link.environment } : null;
  }

  function parseWelcomeGiftLink(text: string): WelcomeGiftTarget | null {
    const link = parseLink(text, 'g');
    return link && { merchantId: link.id, environment: link.environment };
  }

  function parsePublicClaimLink(text: string): PublicClaimTarget | null {
    const link = parseLink(text, 'c');
    return link && { campaignId: link.id, environment: link.environment };
  }

  function parseSchemeLink(text: string): PublicClaimTarget | null {
    const url = urlOf(text);
    if (!url || url.protocol !== 'pexor:' || url.hash) return null;
    // The page stands where the host would, or behind it: "pexor://public-claim", "pexor:///public-claim".
    if ((url.host + url.pathname).replace(/^\/+|(?<!\/)\/+$/g, '') !== 'public-claim') return null;
    const names = [...url.searchParams.keys()].sort().join();
    const campaignId = url.searchParams.get('campaignId');
    const environment = url.searchParams.get('environment');
    if (names !== 'campaignId,environment' || !isEnvironmentName(environment)) return null;
    return isClaimId(campaignId) ? { campaignId, environment } : null;
  }

  return {
    parseWelcomeGiftLink,
    parsePublicClaimLink,

    /** A claim link as merchants print it: the claim's page judges the id. */
    parsePrintedClaimLink(text: string): PublicClaimTarget | null {
      const link = readLink(text);
      const [, campaignId] = /^\/c\/([0-9a-f-]{36})$/.exec(link?.path ?? '') ?? [];
      return link && campaignId ? { campaignId, environment: link.environment } : null;
    },

    /** Also in the app's own form, "pexor://public-claim?campaignId=…&environment=…". */
    parsePublicClaimDeepLink: (text: string) => parsePublicClaimLink(text) ?? parseSchemeLink(text),

    /** The claim link that led to the installation, out of what the app store remembers of it. */
    parseInstallClaim(referrer: string): PublicClaimTarget | null {
      const [link, ...others] = new URLSearchParams(referrer).getAll('tavrin_claim');
      return link !== undefined && others.length === 0 ? parsePublicClaimLink(link) : null;
    },
  };
}

export type ClaimLinks = ReturnType<typeof createClaimLinks>;

export const validPublicClaimTarget = (
  campaignId: unknown,
  environment: unknown,
): PublicClaimTarget | null =>
  isClaimId(campaignId) && isEnvironmentName(environment) ? { campaignId, environment } : null;

export const validWelcomeGiftTarget = (
  merchantId: unknown,
  environment: unknown,
): WelcomeGiftTarget | null =>
  isClaimId(merchantId) && isEnvironmentName(environment) ? { merchantId, environment } : null;

export const publicClaimRoute = (target: PublicClaimTarget) =>
  routeAddress('/public-claim', target);

export const welcomeGiftRoute = (target: WelcomeGiftTarget) =>
  routeAddress('/g/[merchantId]', target);
