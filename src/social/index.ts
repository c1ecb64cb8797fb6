export { usePendingFriendRequestsTotal } from './usePendingFriendRequestsTotal';
