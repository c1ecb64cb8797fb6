/*
 * Reads an ethereum: link that asks for a token transfer into token, recipient and exact amount,
 * or gives undefined when some part does not fit. One pattern splits the link; then the chain is
 * compared with the configured one, the query must hold exactly its two parameters, and the amount
 * is worked out on its digits. Amounts stay text because a uint256 can exceed what a number holds
 * exactly.
 */
import { Q7X_CHAIN_CONFIG } from '../vocabulary';
import { isWalletAddress } from './payloads';

export type Erc681TransferQr = {
  kind: 'erc681';
  /** Decimal text without leading zeros; null when the link names no chain. */
  chainId: string | null;
  tokenAddress: string;
  recipient: string;
  amountBaseUnits: string;
};

const LINK = /^ethereum:(?:pay-)?([^/@?]+)(?:@([0-9]+))?(?:\/([^?]+))?(?:\?(.*))?$/i;
const AMOUNT = /^\+?([0-9]*)(?:\.([0-9]+))?(?:e([0-9]+))?$/i;
const MAX_UINT256 = (2n ** 256n - 1n).toString();

/**
 * The lookahead keeps the last digit, so '01142' becomes '1142' and '000' becomes '0', not an
 * empty text.
 */
const withoutLeadingZeros = (digits: string) => digits.replace(/^0+(?=[0-9])/, '');

/** A decimal amount, possibly with an exponent, as an exact whole number above zero. */
export function parseUint256(text: string): string | undefined {
  const match = AMOUNT.exec(text);
  if (!match) return undefined;
  const [, integer = '', fraction = '', exponentDigits = '0'] = match;
  if (integer + fraction === '') return undefined;
  let digits = withoutLeadingZeros(integer + fraction);

  // Zeros go first so that 1e0000000001 still counts as 1e1. The cap of 78 keeps the zero padding
  // below short, whatever the link says.
  const exponent = withoutLeadingZeros(exponentDigits);
  if (exponent.length > 2 || Number(exponent) > 78) return undefined;
  const shift = fraction.length - Number(exponent);
  // More decimals than the exponent moves: the surplus must be zeros. For 1.50e1 the digits are
  // 150 and the shift is 1, so one zero is cut and 15 remains; 1.5 would lose its 5 and is
  // refused.
  if (shift > 0) {
    if (digits.length <= shift || /[^0]/.test(digits.slice(-shift))) return undefined;
    digits = digits.slice(0, -shift);
  } else {
    if (digits.length - shift > MAX_UINT256.length) return undefined;
    digits = withoutLeadingZeros(digits + '0'.repeat(-shift));
  }
  if (digits === '0' || digits.length > MAX_UINT256.length) return undefined;
  // Texts of equal length without leading zeros compare like the numbers they spell.
  return digits.length === MAX_UINT256.length && digits > MAX_UINT256 ? undefined : digits;
}

/**
 * The plus signs are replaced before the percent escapes are decoded, so %2B survives as a real
 * plus.
 */
const decodePart = (text: string) => decodeURIComponent(text.replaceAll('+', ' '));

/** The link's two parameters; anything beside them could change what the user agrees to. */
function readTransferQuery(query: string) {
  const values = new Map<string, string>();
  const pairs = query.split('&').filter((pair) => pair !== '');
  // A name given twice passes this count but fills one map entry, so the other value stays
  // undefined and the caller refuses the link.
  if (pairs.length !== 2) return undefined;
  try {
    for (const pair of pairs) {
      const [name = '', ...rest] = pair.split('=');
      values.set(decodePart(name), decodePart(rest.join('=')));
    }
  } catch {
    return undefined; // a broken percent escape
  }
  return { recipient: values.get('address'), amount: values.get('uint256') };
}

/** A token-transfer link on our chain, or nothing. */
export function decodeErc681(text: string): Erc681TransferQr | undefined {
  const match = LINK.exec(text);
  if (!match) return undefined;
  const [, tokenAddress, chain, functionName, query] = match;
  if (!isWalletAddress(tokenAddress) || functionName !== 'transfer' || !query) return undefined;

  const chainId = chain === undefined ? null : withoutLeadingZeros(chain);
  if (chainId !== null && chainId !== String(Q7X_CHAIN_CONFIG.chainId)) return undefined;

  const { recipient, amount } = readTransferQuery(query) ?? {};
  const amountBaseUnits = amount === undefined ? undefined : parseUint256(amount);
  if (!isWalletAddress(recipient) || amountBaseUnits === undefined) return undefined;
  return { kind: 'erc681', chainId, tokenAddress, recipient, amountBaseUnits };
}
