/*
 * Runs useDialog together with the real AppDialog inside a small router, since closing on
 * navigation depends on screen focus. The tests cover the order of closing and acting, dismissal,
 * late replacement of buttons, and what happens while another screen is on top.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router, Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import AppDialog from './AppDialog';
import { useDialog } from './useDialog';

type Dialog = ReturnType<typeof useDialog>;

function setUp() {
  let dialog!: Dialog;
  function Screen() {
    // Assigned anew on each render, so getDialog and the helpers reach the latest result of the
    // hook.
    dialog = useDialog();
    return <AppDialog {...dialog.dialogProps} />;
  }
  renderRouter({ _layout: () => <Stack />, index: Screen, scan: () => null });
  // Awaiting this gives what show returned: the function that replaces the buttons.
  const show = (...parts: Parameters<Dialog['show']>) => act(() => dialog.show(...parts));
  return { show, hide: () => act(() => dialog.hide()), getDialog: () => dialog };
}

const pause = () => act(() => jest.advanceTimersByTime(500)); // no quick second taps
const button = (name: string) => screen.queryByRole('button', { name });

test('a button closes the dialog before it acts, so that it may show the next one', async () => {
  const { show, getDialog } = setUp();
  // hide closes whichever dialog is current, so if it ran after this action, it would take the
  // second one down as well.
  const next = { text: 'Next', onPress: () => void getDialog().show('Second', 'Sure?') };
  await show('First', undefined, [next]);
  // Pressed without a pause after opening, the button does nothing yet.
  fireEvent.press(button('Next')!);
  expect(screen.getByText('First')).toBeTruthy();

  await pause();
  fireEvent.press(button('Next')!);

  expect(screen.getByText('Second')).toBeTruthy();
  await pause();
  fireEvent.press(button('OK')!); // drawn where no buttons are given
  expect(screen.queryByText('Second')).toBeNull();
});

test('a dismissal runs no action, not even that of "cancel"', async () => {
  const { show } = setUp();
  const cancel = jest.fn();
  await show('Leave?', undefined, [{ text: 'Cancel', style: 'cancel', onPress: cancel }]);

  fireEvent.press(screen.getByTestId('app-dialog-backdrop', { includeHiddenElements: true }));

  expect(screen.queryByText('Leave?')).toBeNull();
  expect(cancel).not.toHaveBeenCalled();
});

test('buttons that arrive later count once, and only for the dialog that waits for them', async () => {
  const { show, hide } = setUp();
  const later = (text: string) => [{ text }];

  const update = await show('Post', undefined, later('Wait'));
  await act(() => update(later('Favourite')));
  // The first update put a new object into the state, so the comparison with the one originally
  // shown fails and this call changes nothing.
  await act(() => update(later('Again')));
  expect(button('Favourite')).toBeTruthy();

  const outdated = await show('Other', undefined, later('Wait'));
  await show('Newest', undefined, later('Mine'));
  await act(() => outdated(later('Not mine')));
  expect(button('Mine')).toBeTruthy();

  const closed = await show('Closed', undefined, later('Wait'));
  // Hiding replaces the state object too, which is why the late buttons can't reopen the dialog.
  await hide();
  await act(() => closed(later('Back again')));
  expect(screen.queryByText('Closed')).toBeNull();
});

test('a dialog never stands over another screen; what is said meanwhile waits', async () => {
  const { show } = setUp();
  await show('Sure?');
  // Losing focus runs the cleanup of the focus effect, which is hide.
  await act(async () => router.push('/scan'));
  expect(screen.queryByText('Sure?')).toBeNull();

  await show('Failed');
  expect(screen.queryByText('Failed')).toBeNull();

  await act(async () => router.back());
  expect(screen.getByText('Failed')).toBeTruthy();
});
