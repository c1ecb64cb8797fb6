import { useSyncExternalStore } from 'react';

import type { BadgeSummary } from '@/services/api/types';
import { createSignal } from '@/store/createSignal';
import { createStore } from '@/store/createStore';

const NO_BADGES: BadgeSummary = { total: 0, notices: 0, chat: 0, dropbox: 0 };

const badges = createStore(NO_BADGES);

/** Shows new counts everywhere; without any, all counts go away. */
export const publishAppBadge = (summary: BadgeSummary = NO_BADGES) => badges.set(summary);

export const useAppBadgeSummary = () => useSyncExternalStore(badges.subscribe, badges.getSnapshot);

/** Asks for fresh counts soon. */
export const { notify: requestBadgeRefresh, subscribe: onBadgeRefresh } = createSignal();
