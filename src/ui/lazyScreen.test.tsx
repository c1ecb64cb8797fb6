import { fireEvent, render, screen } from '@testing-library/react-native';

import { AppText } from './AppText';
import { lazyScreen } from './lazyScreen';

test('a screen whose code did not arrive can be asked for again, and stays once it is there', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const load = jest
    .fn()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue(() => <AppText>Cards</AppText>);
  const Screen = lazyScreen(load);

  const first = render(<Screen />);
  fireEvent.press(await screen.findByRole('button'));
  expect(await screen.findByText('Cards')).toBeTruthy();

  first.unmount();
  render(<Screen />);
  expect(screen.getByText('Cards')).toBeTruthy();
  expect(load).toHaveBeenCalledTimes(2);
});
