/*
 * Turns stored drafts and orders into requests to the app server and reduces the answers to
 * checked fields. A call checks its input, gets token and environment from the scope, sends, and
 * passes the envelope through `dataOf` and `textsOf`. Creating an order and verifying use
 * `callerOf`, which waits for the present session; the two calls that pay use `payerOf`, which
 * doesn't wait. Failed checks reject the returned promise with a code, as the methods are async.
 */
import { centsToDisplay } from '@/i18n/amounts';
import { isAcceptedCode } from '@/services/api/accepted';
import type * as orders from '@/services/api/orders';
import type * as tokens from '@/services/api/tokens';
import type { ApiEnvelope, Cents } from '@/services/api/types';

import { check, checkAmount } from './checks';
import type { KeyedDraft, PaymentAnswer, WalletTransferIntentDependencies } from './types';
import type { WalletTransferScope } from './walletTransferScope';

type Server = Pick<typeof tokens, 'transferToken'> &
  Pick<typeof orders, 'createConsumerOrder' | 'consumerPayOrder' | 'verifyWalletOperation'>;
type Checks = Pick<WalletTransferIntentDependencies, 'presentSession' | 'isCurrentEnvironment'>;
type Calls = Pick<
  WalletTransferIntentDependencies,
  'createOrder' | 'submitTransfer' | 'payOrder' | 'verify'
>;

/** What no transfer tells the server. Any other field of a draft has to go out with one. */
type Untold =
  | 'kind'
  | 'recipientOrigin'
  | 'sourceAddress'
  | 'unitCents'
  | 'locks'
  // Only orders have these.
  | 'merchantId'
  | 'fiatAmount';

/** Paying requests take "12.50"; everything that is compared speaks of "1250". */
const decimalAmount = (cents: Cents) => centsToDisplay(checkAmount(cents));

/** What the engine asks of the app server. No answer counts that lacks a part. */
export function createWalletServerCalls(
  server: Server,
  { presentSession, isCurrentEnvironment }: Checks,
): Calls {
  /** For whom the request goes out, if it is still them. */
  async function callerOf({ session, environment }: WalletTransferScope) {
    // The token comes from the session as it is now, not from the scope. The environment is
    // checked after this wait, because it may change meanwhile.
    const present = await presentSession(session);
    check(present !== null, 'SESSION_CHANGED');
    check(isCurrentEnvironment(environment), 'ENVIRONMENT_CHANGED');
    return { token: present.token, environment };
  }

  /** The same for a payer whom the engine has just looked at: money mustn't leave a moment later. */
  function payerOf({ session, environment }: WalletTransferScope) {
    // Nothing is awaited between this check and the request, so the token is the one in the scope:
    // whoever calls must have renewed the session just before.
    check(isCurrentEnvironment(environment), 'ENVIRONMENT_CHANGED');
    return { token: session.token, environment };
  }

  return {
    async createOrder(draft, scope) {
      const amount = decimalAmount(draft.amountCents);
      const { merchantId, recipientOrigin, targetAddress } = draft;
      // An empty merchantId fails too. TypeScript doesn't carry this check over to the field,
      // hence the `!` below.
      check(draft.kind === 'ORDER_PAYMENT' && Boolean(merchantId), 'INVALID_REQUEST');
      const order = {
        merchantId: merchantId!,
        tokenAddress: draft.tokenAddress,
        amount,
        // The server knows best where an issuer is paid.
        targetWalletAddress: recipientOrigin === 'EXPLICIT' ? targetAddress : undefined,
        idempotencyKey: draft.idempotencyKey,
        fiatAmount: draft.fiatAmount,
      };
      const data = dataOf(await server.createConsumerOrder(order, await callerOf(scope)));
      // `textsOf` would let any text pass, but only these two channels count.
      check(['ORDER', 'QR'].includes(data.paymentChannel), 'INVALID_RESPONSE');
      return {
        paymentChannel: data.paymentChannel,
        ...textsOf(data, [
          'id',
          'userId',
          'merchantId',
          'requestFingerprint',
          'idempotencyKey',
          'tokenAddress',
          'amount',
          'targetWalletAddress',
        ]),
      };
    },

    async submitTransfer(draft, scope, authorization) {
      // A field added to KeyedDraft stops this from compiling until it is either put in here or
      // listed in `Untold`, so none is left out silently.
      const told = {
        tokenAddress: draft.tokenAddress,
        targetAddress: draft.targetAddress,
        amountCents: draft.amountCents,
        idempotencyKey: draft.idempotencyKey,
      } satisfies Record<Exclude<keyof KeyedDraft, Untold>, string>;
      // `others` is now just tokenAddress. The key travels beside the body, and a field newly
      // added to `told` would reach the body by itself.
      const { targetAddress: toAddress, amountCents, idempotencyKey, ...others } = told;
      const amount = decimalAmount(amountCents);
      check(draft.kind === 'TRANSFER', 'INVALID_REQUEST');
      return paymentOf(
        await server.transferToken(
          { ...others, toAddress, amount },
          { idempotencyKey, authorization },
          payerOf(scope),
        ),
      );
    },

    // Neither amount nor receiver is sent: what is paid rests on the order stored under this id.
    async payOrder(orderId, scope, authorization) {
      return paymentOf(await server.consumerPayOrder(orderId, { authorization }, payerOf(scope)));
    },

    async verify(expected, scope) {
      const isOrder = expected.kind === 'ORDER_PAYMENT';
      // An order payment needs an orderId, and a transfer mustn't have one.
      check(isOrder === (expected.orderId !== undefined), 'INVALID_REQUEST');
      const data = dataOf(await server.verifyWalletOperation(expected, await callerOf(scope)));
      // Only a real `false` means that the server doesn't know the payment, which can lead the
      // service to count an old attempt as refused. A missing or odd value fails instead, and the
      // service then keeps its record.
      if (data.verified === false) return { verified: false };
      check(data.verified === true, 'INVALID_RESPONSE');
      // The orderId may be absent, but if it is there it must be text that isn't empty.
      return {
        verified: true,
        ...textsOf(data, [
          'operationId',
          'status',
          'tokenAddress',
          'amountCents',
          'sourceAddress',
          'targetAddress',
        ]),
        ...(data.orderId !== undefined && textsOf(data, ['orderId'])),
      };
    },
  };
}

function dataOf<T extends object>(envelope: ApiEnvelope<T> | undefined): T {
  // The code is looked at before the data, so a refusal without data is REQUEST_REJECTED and not
  // INVALID_RESPONSE.
  check(envelope !== undefined && isAcceptedCode(envelope.code), 'REQUEST_REJECTED');
  const { data } = envelope;
  const isRecord = typeof data === 'object' && data !== null && !Array.isArray(data);
  check(isRecord, 'INVALID_RESPONSE');
  return data;
}

/** These fields of an answer, each of which must be there as text. */
function textsOf<T extends object, Name extends keyof T>(
  data: T,
  names: readonly Name[],
): { [Field in Name]: T[Field] & string } {
  const isText = (value: unknown) => typeof value === 'string' && value !== '';
  check(
    names.every((name) => isText(data[name])),
    'INVALID_RESPONSE',
  );
  // Only the named fields are copied; whatever else the server sent stays behind.
  return Object.fromEntries(names.map((name) => [name, data[name]])) as {
    [Field in Name]: T[Field] & string;
  };
}

const paymentOf = (envelope: ApiEnvelope<PaymentAnswer>): PaymentAnswer =>
  textsOf(dataOf(envelope), ['operationId', 'status']);
