/*
 * Shows the user's own code with the lines that tell whose it is, so that somebody else can scan
 * it. The profile comes from `useOwnCard` and may be missing; the card keeps its place then, with
 * dashes for the texts.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { FriendQrCode } from '../card/FriendQrCode';
import { useOwnCard } from '../card/useOwnCard';

/** The other way round: somebody scans the user. */
export function OwnCard() {
  const { t } = useTranslation();
  const styles = useStyles();
  const profile = useOwnCard();
  // Nickname and id always have a line, with '--' when absent or empty, while the email's line is
  // left out altogether. A profile with an id alone gives two lines, one with an email gives
  // three.
  const lines = [
    { label: t('chatx.myCardNickname'), value: profile?.nickname || '--' },
    ...(profile?.email ? [{ label: t('chatx.myCardEmail'), value: profile.email }] : []),
    { label: t('chatx.myCardId'), value: profile?.id || '--' },
  ];
  // The lines are keyed by their label, so no two labels may read the same in any language.
  return (
    <View testID="friend-add-qr-card" style={styles.card}>
      <AppText role="heading" preset="headline">
        {t('chatx.myQrCardTitle')}
      </AppText>
      <FriendQrCode testID="friend-add-qr-box" profile={profile} size={148} boxSize={180} />
      <View style={styles.lines}>
        {lines.map(({ label, value }) => (
          <AppText key={label} preset="footnote" numberOfLines={2} style={styles.line}>
            {labelled(label, value)}
          </AppText>
        ))}
      </View>
    </View>
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: {
    ...card,
    alignItems: 'center',
    gap: spacing.md,
    marginHorizontal: spacing.lg,
    marginBottom: spacing.md,
    padding: spacing.xl,
  },
  lines: { alignSelf: 'stretch', gap: spacing.xs },
  line: { textAlign: 'center', color: colors.textMuted },
}));
