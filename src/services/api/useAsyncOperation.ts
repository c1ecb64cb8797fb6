import { useEffect, useState, useSyncExternalStore } from 'react';

import {
  createOperationFollower,
  isOperationPending,
  type FollowerOptions,
} from './createOperationFollower';
import { getAsyncOperation } from './wallet';

/** Follows the operation that a screen started, for as long as the screen is there. */
export function useAsyncOperation(options: FollowerOptions = {}) {
  const [follower] = useState(() => createOperationFollower(getAsyncOperation));
  const operation = useSyncExternalStore(follower.subscribe, follower.getSnapshot);
  useEffect(() => follower.setOptions(options)); // every time: the callbacks are new ones
  useEffect(() => follower.start(), [follower]);
  const { track, reset } = follower;
  return { operation, isPending: isOperationPending(operation), track, reset };
}
