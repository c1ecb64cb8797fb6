import { getApiBaseUrl } from '@/environment';
import { plainStore } from '@/platform/plainStore';

import i18n, { LANGUAGE_CODES } from '.';

const STORAGE_KEY = 'business_type_labels_v1';

type Labels = Record<string, string>;
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

// The server names the labels of all languages at once, but a dictionary loads only when its
// language is chosen. So they are kept here and merged again into each dictionary that arrives.
const labelsByLanguage = new Map<string, Labels>();

function mergeInto(language: string) {
  const businessType = labelsByLanguage.get(language);
  if (!businessType || !i18n.hasResourceBundle(language, 'translation')) return;
  // A merge draws every screen anew, and the same labels arrive at each change of the page.
  const shown = i18n.getResource(language, 'translation', 'businessType') ?? {};
  if (Object.entries(businessType).every(([type, label]) => shown[type] === label)) return;
  i18n.addResourceBundle(language, 'translation', { businessType }, true, true);
}

i18n.on('loaded', (loaded) => Object.keys(loaded).forEach(mergeInto));

function mergeLabels(labels: unknown) {
  if (!isRecord(labels)) return;
  for (const language of LANGUAGE_CODES) {
    const texts = labels[language];
    if (!isRecord(texts)) continue;
    const filled = Object.entries(texts).filter(
      (entry): entry is [string, string] => typeof entry[1] === 'string' && entry[1].trim() !== '',
    );
    labelsByLanguage.set(language, {
      ...labelsByLanguage.get(language),
      ...Object.fromEntries(filled),
    });
    mergeInto(language);
  }
}

/** Shows the labels that the server sent last time. */
export async function applyCachedBusinessTypeLabels(): Promise<void> {
  try {
    const cached = await plainStore.getItem(STORAGE_KEY);
    if (cached) mergeLabels(JSON.parse(cached));
  } catch {
    // The dictionaries have names of their own until the server answers.
  }
}

/** The last answer. Every change of the page asks for the labels, which hardly ever change. */
let latest: { url: string; at: number } | undefined;
const REPEAT_MS = 60 * 60_000;

/** Asks the server for its names of the business types and keeps them for the next start. */
export async function refreshBusinessTypeLabels(): Promise<void> {
  const url = `${getApiBaseUrl()}/discover/business-types`;
  if (latest?.url === url && Date.now() - latest.at < REPEAT_MS) return;
  try {
    const response = await fetch(url);
    if (!response.ok) return;
    const { code, data } = await response.json();
    if (code !== 0 || !data?.labels) return;
    mergeLabels(data.labels);
    latest = { url, at: Date.now() };
    await plainStore.setItem(STORAGE_KEY, JSON.stringify(data.labels));
  } catch {
    // The next start asks again.
  }
}
