import type { ReactElement } from 'react';

import { type Translate, useTranslation } from '@/i18n';
import {
  type CustomMessage,
  isSubscriptionRequest,
  type MoneyMessage,
  readMoneyMessage,
} from '@/services/matrix';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import type { ChatRoom } from '../RoomContext';

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

type Options = { isMe: boolean; onLongPress: (() => void) | undefined; t: Translate };

function moneyBubble(message: MoneyMessage, room: ChatRoom, { isMe, onLongPress, t }: Options) {
  const { GiftBubble, TransferBubble } = room.bubbles;
  const { peer, roomId, me } = room;
  const peerUserId = peer && peer.userId;
  if (message.kind === 'claim' && GiftBubble) {
    return (
      <GiftBubble
        giftId={message.claimId}
        myUserId={me?.id ?? ''}
        peerUserId={peerUserId}
        peerName={peer?.nickname ?? undefined}
        kindHint={message.isGift ? 'GIFT' : 'TRANSFER'}
        onActionError={() => room.showDialog('', t('chatx.actionFailed'))}
        onLongPress={onLongPress}
      />
    );
  }
  if (message.kind === 'operation' && TransferBubble) {
    return (
      <TransferBubble
        roomId={roomId}
        operationId={message.operationId}
        expectedAmountCents={message.amountCents}
        gift={message.isGift}
        peerUserId={peerUserId}
        peerName={peer?.nickname ?? ''}
        isOutgoing={isMe}
        onLongPress={onLongPress}
      />
    );
  }
  return null;
}

/** Never the message's own words: the amount in them is only what its sender claims. */
function UnverifiedMoney() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <AppText testID="transfer-bubble-ambiguous" preset="callout" style={styles.unverified}>
      {`⚠ ${t('chatx.transferInvalid')}`}
    </AppText>
  );
}

/** The bubble of a message about money or a card; null when it has none of its own. */
export function businessBubble(
  custom: CustomMessage,
  room: ChatRoom,
  options: Options,
): ReactElement | null {
  const { msgtype, content } = custom;
  const { onLongPress } = options;
  const { MerchantCardBubble, TokenCardBubble, ContactCardBubble, MerchantIdentityCardBubble } =
    room.bubbles;
  const money = readMoneyMessage(custom);
  if (money) {
    return moneyBubble(money, room, options) ?? <UnverifiedMoney />;
  }
  if (msgtype === 'com.pexor.merchant_card' && MerchantCardBubble) {
    return (
      <MerchantCardBubble merchantId={textOf(content.merchant_id)} onLongPress={onLongPress} />
    );
  }
  if (msgtype === 'com.pexor.token_card' && TokenCardBubble) {
    return (
      <TokenCardBubble
        tokenAddress={textOf(content.token_address)}
        subscriptionRequest={isSubscriptionRequest(content)}
        onLongPress={onLongPress}
      />
    );
  }
  if (msgtype === 'com.pexor.contact_card' && ContactCardBubble) {
    return <ContactCardBubble content={content} onLongPress={onLongPress} />;
  }
  if (msgtype === 'com.pexor.merchant_identity_card' && MerchantIdentityCardBubble) {
    return <MerchantIdentityCardBubble content={content} onLongPress={onLongPress} />;
  }
  return null;
}

const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => ({
  unverified: {
    color: colors.textMuted,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.xl,
    borderWidth: hairline,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
}));
