/*
 * Draws one friend request: the person, who opens their profile when pressed, and beside them
 * either two answer buttons or a text saying how things stand. The buttons appear only on a
 * received request that is still pending. The row keeps no state: the choice goes up through
 * `onAnswer` together with the whole request, and the progress comes back as `isBusy`.
 */
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { ChatFriendRequest, FriendRequestStatus } from '@/services/api/types';
import { chatDisplayHandle, chatDisplayName } from '@/services/friends';
import { AppText } from '@/ui/AppText';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';

import { Person } from '../Person';
import { PillButton } from '../PillButton';

export type Answer = 'accept' | 'decline';

type Props = {
  request: ChatFriendRequest;
  isReceived: boolean;
  isLast: boolean;
  /**
   * Goes to both buttons, not just to the one that was pressed, since the two answers exclude each
   * other.
   */
  isBusy: boolean;
  /**
   * Has to stay the same function between renders, or the memo around the row has no effect.
   */
  onAnswer: (request: ChatFriendRequest, answer: Answer) => void;
};

/**
 * The text for PENDING is seen only on sent requests, because a received one shows buttons in its
 * place. A status that is not listed here falls back by direction: rejected for a received
 * request, requested for a sent one.
 */
const statusTexts: Record<FriendRequestStatus, TextKey> = {
  PENDING: 'chatx.statusRequested',
  ACCEPTED: 'chatx.statusAdded',
  REJECTED: 'chatx.statusRejected',
};

/**
 * Props are compared one by one and by identity, so a row is drawn again when its `request` object
 * is replaced, even by one with equal contents.
 */
export const RequestRow = memo(function RequestRow(props: Props) {
  const { request, isReceived, isLast, isBusy, onAnswer } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const { friendshipId, status, message, user } = request;
  return (
    <>
      <View testID={`friend-request-${friendshipId}`} style={styles.row}>
        <Pressable
          role="button"
          onPress={() => openRoute('/ledger-profile', { userId: user.id })}
          style={({ pressed }) => [styles.person, pressed && styles.pressed]}
        >
          <Person
            name={chatDisplayName(user)}
            handle={chatDisplayHandle(user)}
            handleTestID={`friend-request-handle-${friendshipId}`}
            message={message}
            imageUrl={user.avatarUrl}
            avatarTestID={`friend-request-avatar-${friendshipId}`}
          />
        </Pressable>
        {isReceived && status === 'PENDING' ? (
          <View style={styles.answers}>
            <PillButton
              isFinal
              testID={`friend-request-accept-${friendshipId}`}
              label={t('chatx.statusAccept')}
              isBusy={isBusy}
              onPress={() => onAnswer(request, 'accept')}
            />
            <PillButton
              isFinal
              testID={`friend-request-reject-${friendshipId}`}
              look="outline"
              label={t('chatx.reject')}
              isBusy={isBusy}
              onPress={() => onAnswer(request, 'decline')}
            />
          </View>
        ) : (
          <AppText
            testID={`friend-request-status-${friendshipId}`}
            preset="footnote"
            style={styles.status}
          >
            {t(
              statusTexts[status] ??
                (isReceived ? 'chatx.statusRejected' : 'chatx.statusRequested'),
            )}
          </AppText>
        )}
      </View>
      {!isLast && <View testID={`friend-request-divider-${friendshipId}`} style={styles.divider} />}
    </>
  );
});

/**
 * The divider starts where the text does: past the padding, the avatar and the gap. If these were
 * 16, 48 and 12, it would start at 76.
 */
const { horizontalPadding, avatarSize, gap, minRowHeight } = LIST_METRICS;

/**
 * The person keeps a width of at least nine times the headline's font size, 153 at a size of 17.
 * When the buttons leave less than that, `flexWrap` moves them to a second line, and `flex-end`
 * keeps them at the right edge.
 */
const useStyles = themedStyles(({ colors, hairline, spacing, typography }) => ({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'flex-end',
    gap: spacing.sm,
    minHeight: minRowHeight,
    paddingVertical: spacing.sm,
    paddingHorizontal: horizontalPadding,
  },
  person: { flex: 1, flexDirection: 'row', minWidth: 9 * typography.headline.fontSize }, // else the answers go below
  answers: { flexDirection: 'row', gap: spacing.sm },
  pressed: { opacity: 0.6 },
  status: { color: colors.textMuted },
  divider: {
    height: hairline,
    marginLeft: horizontalPadding + avatarSize + gap,
    backgroundColor: colors.border,
  },
}));
