import { accepted } from '@/services/api/accepted';
import { getApiErrorCode } from '@/services/api/apiError';
import type * as DiscardApi from '@/services/api/discard';
import type { DiscardQuote } from '@/services/api/types';

/** Why a Token can't be given back. Each has its text in `discard.…`. */
export type Obstacle =
  'unavailable' | 'quoteUnavailable' | 'noBalance' | 'expired' | 'notTransferable';

/** What the server says of giving the Token back now. */
type Offer = { quote: DiscardQuote } | { obstacle: Obstacle; hasFailed: boolean };

const obstacles: Partial<Record<string, Obstacle>> = {
  DISCARD_NO_BALANCE: 'noBalance',
  DISCARD_TOKEN_EXPIRED: 'expired',
  DISCARD_TOKEN_NOT_TRANSFERABLE: 'notTransferable',
};

/** Some refusals carry their code in place of a message. */
export const discardErrorCode = (error: unknown) =>
  getApiErrorCode(error) ?? (error instanceof Error ? error.message : '');

export async function askForOffer(
  server: Pick<typeof DiscardApi, 'getDiscardStatus' | 'getDiscardQuote'>,
  tokenAddress: string,
): Promise<Offer> {
  let obstacle: Obstacle = 'unavailable';
  try {
    const { available } = await accepted(server.getDiscardStatus());
    if (!available) return { obstacle, hasFailed: false };
    obstacle = 'quoteUnavailable';
    const quote = await accepted(server.getDiscardQuote(tokenAddress));
    return quote ? { quote } : { obstacle, hasFailed: true };
  } catch (error) {
    const known = obstacles[discardErrorCode(error)];
    return { obstacle: known ?? obstacle, hasFailed: !known };
  }
}
