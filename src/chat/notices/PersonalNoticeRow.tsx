/*
 * Draws one notice as a row with two separate press targets, the sender's avatar and the text
 * beside it. What it shows is derived from the notice on each render: the row keeps no state, and
 * it hands the whole notice back through whichever callback was pressed. It is memoised, so a list
 * that passes the same notice and the same callbacks again spares it a render.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import type { ConsumerNotice } from '@/services/api/types';
import { walletNoticeAmount, walletNoticeDate, walletNoticeDateOnly } from '@/services/notices';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { listStyles } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { noticeSender, personalNoticeTitle } from './personalNotices';
import { UnreadDot } from './UnreadDot';

type Props = {
  notice: ConsumerNotice;
  onPress: (notice: ConsumerNotice) => void;
  /**
   * Comes from the avatar alone, which is disabled while the notice has neither an actor nor a
   * merchant. Whoever receives it can count on one of the two.
   */
  onPressSender: (notice: ConsumerNotice) => void;
};

export const PersonalNoticeRow = memo(function PersonalNoticeRow({
  notice,
  onPress,
  onPressSender,
}: Props) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  // When crowded, the title may take two lines and the date may wrap below the sender, whose text
  // then gives up `flex: 1`.
  const isCrowded = useIsCrowded();
  const { id, kind, actor, merchant, direction, expiryEpochSeconds } = notice;
  const sender = noticeSender(notice);
  const amount = walletNoticeAmount(notice);
  // Falsy for other kinds and for a missing or zero time, which leaves the last line out. The
  // field counts seconds and the formatter gets milliseconds: 1700000000 becomes 1700000000000.
  const expiry =
    kind === 'TOKEN_EXPIRED' &&
    !!expiryEpochSeconds &&
    walletNoticeDateOnly(expiryEpochSeconds * 1000, i18n.language);

  return (
    <View style={styles.row}>
      <Pressable
        testID={`personal-notice-avatar-${id}`}
        role="button"
        aria-label={sender}
        disabled={!actor && !merchant}
        onPress={() => onPressSender(notice)}
        style={styles.sender}
      >
        <Avatar circle size={28} label={sender} imageUrl={actor?.avatarUrl || merchant?.logoUrl} />
      </Pressable>
      <Pressable
        testID={`personal-notice-${id}`}
        role="button"
        onPress={() => onPress(notice)}
        style={({ pressed }) => [styles.content, pressed && styles.pressed]}
      >
        <View style={styles.line}>
          {!notice.readAt && <UnreadDot testID={`personal-notice-unread-${id}`} />}
          <AppText preset="headline" numberOfLines={isCrowded ? 2 : 1} style={styles.text}>
            {personalNoticeTitle(notice, t)}
          </AppText>
          {amount && (
            <AppText preset="headline" style={direction === 'IN' && styles.incoming}>
              {amount}
            </AppText>
          )}
        </View>
        <View style={[styles.line, isCrowded && styles.wrapped]}>
          <AppText
            preset="subhead"
            numberOfLines={1}
            style={[!isCrowded && styles.text, styles.muted]}
          >
            {sender}
          </AppText>
          <AppText preset="caption" style={styles.muted}>
            {walletNoticeDate(notice.occurredAt, i18n.language)}
          </AppText>
        </View>
        {expiry && (
          <AppText preset="footnote" style={styles.muted}>
            {labelled(t('noticeCenter.expiryDate'), expiry)}
          </AppText>
        )}
      </Pressable>
    </View>
  );
});

/**
 * In `row` the paddings follow `item` so that they win over its own. The vertical padding belongs
 * to the two press targets instead, which makes it part of what can be pressed.
 */
const useStyles = themedStyles((theme) => {
  const { item, pressed } = listStyles(theme);
  const { colors, spacing, tag } = theme;
  return {
    row: { ...item, flexDirection: 'row', paddingVertical: 0, paddingHorizontal: spacing.sm },
    sender: { ...touchTargetFrame(), alignItems: 'center', paddingTop: spacing.lg },
    content: { flex: 1, gap: spacing.xs, paddingVertical: spacing.md, paddingRight: spacing.md },
    pressed,
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    wrapped: { flexWrap: 'wrap', rowGap: 0 },
    text: { flex: 1 },
    muted: { color: colors.textMuted },
    incoming: { color: tag.success.text },
  };
});
