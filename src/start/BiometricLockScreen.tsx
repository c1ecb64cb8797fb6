/*
 * Shows a full-size lock view with two ways out, trying the unlock again or logging out. Both
 * buttons pass their callback through `run`, which shares one busy flag between them, so neither
 * can start while the other is working. The component doesn't decide whether the app is unlocked:
 * when a callback finishes it just becomes usable again, and its parent has to take it away.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { useTheme } from '@/ui/theme';

type Props = { onRetry: () => Promise<void>; onLogout: () => Promise<void> };

/** Covers the whole app until the device says who is holding it. */
export function BiometricLockScreen({ onRetry, onLogout }: Props) {
  const { t } = useTranslation();
  const { colors, buttons } = useTheme();
  const [isBusy, setBusy] = useState(false);

  // Wraps an action into a press handler; calling `run(onRetry)` during render starts nothing yet.
  const run = (action: () => Promise<void>) => async () => {
    setBusy(true);
    try {
      await action();
    } catch (error) {
      // The error stops here, since nothing awaits a press handler and it would end as an
      // unhandled rejection. The lock stays up and the user can press again.
      console.warn('[start.lock] failed:', error);
    } finally {
      // Runs after success and failure alike; otherwise one rejected attempt would leave both
      // buttons disabled.
      setBusy(false);
    }
  };

  return (
    <View testID="biometric-lock-screen" style={[styles.screen, { backgroundColor: colors.bg }]}>
      <AppText role="heading" preset="title2" style={styles.centred}>
        {t('biometric.lockedTitle')}
      </AppText>
      <AppText preset="body" style={[styles.centred, { color: colors.textMuted }]}>
        {t('biometric.lockedMessage')}
      </AppText>
      <Pressable
        testID="biometric-lock-retry"
        role="button"
        aria-busy={isBusy}
        disabled={isBusy}
        onPress={run(onRetry)}
        style={[styles.retry, { backgroundColor: colors.accent }]}
      >
        {isBusy && <Spinner testID="biometric-lock-busy" color={buttons.primary.label.color} />}
        <AppText preset="headline" style={{ color: buttons.primary.label.color }}>
          {t('biometric.retry')}
        </AppText>
      </Pressable>
      <Pressable
        testID="biometric-lock-logout"
        role="button"
        disabled={isBusy}
        onPress={run(onLogout)}
        style={styles.logout}
      >
        <AppText preset="callout" style={{ color: colors.textMuted }}>
          {t('biometric.lockedLogout')}
        </AppText>
      </Pressable>
    </View>
  );
}

/**
 * `screen` fills its parent, not the window, so the parent has to span everything that should be
 * covered. The background colour comes from the theme and is added at render.
 */
const styles = StyleSheet.create({
  screen: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 32,
    gap: 12,
  },
  centred: { textAlign: 'center' },
  retry: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minWidth: 200,
    minHeight: 52,
    marginTop: 20,
    paddingHorizontal: 24,
    borderRadius: 26,
  },
  logout: { minHeight: 48, justifyContent: 'center', paddingHorizontal: 16 },
});
