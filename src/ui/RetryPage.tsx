import type { Ref } from 'react';
import { StyleSheet, type Text, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { failedLoadText } from '@/i18n/apiErrors';

import { AppText } from './AppText';
import Button from './Button';
import { useTheme } from './theme';

type Props = {
  /** What the load threw; its words are shown when they were written for people. */
  error?: unknown;
  /** Replaces the words of the error. */
  message?: string;
  messageRef?: Ref<Text>;
  onRetry: () => void;
  testID?: string;
  buttonTestID?: string;
};

/** Stands in for a screen that could not be loaded. */
export function RetryPage({ error, message, messageRef, onRetry, testID, buttonTestID }: Props) {
  const { colors, spacing } = useTheme();
  const { t } = useTranslation();
  return (
    <View
      testID={testID}
      style={[styles.page, { backgroundColor: colors.bg, gap: spacing.xl, padding: spacing._4xl }]}
    >
      <AppText
        ref={messageRef}
        tabIndex={-1}
        role="alert"
        aria-live="polite"
        preset="callout"
        style={[styles.message, { color: colors.textMuted }]}
      >
        {message ?? failedLoadText(t, error)}
      </AppText>
      <Button
        {...(buttonTestID && { testID: buttonTestID })}
        label={t('common.retry')}
        variant="secondary"
        fullWidth={false}
        onPress={onRetry}
        style={styles.button}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  message: {
    textAlign: 'center',
    outlineStyle: 'none' as 'solid', // nothing to press, though a reader may be led here
  },
  button: { paddingHorizontal: 28 },
});
