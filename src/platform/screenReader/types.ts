/**
 * A yes-or-no setting of the system. It counts as on until the system has answered, so that nothing
 * moves under somebody who can't bear it. Suits `useSyncExternalStore`.
 */
export type AccessibilitySetting = {
  getSnapshot(): boolean;
  subscribe(listener: () => void): () => void;
};
