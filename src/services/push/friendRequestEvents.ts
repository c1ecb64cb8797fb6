import { createSignal } from '@/store/createSignal';

/** Friend requests came or went: for the dot on the tab and the lists that show them. */
export const { notify: notifyFriendRequestsChanged, subscribe: subscribeFriendRequestsChanged } =
  createSignal();
