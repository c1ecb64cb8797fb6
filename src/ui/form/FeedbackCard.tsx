/*
 * Draws the outcome of a request as a coloured card with an optional title and action. The outer
 * component only measures and reserves room; the inner one picks its colours by tone and lays out
 * badge, words and button. The measured height is fed back as the wrapper's minimum height, which
 * is why the room remains when the feedback goes away.
 */
import { useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { AppText } from '../AppText';
import AppIcon from '../AppIcon';
import { themedStyles, useTheme } from '../theme';

import { InlineButton } from './InlineButton';

export type Feedback = {
  tone: 'success' | 'info' | 'error';
  title?: string;
  message: string;
  action?: { label: string; run: () => void };
};

type Props = { feedback?: Feedback; testID: string; style?: StyleProp<ViewStyle> };

/**
 * What came of the last request, until the next one or the next edit. Its room stays: what is below
 * mustn't jump while somebody types.
 */
export function FeedbackCard({ feedback, testID, style }: Props) {
  // Stays 0 until the first layout. As minHeight it lets the wrapper grow but not shrink: after a
  // card of 80, a card of 60 still takes up 80.
  const [height, setHeight] = useState(0);
  // Before anything was laid out there is no room to keep, so not even an empty view is drawn.
  // Later the empty wrapper stays until this component unmounts.
  if (!feedback && height === 0) return null;
  return (
    <View
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[{ minHeight: height }, style]}
    >
      {feedback && <Card feedback={feedback} testID={testID} />}
    </View>
  );
}

function Card({ feedback, testID }: Required<Pick<Props, 'feedback' | 'testID'>>) {
  const { colors, tag } = useTheme();
  const styles = useStyles();
  const { tone, title, message, action } = feedback;
  // The tone picks one of these palettes, so a new tone needs an entry here. The fill colours the
  // badge, the ink both the title and the label of the action.
  const { fill, ink, background, border } = {
    success: {
      fill: colors.success,
      ink: tag.success.text, // the same green, dark enough to be read
      background: colors.successSoft,
      border: colors.successBorder,
    },
    info: {
      fill: colors.info,
      ink: tag.info.text,
      background: colors.infoSoft,
      border: colors.borderStrong,
    },
    error: {
      fill: colors.dangerText,
      ink: colors.dangerText,
      background: colors.dangerSoft,
      border: colors.dangerBorder,
    },
  }[tone];

  return (
    <View
      testID={testID}
      role="alert"
      aria-live="polite"
      style={[styles.card, { backgroundColor: background, borderColor: border }]}
    >
      <View style={[styles.badge, { backgroundColor: fill }]}>
        <AppIcon
          name={tone === 'error' ? 'close-circle' : 'safety'}
          size={14}
          color={colors.surface}
        />
      </View>
      <View style={styles.words}>
        {title && (
          <AppText preset="subhead" style={{ color: ink, fontWeight: '700' }}>
            {title}
          </AppText>
        )}
        <AppText preset="footnote" style={styles.message}>
          {message}
        </AppText>
        {action && (
          <View style={styles.action}>
            <InlineButton label={action.label} onPress={action.run} textStyle={{ color: ink }} />
          </View>
        )}
      </View>
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  card: {
    flexDirection: 'row',
    gap: spacing.md,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: radius.lg,
  },
  badge: {
    width: 24,
    height: 24,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
  message: { color: colors.textMuted },
  action: { alignSelf: 'flex-start', marginLeft: -4 },
}));
