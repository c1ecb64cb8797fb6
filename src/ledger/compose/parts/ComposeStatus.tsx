/*
 * Fills the place above a draft with a spinner while loading, a retry button after a failed load,
 * or a conflict notice with a button to reload. The phase is looked at first, so a conflict shows
 * only once the phase is ready. It keeps no state of its own: both buttons pass the tap to
 * callbacks of the parent.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { InlineButton } from '@/ui/form/InlineButton';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = {
  phase: 'loading' | 'failed' | 'ready';
  /**
   * Picks the test ids, and the words of the retry button; the conflict notice is the same either
   * way.
   */
  isEdit: boolean;
  hasConflict: boolean;
  onRetry: () => void;
  onStartOver: () => void;
};

/** Says above the draft why it can't be changed. */
export function ComposeStatus({ phase, isEdit, hasConflict, onRetry, onStartOver }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Goes into the test ids: an edit gives compose-edit-loading, a new post
  // compose-session-loading.
  const part = isEdit ? 'edit' : 'session';

  if (phase === 'loading') {
    return (
      <Spinner
        testID={`compose-${part}-loading`}
        size={16}
        color={colors.accent}
        style={styles.loading}
      />
    );
  }
  if (phase === 'failed') {
    return (
      <InlineButton
        testID={`compose-${part}-retry`}
        label={t(isEdit ? 'ledger.composeLoadFailed' : 'ledger.composeSessionFailed')}
        onPress={onRetry}
      />
    );
  }
  // Just the ready phase gets here; without a conflict nothing is rendered.
  if (!hasConflict) return null;
  return (
    <View style={styles.conflict}>
      <AppText role="alert" preset="subhead" style={styles.text}>
        {t('ledger.composeVersionConflict')}
      </AppText>
      <InlineButton
        testID="compose-reload-latest"
        label={t('ledger.composeReloadLatest')}
        onPress={onStartOver}
      />
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  loading: { position: 'absolute', top: 0, alignSelf: 'center' }, // the draft stays in its place
  conflict: {
    gap: spacing.xs,
    padding: spacing.md,
    paddingBottom: 0,
    alignItems: 'flex-start',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.highlightBorder,
    backgroundColor: colors.highlightSoft,
  },
  text: { paddingHorizontal: 4 }, // as the words of the button
}));
