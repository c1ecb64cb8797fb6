/*
 * Draws the row where a comment is typed and sent. It keeps no text of its own: what is typed
 * leaves through onType and returns as input, and onSend passes no text along, so the owner must
 * send what it holds. The length limit is the one that createInteractions checks again before
 * sending.
 */
import { Pressable, TextInput, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { MAX_COMMENT_LENGTH } from './createInteractions';

type Props = {
  postId: string;
  input: string;
  isBusy: boolean;
  onType: (input: string) => void;
  onSend: () => void;
};

export function CommentField({ postId, input, isBusy, onType, onSend }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Trimming is for this check alone: '   ' keeps the button off, ' Hi ' turns it on, and the
  // field keeps its spaces. While a change runs the button is off but typing goes on, so the next
  // comment can be begun before the last one is through.
  const canSend = input.trim() !== '' && !isBusy;
  return (
    <View style={styles.row}>
      <TextInput
        testID={`ledger-comment-input-${postId}`}
        aria-label={t('ledgerInteractions.placeholder')}
        multiline
        maxLength={MAX_COMMENT_LENGTH}
        placeholder={t('ledgerInteractions.placeholder')}
        placeholderTextColor={colors.textTertiary}
        value={input}
        onChangeText={onType}
        style={styles.input}
      />
      <Pressable
        testID={`ledger-comment-send-${postId}`}
        role="button"
        disabled={!canSend}
        onPress={onSend}
        style={[styles.send, !canSend && styles.faint]}
      >
        <AppText preset="subhead" style={styles.sendText}>
          {t('ledgerInteractions.send')}
        </AppText>
      </Pressable>
    </View>
  );
}

/**
 * The field grows with its lines from 44 up to 100 and scrolls beyond that. The row aligns to its
 * end so that the send button stays beside the last line.
 */
const useStyles = themedStyles(({ colors, radius, spacing, typography }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: spacing.sm,
    paddingVertical: spacing.xs,
  },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    maxHeight: 100,
    paddingHorizontal: spacing.md,
    paddingVertical: 11,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    color: colors.text,
    fontFamily: 'Inter_400Regular',
    fontSize: typography.subhead.fontSize,
    textAlignVertical: 'top',
  },
  send: { minHeight: minTouchTarget(), justifyContent: 'center', paddingHorizontal: spacing.sm },
  sendText: { fontWeight: '600', color: colors.accentText },
  faint: { opacity: 0.4 },
}));
