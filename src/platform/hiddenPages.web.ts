import { UIManager } from 'react-native';

const measure = UIManager.measure;

/**
 * Browsers take all sizes from a covered page. Lists would believe that their rows have no height,
 * load page after page to fill the screen, and come back elsewhere: what isn't drawn isn't measured.
 */
UIManager.measure = (node, callback) => {
  const isDrawn = (node as unknown as Element | null)?.getClientRects().length !== 0;
  if (isDrawn) measure(node, callback);
};
