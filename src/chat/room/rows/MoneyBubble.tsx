/*
 * Chooses what stands in the place of a message about money: a gift bubble, a transfer bubble or a
 * plain line of words. The check for repeats comes first, so a message in the `repeatedMoney` set
 * gets neither of the two bubbles. After that `money.kind` decides, provided that the room was
 * given the bubble for it; what is left ends in the warning line.
 */
import { useSyncExternalStore } from 'react';

import { useTranslation } from '@/i18n';
import type { ChatMessage, MoneyMessage } from '@/services/matrix';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { useRoom } from '../RoomContext';
import { repeatedMoney } from './repeatedMoney';

type Props = { message: ChatMessage; money: MoneyMessage; onLongPress?: () => void };

/** A message about money, which shows nothing but what the server knows of it. */
export function MoneyBubble({ message, money, onLongPress }: Props) {
  const { t } = useTranslation();
  const { bubbles, peer, openedAs, roomId, groupId, me, showDialog, timeline } = useRoom();
  // The snapshot is a boolean, so this subscription redraws the bubble when its own answer flips,
  // not whenever the timeline changes. The set is kept per array of messages, so many bubbles
  // share one pass.
  const isRepeated = useSyncExternalStore(timeline.subscribe, () =>
    repeatedMoney(timeline.getSnapshot().messages).has(message.key),
  );
  const { GiftBubble, TransferBubble } = bubbles;
  // Keeps null and undefined apart, which `peer?.userId` would not: a null peer stays null.
  const peerUserId = peer && peer.userId;
  const peerName = groupId === undefined ? peer?.name || openedAs : '';
  if (isRepeated)
    return <Words testID="transfer-bubble-repeated" text={t('walletNotices.unavailable')} />;
  if (money.kind === 'claim' && GiftBubble) {
    return (
      <GiftBubble
        giftId={money.claimId}
        myUserId={me?.id ?? ''}
        peerUserId={peerUserId}
        peerName={peerName}
        isOutgoing={message.isMe}
        kindHint={money.isGift ? 'GIFT' : 'TRANSFER'}
        onActionError={() => showDialog('', t('chatx.actionFailed'))}
        onLongPress={onLongPress}
      />
    );
  }
  // A claim hands on its id alone, an operation also the amount that the message names, as
  // `expectedAmountCents`.
  if (money.kind === 'operation' && TransferBubble) {
    return (
      <TransferBubble
        roomId={roomId}
        operationId={money.operationId}
        expectedAmountCents={money.amountCents}
        gift={money.isGift}
        peerUserId={peerUserId}
        peerName={peerName}
        isOutgoing={message.isMe}
        onLongPress={onLongPress}
      />
    );
  }
  return <Words testID="transfer-bubble-ambiguous" text={`⚠ ${t('chatx.transferInvalid')}`} />;
}

/** Never the message's own words: the amount in them is only what its sender claims. */
function Words({ testID, text }: { testID: string; text: string }) {
  const styles = useStyles();
  return (
    <AppText testID={testID} preset="callout" style={styles.words}>
      {text}
    </AppText>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => ({
  words: {
    color: colors.text,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.xl,
    borderWidth: hairline,
    borderColor: colors.border,
    backgroundColor: colors.surfaceMuted,
  },
}));
