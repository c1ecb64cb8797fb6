/*
 * Builds what the browser storage of a device holds when it stopped in the middle of two payments,
 * one from the wallet and one from a chat. Both send 2.50 of the same card from alice to bob, and
 * each has an idempotency key of its own by which it can be told apart. The function at the end
 * writes either of them into a page.
 */
import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { tokenAddress } from '../sandbox/seed/tokens';
import { addressOf } from '../sandbox/world/ids';
import { publicOrigin } from '../sandbox/world/publicOrigin';
import { directRoomOf } from '../sandbox/world/rooms';

export const KEY = '5c1f9a52-6c0e-4d0c-9d2f-3a1d9f0b7c11';
export const CHAT_KEY = '5c1f9a52-6c0e-4d0c-9d2f-3a1d9f0b7c12';
const SERVER = `${publicOrigin}/api/v1`;
/**
 * Spread into the wallet's entry below, so these field names are part of what is stored.
 */
export const alice = { userId: accountId('alice'), walletAddress: addressOf('account:alice') };
export const bobsWallet = addressOf('account:bob');
export const card = tokenAddress('espresso');

/**
 * The fingerprint is the JSON text of this object, so even a change in the order of its fields
 * gives another one. The amount is in cents here, while the chat's request says '2.50'.
 */
const transfer = {
  kind: 'TRANSFER',
  recipientOrigin: 'EXPLICIT',
  tokenAddress: card,
  sourceAddress: alice.walletAddress,
  targetAddress: bobsWallet,
  amountCents: '250',
};
export const chatTransfer = {
  recipientId: accountId('bob'),
  roomId: directRoomOf(accountId('alice'), accountId('bob')),
  tokenAddress: card,
  amount: '2.50',
  kind: 'TRANSFER',
  note: 'Coffee',
};

/** What a device holds that was cut off while a payment was on its way. */
export const walletStore = {
  key: `wallet-transfer-intents:v1:${encodeURIComponent(SERVER)}:${alice.userId}:${alice.walletAddress}`,
  value: {
    version: 1,
    baseUrl: SERVER,
    ...alice,
    intents: [
      {
        idempotencyKey: KEY,
        fingerprint: JSON.stringify(transfer),
        draft: transfer,
        stage: 'PREPARED',
        createdAt: '2026-01-02T03:04:05.678Z',
        tokenName: 'Espresso Card',
      },
    ],
  },
};
/**
 * This key names no server, unlike the wallet's; the intent carries it as backend. The request
 * repeats the idempotency key, which the fingerprint leaves out.
 */
export const chatStore = {
  key: `direct-transfer-intents:v1:${alice.userId}:${alice.walletAddress}`,
  value: {
    version: 1,
    intents: [
      {
        idempotencyKey: CHAT_KEY,
        fingerprint: JSON.stringify(chatTransfer),
        backend: SERVER,
        request: { ...chatTransfer, idempotencyKey: CHAT_KEY },
        amountCents: '250',
        stage: 'PREPARED',
        messageState: 'NONE',
      },
    ],
  },
};

/**
 * Storage belongs to an origin, so the page must already be at the app's address. The callback
 * runs in the browser and sees nothing of this scope, which is why both strings are handed over as
 * its argument.
 */
export const store = (page: Page, { key, value }: { key: string; value: object }) =>
  page.evaluate(([name, text]) => localStorage.setItem(name!, text!), [key, JSON.stringify(value)]);
