/*
 * Checks which copies report back when several overlap or the value changes meanwhile. The
 * clipboard is replaced by one whose writes stay open, so that a test can settle them by hand, in
 * the order it wants, and then read the feedback line.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import CopyableValue from './CopyableValue';

/**
 * In the order of the presses. The `mock` prefix is what lets Jest's hoisted factory refer to it.
 */
const mockWrites: PromiseWithResolvers<void>[] = [];
jest.mock('@/platform/clipboard', () => ({
  clipboard: {
    copyText() {
      const write = Promise.withResolvers<void>();
      mockWrites.push(write);
      return write.promise;
    },
  },
}));
// Emptied in place, so that index 0 is the first copy of each test.
beforeEach(() => void mockWrites.splice(0));

const onCopySuccess = jest.fn();
const Value = ({ value }: { value: string }) => (
  <CopyableValue value={value} testID="hash" label="Hash" onCopySuccess={onCopySuccess} />
);
const copy = () => fireEvent.press(screen.getByRole('button', { name: 'Copy Hash' }));
const feedback = () => screen.queryByTestId('hash-feedback')?.props.children;

test('only the copy that started last reports how it went', async () => {
  render(<Value value="0xA" />);
  copy();
  copy();
  // The later copy fails first; the earlier one then succeeds and must not replace that result.
  await act(async () => mockWrites[1]!.reject(new Error('no clipboard')));
  await act(async () => mockWrites[0]!.resolve());
  expect(feedback()).toBe('Could not copy. Please try again.');
  expect(onCopySuccess).not.toHaveBeenCalled();

  copy();
  await act(async () => mockWrites[2]!.resolve());
  expect(feedback()).toBe('Copied');
  expect(onCopySuccess).toHaveBeenCalledTimes(1);
});

test('another value starts afresh, whatever the copy of the previous one does', async () => {
  const { rerender } = render(<Value value="0xA" />);
  fireEvent.press(screen.getByTestId('hash-expand'));
  expect(screen.getByRole('button', { expanded: true })).toBeTruthy();
  copy();

  // Away and back: the value is the same again, yet the copy begun before must stay silent.
  rerender(<Value value="0xB" />);
  rerender(<Value value="0xA" />);
  await act(async () => mockWrites[0]!.resolve());
  expect(feedback()).toBeUndefined();

  rerender(<Value value="0xB" />);
  expect(screen.queryByRole('button', { expanded: true })).toBeNull();
});
