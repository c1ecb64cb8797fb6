import type { ChatMessage } from '@/services/matrix';

import type { PendingImage } from '../useImageAttachment';

export type ChatRoomRow =
  | { rowKind: 'separator'; id: string; label: string }
  | { rowKind: 'message'; id: string; message: ChatMessage }
  | { rowKind: 'pendingImage'; id: 'pending-image'; image: PendingImage };

/** The local day that holds a time: most messages share it with the one before. */
function dayOf(timestamp: number) {
  const date = new Date(timestamp);
  const [year, month, day] = [date.getFullYear(), date.getMonth(), date.getDate()];
  return {
    key: [year, month, day].join('-'),
    start: new Date(year, month, day).getTime(),
    end: new Date(year, month, day + 1).getTime(),
  };
}

/** The list's rows, newest first, with the day above the first message of each day. */
export function buildRows(
  messages: readonly ChatMessage[],
  dayLabelOf: (timestamp: number) => string,
): ChatRoomRow[] {
  const rows: ChatRoomRow[] = [];
  let day = { key: '', start: 0, end: 0 };
  for (const message of messages) {
    const { key, eventId, timestamp } = message;
    const isSameDay = timestamp >= day.start && timestamp < day.end;
    if (!isSameDay) {
      day = dayOf(timestamp);
      const label = dayLabelOf(timestamp);
      rows.push({ rowKind: 'separator', id: `sep-${day.key}-${eventId}`, label });
    }
    rows.push({ rowKind: 'message', id: key, message });
  }
  return rows.reverse();
}
