/** The message that another one answers, as the answer quotes it. */
export type ReplyReference = {
  eventId: string;
  /** By their name on the chat server. */
  sender: string;
  body: string;
};

const QUOTE_LENGTH = 200;

/** By code points, so that no emoji is cut in half. */
const shorten = (body: string) => [...body].slice(0, QUOTE_LENGTH).join('');

export function parseReplyReference(content: Record<string, unknown>): ReplyReference | null {
  const { event_id, sender, body } = (content['com.tavrin.reply'] ?? {}) as Record<string, unknown>;
  return typeof event_id === 'string' && typeof sender === 'string' && typeof body === 'string'
    ? { eventId: event_id, sender, body: shorten(body) }
    : null;
}

/** What an answer carries beside its own text. */
export const replyKeys = ({ eventId, sender, body }: ReplyReference) => ({
  // A message that hasn't arrived yet has a name that only this device knows.
  ...(!eventId.startsWith('~') && {
    'm.relates_to': { 'm.in_reply_to': { event_id: eventId } },
  }),
  'com.tavrin.reply': { event_id: eventId, sender, body: shorten(body) },
});
