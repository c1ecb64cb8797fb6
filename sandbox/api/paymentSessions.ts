/*
 * Carries a payment from the payer's code to the moved value. The payer opens a session and shows
 * its id and scan secret; a merchant who scans them may preview it and then request an amount; the
 * payer approves or rejects. The session record is the shared state, and its status guards the
 * order: CREATED, REQUESTED, PROCESSING, then SUCCEEDED or FAILED, with REJECTED as the payer's
 * way out. With the directCollect setting, a request goes straight to collecting and skips the
 * payer's answer.
 */
import type { PaymentSession } from '@/services/api/types';

import { refuse } from '../http/refuse';
import { display, parseAmount } from '../world/amounts';
import type { World } from '../world/createWorld';
import {
  checkSignature,
  findCredential,
  issueChallenge,
  sessionPurpose,
} from '../world/deviceKeys';
import { newId, newSecret } from '../world/ids';
import { countTowardsMembership } from '../world/memberships';
import { checkMerchantPayment } from '../world/merchantPayments';
import { moveValue } from '../world/moveValue';
import { hasPaymentFactor } from '../world/paymentAuthorization';
import { checkPin } from '../world/paymentPin';
import type { Account, PaymentSessionRecord } from '../world/records';
import { sendPush } from '../world/sendPush';
import { allowedActions } from '../world/tokens';
import { findHolding, holdingOf, spendableCents } from '../world/wallets';
import { findToken } from './assets';
import { type Call, forAccounts } from './call';
import { choice, text } from './fields';
import { newestFirst } from './lists';

const LIFETIME_MS = 5 * 60_000;
const pollingIntervalMs = 2000;

/**
 * This is the payer's balance whoever asks, so a merchant's view of a session shows what the payer
 * can still spend.
 */
const spendableOf = (world: World, { payerId, tokenAddress }: PaymentSessionRecord) =>
  spendableCents(world, holdingOf(world, world.accounts.get(payerId)!.wallet, tokenAddress));

/**
 * EXPIRED is left out because scannedSession answers it earlier with an error of its own.
 */
const isEnded = ({ status }: PaymentSessionRecord) =>
  status === 'SUCCEEDED' || status === 'REJECTED' || status === 'FAILED';

/**
 * The limit itself counts: with strongAuthFromCents at 10000, a payment of 10000 needs strong
 * proof and one of 9999 does not. A session without an amount counts as 0.
 */
const needsStrongProof = (world: World, { cents = 0 }: PaymentSessionRecord) =>
  cents >= world.settings.strongAuthFromCents;

/**
 * Until a merchant has requested an amount there is nothing to show but the common part, so
 * callers must expect the other fields to be absent.
 */
function sessionView(world: World, session: PaymentSessionRecord): PaymentSession {
  const { type, name } = world.tokens.get(session.tokenAddress)!;
  const { id: sessionId, status, cents, merchantId, receiverWallet, operationId } = session;
  const common = { sessionId, status, token: { name, type }, pollingIntervalMs };
  const merchant = merchantId ? world.merchants.get(merchantId) : undefined;
  if (cents === undefined || !merchant) return common;
  const till = world.subWallets.find(({ wallet }) => wallet === receiverWallet);
  const isPaid = operationId !== undefined;
  // Before an operation exists the amount is still to come off: 1000 spendable and 300 asked
  // previews 700. Afterwards it is not subtracted a second time. The preview below stops at 0.
  const remaining = spendableOf(world, session) - (isPaid ? 0 : cents);
  return {
    ...common,
    amount: display(cents, type),
    merchant: { id: merchant.id, name: merchant.name },
    receiver: { walletLabel: till?.label ?? 'Main wallet' },
    remainingBalancePreview: display(Math.max(0, remaining), type),
    riskLevel: needsStrongProof(world, session) ? 'STRONG_AUTH' : 'NORMAL',
    operationId,
  };
}

function ownSession({ world, account }: Call, sessionId: string) {
  const session = world.paymentSessions.get(sessionId);
  return session?.payerId === account.id ? session : refuse(404, 'PAYMENT_SESSION_UNAVAILABLE');
}

/** The session behind a scanned code, for a merchant who may collect this Token. */
function scannedSession({ world, actingFor, body }: Call, sessionId: string) {
  const session = world.paymentSessions.get(sessionId);
  // An unknown session and a wrong secret get the same answer, so the reply does not tell whether
  // the id exists.
  if (!session || session.scanSecret !== text(body, 'scanSecret')) {
    return refuse(404, 'PAYMENT_SESSION_UNAVAILABLE');
  }
  if (session.status === 'EXPIRED') refuse(410, 'PAYMENT_SESSION_EXPIRED');
  const { merchant, staff, subWallet, wallet, contextId } = actingFor;
  if (!merchant || !staff) return refuse(403, 'This needs a merchant wallet');
  if (!staff.capabilities.canRedeem) refuse(403, 'This wallet cannot collect payments');
  const token = world.tokens.get(session.tokenAddress)!;
  // A Token can be collected only by the merchant who issued it, so a capable member of another
  // merchant's staff is still refused.
  if (token.merchantId !== merchant.id) refuse(403, 'Another merchant issued this Token');
  return { session, token, merchant, staff, subWallet, wallet, contextId };
}

/** Takes the amount; the session's status lets that happen only once. */
function collect(world: World, session: PaymentSessionRecord) {
  const payer = world.accounts.get(session.payerId)!;
  const { cents = 0, merchantId = '', receiverWallet = '' } = session;
  const token = world.tokens.get(session.tokenAddress)!;
  // The request checked this too, but time may pass before the payer approves, so it is checked
  // again just before the value moves.
  checkMerchantPayment(world, token, cents);
  const operation = moveValue(world, {
    type: 'PAYMENT_SESSION',
    token,
    cents,
    from: payer.wallet,
    to: receiverWallet,
    entityId: session.id,
    actorId: payer.id,
    // Membership is credited here and not when the transfer starts, so a failed payment counts for
    // nothing.
    onSucceeded() {
      session.status = 'SUCCEEDED';
      countTowardsMembership(world, { accountId: payer.id, merchantId, cents });
    },
    onFailed: () => void (session.status = 'FAILED'),
  });
  // PROCESSING is what makes a second approval fail, as approve accepts only REQUESTED. It is set
  // after moveValue returns, so both callbacks must run later than this line, or their result
  // would be overwritten.
  session.status = 'PROCESSING';
  session.operationId = operation.id;
}

/**
 * Returns nothing when the proof is good enough and refuses otherwise, so it must run before
 * collect. A plain CONFIRM is enough below the strong limit; PIN and BIOMETRIC are checked at any
 * amount.
 */
function checkApproval({ world, account, body }: Call, session: PaymentSessionRecord) {
  const method = choice(body, 'method', ['CONFIRM', 'PIN', 'BIOMETRIC']);
  if (method === 'CONFIRM' && needsStrongProof(world, session))
    refuse(403, 'PAYMENT_AUTH_REQUIRED');
  if (method === 'PIN') checkPin(world, account, body.pin);
  if (method === 'BIOMETRIC') {
    const credential = findCredential(world, account, body.credentialId);
    // The purpose names both the session and the credential, matching the one used by
    // auth-challenges, so the challenge belongs to this payment and this key.
    checkSignature(world, account, {
      key: credential.publicKeyJwk,
      purpose: sessionPurpose(session.id, credential.id),
      challengeId: text(body, 'challengeId'),
      signature: text(body, 'signature'),
    });
  }
}

function askPayer(
  world: World,
  payer: Account,
  session: PaymentSessionRecord,
  merchantName: string,
) {
  const { type, symbol } = world.tokens.get(session.tokenAddress)!;
  sendPush(world, payer.id, {
    data: { type: 'PAYMENT_REQUEST', entityId: session.id },
    notification: {
      title: merchantName,
      body: `asks for ${display(session.cents ?? 0, type)} ${symbol}`,
    },
  });
}

/**
 * Claims a session for one merchant context and one amount. All checks come before the first
 * write, so a refused request leaves the session CREATED and the merchant can try again.
 */
function request(call: Call, sessionId: string) {
  const { world, body } = call;
  const { session, token, merchant, wallet, contextId } = scannedSession(call, sessionId);
  const cents = parseAmount(body.amount);
  // This is a function because status and operationId change further down; each call reads the
  // session as it is then.
  const answer = () => ({
    sessionId,
    status: session.status,
    amount: display(session.cents!, token.type),
    pollingIntervalMs,
    operationId: session.operationId,
  });
  // Repeating the same request is harmless: it returns the current state without asking or
  // charging again. The same context with another amount falls through to the status check and
  // gets a 409.
  if (session.contextId === contextId && session.cents === cents) return answer();
  if (session.contextId && session.contextId !== contextId) {
    refuse(409, 'PAYMENT_SESSION_ALREADY_CLAIMED');
  }
  if (session.status !== 'CREATED') refuse(409, 'PAYMENT_SESSION_INVALID_STATUS');

  const payer = world.accounts.get(session.payerId)!;
  checkMerchantPayment(world, token, cents);
  // Spending the whole balance is allowed: 500 cents of 500 pass, 501 are refused.
  if (cents > spendableOf(world, session)) {
    refuse(400, 'source wallet balance is insufficient', 'INSUFFICIENT_BALANCE');
  }
  const claimed = { cents, contextId, merchantId: merchant.id, receiverWallet: wallet };
  // The session has no amount yet, so the requested cents are laid over a copy for this test. A
  // payer with no payment factor could never approve such an amount, so it is refused now.
  if (needsStrongProof(world, { ...session, cents }) && !hasPaymentFactor(world, payer)) {
    refuse(403, 'PAYMENT_AUTH_NOT_CONFIGURED');
  }
  Object.assign(session, claimed, { status: 'REQUESTED' });
  if (world.settings.directCollect) collect(world, session);
  else askPayer(world, payer, session, merchant.name);
  return answer();
}

export const paymentSessions = forAccounts({
  'POST /payment-sessions': ({ world, account, body }) => {
    const token = findToken(world, text(body, 'tokenAddress'));
    const holding = findHolding(world, account.wallet, token.id);
    // A wallet that never held the Token is treated like one with nothing left to spend.
    if (!holding || spendableCents(world, holding) === 0) refuse(400, 'token balance is zero');
    if (!allowedActions(world, token, holding).canRedeem) {
      refuse(400, 'token cannot be redeemed');
    }
    const session = world.paymentSessions.put({
      id: newId(),
      scanSecret: newSecret(),
      status: 'CREATED',
      payerId: account.id,
      tokenAddress: token.id,
      createdAt: world.clock.isoNow(),
      expiresAt: world.clock.isoIn(LIFETIME_MS),
    });
    // The view leaves the secret out, so it is added here for the payer's code to carry; preview
    // and request both demand it.
    const { id: sessionId, scanSecret } = session;
    return {
      ...sessionView(world, session),
      qrPayload: { type: 'tavrin_payment_session', version: 1, sessionId, scanSecret },
    };
  },

  'GET /payment-sessions/pending': ({ world, account }) =>
    newestFirst(
      world.paymentSessions.filter(
        ({ payerId, status }) => payerId === account.id && status === 'REQUESTED',
      ),
    ).map((session) => sessionView(world, session)),

  'GET /payment-sessions/:sessionId': ({ world, account, actingFor }, sessionId) => {
    const session = world.paymentSessions.get(sessionId);
    // Both sides may poll: the payer, and the merchant context that claimed the session.
    const isConcerned =
      session?.payerId === account.id || session?.contextId === actingFor.contextId;
    return session && isConcerned
      ? sessionView(world, session)
      : refuse(404, 'PAYMENT_SESSION_UNAVAILABLE');
  },

  'POST /payment-sessions/:sessionId/preview': (call, sessionId) => {
    const { world } = call;
    const { session, token, merchant, staff, subWallet, wallet, contextId } = scannedSession(
      call,
      sessionId,
    );
    if (isEnded(session)) refuse(410, 'PAYMENT_SESSION_UNAVAILABLE');
    const payer = world.accounts.get(session.payerId)!;
    // A price of 0 is left undefined, just like one that is not set.
    const shown = (cents: number | undefined) => (cents ? display(cents, token.type) : undefined);
    return {
      merchant: { id: merchant.id, name: merchant.name },
      token: {
        name: token.name,
        type: token.type,
        usagePrice: shown(token.usagePriceCents),
        faceValue: shown(token.faceValueCents),
      },
      availableBalance: display(spendableOf(world, session), token.type),
      payer: { walletAddress: payer.wallet, displayName: payer.nickname },
      receiver: {
        walletAddress: wallet,
        contextId,
        accountType: staff.role === 'MASTER' ? 'MERCHANT_MASTER' : 'MERCHANT_STAFF',
        walletLabel: subWallet?.label,
      },
    };
  },

  'POST /payment-sessions/:sessionId/request': request,

  'POST /payment-sessions/:sessionId/auth-challenges': (call, sessionId) => {
    const { id } = findCredential(call.world, call.account, call.body.credentialId);
    const purpose = sessionPurpose(ownSession(call, sessionId).id, id);
    return issueChallenge(call.world, call.account, purpose);
  },

  'POST /payment-sessions/:sessionId/approve': (call, sessionId) => {
    const session = ownSession(call, sessionId);
    if (session.status === 'EXPIRED') refuse(410, 'PAYMENT_SESSION_EXPIRED');
    // Only a requested session can be approved, so the amount and receiver that collect reads are
    // already set by the request.
    if (session.status !== 'REQUESTED') refuse(409, 'PAYMENT_SESSION_INVALID_STATUS');
    checkApproval(call, session);
    collect(call.world, session);
    return sessionView(call.world, session);
  },

  'POST /payment-sessions/:sessionId/reject': (call, sessionId) => {
    const session = ownSession(call, sessionId);
    if (session.status === 'EXPIRED') refuse(410, 'PAYMENT_SESSION_EXPIRED');
    if (session.status !== 'REQUESTED') refuse(409, 'PAYMENT_SESSION_INVALID_STATUS');
    session.status = 'REJECTED';
    return sessionView(call.world, session);
  },
});
