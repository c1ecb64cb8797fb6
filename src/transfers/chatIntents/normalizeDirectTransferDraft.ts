import { getGiftCardTheme, isUuid, isWalletAddress } from '@tavrin/shared-domain';

import { centsOf, centsToDisplay } from '@/i18n/amounts';
import type { DirectTransferRequest } from '@/services/api/chatMoney';
import type { Cents } from '@/services/api/types';

import { NOTE_MAX_LENGTH } from '../form/amountRules';
import { isPositiveUint256 } from '../form/isPositiveUint256';
import { copyOf } from '../intents/copyOf';
import { check } from './check';

/** One payment to a chat friend. Only transfers carry a note, and only gifts the other decorations. */
export type DirectTransferDraft = Omit<DirectTransferRequest, 'idempotencyKey'>;

/** As a form holds it: blanks around texts, and texts left empty, don't matter. */
export type DirectTransferInput = Omit<DirectTransferDraft, 'cardTheme'> & { cardTheme?: string };

/** How long its texts may be. An emoji counts as one. */
export const MAX_CODE_POINTS = {
  note: NOTE_MAX_LENGTH,
  blessingMessage: 200,
  recipientDisplayName: 30,
};

/** Nothing for a text that says nothing. */
export const trimmedText = (value: unknown): string | undefined =>
  (typeof value === 'string' && value.trim()) || undefined;

/**
 * The one form of a payment. Its JSON text is stored and tells equal payments: the order of the fields
 * must never change, and no field may come in by itself.
 */
export function normalizeDirectTransferDraft(input: DirectTransferInput) {
  const recipientId = trimmedText(input.recipientId)?.toLowerCase();
  const roomId = trimmedText(input.roomId);
  const tokenAddress = trimmedText(input.tokenAddress)?.toLowerCase();
  const { kind } = input;
  const isGift = kind === 'GIFT';
  const isWhole = isUuid(recipientId) && roomId !== undefined && isWalletAddress(tokenAddress);
  check(isWhole && (isGift || kind === 'TRANSFER'), 'INVALID_REQUEST');

  // No amount is refused like an amount of nothing.
  const amountCents: Cents = String(centsOf(trimmedText(input.amount)) ?? 0);
  check(isPositiveUint256(amountCents), 'INVALID_AMOUNT');
  const note = trimmedText(input.note);
  const blessingMessage = trimmedText(input.blessingMessage);
  const recipientDisplayName = trimmedText(input.recipientDisplayName);
  const themeId = trimmedText(input.cardTheme);
  const cardTheme = getGiftCardTheme(themeId)?.id;
  const texts = { note, blessingMessage, recipientDisplayName };
  const areShort = Object.entries(MAX_CODE_POINTS).every(
    ([name, most]) => [...(texts[name as keyof typeof texts] ?? '')].length <= most,
  );
  check(areShort && cardTheme === themeId, 'INVALID_DECORATION');
  const foreign = isGift ? note : (blessingMessage ?? recipientDisplayName ?? cardTheme);
  check(foreign === undefined, 'INVALID_DECORATION');

  const draft: DirectTransferDraft = copyOf({
    recipientId,
    roomId,
    tokenAddress,
    amount: centsToDisplay(amountCents),
    kind,
    note,
    blessingMessage,
    recipientDisplayName,
    cardTheme,
  } satisfies Record<keyof DirectTransferDraft, unknown>);
  return { draft, amountCents, fingerprint: JSON.stringify(draft) };
}
