/*
 * Compares the glyph tables with the full lists of the icon package: those may hold more names,
 * but a missing or different code fails.
 */
import communityList from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialCommunityIcons.json';
import materialList from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialIcons.json';

import { communityGlyphs, materialGlyphs } from './iconGlyphs';

test('every glyph has the code that its font draws it for', () => {
  expect(materialList).toMatchObject(materialGlyphs);
  expect(communityList).toMatchObject(communityGlyphs);
});
