/*
 * Follows one sheet through opening, sliding away and opening again, with `notice` deciding both
 * its visibility and its content.
 */
import {
  fireEvent,
  render,
  screen,
  waitForElementToBeRemoved,
} from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { AppText } from './AppText';
import { BottomSheet } from './BottomSheet';

// On a page without focus the sheet would vanish at once instead of sliding.
jest.mock('expo-router', () => ({ useIsFocused: () => true }));

const insets = { top: 0, right: 0, bottom: 0, left: 0 };
const frame = { x: 0, y: 0, width: 390, height: 844 };

const sheet = (notice: string | null) => (
  <SafeAreaProvider initialMetrics={{ insets, frame }}>
    <BottomSheet visible={notice !== null} onClose={() => {}} testID="sheet">
      <AppText>{notice ?? 'nothing chosen'}</AppText>
    </BottomSheet>
  </SafeAreaProvider>
);

test('a sheet keeps its content while it slides away, and is gone then', async () => {
  render(sheet('A payment arrived'));
  // Tests compute no layout. Without a height the sheet would count as unmeasured and leave
  // without its slide.
  fireEvent(screen.getByTestId('sheet'), 'layout', { nativeEvent: { layout: { height: 300 } } });
  screen.rerender(sheet(null));
  expect(screen.getByText('A payment arrived')).toBeTruthy();
  await waitForElementToBeRemoved(() => screen.queryByTestId('sheet'));

  // New content must get through again after the closed sheet had held on to the old.
  screen.rerender(sheet('Another one'));
  expect(screen.getByText('Another one')).toBeTruthy();
});
