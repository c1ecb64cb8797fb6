import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { centsToDisplay } from '@/i18n/amounts';
import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { BubblePress, type BubblePressProps } from '../BubblePress';
import type { GiftLookProps } from './giftLook';
import { statusText, textsOf } from './giftTexts';

/** A gift without a theme. */
export function PlainGift(props: GiftLookProps) {
  const { giftId, gift, canClaim, canRevoke, isBusy, isBeingClaimed, onPress, onLongPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const { acts, claiming } = textsOf(gift.kind);
  const hasFailed = gift.status === 'FAILED';
  const isWorking = isBusy || isBeingClaimed;
  return (
    <View testID={`gift-bubble-${giftId}`} style={[styles.card, hasFailed && styles.failedCard]}>
      <AppText preset="title2" style={[styles.amount, hasFailed && styles.failedText]}>
        {`${centsToDisplay(gift.amountCents)} ${gift.tokenSymbol ?? ''}`.trim()}
      </AppText>
      <AppText preset="meta" style={[styles.status, hasFailed && styles.failedText]}>
        {t(statusText(gift))}
      </AppText>
      {canClaim && (
        <View style={styles.buttons}>
          <PlainButton
            testID={`gift-claim-${giftId}`}
            disabled={isWorking}
            aria-busy={isWorking}
            aria-label={t(isWorking ? claiming : acts.claim)}
            onPress={() => onPress('claim')}
            onLongPress={onLongPress}
            label={t(acts.claim)}
            isFilled
            spinnerID={isWorking ? `gift-claim-spinner-${giftId}` : undefined}
          />
          <PlainButton
            testID={`gift-decline-${giftId}`}
            disabled={isWorking}
            onPress={() => onPress('decline')}
            onLongPress={onLongPress}
            label={t(acts.decline)}
          />
        </View>
      )}
      {canRevoke && (
        <View style={styles.buttons}>
          <PlainButton
            testID={`gift-revoke-${giftId}`}
            disabled={isBusy}
            onPress={() => onPress('revoke')}
            onLongPress={onLongPress}
            label={t(acts.revoke)}
          />
        </View>
      )}
    </View>
  );
}

type ButtonProps = BubblePressProps & { label: string; isFilled?: boolean; spinnerID?: string };

function PlainButton({ label, isFilled = false, spinnerID, disabled, ...rest }: ButtonProps) {
  const styles = useStyles();
  return (
    <BubblePress
      isFinal
      {...rest}
      disabled={disabled}
      style={[styles.button, isFilled && styles.filled, disabled && styles.disabled]}
    >
      {spinnerID ? (
        <Spinner testID={spinnerID} size="small" color="#FFFFFF" />
      ) : (
        <AppText preset="subhead" style={[styles.label, isFilled && styles.filledLabel]}>
          {label}
        </AppText>
      )}
    </BubblePress>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing, mode }) => {
  // The violet of buttons is too dark to be read on a dark card.
  const text = mode === 'dark' ? '#A5A3F5' : colors.violet;
  return {
    card: {
      minWidth: 180,
      maxWidth: '100%',
      gap: spacing.xs,
      paddingHorizontal: spacing.lg,
      paddingVertical: spacing.md,
      borderRadius: radius.xl,
      backgroundColor: colors.violetSoft,
    },
    failedCard: { backgroundColor: colors.dangerSoft },
    amount: { fontWeight: '700', color: text },
    status: { color: text },
    failedText: { color: colors.dangerText },
    buttons: { flexDirection: 'row', gap: spacing.sm, marginTop: spacing.sm },
    button: {
      flex: 1,
      minHeight: minTouchTarget(),
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: spacing.md,
      borderRadius: radius.lg,
      borderWidth: 1,
      borderColor: text,
    },
    filled: { borderColor: colors.violet, backgroundColor: colors.violet },
    disabled: { opacity: 0.5 },
    label: { textAlign: 'center', fontWeight: '600', color: text },
    filledLabel: { color: '#FFFFFF' },
  };
});
