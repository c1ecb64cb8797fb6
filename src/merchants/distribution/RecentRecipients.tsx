/*
 * Draws a row for each recipient it is given and reports the one that is pressed. Filtering, and
 * closing the list after a pick, are left to the caller.
 */
import { Pressable, View } from 'react-native';

import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import type { RecentRecipient } from './distributionDraft';

type Props = {
  /**
   * Their addresses must differ, as they are the React keys of the rows.
   */
  recipients: readonly RecentRecipient[];
  isDisabled: boolean;
  onPick: (recipient: RecentRecipient) => void;
};

/** Those who got Tokens before, to pick from under the field. */
export function RecentRecipients({ recipients, isDisabled, onPick }: Props) {
  const styles = useStyles();
  // Otherwise an empty card would stand under the field when nobody matches.
  if (recipients.length === 0) return null;
  return (
    <View testID="distribution-recent" style={styles.list}>
      {recipients.map((recipient) => (
        <Pressable
          key={recipient.walletAddress}
          role="button"
          disabled={isDisabled}
          onPress={() => onPick(recipient)}
          style={({ pressed }) => [styles.row, (pressed || isDisabled) && styles.faint]}
        >
          {recipient.nickname !== '' && (
            <AppText preset="callout" numberOfLines={1}>
              {recipient.nickname}
            </AppText>
          )}
          <AppText preset="caption" numberOfLines={1} style={styles.detail}>
            {detailOf(recipient)}
          </AppText>
        </Pressable>
      ))}
    </View>
  );
}

const detailOf = ({ username, email, walletAddress }: RecentRecipient) =>
  [username && `@${username}`, email].filter(Boolean).join(' · ') || walletAddress;

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  list: { ...card, paddingVertical: spacing.xs },
  row: {
    minHeight: minTouchTarget(),
    justifyContent: 'center',
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
    gap: 2,
  },
  faint: { opacity: 0.6 },
  detail: { color: colors.textMuted },
}));
