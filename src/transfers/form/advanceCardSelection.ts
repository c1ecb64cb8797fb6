import type { Address } from '@/services/api/types';

/** Whether another card was chosen than the last one. The first choice is no change, nor is none. */
export function advanceCardSelection(lastSelected: Address | null, current: Address | null) {
  if (current === null) return { lastSelected, changed: false };
  const changed = lastSelected !== null && lastSelected.toLowerCase() !== current.toLowerCase();
  return { lastSelected: current, changed };
}
