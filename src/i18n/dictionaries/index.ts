import en from './en.json';

type Dotted<T> = {
  [K in keyof T & string]: T[K] extends string ? K : `${K}.${Dotted<T[K]>}`;
}[keyof T & string];

/** Every key of the dictionaries; all five languages hold the same ones. */
export type TextKey = Dotted<typeof en>;

export const englishTexts = en;

/**
 * French puts a space on the inner side of these marks, where a line mustn't break. Only the spaces that are
 * there change, so that times and addresses stay whole.
 */
const withFrenchSpaces = (texts: object): object =>
  JSON.parse(
    JSON.stringify(texts)
      .replace(/ (?=[:;!?»])/g, '\u00a0')
      .replaceAll('« ', '«\u00a0'),
  );

// English is always at hand as the fallback; the others load when first chosen.
export const dictionaryLoaders: Record<string, () => Promise<{ default: object }>> = {
  zh: () => import('./zh.json'),
  'zh-TW': () => import('./zh-TW.json'),
  fr: async () => ({ default: withFrenchSpaces((await import('./fr.json')).default) }),
  es: () => import('./es.json'),
};
