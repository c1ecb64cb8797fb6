/*
 * Checks which font file and weight `AppText` ends up with, what a nested text leaves to its
 * parent, and how `useFitFontSize` allows for the phone's text size.
 */
import { render, renderHook, screen } from '@testing-library/react-native';
import { Dimensions, StyleSheet, type TextStyle } from 'react-native';

import { AppText, type AppTextProps } from './AppText';
import { fitFontSize } from './fitFontSize';
import { buildTheme } from './theme';
import { useFitFontSize } from './useFitFontSize';

const { typography } = buildTheme('black', 'light');
/**
 * Flattening merges the style array as the platform would, with later entries winning.
 */
const styleOf = (text: string): TextStyle => StyleSheet.flatten(screen.getByText(text).props.style);

// A weight in the style beats the preset's, as a number or as a string. `bold` has no file under
// that name and falls back to the regular one. A family in the style switches the lookup off,
// which is why the spread `typography.body` stays regular at weight 600.
test.each<[AppTextProps, string]>([
  [{}, 'Inter_400Regular'],
  [{ preset: 'headline' }, 'Inter_600SemiBold'],
  [{ preset: 'body', style: { fontWeight: '700' } }, 'Inter_700Bold'],
  [{ style: { fontWeight: 600 } }, 'Inter_600SemiBold'],
  [{ style: { fontWeight: 'bold' } }, 'Inter_400Regular'],
  [{ style: { fontFamily: 'Menlo', fontWeight: '700' } }, 'Menlo'],
  [{ style: { ...typography.body, fontWeight: '600' } }, 'Inter_400Regular'],
])('%j is set in %s', (props, family) => {
  render(<AppText {...props}>words</AppText>);
  expect(styleOf('words').fontFamily).toBe(family);
});

// Android would look for a bold variant of the bold file, find none, and take the system's typeface.
test('the file alone makes a text bold', () => {
  render(<AppText preset="largeTitle">words</AppText>);
  expect(styleOf('words')).toMatchObject({ fontFamily: 'Inter_700Bold', fontWeight: 'normal' });
});

test('a text within a text keeps the colour around it', () => {
  render(
    <AppText style={{ color: 'red' }}>
      outer <AppText>inner</AppText>
    </AppText>,
  );
  expect(styleOf('inner').color).toBeUndefined();
});

test('a line is fitted as it will stand there, with the size that the phone is set to', () => {
  jest
    .spyOn(Dimensions, 'get')
    .mockReturnValue({ width: 390, height: 844, scale: 2, fontScale: 1.3 });
  const { result: fit } = renderHook(useFitFontSize);
  // Text at scale 1.3 in 130 points needs the same size as unscaled text in 100.
  expect(fit.current('Wallet activity', 130, 16)).toBe(fitFontSize('Wallet activity', 100, 16));
});
