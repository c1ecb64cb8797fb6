/*
 * Holds the other four dictionaries to English: each is flattened to dotted keys with the
 * placeholders of its text, and both sides must come out equal.
 */
import en from './en.json';
import es from './es.json';
import fr from './fr.json';
import zh from './zh.json';
import zhTW from './zh-TW.json';

type Texts = { [key: string]: string | Texts };

const flat = (texts: Texts, path = ''): [string, string][] =>
  Object.entries(texts).flatMap(([key, value]) =>
    typeof value === 'string' ? [[path + key, value]] : flat(value, `${path}${key}.`),
  );
/**
 * Each placeholder counts once and in sorted order, so a translation may repeat or reorder them.
 */
const placeholders = (text: string) => [...new Set(text.match(/\{\{\w+\}\}/g))].sort();
const shape = (texts: Texts) =>
  Object.fromEntries(flat(texts).map(([key, text]) => [key, placeholders(text)]));

test.each(Object.entries({ es, fr, zh, 'zh-TW': zhTW }))(
  '%s has the keys and placeholders of English',
  (_language, texts) => expect(shape(texts)).toEqual(shape(en)),
);
