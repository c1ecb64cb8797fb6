import type { TokenType } from '@tavrin/shared-domain';

/** These move as pieces: their amount is a quantity. */
export const WHOLE_UNIT_ONLY_TOKEN_TYPES: ReadonlySet<TokenType> = new Set([
  'MEMBERSHIP',
  'COUPON',
  'TICKET',
  'GREETING',
]);
