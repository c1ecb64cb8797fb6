type TextRun = { text: string; isLink: boolean };

const LINK = /https?:\/\/[^\s<>]+/gi;
/** A mark that ends the sentence around a link rather than the link. */
const MARK = /[!),.:;?\]}\u3002\uff01\uff0c\uff1a\uff1b\uff1f]/.source;
// Only the first of a row of marks begins one: otherwise a long row is read again from each of them.
const TRAILING_MARKS = new RegExp(`(?<!${MARK})${MARK}+$`);

function isWebAddress(text: string) {
  try {
    const { protocol, hostname } = new URL(text);
    return (protocol === 'http:' || protocol === 'https:') && hostname !== '';
  } catch {
    return false;
  }
}

/** Finds the links in a text that somebody wrote. Put together again, the runs are that text. */
export function readLinks(text: string): TextRun[] {
  const runs: TextRun[] = [];
  const add = (part: string, isLink = false) => {
    if (part) runs.push({ text: part, isLink });
  };
  let end = 0;
  for (const match of text.matchAll(LINK)) {
    const [found] = match;
    const link = found.replace(TRAILING_MARKS, '');
    add(text.slice(end, match.index));
    add(link, isWebAddress(link));
    add(found.slice(link.length));
    end = match.index + found.length;
  }
  add(text.slice(end));
  return runs;
}
