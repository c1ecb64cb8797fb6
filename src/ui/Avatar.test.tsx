/*
 * Checks the letter in place of a picture: the trimmed label's first, in upper case, or M.
 */
import { render, screen } from '@testing-library/react-native';

import Avatar from './Avatar';

test.each([
  [' ada', 'A'],
  ['  ', 'M'],
  [undefined, 'M'], // some records come without a name
])('without a picture, %j shows %s', (label, letter) => {
  render(<Avatar label={label as string} />);
  // The letter is `aria-hidden`, so the query must include hidden elements.
  expect(screen.getByText(letter, { includeHiddenElements: true })).toBeTruthy();
});
