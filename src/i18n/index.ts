import { createInstance, type BackendModule } from 'i18next';
import { useSyncExternalStore } from 'react';

import { plainStore } from '@/platform/plainStore';
import { createStore } from '@/store/createStore';

import { dictionaryLoaders, englishTexts, type TextKey } from './dictionaries';

export type { TextKey } from './dictionaries';

export const LANGUAGE_CODES = ['zh', 'zh-TW', 'en', 'fr', 'es'] as const;
export type LanguageCode = (typeof LANGUAGE_CODES)[number];

export const LANGUAGE_NAMES: Record<LanguageCode, string> = {
  zh: '简体中文',
  'zh-TW': '繁體中文',
  en: 'English',
  fr: 'Français',
  es: 'Español',
};

export type TextOptions = {
  /** Shown when no dictionary holds the key: for keys built from a server's value. */
  defaultValue?: string;
  /** The language of this one text, where it isn't the current one. */
  lng?: LanguageCode;
  /** Values for the placeholders. */
  [placeholder: string]: string | number | undefined;
};

export type Translate = {
  (key: TextKey, options?: TextOptions): string;
  (key: string, options: TextOptions & { defaultValue: string }): string;
};

const LANGUAGE_STORAGE_KEY = 'app_language';

const dictionaryFiles: BackendModule = {
  type: 'backend',
  init() {},
  read(language, _namespace, done) {
    const load = dictionaryLoaders[language];
    // A stored language that we have no texts for reads as English.
    if (!load) return done(null, {});
    load().then(
      (file) => done(null, file.default as Record<string, unknown>),
      (error) => done(error, true), // "true": it may be asked for again
    );
  },
};

const i18n = createInstance();

void i18n.use(dictionaryFiles).init({
  resources: { en: { translation: englishTexts } },
  partialBundledLanguages: true,
  lng: 'en',
  fallbackLng: 'en',
  load: 'currentOnly', // otherwise "zh-TW" would borrow from "zh" before English
  initAsync: false,
  maxRetries: 0, // a language that doesn't arrive mustn't hold up the start
  pluralSeparator: '|', // no text has plural forms, though some keys look like one ("service_other")
  nsSeparator: false,
  ignoreJSONStructure: false, // a long key with many points would be tried in every way to join its parts
  interpolation: { escapeValue: false },
});

export default i18n;

/** Words that stand in for a missing text are somebody else's: no placeholder is looked for in them. */
const createTranslate = () =>
  ((key: string, options?: TextOptions) =>
    options?.defaultValue === undefined
      ? i18n.t(key, options)
      : i18n.t(key, { ...options, defaultValue: '' }) || options.defaultValue) as Translate;

/** The text of a key in the current language, for code outside of screens. */
export const t = createTranslate();

// Another function each time the texts change: what was made with the old one is then made again.
const shownTexts = createStore({ t, i18n });

/** Draws all texts anew. */
export const renewTexts = () => shownTexts.set({ t: createTranslate(), i18n });
i18n.on('languageChanged', renewTexts);
i18n.store.on('added', renewTexts);

/** Texts for a screen, drawn again when the language changes or server labels arrive. */
export const useTranslation = () =>
  useSyncExternalStore(shownTexts.subscribe, shownTexts.getSnapshot);

export async function loadSavedLanguage(): Promise<void> {
  const saved = await plainStore.getItem(LANGUAGE_STORAGE_KEY);
  // A language is chosen even when its file didn't arrive. Choosing it again draws every text anew.
  const isSpoken = saved === i18n.language && i18n.hasResourceBundle(saved, 'translation');
  if (saved && !isSpoken) await i18n.changeLanguage(saved);
}

export async function changeLanguage(code: LanguageCode): Promise<void> {
  await i18n.changeLanguage(code);
  await plainStore.setItem(LANGUAGE_STORAGE_KEY, code);
}
