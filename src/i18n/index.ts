import { createInstance, type BackendModule } from 'i18next';
import { initReactI18next, useTranslation as useInstance } from 'react-i18next';

import { plainStore } from '@/platform/plainStore';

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
      (error) => done(error, null),
    );
  },
};

const i18n = createInstance();

void i18n
  .use(dictionaryFiles)
  .use(initReactI18next)
  .init({
    resources: { en: { translation: englishTexts } },
    partialBundledLanguages: true,
    lng: 'en',
    fallbackLng: 'en',
    load: 'currentOnly', // otherwise "zh-TW" would borrow from "zh" before English
    initAsync: false,
    nsSeparator: false,
    interpolation: { escapeValue: false },
    react: { useSuspense: false, bindI18nStore: 'added' },
  });

export default i18n;

/** The text of a key in the current language, for code outside of screens. */
export const t = ((key: string, options?: TextOptions) => i18n.t(key, options)) as Translate;

/** Texts for a screen, drawn again when the language changes or server labels arrive. */
export function useTranslation(): { t: Translate; i18n: typeof i18n } {
  const binding = useInstance('translation', { i18n });
  return { t: binding.t as unknown as Translate, i18n };
}

export async function loadSavedLanguage(): Promise<void> {
  const saved = await plainStore.getItem(LANGUAGE_STORAGE_KEY);
  if (saved) await i18n.changeLanguage(saved);
}

export async function changeLanguage(code: LanguageCode): Promise<void> {
  await i18n.changeLanguage(code);
  await plainStore.setItem(LANGUAGE_STORAGE_KEY, code);
}
