/*
 * Runs the real ScreenStack in a test router with a start gate that is always open, and checks
 * what must hold while pages change: the back key during a switch, taps on a covered page, and
 * errors thrown by a closing page. The account store is the real one, so switches and resets reach
 * the stack as they do in the app.
 */
import { act, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { useEffect } from 'react';
import { DeviceEventEmitter, Text } from 'react-native';

import { openRoute } from '@/platform/navigation';
import { accountScreenStore } from '@/session';

import { ScreenStack } from './ScreenStack';

jest.mock('./startGate', () => {
  // One object for all calls: useSyncExternalStore compares snapshots by identity, and a new
  // object each time would make it draw without end.
  const state = { isReady: true, isLocked: false, isAuthorized: true };
  return { startGate: { subscribe: () => () => {}, getSnapshot: () => state } };
});

const pressBack = () => act(async () => DeviceEventEmitter.emit('hardwareBackPress'));

test('Android’s back key waits for the end of an account switch', async () => {
  const Page = () => null;
  const app = renderRouter({ _layout: () => <ScreenStack />, index: Page, 'switch-account': Page });
  await act(async () => openRoute('/switch-account'));
  // beginSwitch hands back the function that ends the switch; until it is called, the back key
  // must change nothing.
  const end = await act(async () => accountScreenStore.beginSwitch());
  await pressBack();
  expect(app.getPathname()).toBe('/switch-account');
  await act(async () => end());
  await pressBack();
  expect(app.getPathname()).toBe('/');
});

test('a page that another one slides over takes no second tap', async () => {
  const First = () => <Text>first</Text>;
  renderRouter({ _layout: () => <ScreenStack />, index: First, 'switch-account': () => null });
  // Climbs from the text to the nearest view with a capture handler, which is the frame of the
  // page, and asks it as a touch would.
  const keepsTaps = () => {
    let view = screen.getByText('first', { includeHiddenElements: true }).parent;
    while (view && !view.props.onStartShouldSetResponderCapture) view = view.parent;
    return view?.props.onStartShouldSetResponderCapture();
  };
  expect(keepsTaps()).toBe(false);
  await act(async () => openRoute('/switch-account'));
  expect(keepsTaps()).toBe(true);
});

test.each(['closes', 'loses its account'])(
  'a page that fails while it %s takes no other along',
  async (way) => {
    jest.spyOn(console, 'error').mockImplementation();
    const First = () => <Text>first</Text>;
    const Failing = () => {
      // The outer function is the effect itself; the inner one is its cleanup, so the error comes
      // only when the page is taken down.
      useEffect(() => () => {
        throw new Error('too late');
      });
      return null;
    };
    const app = renderRouter({ _layout: () => <ScreenStack />, index: First, contacts: Failing });
    await act(async () => openRoute('/contacts'));
    if (way === 'closes') await pressBack();
    else await act(async () => accountScreenStore.reset());
    expect(app.getPathname()).toBe('/');
    expect(screen.getByText('first')).toBeTruthy();
  },
);
