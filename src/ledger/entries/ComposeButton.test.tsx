/*
 * Checks that the compose button disappears when the keyboard shows and returns when it hides.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Keyboard } from 'react-native';

import { ComposeButton } from './ComposeButton';

test('makes way for the keyboard: people then look for the button that sends their comment', () => {
  // Keeps the listeners by event name, so the test can play the keyboard events itself; act
  // applies the state changes before each check.
  const listeners = new Map<string, () => void>();
  jest.spyOn(Keyboard, 'addListener').mockImplementation((name, listener) => {
    listeners.set(name, listener as () => void);
    return { remove: () => {} } as ReturnType<typeof Keyboard.addListener>;
  });
  render(<ComposeButton testID="compose" right={0} bottom={0} />);
  act(() => listeners.get('keyboardDidShow')?.());
  expect(screen.queryByTestId('compose')).toBeNull();
  act(() => listeners.get('keyboardDidHide')?.());
  expect(screen.getByTestId('compose')).toBeTruthy();
});
