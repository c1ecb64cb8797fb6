import type { TextKey, Translate } from '@/i18n';

import type { ConversationSummary } from './rooms/createConversations';

type Shape = {
  types: readonly unknown[];
  /** Stands before the last words of the message, which go on to the end of the text. */
  opening: RegExp;
  lastWords: 'token' | 'name';
  key: TextKey;
};

// The words in brackets are what every app writes into its messages, whatever language it speaks. Nothing
// in here reads on to the end of the text: there may be thousands of openings in one, made to freeze the app.
const shapes: Shape[] = [
  {
    types: ['com.pexor.card_gift'],
    opening: /\[赠卡\] (?<amount>\S+)\s+(?=.)/y,
    lastWords: 'token',
    key: 'chatx.giftPreview',
  },
  {
    types: ['com.pexor.transfer'],
    opening: /\[转账\] (?<amount>\S+)\s+(?=.)/y,
    lastWords: 'token',
    key: 'chatx.transferPreview',
  },
  {
    types: ['com.pexor.contact_card'],
    opening: /\[名片\] (?=.)/y,
    lastWords: 'name',
    key: 'chatx.contactPreview',
  },
  {
    types: ['com.pexor.merchant_card', 'com.pexor.merchant_identity_card'],
    opening: /\[商户(?:名片)?\] (?=.)/y,
    lastWords: 'name',
    key: 'chatx.merchantPreview',
  },
];

const PICTURE = 'chatx.imageMessage';

const lastLineStart = (text: string) =>
  Math.max(...['\n', '\r', '\u2028', '\u2029'].map((end) => text.lastIndexOf(end))) + 1;

/** What the text from `start` to its end says in this shape, whose last words all stand on the last line. */
function readShape(
  { opening, lastWords }: Shape,
  text: string,
  { start, lastLine }: { start: number; lastLine: number },
) {
  opening.lastIndex = start;
  const found = opening.exec(text);
  if (!found || opening.lastIndex < lastLine) return null;
  return { ...found.groups, [lastWords]: text.slice(opening.lastIndex) };
}

/** Whether these are the words that every app writes into messages of this type. */
export const isSummaryOf = (msgtype: unknown, body: unknown): boolean =>
  typeof body === 'string' &&
  shapes.some(
    (shape) =>
      shape.types.includes(msgtype) &&
      readShape(shape, body, { start: 0, lastLine: lastLineStart(body) }),
  );

/** The `lastMessage` of a picture, a card or a payment in the user's language; in a group it names its sender first. */
export function formatConversationPreview(text: string, translate: Translate): string {
  const lastLine = lastLineStart(text);
  const picture = text.endsWith(PICTURE) ? text.length - PICTURE.length : -1;
  let start = 0;
  do {
    if (start === picture) return text.slice(0, start) + translate(PICTURE);
    for (const shape of text[start] === '[' ? shapes : []) {
      const words = readShape(shape, text, { start, lastLine });
      if (words) return text.slice(0, start) + translate(shape.key, words);
    }
    start = text.indexOf(': ', start) + 2;
  } while (start > 1);
  return text;
}

/** The last words of a conversation as a row shows them. What somebody typed never looks like money. */
export function conversationPreview(
  { lastMessage, lastKind }: Pick<ConversationSummary, 'lastMessage' | 'lastKind'>,
  translate: Translate,
): string {
  const isOfApp = lastKind === 'image' || lastKind === 'custom';
  return isOfApp ? formatConversationPreview(lastMessage, translate) : lastMessage;
}
