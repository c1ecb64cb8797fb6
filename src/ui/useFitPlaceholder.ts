import { useState } from 'react';
import type { LayoutChangeEvent, TextInputProps } from 'react-native';

import { useFitFontSize } from './useFitFontSize';

type Field = Pick<TextInputProps, 'value' | 'placeholder'> & {
  fontSize: number;
  /** What the field keeps free beside its text. */
  padding?: number;
};

/** Props of a one-line field: a placeholder that is too long for it is set smaller, until somebody types. */
export function useFitPlaceholder({ value, placeholder = '', fontSize, padding = 0 }: Field) {
  const fitFontSize = useFitFontSize();
  const [width, setWidth] = useState(Infinity);
  return {
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width - padding),
    fontSize: value ? fontSize : fitFontSize(placeholder, width, fontSize),
  };
}
