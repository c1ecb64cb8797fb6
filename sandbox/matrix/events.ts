export type Content = Record<string, unknown>;

/** An event as clients read it. */
export type RoomEvent = {
  event_id: string;
  type: string;
  sender: string;
  origin_server_ts: number;
  content: Content;
  state_key?: string;
  /** Of an event that takes another one back: the other one's id. */
  redacts?: string;
  unsigned?: {
    prev_content?: Content;
    prev_sender?: string;
    transaction_id?: string;
    /** On an event that was taken back. */
    redacted_because?: RoomEvent;
  };
};

/** An event and its place in the log of its room. */
export type LogEntry = {
  position: number;
  event: RoomEvent;
  /** What the sender's client called the event before it had an id. */
  transactionId?: string;
};

/** One that was taken back no longer counts. */
export const isMessage = ({ event }: LogEntry) =>
  event.type === 'm.room.message' && !event.unsigned?.redacted_because;

/** Index of the first entry at a position or after it. */
export function indexFrom(log: LogEntry[], position: number) {
  let low = 0;
  let high = log.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (log[middle]!.position >= position) high = middle;
    else low = middle + 1;
  }
  return low;
}
