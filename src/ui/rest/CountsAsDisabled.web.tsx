import { View } from 'react-native';

import type { CountsAsDisabledProps } from './CountsAsDisabled';

/** In a browser, what disables the button itself would also take the keyboard's focus away from it. */
export const CountsAsDisabled = ({ isOn, children }: CountsAsDisabledProps) => (
  <View aria-disabled={isOn} style={{ display: 'contents' }}>
    {children}
  </View>
);
