/*
 * Defines the payloads that app codes carry and decides whether an unknown object is one of them.
 * A caller first settles with isAppQrType that the type is known, then isValidTavrinPayload runs
 * that type's entry in one table of checks. Apart from the public claim, the checks look at named
 * fields and let extra ones pass.
 */
import { isStandardUuid } from '../isUuid';
import type { StaffRole } from '../vocabulary';

export const TAVRIN_QR_PROTOCOL = 'tavrin';
export const TAVRIN_QR_PROTOCOL_VERSION = 1;

export type UserReceiveQrPayload = {
  type: 'user_receive';
  walletAddress: string;
  id?: string;
  publicId?: string;
};

export type MerchantReceiveQrPayload = {
  type: 'merchant_receive';
  merchantId: string;
  walletAddress: string;
  id?: string;
  merchantName?: string;
  walletLabel?: string;
  tokenAddress?: string;
  /** Display text, or empty when the payer chooses. */
  amount?: string;
  walletType?: StaffRole;
  timestamp?: number;
};

export type AddFriendQrPayload = { type: 'add_friend'; id: string; nickname?: string };

type SessionQr<Type extends string> = {
  type: Type;
  version: 1;
  sessionId: string;
  scanSecret: string;
};
export type PaymentSessionQrPayload = SessionQr<'tavrin_payment_session'>;
export type WebLoginQrPayload = SessionQr<'tavrin_web_login'>;
export type MerchantActionQrPayload = SessionQr<'tavrin_merchant_action'>;

export type PublicClaimQrPayload = { type: 'tavrin_public_claim'; campaignId: string };

/** A consumer's public id; the server knows the wallet behind it. */
export type UserIdQrPayload = { type: 'TAVRIN_USER'; id: string };

/** The code of an older kind of card payment: recognised, so that it can be refused by name. */
export type TokenPaymentReceiveQrPayload = { type: 'token_payment_receive' };

export type AppQrPayload =
  | UserReceiveQrPayload
  | MerchantReceiveQrPayload
  | AddFriendQrPayload
  | PaymentSessionQrPayload
  | WebLoginQrPayload
  | MerchantActionQrPayload
  | PublicClaimQrPayload
  | UserIdQrPayload
  | TokenPaymentReceiveQrPayload;

export type AppQrType = AppQrPayload['type'];

const ADDRESS = /^0x[0-9a-fA-F]{40}$/;
/**
 * Neither a slash nor a dot fits, so '../x' is refused, as are an empty id and one of 129
 * characters.
 */
const SESSION_ID = /^[A-Za-z0-9_-]{1,128}$/;
/**
 * One or two decimals after a point, with no sign or exponent: '12.5' and '0.01' fit, '12.345' and
 * '5.' do not.
 */
const RECEIVE_AMOUNT = /^[0-9]+(\.[0-9]{1,2})?$/;

type Fields = Record<string, unknown>;

const isText = (value: unknown): value is string => typeof value === 'string';
/**
 * Blank text counts as missing, but nothing is trimmed: a value with spaces around it passes and
 * stays as it is.
 */
const isFilledText = (value: unknown) => isText(value) && value.trim() !== '';
/**
 * An optional field may be left out but not be null, since null is neither undefined nor text.
 */
const isOptionalText = (value: unknown) => value === undefined || isText(value);

export const isWalletAddress = (value: unknown): value is string =>
  isText(value) && ADDRESS.test(value);

/** A receive code may leave the amount to the payer; an amount that it names is more than zero. */
export function isValidOptionalMerchantReceiveAmount(amount: unknown): boolean {
  if (amount === undefined || amount === '') return true;
  // The pattern alone would accept '0.00', so one digit from 1 to 9 is demanded as well. Numbers
  // and null fail at the first test.
  return isText(amount) && RECEIVE_AMOUNT.test(amount) && /[1-9]/.test(amount);
}

const isSession = ({ version, sessionId, scanSecret }: Fields) =>
  version === 1 && isText(sessionId) && SESSION_ID.test(sessionId) && isFilledText(scanSecret);

/**
 * The Record type makes a new payload type fail to compile until it has a check here. The claim's
 * four keys are its type, its campaignId and the two marks; asking for 'protocol' stops an
 * unmarked code from reaching four with other fields.
 */
const checks: Record<AppQrType, (fields: Fields) => boolean> = {
  user_receive: ({ walletAddress, id, publicId }) =>
    isWalletAddress(walletAddress) && isOptionalText(id) && isOptionalText(publicId),
  merchant_receive: (fields) =>
    isFilledText(fields.merchantId) &&
    isWalletAddress(fields.walletAddress) &&
    isOptionalText(fields.id) &&
    isOptionalText(fields.merchantName) &&
    isOptionalText(fields.walletLabel) &&
    (fields.tokenAddress === undefined || isWalletAddress(fields.tokenAddress)) &&
    isValidOptionalMerchantReceiveAmount(fields.amount) &&
    [undefined, 'MASTER', 'STAFF'].includes(fields.walletType as undefined) &&
    (fields.timestamp === undefined || Number.isFinite(fields.timestamp)),
  add_friend: ({ id, nickname }) => isFilledText(id) && isOptionalText(nickname),
  tavrin_payment_session: isSession,
  tavrin_web_login: isSession,
  tavrin_merchant_action: isSession,
  // Claim codes are printed by strangers: nothing may ride along in them.
  tavrin_public_claim: (fields) =>
    'protocol' in fields && Object.keys(fields).length === 4 && isStandardUuid(fields.campaignId),
  TAVRIN_USER: ({ id }) => isFilledText(id),
  // Nothing beyond the type is looked at, so such a code is recognised whatever else it holds.
  token_payment_receive: () => true,
};

/**
 * Compares with the table's own keys. An `in` test would also find inherited names such as
 * 'toString', whose lookup in the table is no check.
 */
export const isAppQrType = (value: unknown): value is AppQrType =>
  isText(value) && Object.keys(checks).includes(value);

/**
 * The type must have passed isAppQrType, or the lookup may find no function to call. The payload's
 * own `type` is not compared with it here.
 */
export function isValidTavrinPayload(payload: object, type: AppQrType): boolean {
  return checks[type](payload as Fields);
}
