/*
 * Takes a lazy screen through a failed load, a retry and a second mount inside a test router.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { AppText } from './AppText';
import { lazyScreen } from './lazyScreen';

test('a screen whose code did not arrive can be asked for again, and stays once it is there', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const load = jest
    .fn()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue(() => <AppText>Cards</AppText>);
  const Screen = lazyScreen(load);

  renderRouter({ index: () => <Screen /> });
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  expect(await screen.findByText('Cards')).toBeTruthy();

  // The second mount is read with getByText, which doesn't wait, so the loaded code must be there
  // in the first render. The two calls are the failed load and the retry.
  screen.unmount();
  renderRouter({ index: () => <Screen /> });
  expect(screen.getByText('Cards')).toBeTruthy();
  expect(load).toHaveBeenCalledTimes(2);
});
