import { StyleSheet, View } from 'react-native';

import { AppText } from '../AppText';
import type { MiddleCutTextProps } from './MiddleCutText';

/** Browsers cut a line only at its end, so the last characters stand in a text of their own. */
export function MiddleCutText({ children, testID, ...rest }: MiddleCutTextProps) {
  const [start, end] = splitBeforeEnd(children);
  const isAtRight = StyleSheet.flatten(rest.style)?.textAlign === 'right';
  return (
    <View testID={testID} style={[styles.line, isAtRight && styles.atRight]}>
      <AppText {...rest} numberOfLines={1} style={[rest.style, styles.start]}>
        {start}
      </AppText>
      {end ? (
        <AppText {...rest} numberOfLines={1} style={[rest.style, styles.end]}>
          {end}
        </AppText>
      ) : null}
    </View>
  );
}

/** At least eight characters make the end. Spaces would vanish at the seam, so it lies elsewhere. */
function splitBeforeEnd(text: string) {
  const [, start = text, end] = /^(.*\S)(\S.{7,})$/su.exec(text) ?? [];
  return [start, end] as const;
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row' },
  atRight: { justifyContent: 'flex-end' },
  start: { flexShrink: 1 },
  end: { flexShrink: 0 },
});
