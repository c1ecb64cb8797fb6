import type { Reloads } from '@/loading/useReloads';

/** Nobody tells the app of changes to groups, so it looks for itself while somebody does. */
export const groupReloads: Reloads = { onFocus: true, everyMs: 10_000 };
