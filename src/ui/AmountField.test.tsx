/*
 * Checks that an amount's font shrinks until its digits fit the measured width of the field.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions, StyleSheet } from 'react-native';

import { AmountField } from './AmountField';

test('an amount stays whole, also with the largest text of the phone', () => {
  jest
    .spyOn(Dimensions, 'get')
    .mockReturnValue({ width: 360, height: 640, scale: 2, fontScale: 2 });
  render(<AmountField placeholder="Amount" value="1250.00" onChangeText={() => {}} />);
  const field = screen.getByDisplayValue('1250.00');
  fireEvent(field, 'layout', { nativeEvent: { layout: { width: 296 } } });
  // Six digits at 0.65 of the font size each, doubled for the font scale; a size of 20 would make
  // 156. The point isn't counted.
  const widthOfDigits = 6 * 0.65 * 2 * StyleSheet.flatten(field.props.style).fontSize;
  expect(widthOfDigits).toBeLessThan(296);
});
