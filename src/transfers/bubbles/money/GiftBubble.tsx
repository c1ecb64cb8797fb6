import { useTranslation } from '@/i18n';
import AppDialog from '@/ui/AppDialog';
import { useDialog } from '@/ui/useDialog';

import { type GiftAct, textsOf } from './giftTexts';
import { GiftCard } from './GiftCard';
import { MoneyLoading, MoneyNote } from './MoneyNote';
import { PlainGift } from './PlainGift';
import { useGift } from './useGift';

type Props = {
  giftId: string;
  myUserId: string;
  /** Undefined while nobody knows yet, null when the room is no friend's. */
  peerUserId: string | null | undefined;
  peerName?: string;
  isOutgoing: boolean;
  /** What the message calls itself; it only words the warning. */
  kindHint: 'GIFT' | 'TRANSFER';
  onActionError: () => void;
  onLongPress?: () => void;
};

/** Money that waits until a friend claims it. */
export const GiftBubble = (props: Props) => (
  <GiftOfMessage key={JSON.stringify([props.giftId, props.myUserId])} {...props} />
);

function GiftOfMessage(props: Props) {
  const {
    giftId,
    myUserId,
    peerUserId,
    peerName = '',
    isOutgoing,
    kindHint,
    onActionError,
  } = props;
  const { t } = useTranslation();
  const { state, isBusy, act } = useGift(giftId, onActionError);
  const { show, dialogProps } = useDialog();

  const isUnknown = peerUserId === undefined || myUserId === '';
  if (state.phase === 'loading' || isUnknown) {
    return <MoneyLoading testID={`gift-bubble-loading-${giftId}`} isGift={kindHint === 'GIFT'} />;
  }
  // The message may name a gift between other people, or one that its reader has given.
  const isOfMessage =
    state.phase === 'ready' &&
    isOutgoing === (state.gift.senderId === myUserId) &&
    (peerUserId === null || [state.gift.senderId, state.gift.recipientId].includes(peerUserId));
  if (!isOfMessage) {
    return (
      <MoneyNote
        testID={`gift-unverified-${giftId}`}
        text={`⚠ ${t(textsOf(kindHint).unverified)}`}
      />
    );
  }

  const { gift, isBeingClaimed } = state;
  const isPending = gift.status === 'PENDING';
  const texts = textsOf(gift.kind);

  const press = (name: GiftAct) => {
    if (name === 'claim') return void act(name);
    const { title, message } = texts.questions[name];
    show(t(title), t(message), [
      { text: t('common.cancel'), style: 'cancel' },
      { text: t(texts.acts[name]), style: 'destructive', onPress: () => void act(name) },
    ]);
  };
  const Look = gift.kind === 'TRANSFER' || gift.cardTheme ? GiftCard : PlainGift;
  return (
    <>
      <Look
        giftId={giftId}
        gift={gift}
        peerName={peerName}
        isRecipient={gift.recipientId === myUserId}
        canClaim={isPending && gift.recipientId === myUserId}
        canRevoke={isPending && gift.senderId === myUserId && gift.senderCanRevoke}
        isBusy={isBusy}
        isBeingClaimed={isBeingClaimed}
        onPress={press}
        onLongPress={props.onLongPress}
      />
      <AppDialog {...dialogProps} />
    </>
  );
}
