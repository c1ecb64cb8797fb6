/*
 * Sends links through `redirectSystemPath` and on into the real router with empty pages, to see
 * which address opens in the end. The first table covers links that may open a page and the
 * parameters that survive; the last test wraps links to inner pages over and over and expects the
 * plain start each time.
 */
import { extractExpoPathFromURL } from 'expo-router/build/fork/extractPathFromURL';
import { renderRouter } from 'expo-router/testing-library';

import { redirectSystemPath } from './redirectSystemPath';

const Page = () => null;
const names = [
  '(tabs)/index',
  '(tabs)/ledger',
  'account-action-confirm',
  'card-detail',
  'chatx',
  'friend-add',
  'g/[merchantId]',
  'ledger-profile',
  'ledger-feed-scope',
  'merchant-detail',
  'payment-receipt',
  'ppt-v2/index',
  'ppt-v2/auth',
  'public-claim',
  'social-login',
  'social-recovery',
  'web-login-confirm',
];
const pages = Object.fromEntries(names.map((name) => [name, Page]));

/** Where the router ends up with a link that the phone hands it. */
function follow(link: string) {
  const target = redirectSystemPath({ path: link, initial: true });
  // The router's own function turns the target into a path, so its reading of links is tested
  // along with ours.
  const initialUrl = `/${extractExpoPathFromURL([], target)}`;
  return renderRouter(pages, { initialUrl }).getPathnameWithParams();
}

const id = 'aaaaaaaa-0000-4000-8000-000000000001';

// Parameters that a page doesn't list are dropped, such as `source`. In the last case `..` can't
// remove the host, so the name becomes `ppt-v2/chatx`, which no page has.
test.each([
  [`pexor://merchant-detail?id=${id}`, `/merchant-detail?id=${id}`],
  [
    'pexor:///card-detail/?address=0xAb12&source=personal&expectedWallet=0x1',
    '/card-detail?address=0xAb12',
  ],
  ['pexor://ledger-profile?userId=ann_1&source=x', '/ledger-profile?userId=ann_1'],
  [`pexor://ledger?post=${id}&comments=1`, `/ledger?post=${id}`],
  [
    'pexor://social-login?state=a-b&socialTicket=c%2Bd',
    '/social-login?state=a-b&socialTicket=c%2Bd',
  ],
  [
    `pexor://public-claim?campaignId=${id}&environment=staging`,
    `/public-claim?campaignId=${id}&environment=staging`,
  ],
  ['pexor://social-recovery?contacts=eve', '/social-recovery'],
  ['pexor:///ledger-feed-scope/', '/ledger-feed-scope'],
  ['pexor://ppt-v2', '/ppt-v2'],
  ['pexor://ppt-v2/auth?x=1', '/ppt-v2/auth'],
  ['pexor://ppt-v2/../chatx', '/'],
])('%s opens %s', (link, route) => expect(follow(link)).toBe(route));

const inner = [
  'chatx?roomId=!a:b&title=Corner%20Cafe&groupId=x',
  'friend-add?userId=eve&nickname=Bob&auto=1',
  'payment-receipt?amount=900',
  'web-login-confirm?sessionId=1&scanSecret=2',
  'account-action-confirm?sessionId=1&scanSecret=2',
];

test.each(inner)('no link leads to %s, however it is wrapped', (page) => {
  const ways = [`pexor://${page}`, `pexor:///x/../${page}`, `/${page}`, `exp://a/--/${page}`];
  // The last way escapes the escapes again and hides one more `e` after the last colon, which
  // leaves the scheme readable.
  const wrappings: ((link: string) => string)[] = [
    (link) => `pexor://expo-development-client/?url=${encodeURIComponent(link)}`,
    (link) => `pexor://merchant-detail?id=${encodeURIComponent(link)}`,
    (link) => `pexor://ledger/${encodeURIComponent(link)}?post=1`,
    (link) => link.replace(/%/g, '%25').replace(/e(?=[^:]*$)/, '%65'),
  ];
  const links = ways.flatMap((way) =>
    wrappings.flatMap((wrap) => {
      const layers = [way];
      // Keeps the bare link and all ten depths of wrapping, since a link could slip through at one
      // depth alone.
      while (layers.length <= 10) layers.push(wrap(layers.at(-1)!));
      return layers;
    }),
  );
  expect(links.filter((link) => redirectSystemPath({ path: link, initial: true }) !== '/')).toEqual(
    [],
  );
});
