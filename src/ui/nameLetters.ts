import { useMemo, useSyncExternalStore } from 'react';

import { pinyin } from '@/platform/pinyin';

/** A record may lack its name, which then counts as an empty one. */
type Name = string | null | undefined;

const isChinese = (character: string) => /^[\u4e00-\u9fff]/.test(character);

/**
 * The letter under which a list files a name: "A" to "Z", or "#". Chinese names go by their spelling
 * in Latin letters, and stand under "#" until that is known.
 */
export function getFirstLetter(name: Name, initialOf = pinyin.getSnapshot()): string {
  const [first = ''] = (name ?? '').trim();
  const latin = isChinese(first) ? (initialOf(first) ?? '') : first;
  return /[A-Z]/.exec(latin.toUpperCase())?.[0] ?? '#';
}

/** The `label` of a name's avatar. A Chinese name shows its character until its letter is known. */
export function initialsFor(name: Name, initialOf = pinyin.getSnapshot()): string {
  const text = name ?? '';
  const [first = 'M'] = text.trim();
  if (isChinese(first)) return initialOf(first) ? getFirstLetter(text, initialOf) : first;
  const words = text.split(/\s+/).filter(Boolean);
  const initials = words.slice(0, 2).map(([initial]) => initial);
  return initials.join('').toUpperCase() || 'M';
}

/** Both functions for a component, which is drawn again once the letters of Chinese names are known. */
export function useNameLetters() {
  const initialOf = useSyncExternalStore(pinyin.subscribe, pinyin.getSnapshot);
  return useMemo(
    () => ({
      getFirstLetter: (name: Name) => getFirstLetter(name, initialOf),
      initialsFor: (name: Name) => initialsFor(name, initialOf),
    }),
    [initialOf],
  );
}
