import { createStore } from '@/store/createStore';

const changes = createStore(0);

/** Says that friend requests came or went, to the dot on the tab and to the lists that show them. */
export const notifyFriendRequestsChanged = () => changes.set(changes.getSnapshot() + 1);

export const subscribeFriendRequestsChanged = changes.subscribe;
