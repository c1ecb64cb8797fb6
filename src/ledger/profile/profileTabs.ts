import type { TextKey } from '@/i18n';
import type { LedgerUserProfile } from '@/services/api/types';

export const PROFILE_TABS = ['feed', 'trace', 'favorite'] as const;
export type ProfileTab = (typeof PROFILE_TABS)[number];

export const tabLabels: Record<ProfileTab, TextKey> = {
  feed: 'ledger.card_feed',
  trace: 'ledger.card_trace',
  favorite: 'ledger.card_favorite',
};

type Access = Pick<LedgerUserProfile, 'relation' | 'cards' | 'silentEmpty'>;

/**
 * Whether the person keeps a tab from the viewer, and lets them know. Whoever prefers to be silent
 * about it has tabs that look open and turn out to be empty.
 */
export const isTabClosed = ({ relation, cards, silentEmpty }: Access, tab: ProfileTab) =>
  relation !== 'self' && !silentEmpty && !cards?.[tab];
