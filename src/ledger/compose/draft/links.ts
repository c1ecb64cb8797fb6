/** Sentences go on behind an address: what ends them is no part of it. */
const stripTrailingPunctuation = (text: string) =>
  text.replace(/(?<![.,);!?\]'"])[.,);!?\]'"]+$/, '');

/** The web addresses in a text. Only small letters begin one, so that shouting makes no links. */
export const findLinks = (text: string): string[] =>
  (text.match(/https?:\/\/\S+/g) ?? []).map(stripTrailingPunctuation);

/** The address that somebody typed as one, with or without its beginning. */
export function readTypedLink(input: string): string | null {
  const address = stripTrailingPunctuation(input.trim());
  if (!address) return null;
  return /^https?:\/\//i.test(address) ? address : `https://${address}`;
}
