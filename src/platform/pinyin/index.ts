import { createStore } from '@/store/createStore';

import type { Pinyin, PinyinInitialOf } from './types';

export type { PinyinInitialOf } from './types';

const initialOf = createStore<PinyinInitialOf>(() => void load());
let loading: Promise<void> | undefined;

function load() {
  loading ??= import('pinyin-pro').then(
    ({ pinyin: read }) =>
      initialOf.set(
        remembering((character) => read(character, { pattern: 'first', toneType: 'none' })),
      ),
    () => void (loading = undefined), // the next character tries again
  );
  return loading;
}

/** The dictionary is slow on a phone, and a list asks for all of its characters at every change. */
function remembering(read: (character: string) => string): PinyinInitialOf {
  const initials = new Map<string, string>();
  return (character) => {
    const initial = initials.get(character) ?? read(character);
    initials.set(character, initial);
    return initial;
  };
}

export const pinyin: Pinyin = {
  getSnapshot: initialOf.getSnapshot,
  subscribe: initialOf.subscribe,
  load,
};
