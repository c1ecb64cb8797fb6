/*
 * Opens a page through the router and checks that awkward parameters arrive unchanged.
 */
import { screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { routeAddress } from './routes';
import { useTextParameters } from './useTextParameters';

test('a page reads its parameters as they were given', () => {
  // Decoded a second time, "% o" would be an invalid escape and "%2F" would become "/".
  const given = { prefill: '100% of it', entityImageUrl: 'https://a.example/b%2Fc?d=e%20f' };
  function Page() {
    return <Text>{JSON.stringify(useTextParameters<'/ledger-compose'>())}</Text>;
  }
  // The repeated `prefill` must not win over the first.
  const initialUrl = `${routeAddress('/ledger-compose', given)}&prefill=again`;
  renderRouter({ 'ledger-compose': Page }, { initialUrl });
  expect(screen.getByText(JSON.stringify(given))).toBeTruthy();
});
