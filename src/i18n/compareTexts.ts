/** Sorts by the alphabet. One for all: `localeCompare` makes a new comparison each time on the phone. */
export const { compare: compareTexts } = new Intl.Collator();
