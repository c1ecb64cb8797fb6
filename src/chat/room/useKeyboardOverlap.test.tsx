/*
 * Drives the hook with hand-made layout and keyboard events: the listeners that it registers land
 * in a map, so the test can fire them itself and read the overlap after each.
 */
import { act, renderHook } from '@testing-library/react-native';
import { Keyboard, type LayoutChangeEvent } from 'react-native';

import { useKeyboardOverlap } from './useKeyboardOverlap';

test('a page makes way for the keyboard by as much as it is covered, until the keyboard goes', () => {
  const listeners = new Map<string, (event?: object) => void>();
  jest.spyOn(Keyboard, 'addListener').mockImplementation((name, listener) => {
    listeners.set(name, listener as () => void);
    return { remove: () => {} } as ReturnType<typeof Keyboard.addListener>;
  });
  const { result } = renderHook(useKeyboardOverlap);
  const layOut = (height: number) =>
    result.current.onLayout({ nativeEvent: { layout: { y: 0, height } } } as LayoutChangeEvent);
  const show = (screenY: number) =>
    act(() => listeners.get('keyboardDidShow')?.({ endCoordinates: { screenY } }));

  layOut(800);
  show(500);
  expect(result.current.overlap).toBe(300);
  // Arrives while the overlap is 300, so the hook ignores it and still measures from 800: 800 -
  // 450 = 350. Taking 500 as the bottom would give 50.
  layOut(500); // it has made way
  show(450); // a taller keyboard
  expect(result.current.overlap).toBe(350);
  act(() => listeners.get('keyboardDidHide')?.());
  expect(result.current.overlap).toBe(0);
});
