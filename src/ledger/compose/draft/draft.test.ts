/*
 * Checks the pure functions that carry a draft from one state to the next, and the link readers
 * beneath them. Drafts are built by chaining calls, as the composer would in the course of typing,
 * and `findMissingCard` then tells which address would get a card. Where nothing may change,
 * `toBe` demands the very same object back, not just an equal one.
 */
import type { LedgerPost } from '@/services/api/types';

import {
  draftOfPost,
  emptyDraft,
  findMissingCard,
  withFoundLink,
  withoutLink,
  withText,
  withTypedLink,
} from './draft';
import { findLinks, readTypedLink } from './links';

// Closing marks go only from the end as one run: `).` is cut in the first row, while the
// apostrophe in `it's` stays because a letter follows it.
test.each([
  ['See (https://a.example/x?y=1).', ['https://a.example/x?y=1']],
  ['http://a.example and https://b.example', ['http://a.example', 'https://b.example']],
  ['"https://a.example/it\'s!?"', ["https://a.example/it's"]],
  ['HTTPS://a.example', []],
  ['a.example, https:// nothing', []],
])('the links of %j are %j', (text, links) => expect(findLinks(text)).toEqual(links));

test.each([
  ['  a.example. ', 'https://a.example'],
  ['HTTP://a.example', 'HTTP://a.example'],
  [' ?! ', null],
])('a typed link %j means %j', (input, url) => expect(readTypedLink(input)).toBe(url));

const a = 'https://a.example';
const b = 'https://b.example';
/** Servers may answer with another form of the address. */
const preview = { url: `${a}/`, title: 'A', description: '', imageUrl: null };

test('a removed card stays away as long as its link comes first', () => {
  let draft = withFoundLink(withText(emptyDraft, `See ${a}`), a, preview);
  expect(draft.link?.preview).toBe(preview);
  // Removing the card stores `a` as dismissed. While the text has some link, that memory stays; a
  // text without one, such as 'See', wipes it, so `a` may get its card again.
  draft = withText(withoutLink(draft), `See ${a} or ${b}`);
  expect(findMissingCard(draft)).toBeNull();
  expect(findMissingCard(withText(draft, `See ${b}`))).toBe(b);
  expect(findMissingCard(withText(withText(draft, 'See'), a))).toBe(a);
  // An attached link has no `foundAs`, so its removal dismisses the preview's own address, `b`,
  // and `a` in the text is free again.
  expect(findMissingCard(withoutLink(withTypedLink(draft, { ...preview, url: b })))).toBe(a);
});

test('a card goes with its link in the text, one that was attached stays', () => {
  const found = withFoundLink(withText(emptyDraft, a), a, preview);
  expect(withText(found, 'See').link).toBeNull();
  expect(withText(withTypedLink(found, preview), 'See').link?.preview).toBe(preview);
});

test('a card made from half an address goes when the rest is typed', () => {
  const half = withFoundLink(withText(emptyDraft, a), a, preview);
  expect(findMissingCard(withText(half, `${a}/cafes`))).toBe(`${a}/cafes`);
  // The card stays although `b` now comes first: its address only has to be somewhere in the text.
  expect(withText(half, `${b} or ${a}`).link).toBe(half.link);
  expect(findMissingCard(withText(half, b))).toBe(b); // pasted over the first
  const typed = withTypedLink(half, preview);
  expect(withText(typed, `${a}/cafes`).link).toBe(typed.link);
});

test('a card that comes too late is not attached', () => {
  const draft = withText(emptyDraft, b);
  expect(withFoundLink(draft, a, preview)).toBe(draft);
  const typed = withTypedLink(withText(emptyDraft, a), preview);
  expect(withFoundLink(typed, a, { ...preview, title: 'Late' })).toBe(typed);
});

test('an edited post keeps what it has', () => {
  const post = { images: ['p'], videoUrl: 'v', linkUrl: a, visibility: 'SOME' } as unknown;
  const draft = draftOfPost(post as LedgerPost);
  expect(draft).toMatchObject({
    text: '',
    images: [{ uri: 'p', isPosted: true }],
    video: { isPosted: true, id: null, url: 'v' },
    visibility: 'PRIVATE',
  });
  // The link of a posted draft has `foundAs: null`, so no change of text can drop it.
  expect(withText(draft, 'Without the link').link?.preview.url).toBe(a);
});
