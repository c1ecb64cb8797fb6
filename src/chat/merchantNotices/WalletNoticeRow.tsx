/*
 * Draws one notice as a card in the list; a press opens its detail page by id. The title shares
 * its line with a dot while the notice is unread, and the amount shares one with the date unless
 * space is short. The row keeps no state of its own, so whatever changes on it has to come in with
 * a new notice.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { VuskNotice } from '@/services/api/types';
import { walletNoticeAmount, walletNoticeDate, walletNoticeTitle } from '@/services/notices';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { UnreadDot } from '../notices/UnreadDot';
import { tokenNameOf } from './tokenNameOf';

/**
 * memo compares the notice by identity. One changed in place would keep its unread dot, which is
 * why marking all as read makes copies.
 */
export const WalletNoticeRow = memo(function WalletNoticeRow({ notice }: { notice: VuskNotice }) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { id, tokenSymbol, merchantName, walletLabel, createdAt } = notice;
  // Without an amount its text stays in the line, empty, and still pushes the date to the far
  // edge.
  const amount = walletNoticeAmount(notice);
  // In a crowded layout the last line becomes a column, and the amount gives up its flex, which
  // would then act on its height.
  const isCrowded = useIsCrowded();
  return (
    <Pressable
      testID={`wallet-notice-${id}`}
      role="button"
      onPress={() => openRoute('/wallet-notice-detail', { id })}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={styles.line}>
        <AppText preset="headline" numberOfLines={1} style={styles.title}>
          {walletNoticeTitle(notice, t)}
        </AppText>
        {notice.readAt === null && <UnreadDot testID={`wallet-notice-unread-${id}`} />}
      </View>
      <AppText numberOfLines={2}>{tokenNameOf(notice)}</AppText>
      <AppText preset="subhead" numberOfLines={2} style={styles.muted}>
        {`${merchantName} · ${walletLabel}`}
      </AppText>
      <View style={[styles.line, isCrowded && styles.stacked]}>
        <AppText preset="headline" style={!isCrowded && styles.title}>
          {amount && `${amount} ${tokenSymbol}`}
        </AppText>
        <AppText preset="caption" style={styles.muted}>
          {walletNoticeDate(createdAt, i18n.language)}
        </AppText>
      </View>
    </Pressable>
  );
});

/**
 * The title takes the width that is left and is cut to one line, so the unread dot keeps its place
 * beside it.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: { ...card, gap: spacing.xs, padding: spacing.lg },
  pressed: { backgroundColor: colors.surfaceMuted },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  stacked: { flexDirection: 'column', alignItems: 'flex-start' },
  title: { flex: 1 },
  muted: { color: colors.textMuted },
}));
