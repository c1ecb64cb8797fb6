import type { LeadReaderTo } from './types';

export const leadReaderTo: LeadReaderTo = (view) => {
  // Elsewhere, as on the tabs, the focus isn't lost.
  if (document.activeElement === document.body) view.focus();
};
