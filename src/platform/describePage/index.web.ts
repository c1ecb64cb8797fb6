/*
 * Sets both values on the root element; each call replaces the last.
 */
import type { DescribePage } from './types';

export const describePage: DescribePage = ({ language, mode }) => {
  document.documentElement.lang = language;
  document.documentElement.style.colorScheme = mode;
};
