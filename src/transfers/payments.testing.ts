// The payment engines over a device and an app server in memory: for tests, and for `bench`.
import type { ServerEnvironmentSnapshot } from '@/environment';
import { apiError } from '@/services/api/apiError';
import type { Caller } from '@/services/api/caller';
import type * as chatMoney from '@/services/api/chatMoney';
import type * as orderEndpoints from '@/services/api/orders';
import type * as tokens from '@/services/api/tokens';
import type { ApiEnvelope, PaymentAuthorizationRequest } from '@/services/api/types';
import type { sendDirectTransferBubble } from '@/services/matrix';
import type { FinancialSession } from '@/session/types';
import { centsToDisplay, normalizeDisplayAmountToStoredCents } from '@/i18n/amounts';

import { createDirectTransferIntentService } from './chatIntents/createDirectTransferIntentService';
import { createVerifiedMessage } from './chatIntents/createVerifiedMessage';
import { createWalletServerCalls } from './walletIntents/createWalletServerCalls';
import { createWalletTransferIntentService } from './walletIntents/createWalletTransferIntentService';
import type { WalletTransferDraft } from './walletIntents/normalizeWalletTransferDraft';
import { createEqualPayments } from './ways/createEqualPayments';

/**
 * Pads with zeros but never cuts: a number with more digits than asked for would make the id too
 * long.
 */
const hex = (number: number, digits: number) => number.toString(16).padStart(digits, '0');
/**
 * Version and variant digits are fixed so that the id has the form of a UUID: 0xa gives
 * `00000000-0000-4000-8000-00000000000a`.
 */
export const testUuid = (number: number) => `00000000-0000-4000-8000-${hex(number, 12)}`;
export const testAddress = (number: number) => `0x${hex(number, 40)}`;

export const testPeople = {
  alice: { userId: testUuid(0xa), walletAddress: testAddress(0xa) },
  bob: { userId: testUuid(0xb), walletAddress: testAddress(0xb) },
};
export type TestPerson = keyof typeof testPeople;

export const testCafe = {
  merchantId: testUuid(0xcafe),
  walletAddress: testAddress(0xcafe),
  tokenAddress: testAddress(0xc0ffee),
};

/**
 * The token is made of name and revision, such as `alice/1`. `personOf` reads the name back from
 * it, so a renewed session with another revision is still the same person to the server.
 */
export const testSessionOf = (
  name: TestPerson,
  {
    revision = 1,
    environment = { baseUrl: 'https://api.example.test/api/v1', revision: 0 },
  }: { revision?: number; environment?: ServerEnvironmentSnapshot } = {},
): FinancialSession => ({
  ...testPeople[name],
  publicId: name,
  token: `${name}/${revision}`,
  revision,
  environment,
});

/** Alice sends Bob a card worth 12.50. */
export const testDraft: WalletTransferDraft = {
  kind: 'TRANSFER',
  recipientOrigin: 'EXPLICIT',
  tokenAddress: testCafe.tokenAddress,
  sourceAddress: testPeople.alice.walletAddress,
  targetAddress: testPeople.bob.walletAddress,
  amountCents: '1250',
};

/** Alice pays the café 12.50. */
export const testOrderDraft: WalletTransferDraft = {
  ...testDraft,
  kind: 'ORDER_PAYMENT',
  targetAddress: testCafe.walletAddress,
  merchantId: testCafe.merchantId,
};

/** Alice sends Bob a card worth 12.50 in their chat. */
export const testChatTransfer = {
  recipientId: testPeople.bob.userId,
  roomId: '!room:example.test',
  tokenAddress: testCafe.tokenAddress,
  amount: '12.5',
  kind: 'TRANSFER' as const,
};

export type TestOperation = {
  id: string;
  /**
   * The base URL that the request went to. Payments of one environment aren't found from another.
   */
  server: string;
  userId: string;
  idempotencyKey: string;
  kind: PaymentAuthorizationRequest['kind'];
  tokenAddress: string;
  amountCents: string;
  sourceAddress: string;
  /**
   * A wallet address, except for a chat transfer: there it is the user id of the recipient.
   */
  targetAddress: string;
  orderId?: string;
  /**
   * The whole request of a chat transfer, kept for its verification. It also tells chat transfers
   * from the others.
   */
  chat?: chatMoney.DirectTransferRequest;
  status: 'QUEUED' | 'SUCCEEDED' | 'FAILED';
};

/** Called before every answer of storage and server: the place to wait, or to throw. */
export type PaymentPause = (work: {
  kind: 'storage' | 'request';
  /**
   * For a request the name of the call, such as `transfer`, and `answer to transfer` on its way
   * back. For storage it is `session`, `read`, `write` or `end of write`.
   */
  name: string;
  /** Does what was asked for although nobody waits for it any more. */
  arrive?: () => void;
}) => Promise<void>;

type Order = orderEndpoints.WalletOperation & {
  id: string;
  userId: string;
  /**
   * QR when the request itself named the wallet to pay, ORDER when the server filled in the
   * café's.
   */
  channel: 'QR' | 'ORDER';
};

/** An app server that moves money once for each key, and only with a proof for this very payment. */
export function createTestPaymentServer(pause: PaymentPause = async () => {}) {
  const operations: TestOperation[] = [];
  const orders: Order[] = [];
  // From each proof to the request that it was given for, as JSON. The texts are compared, so the
  // fields must come in the same order as in the requests that the endpoints build.
  const proofs = new Map<string, string>();
  const messages = new Map<string, string>();
  let made = 0;
  // One counter serves proofs, orders, operations and the keys of the device, so no two are alike
  // and each run gives the same ones. It starts far above the numbers of the people and the café:
  // the first id ends in `ff0001`.
  const newId = () => testUuid(0xff0000 + ++made);

  const server = {
    newId,
    operations,
    /** What stands in the chat rooms, by transaction. */
    messages,
    /** Where the café is paid now. */
    cafeWallet: testCafe.walletAddress,
    /** Called with every answer: the place to change it. */
    bend: (_name: string, answer: ApiEnvelope<object | null>): unknown => answer,
    /** Called when a request arrives, and before a payment is judged: the place to refuse it. */
    refuse: (_kind: 'request' | 'payment') => {},
    /** Called before money moves. */
    beforePayment: (_operation: TestOperation) => {},

    /** What the person's PIN is good for. */
    async issueProof(request: PaymentAuthorizationRequest) {
      const proof = `proof ${newId()}`;
      proofs.set(proof, JSON.stringify(request));
      return proof;
    },
    /** For somebody without a PIN: the next payment may come without a proof, if it is this one. */
    async letPass(request: PaymentAuthorizationRequest) {
      proofs.set('', JSON.stringify(request));
      return true;
    },
  };

  /** A request can be lost before it arrives, and its answer on the way back. */
  async function answer<T>(name: string, act: () => object | null): Promise<ApiEnvelope<T>> {
    // A pause that throws here loses the request before anything has happened. If it calls
    // `arrive` first, the work is done although the caller sees a failure; that way skips `refuse`
    // for the request, and a second `arrive` does the work again.
    await pause({ kind: 'request', name, arrive: act });
    // The outcome is held back, be it a result or a refusal, so that the pause for the way back
    // can lose either of them.
    const [data, refusal] = settled(() => {
      server.refuse('request');
      return act();
    });
    // Throwing here leaves the money moved and the caller without an answer, the case that the
    // payment engines have to clear up later.
    await pause({ kind: 'request', name: `answer to ${name}` });
    if (refusal) throw refusal;
    const envelope = { code: 0, message: 'ok', data };
    // The trip through JSON drops fields without a value, as a network would, and leaves the
    // caller nothing that it could change on the server. `bend` comes after the work is done: it
    // changes the answer, not what happened.
    return JSON.parse(JSON.stringify(server.bend(name, envelope))) as ApiEnvelope<T>;
  }

  const personOf = (caller?: Caller) => testPeople[caller?.token?.split('/')[0] as TestPerson];
  const serverOf = (caller?: Caller) => caller?.environment?.baseUrl ?? '';

  function pay(
    operation: Omit<TestOperation, 'id' | 'status'>,
    authorization: string | undefined,
    request: PaymentAuthorizationRequest,
  ) {
    // A known key is answered before the proof is looked at. The proof was used up by the first
    // request, so a repeated one couldn't show it again and would be refused.
    const earlier = operations.find(
      (one) =>
        one.idempotencyKey === operation.idempotencyKey &&
        one.userId === operation.userId &&
        one.server === operation.server &&
        !(one.orderId && one.status === 'FAILED'), // an order can be paid anew
    );
    if (earlier) return { operationId: earlier.id, status: earlier.status };
    // The proof must be for this very request: one for 12.50 doesn't pay 13.00, nor does one for
    // another key or target.
    if (proofs.get(authorization ?? '') !== JSON.stringify(request)) {
      throw apiError('Verify again', 'PAYMENT_AUTH_REQUIRED', 403);
    }
    // Before the proof is used up: a payment refused here can be tried again with the same one.
    server.refuse('payment');
    proofs.delete(authorization ?? '');
    const accepted: TestOperation = { ...operation, id: newId(), status: 'QUEUED' };
    // Gets the very object that is stored next, so a test can set its status here. Throwing keeps
    // the operation from being stored, but the proof is gone by then.
    server.beforePayment(accepted);
    // Stored by reference: a test that sets `status` on an entry of `operations` decides what
    // later verifications say.
    operations.push(accepted);
    return { operationId: accepted.id, status: accepted.status };
  }

  const endpoints = {
    transferToken: (({ tokenAddress, toAddress, amount }, payment = {}, caller) =>
      answer('transfer', () => {
        const { userId, walletAddress } = personOf(caller);
        const { idempotencyKey = '', authorization } = payment;
        return pay(
          {
            server: serverOf(caller),
            userId,
            idempotencyKey,
            kind: 'TRANSFER',
            tokenAddress,
            amountCents: normalizeDisplayAmountToStoredCents(amount),
            sourceAddress: walletAddress,
            targetAddress: toAddress,
          },
          authorization,
          { kind: 'TRANSFER', key: idempotencyKey, tokenAddress, target: toAddress, amount },
        );
      })) as typeof tokens.transferToken,

    createConsumerOrder: ((asked, caller) =>
      answer('order', () => {
        const { userId, walletAddress } = personOf(caller);
        const { idempotencyKey = '', merchantId, tokenAddress, targetWalletAddress } = asked;
        // A repeated request gets the order that its key has already made. Amount and target stay
        // those of the first one, whatever the repeated request asks for.
        let order = orders.find((one) => one.idempotencyKey === idempotencyKey);
        if (!order) {
          // The target is settled here for good: a café that changes its wallet afterwards is
          // still paid for this order at the earlier one.
          order = {
            id: newId(),
            userId,
            kind: 'ORDER_PAYMENT',
            idempotencyKey,
            tokenAddress,
            amountCents: normalizeDisplayAmountToStoredCents(asked.amount),
            sourceAddress: walletAddress,
            targetAddress: targetWalletAddress ?? server.cafeWallet,
            channel: targetWalletAddress ? 'QR' : 'ORDER',
          };
          orders.push(order);
        }
        // `amount` goes back in cents although it was asked for as a displayed amount: 12.50 comes
        // back as 1250.
        return {
          id: order.id,
          userId,
          merchantId,
          requestFingerprint: `v1:${hex(1, 64)}`,
          idempotencyKey,
          tokenAddress,
          amount: order.amountCents,
          targetWalletAddress: order.targetAddress,
          paymentChannel: order.channel,
        };
      })) as typeof orderEndpoints.createConsumerOrder,

    consumerPayOrder: ((orderId, { authorization } = {}, caller) =>
      answer('payment of the order', () => {
        const order = orders.find(({ id }) => id === orderId);
        if (!order) throw apiError('Order not found', undefined, 404);
        // Everything but the order id and the proof comes from the stored order: the caller can't
        // change amount or target when paying.
        const { userId, idempotencyKey, tokenAddress, amountCents } = order;
        const { sourceAddress, targetAddress } = order;
        // The operation carries the key of the order, while the proof is bound to the order id.
        // Paying the same order twice thus finds the earlier operation, unless that one has
        // failed.
        return pay(
          {
            server: serverOf(caller),
            userId,
            idempotencyKey,
            kind: 'ORDER_PAYMENT',
            tokenAddress,
            amountCents,
            sourceAddress,
            targetAddress,
            orderId,
          },
          authorization,
          {
            kind: 'ORDER_PAYMENT',
            key: orderId,
            tokenAddress,
            target: targetAddress,
            amount: centsToDisplay(amountCents),
          },
        );
      })) as typeof orderEndpoints.consumerPayOrder,

    verifyWalletOperation: ((expected, caller) =>
      answer('verification', () => {
        // The last one counts: an order that is paid anew after a failure has two operations under
        // the same key, and the first would still say FAILED.
        const found = operations.findLast(
          (one) =>
            one.idempotencyKey === expected.idempotencyKey &&
            one.server === serverOf(caller) &&
            one.userId === personOf(caller).userId &&
            !one.chat,
        );
        // An operation id is compared only if the caller knows one. After a lost answer it has
        // none, and the key alone must do.
        const isOther = expected.operationId && found?.id !== expected.operationId;
        if (!found || isOther) return { verified: false };
        const { id, status, tokenAddress, amountCents, orderId } = found;
        const { sourceAddress, targetAddress } = found;
        // Tells what has really been stored, not what was expected: comparing the two is left to
        // the caller. For a plain transfer `orderId` has no value and drops out of the answer.
        return {
          verified: true,
          operationId: id,
          status,
          tokenAddress,
          amountCents,
          sourceAddress,
          targetAddress,
          orderId,
        };
      })) as typeof orderEndpoints.verifyWalletOperation,

    sendDirectChatTransfer: ((request, authorization, caller) =>
      answer('chat transfer', () => {
        const { userId, walletAddress } = personOf(caller);
        const { idempotencyKey, tokenAddress, recipientId, amount } = request;
        // The sender's wallet comes from the session, and the recipient is named by user id in
        // both the operation and the proof.
        return pay(
          {
            server: serverOf(caller),
            userId,
            idempotencyKey,
            kind: 'CHAT_TRANSFER',
            tokenAddress,
            amountCents: normalizeDisplayAmountToStoredCents(amount),
            sourceAddress: walletAddress,
            targetAddress: recipientId,
            chat: request,
          },
          authorization,
          { kind: 'CHAT_TRANSFER', key: idempotencyKey, tokenAddress, target: recipientId, amount },
        );
      })) as typeof chatMoney.sendDirectChatTransfer,

    verifyChatTransfer: (({ operationId, expectedAmountCents }, caller) =>
      answer('chat verification', () => {
        const found = operations.find(
          ({ id, server: place }) => id === operationId && place === serverOf(caller),
        );
        // An operation that isn't a chat transfer is answered like one that doesn't exist.
        if (!found?.chat) throw apiError('Transfer not found', undefined, 404);
        const { kind, note, blessingMessage, recipientDisplayName, cardTheme } = found.chat;
        // Only the amount decides on `verified`, so a payment that failed can be verified too:
        // `status` has to be read as well. QUEUED is called PENDING in this answer.
        return {
          verified: found.amountCents === expectedAmountCents,
          status: found.status === 'QUEUED' ? 'PENDING' : found.status,
          amountCents: found.amountCents,
          tokenAddress: found.tokenAddress,
          tokenSymbol: ' CUP ',
          presentation: { kind, note, blessingMessage, recipientDisplayName, cardTheme },
        };
      })) as typeof chatMoney.verifyChatTransfer,

    sendDirectTransferBubble: (async (_owner, roomId, { operation_id }, { txnId }) => {
      // Filed by transaction, so a message sent again under the same `txnId` replaces itself and
      // the room shows it once. A test can count `messages` to find doubles.
      await answer('message', () => messages.set(txnId, `${roomId} ${operation_id}`));
    }) as typeof sendDirectTransferBubble,
  };

  // Adds to the same object instead of copying it. The endpoints read `server` at each call, so a
  // `refuse`, `bend` or `cafeWallet` that a test replaces on the result takes effect for them.
  return Object.assign(server, { endpoints });
}

/** What it gives, or the error that it fails with. */
function settled<T>(act: () => T): [result: T | null, error?: unknown] {
  try {
    // Success gives a tuple of one, which leaves the error undefined for whoever takes the result
    // apart.
    return [act()];
  } catch (error) {
    return [null, error];
  }
}

type TestPaymentServer = ReturnType<typeof createTestPaymentServer>;

/**
 * Alice on her device. Whatever a test changes in `device` (who is signed in, what is stored) holds from
 * then on; a second call with the same device and server is the app started again.
 */
export function createTestPayments({
  pause = async () => {},
  portion,
  server = createTestPaymentServer(pause),
  device = { session: testSessionOf('alice'), stored: new Map<string, string>() },
}: {
  /**
   * Reaches the server only when that is made here as well. A server that is passed in keeps the
   * pause it was created with.
   */
  pause?: PaymentPause;
  portion?: number;
  server?: TestPaymentServer;
  /**
   * A null session stands for nobody signed in. Passing the same `stored` map on is what carries
   * payments over a restart.
   */
  device?: { session: FinancialSession | null; stored: Map<string, string> };
} = {}) {
  const checks = {
    presentSession: async ({ userId }: FinancialSession) => {
      await pause({ kind: 'storage', name: 'session' });
      // Read after the pause, so a change of account while it lasts is noticed. A renewed session
      // of the same user is given back in place of the old one.
      return userId === device.session?.userId ? device.session : null;
    },
    // Compares the address alone, not the revision of the environment. With nobody signed in it is
    // false.
    isCurrentEnvironment: ({ baseUrl }: ServerEnvironmentSnapshot) =>
      baseUrl === device.session?.environment.baseUrl,
  };
  // Both engines work on the same device: one store, one session and one source of keys.
  const common = {
    ...checks,
    randomKey: server.newId,
    storage: {
      portion,
      async getItem(key: string) {
        await pause({ kind: 'storage', name: 'read' });
        return device.stored.get(key) ?? null;
      },
      // There are three ways to break a write: throwing at `write` stores nothing, calling
      // `arrive` before that stores it all the same, and throwing at `end of write` fails after
      // the value is in. An `arrive` that is called late can overwrite a newer value.
      async setItem(key: string, value: string) {
        const write = () => void device.stored.set(key, value);
        await pause({ kind: 'storage', name: 'write', arrive: write });
        write();
        await pause({ kind: 'storage', name: 'end of write' });
      },
      removeItem: async (key: string) => void device.stored.delete(key),
    },
  };
  const { endpoints } = server;
  // The server calls get the checks too, since they are created apart from the engine that uses
  // them.
  const wallet = createWalletTransferIntentService({
    ...common,
    ...createWalletServerCalls(endpoints, checks),
  });
  const chat = createDirectTransferIntentService({
    ...common,
    submit: endpoints.sendDirectChatTransfer,
    verify: endpoints.verifyChatTransfer,
    sendMessage: createVerifiedMessage({ ...checks, ...endpoints }),
  });
  return {
    server,
    device,
    walletTransferIntents: wallet,
    directTransferIntents: chat,
    equalPayments: createEqualPayments({
      wallet,
      chat,
      merchantOrders: { findDoubtAbout: async () => null },
      async findPersonAt(address) {
        await pause({ kind: 'request', name: 'address' });
        // Compares the text exactly, which is enough for addresses from `testAddress`. The café
        // belongs to none of the people, so its address gives undefined.
        return Object.values(testPeople).find((one) => one.walletAddress === address)?.userId;
      },
    }),
  };
}
