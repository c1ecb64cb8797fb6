const MAX_DIGITS = 78;
const MAX_UINT256 = BigInt(`0x${'f'.repeat(64)}`);

/** Whether a text is a whole number above zero that the chain can hold, written without extras. */
export const isPositiveUint256 = (text: string): boolean =>
  text.length <= MAX_DIGITS && /^[1-9]\d*$/.test(text) && BigInt(text) <= MAX_UINT256;
