/*
 * Gives the addresses that the accessibility tests open: a fixed list for visitors without an
 * account, and one for alice that is built from a world. Ids come in two ways: seeded things are
 * named and their ids derived from the name, while a group, a receipt and a post are picked from
 * what the world holds. The function therefore needs the world of the running test, and its
 * addresses are good in that one.
 */
import { merchantId } from '../sandbox/seed/merchants';
import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import type { World } from '../sandbox/world/createWorld';
import { idOf } from '../sandbox/world/ids';
import { routeAddress } from '../src/platform/routes';
import { addressOf, FRIENDS } from './rooms';

/** The pages that open before anybody signs in. */
export const publicPages: readonly string[] = [
  '/init',
  '/login',
  '/register',
  '/forgot-password',
  '/social-login',
  '/no-such-page',
];

/** What alice can open, each page on something of hers. */
export function everyPage(world: World): readonly string[] {
  const cafe = merchantId('cafe');
  // Picks a group that has a room, because the address of its chat below needs both ids.
  const group = world.groups.all().find(({ roomId }) => roomId)!;
  // Takes a transaction with a token for the receipt page. If the world held none, reading
  // `receipt.id` would throw, so the page cannot drop out of the list unnoticed.
  const receipt = world.transactions.all().find((one) => one.tokenAddress)!;
  // Serves as the peer in the gift card addresses and as the person whose profiles are opened.
  const friend = accountId('bob');
  // Some paths stand here twice, bare and with parameters, such as `/transfer` and `/chat-groups`,
  // since the two can show different things. The order carries no meaning for the pages, but the
  // tests share them out by index, so a new entry moves those after it to another part.
  return [
    '/',
    '/discover',
    '/ledger',
    '/messages',
    '/profile',

    routeAddress('/card-detail', { address: tokenAddress('cafeGift') }),
    routeAddress('/discard', { tokenAddress: tokenAddress('espresso') }),
    routeAddress('/discount-purchase', { tokenAddress: tokenAddress('espresso') }),
    routeAddress('/token-payment-qr', { address: tokenAddress('espresso') }),
    '/event-tickets',
    '/memberships',

    '/transfer',
    routeAddress('/transfer', { contractAddress: tokenAddress('cafeGift') }),
    routeAddress('/send-confirm', { walletAddress: world.merchants.get(cafe)!.wallet }),
    '/scan',
    '/receive',
    '/direct-transfer-recovery',
    '/wallet-transfer-recovery',
    '/transaction-history',
    routeAddress('/payment-receipt', { txHash: receipt.id }),
    '/payment-security',
    '/payment-security-pin',
    routeAddress('/select-gift-card', { roomId: FRIENDS.roomId, peerUserId: friend }),
    routeAddress('/customize-gift-card', {
      tokenAddress: tokenAddress('greeting'),
      roomId: FRIENDS.roomId,
      peerUserId: friend,
    }),

    addressOf(FRIENDS),
    addressOf({ roomId: group.roomId!, groupId: group.id }),
    '/personal-notices',

    '/blocked-list',
    '/chat-groups',
    routeAddress('/chat-groups', { id: group.id }),
    '/chat-scan',
    '/chat-settings',
    routeAddress('/contact-picker', { roomId: FRIENDS.roomId }),
    '/contacts',
    '/contacts-manage',
    '/friend-add',
    '/friend-requests',
    '/my-qr-card',
    routeAddress('/user-profile', { id: friend }),

    '/all-merchants',
    routeAddress('/merchant-detail', { id: cafe }),
    routeAddress('/merchant-cards', { id: cafe }),
    routeAddress('/issuer-info', { merchantId: cafe }),
    routeAddress('/campaign-detail', { id: idOf('campaign:welcome') }),
    '/my-campaigns',
    '/dropbox',
    `/g/${cafe}`,
    routeAddress('/public-claim', { campaignId: idOf('public-claim:open') }),

    '/ledger-compose',
    '/ledger-privacy',
    '/ledger-feed-scope',
    '/ledger-add-methods',
    '/ledger-search',
    routeAddress('/ledger-profile', { userId: friend }),
    routeAddress('/ledger-post', { post: world.posts.all()[0]!.id }),

    routeAddress('/edit-profile', { edit: '1' }),
    '/account-info',
    '/account-id',
    '/change-email',
    '/change-password',
    '/social-recovery',
    '/switch-account',
  ];
}
