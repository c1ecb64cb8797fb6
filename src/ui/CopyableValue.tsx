/*
 * Keeps track of which value is unfolded and hands the copying to `useCopy`, whose outcome, while
 * there is one, is shown at the end of the row. Pressing the text changes which component draws
 * it; pressing the icon starts a copy. Both buttons give screen readers the whole value, however
 * little of it is drawn.
 */
import { useState } from 'react';
import { Pressable, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';

import { useTranslation } from '@/i18n';

import AppIcon from './AppIcon';
import { AppText } from './AppText';
import { themedStyles, useTheme } from './theme';
import { minTouchTarget, touchTargetFrame } from './touchTarget';
import { MiddleCutText } from './copyable/MiddleCutText';
import { useCopy } from './copyable/useCopy';

type CopyableValueProps = {
  /**
   * When it is empty, the copy button is disabled and faint.
   */
  value: string;
  /**
   * Also the stem of the ids inside: 'hash' gives 'hash-expand', 'hash-value', 'hash-copy' and
   * 'hash-feedback'.
   */
  testID: string;
  /** Names the value to screen readers. */
  label?: string;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  /**
   * Not called for a copy that a later one has overtaken.
   */
  onCopySuccess?: () => void;
  onCopyFailure?: () => void;
};

/** An address, a hash or the like on one line. A tap shows it whole, a button copies it. */
export default function CopyableValue({
  value,
  testID,
  label,
  style,
  textStyle,
  onCopySuccess,
  onCopyFailure,
}: CopyableValueProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { outcome, copy } = useCopy(value, { onCopySuccess, onCopyFailure });
  // Holds the value itself and not a flag, so no effect has to reset it: unfolded at '0xA', it is
  // folded in the very first render with '0xB', and open again if '0xA' returns before another
  // value is unfolded.
  const [expandedValue, setExpandedValue] = useState<string>();
  const isExpanded = expandedValue === value; // another value starts on one line again
  // Two component types, so a tap mounts the text anew instead of updating it.
  const ValueText = isExpanded ? AppText : MiddleCutText;

  return (
    <View testID={testID} style={[styles.row, style]}>
      <Pressable
        testID={`${testID}-expand`}
        role="button"
        aria-label={value}
        accessibilityHint={t(isExpanded ? 'common.hideFullValue' : 'common.showFullValue')}
        aria-expanded={isExpanded}
        onPress={() => setExpandedValue(isExpanded ? undefined : value)}
        style={[styles.expandButton, isExpanded && styles.expanded]}
      >
        <ValueText testID={`${testID}-value`} selectable style={[styles.value, textStyle]}>
          {value}
        </ValueText>
      </Pressable>
      <Pressable
        testID={`${testID}-copy`}
        role="button"
        aria-label={`${t('scan.copy')} ${label || value}`}
        accessibilityHint={value}
        disabled={value === ''}
        onPress={copy}
        style={({ pressed }) => [
          styles.copyButton,
          pressed && styles.pressed,
          value === '' && styles.disabled,
        ]}
      >
        <AppIcon name="copy" size={18} color={colors.accent} />
      </Pressable>
      {outcome && (
        <AppText
          testID={`${testID}-feedback`}
          aria-live="polite"
          style={[styles.feedback, outcome === 'failed' && styles.failure]}
        >
          {t(outcome === 'copied' ? 'common.copied' : 'common.copyFailed')}
        </AppText>
      )}
    </View>
  );
}

/**
 * `flex: 1` with `minWidth: 0` lets the value give way, so that a long one doesn't push the copy
 * button out of the row.
 */
const useStyles = themedStyles(({ colors }) => ({
  row: { flexDirection: 'row', alignItems: 'center', minWidth: 0 },
  expandButton: { flex: 1, minWidth: 0, minHeight: minTouchTarget(), justifyContent: 'center' },
  expanded: { paddingVertical: 8 }, // several lines may fill it, and rows pull their neighbours close
  value: { color: colors.textTertiary },
  copyButton: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.35 },
  feedback: { marginLeft: 4, flexShrink: 1, fontSize: 12, color: colors.accentText },
  failure: { color: colors.dangerText },
}));
