/*
 * Draws a row with the issuer's logo, name and a small label, and opens the merchant's page when
 * it is tapped. The whole row is one button, so the label has no press of its own. Where space is
 * short, the row may wrap and its parts get other widths.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { ConsumerAssetDetail } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

/** Leads to the merchant who issued the Token. */
export function IssuerRow({ merchant }: Pick<ConsumerAssetDetail, 'merchant'>) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Switches three styles together: wrapping alone would leave the name without a width of its own
  // and the chip held to 45%.
  const isCrowded = useIsCrowded();
  const { id, name, logoUrl } = merchant;
  return (
    <Pressable
      testID="card-issuer-row"
      role="button"
      onPress={() => openRoute('/merchant-detail', { id })}
      style={({ pressed }) => [styles.row, isCrowded && styles.wrapped, pressed && styles.pressed]}
    >
      <Avatar size={44} label={name} imageUrl={logoUrl} />
      <AppText
        preset="headline"
        numberOfLines={2}
        style={[styles.name, isCrowded && styles.wideName]}
      >
        {name}
      </AppText>
      <View style={[styles.chip, isCrowded && styles.wideChip]}>
        <AppText preset="footnote" style={styles.chipText}>
          {t('card.issuerHome')}
        </AppText>
      </View>
    </Pressable>
  );
}

/**
 * The `wide` styles have to come later in the style arrays to win. `wideName` replaces the zero
 * basis that `flex: 1` brings with 60%, so a chip that needs more than the rest moves to a line of
 * its own, where it may fill the full width.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  wrapped: { flexWrap: 'wrap' },
  pressed: { opacity: 0.6 },
  name: { flex: 1, minWidth: 0 },
  wideName: { flexBasis: '60%' },
  chip: {
    maxWidth: '45%',
    paddingHorizontal: spacing.md,
    paddingVertical: 6,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  wideChip: { maxWidth: '100%' },
  chipText: { fontWeight: '600', color: colors.accentText },
}));
