import { Children, type ReactNode } from 'react';

/** Marks, skin tones and whatever else has no place of its own. No language puts thirty of them on a letter. */
const PILE = /(?<=[\p{M}\p{Cf}\u{1F3FB}-\u{1F3FF}]{30})[\p{M}\p{Cf}\u{1F3FB}-\u{1F3FF}]+/gu;

/** Below that no pile holds anybody up. */
const LONG = 200;

const isLong = (part: unknown): part is string => typeof part === 'string' && part.length > LONG;
const cut = (part: ReactNode) => (isLong(part) ? part.replace(PILE, '') : part);

/**
 * What a text shows, with no more than thirty marks on one letter. Phones and browsers look at all marks of a
 * letter again for each of them: a message of 15,000 skin tones would stop the app for a minute and more.
 */
export const withoutPiles = (shown: ReactNode): ReactNode =>
  Array.isArray(shown) && shown.some(isLong) ? Children.map(shown, cut) : cut(shown);
