/*
 * Draws the bottom line of an airdrop, with the counts on the left and the state of the user's
 * claim on the right. claimStateOf derives that state from the airdrop and isClaiming, and
 * ClaimState draws the element that belongs to it. A press on the claim button only hands the
 * airdrop to onClaim; the claiming itself and the isClaiming flag belong to the caller.
 */
import { View } from 'react-native';

import { claimStateOf } from '@/tokens/airdropClaims';
import { useTranslation } from '@/i18n';
import type { MerchantAirdrop } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { FinalPressable } from '@/ui/rest/FinalPressable';
import { themedStyles, useTheme } from '@/ui/theme';

import { airdropActionStyles } from '../../airdropActionStyles';

export type ClaimProps = {
  airdrop: MerchantAirdrop;
  isClaiming: boolean;
  onClaim: (airdrop: MerchantAirdrop) => void;
};

/** How many have claimed an airdrop, and the user's own claim. Only its button takes touches. */
export function AirdropFooter({ airdrop, isClaiming, onClaim }: ClaimProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { id, claimedCount, remainingCount } = airdrop;
  // Tested by type because 0 is a count worth showing: 0 claimed and 100 remaining appear, while
  // one missing number hides both.
  const hasCounts = typeof claimedCount === 'number' && typeof remainingCount === 'number';
  // The box for the counts is drawn even when empty, since its flex keeps the claim at the right
  // edge.
  return (
    <View testID={`airdrop-footer-${id}`} style={styles.footer}>
      <View style={styles.counts}>
        {hasCounts && (
          <AppText preset="caption" style={styles.countsText}>
            {t('issuer.claimStats', { claimed: claimedCount, remaining: remainingCount })}
          </AppText>
        )}
      </View>
      <ClaimState airdrop={airdrop} isClaiming={isClaiming} onClaim={onClaim} />
    </View>
  );
}

function ClaimState({ airdrop, isClaiming, onClaim }: ClaimProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const look = useActionStyles();
  const { id } = airdrop;

  switch (claimStateOf(airdrop, isClaiming)) {
    case 'claimable':
      return (
        <FinalPressable
          testID={`airdrop-claim-${id}`}
          role="button"
          onPress={() => onClaim(airdrop)}
          style={({ pressed }) => [look.button, pressed && styles.pressed]}
        >
          <AppText style={look.text}>{t('dropbox.stateUnclaimed')}</AppText>
        </FinalPressable>
      );
    // Shaped like the button but a plain View, so the claim can't be sent again from here while it
    // is pending. It is marked busy for screen readers.
    case 'pending':
      return (
        <View
          testID={`airdrop-pending-${id}`}
          aria-disabled
          aria-busy
          aria-live="polite"
          style={[look.button, look.disabled, styles.untouchable]}
        >
          <AppText style={[look.text, look.disabledText]}>{t('issuer.claimPending')}</AppText>
        </View>
      );
    case 'claimed':
      return (
        <View testID={`airdrop-claimed-${id}`} style={[look.claimed, styles.untouchable]}>
          <AppIcon name="check-circle" size={14} color={colors.success} />
          <AppText style={look.claimedText}>{t('issuer.claimed')}</AppText>
        </View>
      );
    case 'expired':
      return (
        <View
          testID={`airdrop-expired-${id}`}
          style={[look.button, look.disabled, styles.untouchable]}
        >
          <AppText style={[look.text, look.disabledText]}>{t('issuer.expired')}</AppText>
        </View>
      );
    // Any other state leaves the right side empty, and the counts stay.
    default:
      return null;
  }
}

const useActionStyles = themedStyles(airdropActionStyles);

/**
 * With "box-none" the footer itself takes no touches but its children may; "none" excludes the
 * counts and the finished or pending states as well. A press beside the button therefore goes to
 * what lies beneath the footer.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.md,
    pointerEvents: 'box-none',
  },
  counts: { flex: 1, pointerEvents: 'none' },
  countsText: { color: colors.textMuted },
  untouchable: { pointerEvents: 'none' },
  pressed: { opacity: 0.7 },
}));
