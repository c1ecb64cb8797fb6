import type { PropsWithChildren } from 'react';
import { View, type ViewProps } from 'react-native';

import { goBack } from '@/platform/navigation';

import NavBar, { type NavBarProps } from './NavBar';
import { useTheme } from './theme';

type Props = PropsWithChildren<NavBarProps & Pick<ViewProps, 'testID' | 'aria-busy'>>;

/** A page under a bar with its title and, unless told otherwise, the way back to the last one. */
export function TitledPage({
  testID,
  'aria-busy': isBusy,
  onBack = goBack,
  children,
  ...bar
}: Props) {
  const { colors } = useTheme();
  return (
    <View testID={testID} aria-busy={isBusy} style={{ flex: 1, backgroundColor: colors.bg }}>
      <NavBar {...bar} onBack={onBack} />
      {children}
    </View>
  );
}
