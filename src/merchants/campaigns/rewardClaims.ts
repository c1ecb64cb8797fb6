import { createSignal } from '@/store/createSignal';

/** Tells the list of joined campaigns, which lies below a campaign's page, that a reward was claimed there. */
export const { notify: announceReward, subscribe: onRewardClaimed } = createSignal();
