import en from './en.json';

type Dotted<T> = {
  [K in keyof T & string]: T[K] extends string ? K : `${K}.${Dotted<T[K]>}`;
}[keyof T & string];

/** Every key of the dictionaries; all five languages hold the same ones. */
export type TextKey = Dotted<typeof en>;

export const englishTexts = en;

// English is always at hand as the fallback; the others load when first chosen.
export const dictionaryLoaders: Record<string, () => Promise<{ default: object }>> = {
  zh: () => import('./zh.json'),
  'zh-TW': () => import('./zh-TW.json'),
  fr: () => import('./fr.json'),
  es: () => import('./es.json'),
};
