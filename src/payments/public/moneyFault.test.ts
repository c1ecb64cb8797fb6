/*
 * Checks what people are told when moving money fails. Each case builds an error and compares the
 * whole answer: a refusal with a title, a bare message for records that can't be read, a notice
 * when the outcome is unknown, or null when there is nothing to say.
 */
import type { Translate } from '@/i18n';
import { apiError } from '@/services/api/apiError';

import { moneyFault } from './moneyFault';

/**
 * Returns the key itself, so the expectations name translation keys and don't depend on the
 * wording.
 */
const key = ((name: string) => name) as Translate;
const refused = (message: string) => ({ title: 'scan.payFailed', message, tone: 'error' });
const unread = (message: string) => ({ message, tone: 'error' });
/**
 * Its info tone and title keep an open outcome apart from a failure.
 */
const unknown = {
  title: 'walletTransfer.pending',
  message: 'directTransfer.uncertain',
  tone: 'info',
};

// Some cases differ in one property alone: a reason replaces the message of the unknown outcome,
// and the error's name chooses between the two storage texts.
test.each([
  [
    'the server has said why',
    apiError('source wallet balance is insufficient', 'INSUFFICIENT_BALANCE', 400),
    refused('paymentErrors.insufficientBalance'),
  ],
  [
    'it has said so in code',
    apiError('PAYMENT_AUTH_REQUIRED', 'PAYMENT_AUTH_REQUIRED', 403),
    refused('paymentErrors.authRequired'),
  ],
  [
    'it has only a number',
    apiError('API error: 429', undefined, 429),
    refused('scan.payFailedHint'),
  ],
  ['the PIN is locked', apiError('', 'PAYMENT_PIN_LOCKED'), refused('paymentErrors.pinLocked')],
  ['nobody knows what happened', apiError('', 'ACCEPTANCE_UNCERTAIN'), unknown],
  [
    'it can’t be sent again',
    Object.assign(apiError('', 'ACCEPTANCE_UNCERTAIN'), {
      reason: apiError('', 'PAYMENT_PIN_LOCKED'),
    }),
    { ...unknown, message: 'paymentErrors.pinLocked' },
  ],
  [
    'a chat’s payments can’t be read',
    apiError('', 'INTENT_STORAGE_INVALID'),
    unread('directTransfer.storageUnavailable'),
  ],
  [
    'the wallet’s can’t',
    Object.assign(apiError('', 'INTENT_STORAGE_INVALID'), { name: 'WalletTransferIntentError' }),
    unread('walletTransfer.storageUnavailable'),
  ],
  [
    'the session can’t be read',
    apiError('', 'SESSION_MISSING', 401),
    unread('scan.securityCheckUnavailable'),
  ],
  [
    'there is no room to note it down',
    apiError('', 'INTENT_NOT_SAVED'),
    refused('directTransfer.storageUnavailable'),
  ],
  ['the person has given up', apiError('', 'AUTHORIZATION_CANCELLED'), null],
])('when %s, people read it', (_, error, said) => expect(moneyFault(key, error)).toEqual(said));

test('the reason of a repetition is kept back while an earlier request is open', () => {
  // A 400 can be a refusal, as in the table above; here the third argument makes the answer the
  // unknown one.
  expect(moneyFault(key, apiError('token cannot be redeemed', undefined, 400), 'unknown')).toEqual(
    unknown,
  );
});
