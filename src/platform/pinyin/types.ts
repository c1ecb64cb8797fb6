/** The first letter of a Chinese character as it is spelled in Latin; undefined while unknown. */
export type PinyinInitialOf = (character: string) => string | undefined;

/**
 * The dictionary is larger than many screens, so it loads when the first Chinese character is looked
 * up. Suits `useSyncExternalStore`, which then draws again with all letters known.
 */
export type Pinyin = {
  getSnapshot(): PinyinInitialOf;
  subscribe(listener: () => void): () => void;
  load(): Promise<void>;
};
