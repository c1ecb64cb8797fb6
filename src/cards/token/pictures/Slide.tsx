/*
 * Shows one picture in a fixed frame and lays a spinner or a failure notice over it while it isn't
 * there. `phase` says which of these is visible and is moved by the image's own load and error
 * events, while `attempt` counts the retries. Both the picture and the notice can call `onOpen`,
 * so a picture that fails here can still be opened in the viewer.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { Image } from '@/ui/Image';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

/**
 * The caller sets the width and the height follows at 16:9, so 320 wide gives 180 high. `index`
 * only goes into the test ids.
 */
type Props = { uri: string; width: number; index: number; onOpen: () => void };

/** One picture, whole, with a way out where it doesn't load. */
export function Slide({ uri, width, index, onOpen }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Serves as the image's `key`: a new number makes React throw the old image away and mount a
  // fresh one, which starts to load again. With the same key and the same `uri`, nothing would
  // change.
  const [attempt, setAttempt] = useState(0);
  // Without a `uri` there is nothing that could report an error, so the slide starts out as failed
  // instead of spinning forever.
  const [phase, setPhase] = useState<'loading' | 'ready' | 'failed'>(uri ? 'loading' : 'failed');

  // Follows the same rule as the start: without a `uri`, the notice stays. Otherwise the spinner
  // returns and `attempt` goes from 0 to 1, and so on.
  function retry() {
    setPhase(uri ? 'loading' : 'failed');
    setAttempt(attempt + 1);
  }

  return (
    <View style={[styles.slide, { width }]}>
      <Pressable
        role="button"
        aria-label={t('media.viewImage')}
        onPress={onOpen}
        style={({ pressed }) => [StyleSheet.absoluteFill, pressed && styles.pressed]}
      >
        <Image
          key={attempt}
          testID={`token-image-${index}-attempt-${attempt}`}
          source={{ uri }}
          contentFit="contain"
          onLoad={() => setPhase('ready')}
          onError={() => setPhase('failed')}
          style={StyleSheet.absoluteFill}
        />
      </Pressable>
      {phase === 'loading' && (
        <View style={styles.spinner}>
          <Spinner color={colors.accent} />
        </View>
      )}
      {phase === 'failed' && (
        <View testID={`token-image-error-${index}`} style={styles.failure}>
          <AppText preset="footnote" style={styles.message}>
            {t('media.loadFailed')}
          </AppText>
          <View style={styles.actions}>
            <Pressable
              testID={`token-image-retry-${index}`}
              role="button"
              onPress={retry}
              style={styles.action}
            >
              <AppText preset="button" style={styles.actionText}>
                {t('common.retry')}
              </AppText>
            </Pressable>
            <Pressable
              testID={`token-image-view-${index}`}
              role="button"
              onPress={onOpen}
              style={styles.action}
            >
              <AppText preset="button" style={styles.actionText}>
                {t('media.viewImage')}
              </AppText>
            </Pressable>
          </View>
        </View>
      )}
    </View>
  );
}

/**
 * Spinner and notice come after the picture's button as siblings and so lie on top of it. The
 * spinner lets all touches through, which keeps the picture pressable while it loads.
 */
const useStyles = themedStyles(({ colors }) => ({
  slide: {
    aspectRatio: 16 / 9,
    borderRadius: 20,
    overflow: 'hidden',
    backgroundColor: colors.surfaceMuted,
  },
  pressed: { opacity: 0.9 },
  spinner: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  failure: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 12,
    backgroundColor: colors.surfaceMuted,
    pointerEvents: 'box-none', // beside the two actions, a tap reaches the picture's own button
  },
  message: { textAlign: 'center', color: colors.textMuted },
  actions: { flexDirection: 'row', gap: 16 },
  action: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  actionText: { color: colors.accentText },
}));
