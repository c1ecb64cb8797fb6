/*
 * Checks how the bar sizes its title when controls beside it are wide and when the phone's text is
 * enlarged. Both tests fix the window at 360 by 640.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, StyleSheet, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import NavBar from './NavBar';

const insets = { top: 0, right: 0, bottom: 0, left: 0 };
const frame = { x: 0, y: 0, width: 360, height: 640 };

// Nothing is laid out in a test, so the width of the controls is reported by hand. Centred, the
// title would keep 360 - 2 × 150 - 8 = 52, less the spacing twice.
test('a title whose word would break between wide controls takes the room that they leave', () => {
  jest.spyOn(Dimensions, 'get').mockReturnValue({ ...frame, scale: 2, fontScale: 1 });
  render(
    <SafeAreaProvider initialMetrics={{ frame, insets }}>
      <NavBar title="Airdrops" trailing={<View />} />
    </SafeAreaProvider>,
  );
  const controls = screen.getByTestId('consumer-nav-trailing-content');
  const sizeOfTitle = () => StyleSheet.flatten(screen.getByText('Airdrops').props.style).fontSize;
  const size = sizeOfTitle();
  fireEvent(controls, 'layout', { nativeEvent: { layout: { width: 150 } } });
  expect(sizeOfTitle()).toBe(size);
});

// Both scales reach the bar's limit of 1.5, so the chosen size has to be equal.
test('a larger text of the phone never makes a title smaller than the bar lets it grow', () => {
  const sizeAt = (fontScale: number) => {
    jest.spyOn(Dimensions, 'get').mockReturnValue({ ...frame, scale: 2, fontScale });
    render(
      <SafeAreaProvider initialMetrics={{ frame, insets }}>
        <NavBar title="Payment security" />
      </SafeAreaProvider>,
    );
    const { fontSize } = StyleSheet.flatten(screen.getByText('Payment security').props.style);
    screen.unmount();
    return fontSize;
  };
  expect(sizeAt(2)).toBe(sizeAt(1.5));
});
