import { redirectSystemPath as redirectClaims } from '@/merchants/public/pendingClaims';
import { type Route, routeAddress } from '@/platform/routes';

/** No escapes, no slashes: whatever else hides in a link ends here. */
const ID = /^[\w-]{1,64}$/;
const ANY_TEXT = /^/;

/** The pages that links open, each with the parameters that it takes from them. */
const pages: { readonly [page: string]: { route: Route; names: string[]; value: RegExp } } = {
  'merchant-detail': { route: '/merchant-detail', names: ['id'], value: ID },
  'card-detail': { route: '/card-detail', names: ['address'], value: ID },
  'ledger-profile': { route: '/ledger-profile', names: ['userId'], value: ID },
  ledger: { route: '/(tabs)/ledger', names: ['post'], value: ID },
  'social-login': {
    route: '/social-login',
    names: ['state', 'socialTicket', 'socialError'],
    value: ANY_TEXT,
  },
};

/** No button leads to these pages: a link is the way there. They take nothing from it. */
const pagesWithoutButton: readonly Route[] = [
  '/social-recovery',
  '/ledger-feed-scope',
  '/ppt-v2',
  '/ppt-v2/auth',
  '/ppt-v2/cards-home',
  '/ppt-v2/card-detail',
  '/ppt-v2/campaign-detail',
  '/ppt-v2/expiry-reminder',
  '/ppt-v2/messages',
  '/ppt-v2/payment-success',
];

function urlOf(link: string): URL | null {
  try {
    return new URL(link);
  } catch {
    return null; // any app can send any text
  }
}

function linkRoute(link: string): string {
  const url = urlOf(link);
  const name =
    url?.protocol === 'pexor:' ? (url.host + url.pathname).replace(/^\/+|(?<!\/)\/+$/g, '') : '';
  const alone = pagesWithoutButton.find((route) => route === `/${name}`);
  if (alone) return alone;
  const page = Object.hasOwn(pages, name) ? pages[name] : undefined;
  if (!url || !page) return '/';
  const given = page.names.flatMap((parameter) => {
    const value = url.searchParams.get(parameter);
    return value !== null && page.value.test(value) ? [[parameter, value]] : [];
  });
  return given.length > 0 ? routeAddress(page.route, Object.fromEntries(given)) : '/';
}

/**
 * Where the phone leads a link from outside. Anybody can write one, so beside claims only pages open that
 * show what the server says about an id, or take nothing; from any other link the app just starts.
 */
export function redirectSystemPath(link: { path: string; initial: boolean }): string {
  const claimRoute = redirectClaims(link);
  return claimRoute === link.path ? linkRoute(link.path) : claimRoute;
}
