import { isSameCard, type TransferCard } from '../../form/transferCard';
import type { TransferRoute } from '../rules/transferRoute';

/**
 * The card that the form pays with: the chosen one as long as it is offered, or else the one that the
 * page was opened for, or else the first that can pay.
 */
export function chooseCard(
  cards: readonly TransferCard[],
  chosen: TransferCard | null,
  { request, contractAddress, isSourceSwitch }: TransferRoute,
): TransferCard | null {
  // The page of a Token that can't pay opens the form with it all the same, and the form says why.
  const isFreeToFail = !request && !isSourceSwitch;
  const wanted =
    contractAddress === undefined
      ? undefined
      : cards.find(
          (card) =>
            isSameCard(card, { contractAddress }) && (isFreeToFail || card.blockReason === null),
        );
  if (request) return (request.isValid && wanted) || null;

  const kept = cards.find((card) => isSameCard(chosen, card));
  if (kept || wanted) return kept ?? wanted ?? null;
  if (isSourceSwitch) return null; // another Token mustn't slip in with another wallet
  return cards.find(({ blockReason }) => blockReason === null) ?? cards[0] ?? null;
}

/** Whether the Token that the page was opened for can't be paid from this wallet. */
export function isTokenMissing(
  cards: readonly TransferCard[],
  card: TransferCard | null,
  { request, contractAddress, isSourceSwitch }: TransferRoute,
): boolean {
  if (request && !request.isValid) return true;
  if (contractAddress === undefined || !(request || (isSourceSwitch && !card))) return false;
  return !cards.some((one) => isSameCard(one, { contractAddress }) && one.blockReason === null);
}
