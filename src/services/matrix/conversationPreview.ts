import type { TextKey, Translate } from '@/i18n';

import type { ConversationSummary } from './rooms/createConversations';

type Shape = { types: readonly unknown[]; pattern: RegExp; key: TextKey };

// The words in brackets are what every app writes into its messages, whatever language it speaks.
const shapes: Shape[] = [
  {
    types: ['com.pexor.card_gift'],
    pattern: /^\[赠卡\] (?<amount>\S+)\s+(?<token>.+)$/,
    key: 'chatx.giftPreview',
  },
  {
    types: ['com.pexor.transfer'],
    pattern: /^\[转账\] (?<amount>\S+)\s+(?<token>.+)$/,
    key: 'chatx.transferPreview',
  },
  {
    types: ['com.pexor.contact_card'],
    pattern: /^\[名片\] (?<name>.+)$/,
    key: 'chatx.contactPreview',
  },
  {
    types: ['com.pexor.merchant_card', 'com.pexor.merchant_identity_card'],
    pattern: /^\[商户(?:名片)?\] (?<name>.+)$/,
    key: 'chatx.merchantPreview',
  },
];

/** Whether these are the words that every app writes into messages of this type. */
export const isSummaryOf = (msgtype: unknown, body: unknown): boolean =>
  typeof body === 'string' &&
  shapes.some(({ types, pattern }) => types.includes(msgtype) && pattern.test(body));

function formatSummary(text: string, translate: Translate): string | null {
  if (text === 'chatx.imageMessage') return translate('chatx.imageMessage');
  for (const { pattern, key } of shapes) {
    const found = pattern.exec(text);
    if (found) return translate(key, found.groups);
  }
  return null;
}

/** The `lastMessage` of a picture, a card or a payment in the user's language; in a group it names its sender first. */
export function formatConversationPreview(text: string, translate: Translate): string {
  const whole = formatSummary(text, translate);
  if (whole !== null) return whole;
  for (let at = text.indexOf(': '); at >= 0; at = text.indexOf(': ', at + 1)) {
    const rest = formatSummary(text.slice(at + 2), translate);
    if (rest !== null) return text.slice(0, at + 2) + rest;
  }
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
