import { createStore } from '@/store/createStore';

import type { Pinyin, PinyinInitialOf } from './types';

export type { PinyinInitialOf } from './types';

const initialOf = createStore<PinyinInitialOf>(() => void load());
let loading: Promise<void> | undefined;

function load() {
  loading ??= import('pinyin-pro').then(
    ({ pinyin: read }) =>
      initialOf.set((character) => read(character, { pattern: 'first', toneType: 'none' })),
    () => void (loading = undefined), // the next character tries again
  );
  return loading;
}

export const pinyin: Pinyin = {
  getSnapshot: initialOf.getSnapshot,
  subscribe: initialOf.subscribe,
  load,
};
