import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { centsToDisplay, formatDisplayUnitAmount } from '@/i18n/amounts';
import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { GiftCardPreview } from '../../giftCards/GiftCardPreview';
import { giftFooterColors } from '../../giftCards/giftFooterColors';
import { TransferClaimPreview } from '../../giftCards/TransferClaimPreview';
import { BubblePress } from '../BubblePress';
import type { GiftLookProps } from './giftLook';
import { statusText, textsOf } from './giftTexts';

/** A transfer, or a gift that its giver has dressed up. */
export function GiftCard(props: GiftLookProps) {
  const { giftId, gift, canClaim, canRevoke, isBusy, isBeingClaimed, onPress, onLongPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const { acts } = textsOf(gift.kind);
  return (
    <View testID={`gift-bubble-${giftId}`} style={styles.column}>
      <Preview {...props} />
      <Footer {...props} />
      {canClaim && (
        <BubblePress
          isFinal
          testID={`gift-decline-${giftId}`}
          disabled={isBusy || isBeingClaimed}
          onPress={() => onPress('decline')}
          onLongPress={onLongPress}
          style={styles.link}
        >
          <AppText preset="footnote" style={styles.linkText}>
            {t(acts.decline)}
          </AppText>
        </BubblePress>
      )}
      {canRevoke && (
        <BubblePress
          isFinal
          testID={`gift-revoke-${giftId}`}
          disabled={isBusy}
          onPress={() => onPress('revoke')}
          onLongPress={onLongPress}
          style={styles.link}
        >
          <AppText preset="footnote" style={styles.linkText}>
            {t(acts.revoke)}
          </AppText>
        </BubblePress>
      )}
    </View>
  );
}

function Preview({ giftId, gift, peerName, isRecipient }: GiftLookProps) {
  const { t } = useTranslation();
  const value = formatDisplayUnitAmount(centsToDisplay(gift.amountCents));
  const muted = gift.status !== 'PENDING';
  if (gift.kind === 'TRANSFER') {
    return (
      <TransferClaimPreview
        testID={`transfer-card-preview-${giftId}`}
        noteTestID={`gift-note-${giftId}`}
        muted={muted}
        roundedBottom={false}
        peerName={peerName}
        viewerIsRecipient={isRecipient}
        amountLabel={t('giftCard.transferAmount', { value })}
        merchantName={gift.merchantName}
        note={gift.note}
      />
    );
  }
  const { recipientDisplayName: name } = gift;
  return (
    <GiftCardPreview
      testID={`gift-card-preview-${giftId}`}
      blessingTestID={`gift-blessing-${giftId}`}
      muted={muted}
      roundedBottom={false}
      merchantName={gift.merchantName ?? ''}
      cardName={gift.tokenName ?? ''}
      metaLine={
        name
          ? t('giftCard.metaLine', { value, name })
          : t('giftCard.metaLineNoRecipient', { value })
      }
      blessingMessage={gift.blessingMessage}
      themeId={gift.cardTheme}
    />
  );
}

/** The strip below the card: its state, or the button that claims it. */
function Footer({
  giftId,
  gift,
  canClaim,
  isBusy,
  isBeingClaimed,
  onPress,
  onLongPress,
}: GiftLookProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = giftFooterColors(useTheme());
  const { acts, claiming } = textsOf(gift.kind);
  const isWorking = isBusy || isBeingClaimed;
  const isClaimable = canClaim && !isWorking;
  const isActive = isClaimable || isWorking;
  const role = !isActive ? 'muted' : gift.kind === 'TRANSFER' ? 'transfer' : 'active';
  const { background, text } = colors[role];
  return (
    <BubblePress
      isFinal
      testID={`gift-card-footer-${giftId}`}
      disabled={!isClaimable}
      aria-busy={isWorking}
      onPress={() => onPress('claim')}
      onLongPress={onLongPress}
      style={[styles.footer, { backgroundColor: background }]}
    >
      {isWorking ? (
        <Spinner
          testID={`gift-card-footer-spinner-${giftId}`}
          size="small"
          color={text}
          aria-label={t(isBeingClaimed ? claiming : 'common.loading')}
        />
      ) : (
        <AppText
          preset="subhead"
          style={[styles.footerText, { color: text, fontWeight: isActive ? '700' : '600' }]}
        >
          {t(isClaimable ? acts.claim : statusText(gift))}
        </AppText>
      )}
    </BubblePress>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  column: { width: 240, maxWidth: '100%' },
  footer: {
    minHeight: minTouchTarget(),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderBottomLeftRadius: radius.xl,
    borderBottomRightRadius: radius.xl,
  },
  footerText: { textAlign: 'center' },
  link: {
    minHeight: minTouchTarget(),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.sm,
  },
  linkText: { fontWeight: '600', color: colors.textMuted },
}));
