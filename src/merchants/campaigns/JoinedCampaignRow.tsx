/*
 * Draws one joined campaign as a pressable row that opens the campaign's page. The participation
 * tells whether the reward was claimed and when the user joined; the campaign inside it gives the
 * rest.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatFullDate } from '@/i18n/dates';
import { openRoute } from '@/platform/navigation';
import type { CampaignParticipation } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { listStyles } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';

import { CampaignTypePill, Pill } from './Pill';

type Props = { participation: CampaignParticipation };

/**
 * memo compares the participation by identity, so a changed one must come as a new object:
 * changing a field in place would leave the old row on the screen.
 */
export const JoinedCampaignRow = memo(function JoinedCampaignRow({ participation }: Props) {
  const { t, i18n } = useTranslation();
  const row = useRowStyles();
  const styles = useStyles();
  const { claimed, campaign } = participation;
  // This `id` is the campaign's, which the detail route needs, and not the participation's own.
  const { id, name, type, status, description, merchant } = campaign;
  // Later styles win: the shared row first, then this row's gap, and the pressed look last while a
  // finger is down.
  return (
    <Pressable
      role="button"
      onPress={() => openRoute('/campaign-detail', { id })}
      style={({ pressed }) => [row.item, styles.row, pressed && row.pressed]}
    >
      <View style={styles.line}>
        <CampaignTypePill type={type} />
        <Pill
          tag={claimed ? 'success' : 'warning'}
          label={t(claimed ? 'myCampaigns.claimed' : 'myCampaigns.unclaimed')}
        />
      </View>
      <AppText preset="headline">{name}</AppText>
      <AppText preset="subhead">{merchant.name}</AppText>
      <AppText preset="footnote" numberOfLines={2} style={styles.muted}>
        {description}
      </AppText>
      <View style={styles.line}>
        <AppText preset="caption" style={styles.muted}>
          {t('myCampaigns.joinedAt', {
            date: formatFullDate(participation.createdAt, i18n.language),
          })}
        </AppText>
        <AppText preset="caption" style={styles.muted}>
          {t(status === 'ACTIVE' ? 'myCampaigns.active' : 'myCampaigns.ended')}
        </AppText>
      </View>
    </Pressable>
  );
});

/**
 * The looks shared between lists are kept apart from the row's own styles, so neither overwrites
 * the other's names.
 */
const useRowStyles = themedStyles(listStyles);

const useStyles = themedStyles(({ colors, spacing }) => ({
  row: { gap: spacing.xs },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.sm },
  muted: { color: colors.textMuted },
}));
