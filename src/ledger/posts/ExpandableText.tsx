import { useState } from 'react';
import {
  Platform,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextProps,
  type TextStyle,
  View,
} from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { touchTargetFrame } from '@/ui/touchTarget';
import { useTheme } from '@/ui/theme';

import { textWithLinks } from './textWithLinks';

type Props = {
  text: string;
  style?: StyleProp<TextStyle>;
  /** How many lines are there before somebody asks for more. */
  maxLines?: number;
  /** Of the links and of the toggle. */
  linkColor: string;
};

/** What somebody wrote, with its links. A long text is cut until it is asked for. */
export function ExpandableText({ maxLines = 4, ...props }: Props) {
  // Another text starts closed, also in a view that showed one before.
  return <Expandable key={`${maxLines} ${props.text}`} {...props} maxLines={maxLines} />;
}

function Expandable({ text, style, maxLines, linkColor }: Props & { maxLines: number }) {
  const { t } = useTranslation();
  const { typography } = useTheme();
  const [isExpanded, setExpanded] = useState(false);
  const [lineCount, setLineCount] = useState(0);
  const textStyle = StyleSheet.flatten([typography.body, style]);
  const label = t(isExpanded ? 'ledger.textCollapse' : 'ledger.textExpand');

  return (
    <View>
      <AppText
        testID="expandable-text"
        numberOfLines={isExpanded ? undefined : maxLines}
        style={textStyle}
      >
        {textWithLinks(text, linkColor)}
      </AppText>
      <View aria-hidden style={styles.ghost}>
        <AppText
          testID="expandable-text-ghost"
          style={textStyle}
          {...onLineCount(textStyle.lineHeight ?? typography.body.lineHeight, setLineCount)}
        >
          {text}
        </AppText>
      </View>
      {lineCount > maxLines && (
        <Pressable
          testID="expandable-text-toggle"
          role="button"
          aria-label={label}
          aria-expanded={isExpanded}
          hitSlop={6}
          onPress={() => setExpanded(!isExpanded)}
          style={styles.toggle}
        >
          <AppText style={[styles.toggleText, { color: linkColor }]}>{label}</AppText>
        </Pressable>
      )}
    </View>
  );
}

/** Browsers never tell the lines of a text, but its height does. */
const onLineCount = (lineHeight: number, report: (count: number) => void) =>
  Platform.select<Pick<TextProps, 'onLayout' | 'onTextLayout'>>({
    web: {
      onLayout: ({ nativeEvent }) => report(Math.round(nativeEvent.layout.height / lineHeight)),
    },
    default: { onTextLayout: ({ nativeEvent }) => report(nativeEvent.lines.length) },
  });

const styles = StyleSheet.create({
  ghost: { position: 'absolute', top: 0, left: 0, right: 0, opacity: 0, pointerEvents: 'none' },
  toggle: { ...touchTargetFrame(), alignSelf: 'flex-start', justifyContent: 'center' },
  toggleText: { fontSize: 14, fontWeight: '600' },
});
