/*
 * Shows how far an upload is, as a bar and in words, with a button to cancel it. The parent owns
 * the number and does the cancelling; nothing is counted here.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { InlineButton } from '@/ui/form/InlineButton';
import { themedStyles } from '@/ui/theme';

/**
 * The percent goes into the width of the bar as it is, so it has to lie between 0 and 100: 60
 * fills three fifths of the track.
 */
type Props = { percent: number; onCancel: () => void };

export function UploadProgress({ percent, onCancel }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Serves both as the visible line and as the name of the progress bar for screen readers, so the
  // two can't differ.
  const text = t('ledger.composeUploading', { percent });
  return (
    <View testID="compose-video-progress">
      <View
        role="progressbar"
        aria-label={text}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent}
        style={styles.track}
      >
        <View style={[styles.bar, { width: `${percent}%` }]} />
      </View>
      <View style={styles.row}>
        <AppText preset="footnote" style={styles.text}>
          {text}
        </AppText>
        <InlineButton
          testID="compose-upload-cancel"
          label={t('common.cancel')}
          onPress={onCancel}
        />
      </View>
    </View>
  );
}

/**
 * Digits of equal width keep the text from jittering as the number changes. The track cuts off
 * whatever would stick out of its rounded ends.
 */
const useStyles = themedStyles(({ colors, radius }) => ({
  track: {
    height: 6,
    borderRadius: radius.pill,
    overflow: 'hidden',
    backgroundColor: colors.surfaceMuted,
  },
  bar: { height: '100%', borderRadius: radius.pill, backgroundColor: colors.accent },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  text: { color: colors.textMuted, fontVariant: ['tabular-nums'] },
}));
