/*
 * Loads what a gift needs (session, friend and chosen Token) and hands it to the form, or shows a
 * loading or a retry page in its place. The outer component holds the round, which is the key of
 * the inner one: a new round discards the form with all its entries and loads again. Both a retry
 * and a change of account take that way.
 */
import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { useTextParameters } from '@/platform/useTextParameters';
import AppDialog from '@/ui/AppDialog';
import { LoadingPage } from '@/ui/LoadingPage';
import { RetryPage } from '@/ui/RetryPage';
import { useDialog } from '@/ui/useDialog';

import { pickToken } from './createGiftSending';
import { GiftForm } from './GiftForm';
import { GiftPage } from './GiftPage';
import { loadGiftSendContext } from './loadGiftSendContext';
import type { GiftSendingOptions } from './useGiftSending';
import { useRounds } from './useRounds';

/** The second step of giving: amount, design and words. Whoever comes back to it begins anew. */
export function CustomizeGiftCardScreen() {
  // The dialog stands outside the keyed part, so a message that is on show outlives a new round.
  const [round, startOver] = useRounds();
  const { show, dialogProps } = useDialog();
  return (
    <>
      <LoadedForm key={round} tell={show} startOver={startOver} />
      <AppDialog {...dialogProps} />
    </>
  );
}

type Props = Pick<GiftSendingOptions, 'tell'> & { startOver: () => void };

function LoadedForm({ tell, startOver }: Props) {
  const { t } = useTranslation();
  const { roomId = '', peerUserId, tokenAddress } = useTextParameters<'/customize-gift-card'>();
  // The load is repeated when the room, the friend or the Token in the route changes.
  const material = useLoaded(
    async () => pickToken(await loadGiftSendContext(roomId, peerUserId), tokenAddress),
    [roomId, peerUserId, tokenAddress],
    { isFinancial: true },
  );
  // In other phases the empty object makes all three undefined, so one check below covers them.
  const { session, friend, asset } = material.phase === 'ready' ? material.data : {};

  if (session && friend && asset) {
    return (
      <GiftForm
        {...{ session, friend, asset, roomId, tell }}
        onChanged={(changed) => material.update(() => changed)}
        onAccountChanged={startOver}
      />
    );
  }
  // Material that did load but lacks one of the three parts ends on the retry page as well, not on
  // a form with gaps.
  return (
    <GiftPage step="customize">
      {material.phase === 'loading' ? (
        <LoadingPage />
      ) : (
        <RetryPage
          buttonTestID="gift-card-load-retry"
          message={t('giftCard.loadFailed')}
          onRetry={startOver}
        />
      )}
    </GiftPage>
  );
}
