/*
 * What happened is stored as a notice, spoken by the notice bot in the person's notice room and,
 * for incoming amounts, also pushed. announceTransaction handles one row from the side of that
 * row's wallet, so the two sides of a movement are told separately. For merchants, staff notices
 * take the place of all this. announceExpiry goes through the accounts instead, as there is no
 * transaction to start from.
 */
import { display } from './amounts';
import type { World } from './createWorld';
import { newId } from './ids';
import type { Account, Notice, Token, Transaction } from './records';
import { noticeRoomOf, NOTICE_BOT } from './rooms';
import { sendPush } from './sendPush';
import { faceOfWallet, findHolding, ownerOfWallet } from './wallets';

type NewNotice = Omit<Notice, 'id' | 'createdAt' | 'accountId'> &
  Partial<Pick<Notice, 'id' | 'createdAt'>>;

/**
 * notice is spread last, so a createdAt given by the caller wins over the current time.
 */
export const addNotice = (world: World, accountId: string, notice: NewNotice) =>
  world.notices.put({ id: newId(), accountId, createdAt: world.clock.isoNow(), ...notice });

/** The sentence of the notice bot; the app draws a card of its own around the notice. */
function describe(world: World, row: Transaction) {
  const token = world.tokens.get(row.tokenAddress)!;
  const amount = `${display(row.cents, token.type)} ${token.symbol}`;
  // The other side is where an incoming amount came from or an outgoing one went to. If it has no
  // name, the sentence falls back on its wallet address.
  const other = faceOfWallet(world, row.direction === 'in' ? row.fromWallet : row.toWallet).name;
  return row.direction === 'in'
    ? `You received ${amount} from ${other || row.fromWallet}`
    : `You sent ${amount} to ${other || row.toWallet}`;
}

function sendWalletNotice(world: World, account: Account, notice: Notice, body: string) {
  const { id: noticeId, kind, createdAt } = notice;
  const content = {
    msgtype: 'm.text',
    body,
    'com.pexor.wallet_notice': { version: 1, noticeId, kind },
  };
  world.rooms.postRoomMessage(noticeRoomOf(account.id), NOTICE_BOT, content, createdAt);
}

/** Tells the owner of a personal wallet, or the staff who act for a merchant's, what has moved. */
export function announceTransaction(world: World, row: Transaction) {
  // If the wallet has no known owner, nobody is told.
  const owner = ownerOfWallet(world, row.wallet);
  if (owner?.kind === 'user') {
    const { account } = owner;
    const notice = addNotice(world, account.id, {
      kind: 'ACTIVITY',
      transactionId: row.id,
      tokenAddress: row.tokenAddress,
    });
    row.noticeId = notice.id;
    const body = describe(world, row);
    sendWalletNotice(world, account, notice, body);
    if (row.direction === 'in') {
      sendPush(world, account.id, {
        data: { deepLink: '/transaction-history' },
        notification: { title: 'tavrin', body },
      });
    }
  }
  if (owner?.kind === 'merchant') {
    const { merchant, subWallet } = owner;
    // A movement on a sub-wallet is told to the staff assigned to it; one on the merchant's main
    // wallet goes to MASTER staff.
    const informed = world.staff.filter(
      (staff) =>
        staff.merchantId === merchant.id &&
        (subWallet ? staff.subWalletId === subWallet.id : staff.role === 'MASTER'),
    );
    for (const { id: staffId } of informed) {
      world.staffNotices.put({
        id: newId(),
        staffId,
        transactionId: row.id,
        createdAt: world.clock.isoNow(),
      });
    }
  }
}

/** Tells everybody who still holds something of an expired Token. */
export function announceExpiry(world: World, token: Token) {
  // endWhatIsOver tests this flag; without it, each pass would announce the expiry again.
  token.expiryAnnounced = true;
  // The notice is dated to the expiry itself, not to the moment it was noticed. expiryTime must be
  // set, and is turned from seconds into milliseconds.
  const createdAt = new Date(token.expiryTime! * 1000).toISOString();
  for (const account of world.accounts.all()) {
    // Accounts that never held the Token, or hold zero of it, are passed over.
    if (!findHolding(world, account.wallet, token.id)?.cents) continue;
    const notice = addNotice(world, account.id, {
      kind: 'TOKEN_EXPIRED',
      tokenAddress: token.id,
      createdAt,
    });
    sendWalletNotice(world, account, notice, `${token.name} has expired`);
  }
}
