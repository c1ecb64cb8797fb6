import { t as translate, type TextKey, type Translate } from '.';

// What the app server says in English or in code, and the text that people read instead. The first
// row that matches counts, so the order matters where patterns overlap.
const knownMessages: readonly (readonly [RegExp, TextKey])[] = [
  [/^Network request failed$/, 'common.networkError'], // says an upload, like the next one
  [/^Upload failed: invalid response$/, 'common.pleaseTryLater'],
  [/^Session expired$/, 'profile.switchAccountReauthRequired'], // says our own client
  [/payer\s+and\s+receiver\s+wallet\s+cannot\s+be\s+the\s+same/i, 'common.sameWalletAddress'],
  [/source\s+and\s+target\s+wallet\s+cannot\s+be\s+the\s+same/i, 'common.sameWalletAddress'],
  [
    /paying\s+wallet\s+and\s+receiving\s+wallet\s+cannot\s+be\s+the\s+same/i,
    'common.sameWalletAddress',
  ],
  // Each looks for the first of its words only once in a line, however often they stand there.
  [/^(?:(?!收付款地址).)*收付款地址.*(相同|一致)/m, 'common.sameWalletAddress'],
  [
    /^(?:(?!付款钱包).)*付款钱包(?:(?!收款钱包).)*收款钱包.*(相同|一致)/m,
    'common.sameWalletAddress',
  ],
  [/merchant-to-merchant\s+payments\s+are\s+not\s+supported/i, 'common.merchantPaymentUnsupported'],
  [
    /payments\s+to\s+merchant\s+wallets\s+must\s+use\s+the\s+merchant\s+payment\s+flow/i,
    'common.merchantPaymentUnsupported',
  ],
  [/current\s+password\s+is\s+incorrect/i, 'profile.oldPasswordIncorrect'],
  [/^current email is not set$/i, 'profile.changeEmailNotSet'],
  [/^current email is not verified$/i, 'profile.changeEmailNotVerified'],
  [/^new email must be different from current email$/i, 'profile.changeEmailSameAsCurrent'],
  [/^EMAIL_ALREADY_REGISTERED$/i, 'profile.changeEmailAlreadyInUse'],
  [/^invalid or expired verification code$/i, 'auth.codeInvalid'],
  [/^invalid or expired change email token$/i, 'profile.changeEmailTokenInvalid'],
  [/^invalid change email token$/i, 'profile.changeEmailTokenInvalid'],
  [/^current email has changed\. please restart email change\.$/i, 'profile.changeEmailStale'],
  [
    /^too many verification attempts\. please try again later$/i,
    'profile.changeEmailTooManyAttempts',
  ],
  [/^please wait before requesting another code$/i, 'auth.codeRateLimited'],
  [/^too many requests\. please try again later$/i, 'auth.codeRateLimited'],
  [/^failed to send verification email\. please try again later$/i, 'auth.codeSendFailedHint'],
  [/^validation failed$/i, 'profile.newEmailInvalidFormat'],
  [/^PAYMENT_SESSION_UNAVAILABLE$/i, 'paymentErrors.sessionUnavailable'],
  [/^PAYMENT_SESSION_EXPIRED$/i, 'paymentErrors.sessionExpired'],
  [/^PAYMENT_SESSION_ALREADY_CLAIMED$/i, 'paymentErrors.sessionAlreadyClaimed'],
  [/^PAYMENT_SESSION_INVALID_STATUS$/i, 'paymentErrors.sessionInvalidStatus'],
  [/^PAYMENT_AUTH_REQUIRED$/i, 'paymentErrors.authRequired'],
  [/^PAYMENT_AUTH_NOT_CONFIGURED$/i, 'paymentErrors.authNotConfigured'],
  [/^PAYMENT_PIN_INVALID$/i, 'paymentErrors.pinInvalid'],
  [/^PAYMENT_PIN_LOCKED$/i, 'paymentErrors.pinLocked'],
  [/^PAYMENT_BIOMETRIC_CREDENTIAL_INVALID$/i, 'paymentErrors.biometricCredentialInvalid'],
  [/^PAYMENT_AUTH_CHALLENGE_EXPIRED$/i, 'paymentErrors.authChallengeExpired'],
  [/^PAYMENT_AUTH_CHALLENGE_REPLAYED$/i, 'paymentErrors.authChallengeReplayed'],
  [/^PAYMENT_SIGNATURE_INVALID$/i, 'paymentErrors.signatureInvalid'],
  [/^PAYMENT_REQUEST_MISMATCH$/i, 'paymentErrors.requestMismatch'],
  [/dynamic payment requires the v2 token contract/i, 'paymentErrors.tokenRequiresV2'],
  [/tokens must be moved in whole-number amounts/i, 'scan.integerAmountRequired'],
  [
    /amount must be an exact multiple of this token's required usage unit/i,
    'paymentScanConfirm.amountGranularityHint',
  ],
  [
    /amount must be an exact multiple of this token's whole-card value/i,
    'paymentScanConfirm.faceValueGranularityHint',
  ],
  [/source wallet balance is insufficient/i, 'paymentErrors.insufficientBalance'],
  [/^INSUFFICIENT_BALANCE$/i, 'paymentErrors.insufficientBalance'],
  [/token balance is (unavailable|zero)/i, 'paymentErrors.balanceUnavailable'],
  [/(payment|transaction) amount must be greater than zero/i, 'paymentErrors.amountMustBePositive'],
  [/payment amount is too large/i, 'paymentErrors.amountTooLarge'],
  [
    /payment amount must be a non-negative decimal with at most two places/i,
    'paymentErrors.amountInvalidFormat',
  ],
  [/token issuer is not active/i, 'paymentErrors.issuerNotActive'],
  [/payment receiver is no longer available/i, 'paymentErrors.receiverUnavailable'],
  [
    /payment source (wallet is no longer available|no longer matches the request)/i,
    'paymentErrors.sourceWalletUnavailable',
  ],
  [
    /an issuer-associated merchant context cannot pay itself/i,
    'paymentErrors.merchantSelfPayNotAllowed',
  ],
  [/^token cannot be redeemed$/i, 'paymentErrors.tokenNotRedeemable'],
  [/^GIFT_SELF_NOT_ALLOWED$/i, 'chatx.giftErrSelfNotAllowed'],
  [/^GIFT_NOT_FRIENDS$/i, 'chatx.giftErrNotFriends'],
  [/^GIFT_TOKEN_NOT_TRANSFERABLE$/i, 'chatx.giftErrNotTransferable'],
  [/^GIFT_TOKEN_VERSION_UNSUPPORTED$/i, 'chatx.giftErrVersionUnsupported'],
  [/^GIFT_RECIPIENT_UNSUPPORTED$/i, 'chatx.giftErrRecipientUnsupported'],
  [/^GIFT_WALLET_INACTIVE$/i, 'chatx.giftErrWalletInactive'],
  [/^GIFT_TOKEN_EXPIRES_TOO_SOON$/i, 'chatx.giftErrExpiresTooSoon'],
  [/^GIFT_INSUFFICIENT_BALANCE$/i, 'chatx.giftErrInsufficientBalance'],
  [/^GIFT_ALREADY_PENDING$/i, 'chatx.giftErrAlreadyPending'],
  [/^GIFT_USER_NOT_FOUND$/i, 'chatx.giftErrUserNotFound'],
  [/^GIFT_TOKEN_NOT_FOUND$/i, 'chatx.giftErrTokenNotFound'],
  [/^GIFT_PARTICIPANT_NOT_FOUND$/i, 'chatx.giftErrParticipantNotFound'],
  // Every gift code that has no text of its own.
  [/^GIFT_[A-Z0-9_]+$/i, 'chatx.actionFailed'],
];

/** Written for programs, as in "CONTEXT_UNAVAILABLE". */
const isCode = (text: string) => /^[A-Z][A-Z0-9]*(_[A-Z0-9]+)+$/.test(text);

/** The text to show for a server's message; words that nobody knows are shown as they were sent. */
export function getLocalizedApiErrorMessage(
  t: Translate,
  message: unknown,
  fallbackKey: TextKey,
): string {
  const text = message === undefined || message === null ? '' : String(message).trim();
  if (text === '') return t(fallbackKey);
  const known = knownMessages.find(([pattern]) => pattern.test(text));
  if (known) return t(known[1]);
  return isCode(text) ? t(fallbackKey) : text;
}

/** What our own clients say where the server gave a number and no words. */
const WORDLESS = /^(?:API error|Upload failed): (\d+)$/;

/**
 * What an error says to people; empty where whoever asked has to find the words. A server that fell over
 * the request has found no fault with it, so that isn't left to them. A TypeError and its like are faults
 * of the program, whose words nobody wrote for people.
 */
export function wordsOf(error: unknown): string {
  if (!(error instanceof Error) || error.name !== 'Error') return '';
  const status = Number(WORDLESS.exec(error.message)?.[1]);
  if (status === 408 || status >= 500) return translate('common.pleaseTryLater');
  return status ? '' : error.message;
}

/** Why something that was asked for isn't there. */
export const failedLoadText = (t: Translate, error: unknown): string =>
  getLocalizedApiErrorMessage(t, wordsOf(error), 'common.pleaseTryLater');
