/** Whether the person is looking at the app. Suits `useSyncExternalStore`. */
export type Foreground = {
  getSnapshot(): boolean;
  subscribe(listener: (isForeground: boolean) => void): () => void;
};
