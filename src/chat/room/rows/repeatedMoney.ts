import type { ChatMessage } from '@/services/matrix';
import { readMoneyMessage } from '@/services/matrix/readCustomMessage';

/** Servers read an id in any case, with or without its hyphens. */
const plain = (id: string) => id.toLowerCase().replace(/[^0-9a-z]/g, '');

/** Null for a message that names no money. */
function moneyOf({ custom }: ChatMessage): string | null {
  const money = custom && readMoneyMessage(custom);
  if (money?.kind === 'claim') return `claim ${plain(money.claimId)}`;
  const isOperation = money?.kind === 'operation' && money.operationId !== '';
  return isOperation ? `operation ${plain(money.operationId)}` : null;
}

const known = new WeakMap<readonly ChatMessage[], ReadonlySet<string>>();

/**
 * The messages that tell of money of which an older one has told: money that came once mustn't look
 * like more. What a friend says first takes nothing away from the reader's own message, though.
 */
export function repeatedMoney(messages: readonly ChatMessage[]): ReadonlySet<string> {
  const found = known.get(messages);
  if (found) return found;
  const told = new Map<string, ChatMessage[]>();
  const repeated = new Set<string>();
  for (const message of messages) {
    const money = moneyOf(message);
    if (!money) continue;
    const earlier = told.get(money) ?? [];
    const isRepeated = earlier.some(({ isMe, sender }) => isMe || sender === message.sender);
    if (isRepeated) repeated.add(message.key);
    else told.set(money, [...earlier, message]);
  }
  known.set(messages, repeated);
  return repeated;
}
