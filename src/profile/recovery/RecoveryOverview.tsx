/*
 * Draws the summary at the top of the recovery page from the loaded settings and the threshold
 * currently shown by the stepper. It holds no state and asks nothing of the server: a few values
 * are derived on each render and spread over a status pill, three tiles and two chips. The tiles
 * are a small component of their own, as they alone react to a crowded screen.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { RecoveryConfig } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { RecoveryChip } from './RecoveryCard';
import { MIN_CONTACTS } from './recoveryRules';

/**
 * `threshold` may be a choice that isn't saved yet. The middle tile shows it while recovery is
 * off; once `enabled` is true the tile shows `config.threshold`, so stepping up or down leaves it
 * alone until the settings are saved.
 */
type Props = { config: RecoveryConfig; threshold: number };

/** How far the person has come. Whether recovery is on, the server says. */
export function RecoveryOverview({ config, threshold }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { enabled, contacts } = config;
  // Counts the saved contacts, not what is being typed. With two of them this is false and the
  // third tile reads "2/3"; from three on it says that all is ready.
  const hasEnough = contacts.length >= MIN_CONTACTS;
  const status = t(enabled ? 'recovery.enabled' : 'recovery.disabled');

  // The later cases win: an enabled recovery repeats its status here, even with too few contacts.
  // Otherwise three or more contacts lead to the hint to save, and fewer keep the first text.
  let guidance = t('recovery.minContactsRequired');
  if (enabled) guidance = status;
  else if (hasEnough) guidance = t('recovery.saveSettings');

  // The first chip names the first contact of the list. An empty list gives undefined at index 0,
  // which falls back to the text for no contacts.
  return (
    <View testID="consumer-recovery-hero" style={styles.hero}>
      <View style={styles.line}>
        <AppIcon name="safety" size={28} color={colors.accent} />
        <AppText preset="caption" style={[styles.pill, enabled && styles.enabled]}>
          {status}
        </AppText>
      </View>
      <AppText preset="caption" style={styles.kicker}>
        {t('profile.walletRecovery')}
      </AppText>
      <AppText role="heading" preset="title3">
        {t('recovery.statusTitle')}
      </AppText>
      <AppText preset="footnote" style={styles.muted}>
        {t('recovery.whatIsText')}
      </AppText>
      <View testID="consumer-recovery-overview-card" style={styles.tiles}>
        <Tile
          testID="consumer-recovery-status-strip"
          value={String(contacts.length)}
          label={t('recovery.contacts')}
        />
        <Tile
          testID="consumer-recovery-support-meta"
          value={String(enabled ? config.threshold : threshold)}
          label={t('recovery.threshold')}
        />
        <Tile
          testID="consumer-recovery-context-row"
          value={hasEnough ? t('common.ready') : `${contacts.length}/${MIN_CONTACTS}`}
          label={t('recovery.minRequired')}
        />
      </View>
      <View testID="consumer-recovery-priority-strip" style={styles.chips}>
        <RecoveryChip
          testID="consumer-recovery-support-row"
          icon="profile"
          text={contacts[0]?.nickname ?? t('recovery.noContacts')}
        />
        <RecoveryChip testID="consumer-recovery-guidance-row" icon="safety" text={guidance} />
      </View>
    </View>
  );
}

/**
 * Three tiles share one row, as `flex: 1` starts them all from a width of zero. On a crowded
 * screen each starts from 40%, so the third no longer fits (120%), wraps and grows over a line of
 * its own.
 */
function Tile({ testID, value, label }: { testID: string; value: string; label: string }) {
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  return (
    <View testID={testID} style={[styles.tile, isCrowded && styles.wideTile]}>
      <AppText preset="headline" style={styles.centred}>
        {value}
      </AppText>
      <AppText preset="caption" style={[styles.muted, styles.centred]}>
        {label}
      </AppText>
    </View>
  );
}

/**
 * `enabled` has to come after `pill` in the style array, because it overrides the two muted
 * colours. `overflow` is there for iOS, where a text's background is not cut to its round corners
 * without it.
 */
const useStyles = themedStyles(({ card, colors, radius, spacing, tag }) => ({
  hero: { ...card, padding: spacing.lg, gap: spacing.sm },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  pill: {
    paddingHorizontal: spacing.md,
    paddingVertical: 4,
    borderRadius: radius.pill,
    overflow: 'hidden',
    color: colors.textMuted,
    backgroundColor: colors.surfaceMuted,
  },
  enabled: { color: tag.success.text, backgroundColor: tag.success.bg },
  kicker: { color: colors.accentText, fontWeight: '700', textTransform: 'uppercase' },
  muted: { color: colors.textMuted },
  centred: { textAlign: 'center' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.sm },
  tile: {
    flex: 1,
    padding: spacing.sm,
    borderRadius: radius.lg,
    backgroundColor: colors.surfaceMuted,
  },
  wideTile: { flexBasis: '40%' }, // two in a row
  chips: { gap: spacing.sm, marginTop: spacing.sm },
}));
