/*
 * Looks up transactions, operations and address owners, and supplies the data behind codes for
 * receiving payments. Each transaction row belongs to one wallet, so lists are filtered by that
 * wallet before they are sorted and paged. The routes for receive codes describe the wallet being
 * acted for, or find the wallet behind a public id.
 */
import { refuse } from '../http/refuse';
import { addressOwner } from '../views/merchants';
import { asyncOperation, walletTransaction } from '../views/money';
import { display, parseAmount } from '../world/amounts';
import type { World } from '../world/createWorld';
import { accountByReference } from '../world/people';
import type { Transaction } from '../world/records';
import { faceOfWallet } from '../world/wallets';
import { findToken } from './assets';
import { forAccounts } from './call';
import { optionalText, text } from './fields';
import { matches, newestFirst, pageOf } from './lists';

function isFound(world: World, row: Transaction, search: string | undefined) {
  // Without search text each row stays. Otherwise the text is tried on the token's name and
  // symbol, the hash, and the address and display name of both sides.
  if (!search) return true;
  const { name, symbol } = world.tokens.get(row.tokenAddress)!;
  const sides = [row.fromWallet, row.toWallet];
  const people = sides.map((wallet) => faceOfWallet(world, wallet).name);
  return matches(search, name, symbol, row.txHash, ...sides, ...people);
}

export const transactions = forAccounts({
  'GET /transactions': ({ world, actingFor, query }) => {
    // The wallet is compared first, so names are looked up only for rows that belong to it.
    const rows = world.transactions.filter(
      (row) => row.wallet === actingFor.wallet && isFound(world, row, query.search),
    );
    return pageOf(newestFirst(rows), query, (row) => walletTransaction(world, row));
  },

  'GET /transactions/:txHash': ({ world, account }, txHash) =>
    world.transactions
      .filter((row) => row.wallet === account.wallet && row.txHash === txHash.toLowerCase())
      .map((row) => walletTransaction(world, row)),

  'GET /operations/:operationId': ({ world, actingFor, account }, operationId) => {
    const operation = world.operations.get(operationId);
    const sides = [operation?.fromWallet, operation?.toWallet];
    // The person who started an operation can follow it even when acting for a wallet on neither
    // side, such as staff who have switched back to their personal wallet. An operation of others
    // gets the same 404 as an unknown one.
    return operation && (operation.actorId === account.id || sides.includes(actingFor.wallet))
      ? asyncOperation(operation)
      : refuse(404, 'Operation not found');
  },

  'GET /address-lookup': ({ world, query }) => {
    const { address = '' } = query;
    return { address, owner: addressOwner(world, address) };
  },
});

export const receiveCodes = forAccounts({
  'GET /payments/qr/receive': ({ actingFor }) => ({
    type: 'user_receive',
    walletAddress: actingFor.wallet,
  }),

  'POST /payments/qr/merchant': ({ world, actingFor, body }) => {
    const { merchant, staff, subWallet, wallet } = actingFor;
    // Both are required, as the answer below takes its name from the merchant and its walletType
    // from the staff role.
    if (!merchant || !staff) return refuse(403, 'This needs a merchant wallet');
    const tokenAddress = optionalText(body, 'tokenAddress');
    const token = tokenAddress ? findToken(world, tokenAddress) : undefined;
    const amount = optionalText(body, 'amount');
    // Token and amount appear only if they were sent. An amount without a token is formatted as
    // for a GIFT_CARD, and a wallet without a subWallet is labelled as the main one.
    return {
      type: 'merchant_receive',
      merchantId: merchant.id,
      walletAddress: wallet,
      merchantName: merchant.name,
      walletLabel: subWallet?.label ?? 'Main wallet',
      walletType: staff.role,
      timestamp: world.clock.now(),
      ...(token && { tokenAddress: token.id }),
      ...(amount && { amount: display(parseAmount(amount), token?.type ?? 'GIFT_CARD') }),
    };
  },

  'POST /payments/qr/resolve-consumer': ({ world, body }) => {
    const account = accountByReference(world, text(body, 'publicId'));
    return { walletAddress: account?.wallet ?? refuse(404, 'Person not found') };
  },
});
