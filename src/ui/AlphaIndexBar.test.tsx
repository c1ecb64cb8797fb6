import { render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import AlphaIndexBar from './AlphaIndexBar';

// On the phone a style that is there but undefined takes away the one before it.
test.each([
  [undefined, { position: 'absolute', top: 0, right: 0, bottom: 0 }],
  [
    { top: 60, right: 4 },
    { position: 'absolute', top: 60, right: 0, bottom: 0 },
  ],
])('with the style %j it lies over the right edge of the list', (railStyle, expected) => {
  render(
    <AlphaIndexBar
      letters={['A']}
      available={new Set('A')}
      onSelect={() => {}}
      testIDPrefix="alpha"
      railStyle={railStyle}
    />,
  );
  expect(StyleSheet.flatten(screen.root.props.style)).toMatchObject(expected);
});
