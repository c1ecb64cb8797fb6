import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { centsToDisplay } from '@/i18n/amounts';
import { formatLocalizedDate } from '@/i18n/dates';
import { useFinancialAction } from '@/loading/useAction';
import { openRoute } from '@/platform/navigation';
import type { TransferVerification } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { GiftCardPreview } from '../../giftCards/GiftCardPreview';
import { TransferClaimPreview } from '../../giftCards/TransferClaimPreview';
import { BubblePress } from '../BubblePress';
import type { TransferClaim } from './createTransferVerification';
import { MoneyLoading, MoneyNote } from './MoneyNote';
import { useTransferVerification } from './useTransferVerification';

type Props = TransferClaim & {
  /** The message calls itself a gift. */
  gift: boolean;
  peerName?: string;
  onLongPress?: () => void;
};

/** Money that a friend was sent. All that it shows comes from the server, nothing from the message. */
export function TransferBubble(props: Props) {
  const { operationId, expectedAmountCents, roomId, peerUserId, gift, isOutgoing } = props;
  // As a text, since JSON writes null for an undefined peer, too.
  const peer = String(peerUserId);
  const claim = JSON.stringify([
    ...[operationId, expectedAmountCents, roomId, peer],
    ...[gift, isOutgoing],
  ]);
  return <TransferOfMessage key={claim} {...props} />;
}

function TransferOfMessage({ gift, ...props }: Props) {
  const { t } = useTranslation();
  const verified = useTransferVerification(props);
  if (verified.state === 'loading') {
    const isDated = !props.isOutgoing;
    return <MoneyLoading testID="transfer-bubble-loading" isGift={gift} isDated={isDated} />;
  }
  if (verified.state === 'failed') {
    return <MoneyNote isFailure testID="transfer-bubble-failed" text={t('chatx.transferFailed')} />;
  }
  if (verified.state === 'unavailable') {
    return <MoneyNote testID="transfer-bubble-unavailable" text={t('walletNotices.unavailable')} />;
  }
  const wantedKind = gift ? 'GIFT' : 'TRANSFER';
  if (
    verified.state === 'invalid' ||
    (verified.transfer.presentation && verified.transfer.presentation.kind !== wantedKind)
  ) {
    return <MoneyNote testID="transfer-bubble-invalid" text={`⚠ ${t('chatx.transferInvalid')}`} />;
  }
  return <TransferCard {...props} {...verified} />;
}

type CardProps = Pick<Props, 'peerName' | 'isOutgoing' | 'onLongPress'> & {
  state: 'pending' | 'succeeded';
  transfer: TransferVerification;
  arrivedAt?: string;
};

function TransferCard(props: CardProps) {
  const { state, transfer, arrivedAt, peerName, isOutgoing, onLongPress } = props;
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  return (
    <View testID={`transfer-bubble-${state}`} style={styles.column}>
      <Preview transfer={transfer} peerName={peerName} isOutgoing={isOutgoing} />
      <View style={styles.strip}>
        <AppText preset="callout" style={styles.status}>
          {t(state === 'pending' ? 'chatx.transferPending' : 'chatx.transferCredited')}
        </AppText>
        {arrivedAt && (
          <AppText preset="meta" style={styles.time}>
            {formatLocalizedDate(arrivedAt, i18n.language, arrivalTime)}
          </AppText>
        )}
      </View>
      {state === 'succeeded' && (
        <AccountLink tokenAddress={transfer.tokenAddress} onLongPress={onLongPress} />
      )}
    </View>
  );
}

const arrivalTime = {
  ...({ year: 'numeric', month: 'short', day: 'numeric' } as const),
  ...({ hour: 'numeric', minute: '2-digit' } as const),
};

function Preview({
  transfer,
  peerName = '',
  isOutgoing = false,
}: Pick<CardProps, 'transfer' | 'peerName' | 'isOutgoing'>) {
  const { t } = useTranslation();
  const { amountCents, merchantName, tokenName, tokenSymbol, presentation } = transfer;
  const value = centsToDisplay(amountCents);
  if (presentation?.kind !== 'GIFT') {
    return (
      <TransferClaimPreview
        roundedBottom={false}
        peerName={peerName}
        viewerIsRecipient={!isOutgoing}
        amountLabel={t('giftCard.transferAmount', { value })}
        merchantName={merchantName}
        note={presentation?.note}
      />
    );
  }
  const { recipientDisplayName: name, blessingMessage, cardTheme } = presentation;
  return (
    <GiftCardPreview
      roundedBottom={false}
      merchantName={merchantName ?? ''}
      cardName={tokenName || tokenSymbol || ''}
      metaLine={
        name
          ? t('giftCard.metaLine', { value, name })
          : t('giftCard.metaLineNoRecipient', { value })
      }
      blessingMessage={blessingMessage}
      themeId={cardTheme}
    />
  );
}

type LinkProps = { tokenAddress: string; onLongPress?: () => void };

function AccountLink({ tokenAddress, onLongPress }: LinkProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { run } = useFinancialAction();
  const open = () =>
    run(
      // The page shows the Token only to the person that it was opened for.
      async ({ owner: { userId, walletAddress, revision } }) => ({
        address: tokenAddress,
        source: 'personal',
        expectedUserId: userId,
        expectedWallet: walletAddress,
        expectedRevision: String(revision),
      }),
      (target) => openRoute('/card-detail', target),
    );
  return (
    <BubblePress
      testID="transfer-view-account"
      onPress={open}
      onLongPress={onLongPress}
      style={styles.link}
    >
      <AppText preset="callout" style={styles.linkText}>
        {t('chatx.viewMyAccount')}
      </AppText>
    </BubblePress>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  column: { width: 260, maxWidth: '100%' },
  strip: {
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
    borderBottomLeftRadius: radius.xl,
    borderBottomRightRadius: radius.xl,
    backgroundColor: colors.surfaceMuted,
  },
  time: { textAlign: 'center', color: colors.textMuted },
  status: { textAlign: 'center', fontWeight: '600', color: colors.textMuted },
  link: {
    minHeight: minTouchTarget(),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.sm,
  },
  linkText: { textDecorationLine: 'underline', color: colors.accentText },
}));
