/*
 * Draws one conversation as two touch areas side by side: the picture with its unread badge, and
 * the words that open the room. The helpers in listedConversations give the titles and the
 * preview. What is decided here is whether the picture is that of the merchant, the friend or the
 * room, and whether a search hit replaces the preview. The row is memoised, so callers should keep
 * the identity of its props between renders.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { ConversationSummary } from '@/services/matrix';
import Avatar from '@/ui/Avatar';
import { CountBadge } from '@/ui/CountBadge';
import { LIST_METRICS, listStyles } from '@/ui/listStyles';
import { themedStyles, useTheme } from '@/ui/theme';

import { displayTitle, type RoomFriend, rowWords } from './listedConversations';
import { RowTexts } from './RowTexts';

type Props = {
  conversation: ConversationSummary;
  friend?: RoomFriend;
  /** Only of a merchant's room; empty when the merchant has none. */
  merchantLogo?: string;
  /** The message that a search has found. */
  found?: string;
  now: number;
  onPress: (conversation: ConversationSummary, title: string) => void;
  onPressAvatar: (roomId: string) => void;
};

export const ConversationRow = memo(function ConversationRow(props: Props) {
  const { conversation, friend, merchantLogo, found, now, onPress, onPressAvatar } = props;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { roomId, groupId, isSystem, hasFailed, unreadCount } = conversation;
  // Serves as the label of the picture and goes to onPress. The title that is drawn comes from
  // words instead.
  const title = displayTitle(conversation, friend);
  // Compared with undefined because an empty logo still means a merchant. System rooms and groups
  // never count as one, even when a logo is given.
  const isMerchant = merchantLogo !== undefined && !isSystem && !groupId;
  const words = rowWords(conversation, friend, t);

  // In a system room the picture can't be pressed, but the words can. When the friend's picture is
  // missing or empty, the room's own is used. A found message takes the place of the preview and
  // also drops the failure colour, which would otherwise seem to belong to the hit.
  return (
    <View style={styles.row}>
      <Pressable
        testID={`chatx-conversation-avatar-${roomId}`}
        role="button"
        aria-label={title}
        disabled={isSystem}
        onPress={() => onPressAvatar(roomId)}
        style={styles.avatar}
      >
        <Avatar
          size={LIST_METRICS.avatarSize}
          label={title}
          imageUrl={isMerchant ? merchantLogo : friend?.avatarUrl || conversation.avatarUrl}
        />
        <CountBadge testID={`chatx-unread-${roomId}`} count={unreadCount} style={styles.badge} />
      </Pressable>
      <Pressable
        testID={`chatx-conversation-${roomId}`}
        role="button"
        accessibilityHint={
          unreadCount > 0 ? t('walletNotices.unreadCount', { count: unreadCount }) : undefined
        }
        onPress={() => onPress(conversation, title)}
        style={({ pressed }) => [styles.content, pressed && styles.pressed]}
      >
        <RowTexts
          title={words.title}
          titleLabel={isMerchant ? t('issuer.conversationName', { name: title }) : undefined}
          titleColor={isMerchant ? colors.merchantNameText : undefined}
          subtitle={found ?? words.preview}
          subtitleColor={hasFailed && found === undefined ? colors.dangerText : undefined}
          at={conversation.lastTimestamp}
          now={now}
        />
      </Pressable>
    </View>
  );
});

/**
 * The row gives up its own padding so that the two touch areas can carry it and reach to its
 * edges. An absolute position doesn't count the parent's padding, so the badge adds
 * verticalPadding itself and then moves up by 6 to overlap the top of the picture.
 */
const useStyles = themedStyles((theme) => {
  const { item, pressed } = listStyles(theme);
  return {
    row: { ...item, flexDirection: 'row', paddingVertical: 0, paddingHorizontal: 0 },
    avatar: {
      paddingLeft: LIST_METRICS.horizontalPadding,
      paddingVertical: LIST_METRICS.verticalPadding,
    },
    badge: { position: 'absolute', top: LIST_METRICS.verticalPadding - 6, right: -6 },
    content: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: LIST_METRICS.minRowHeight,
      paddingVertical: theme.spacing.sm,
      paddingLeft: LIST_METRICS.gap,
      paddingRight: LIST_METRICS.horizontalPadding,
    },
    pressed,
  };
});
