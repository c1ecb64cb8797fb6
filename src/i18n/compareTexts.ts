const { compare } = new Intl.Collator();

type Text = string | null | undefined;

/**
 * Sorts by the alphabet; a text that is missing counts as an empty one. One comparison for all:
 * `localeCompare` makes a new one each time on the phone.
 */
export const compareTexts = (a: Text, b: Text): number => compare(a ?? '', b ?? '');
