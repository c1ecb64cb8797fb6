/*
 * Draws the timeline of the room as an inverted list, in which index 0 is the lowest row.
 * Snapshots of the timeline become rows through buildRows, and a picture still on its way is put
 * in front of them. In return the list asks the timeline for older messages and tells it how far
 * up the user is reading. Two effects jump back to the newest row, one for a new pending picture,
 * one for messages sent from this device.
 */
import { useCallback, useEffect, useMemo, useRef, useSyncExternalStore } from 'react';
import { FlatList, type FlatListProps, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { formatChatDayLabel } from '@/i18n/dates';
import { useDayClock } from '@/loading/useDayClock';
import { foreground } from '@/platform/foreground';
import { type ChatMessage, localImageUri } from '@/services/matrix';
import { AppText } from '@/ui/AppText';
import { MovingRows } from '@/ui/rest/MovingRows';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { useTheme } from '@/ui/theme';
import { useFilling } from '@/ui/useReadOn';

import { useRoom } from '../RoomContext';
import type { PendingImage } from '../useImageAttachment';
import { buildRows, type ChatRoomRow } from './buildRows';
import { MessageRow } from './MessageRow';
import { PendingImageRow } from './PendingImageRow';
import { useRoomStyles } from './roomStyles';

type ViewabilityHandler = NonNullable<FlatListProps<ChatRoomRow>['onViewableItemsChanged']>;

/**
 * Like renderRow, it stands outside the component and so stays the same function on every render.
 * Its ids serve both FlatList and MovingRows.
 */
const idOf = ({ id }: ChatRoomRow) => id;
/** The chat server names the key only to the device that has sent the message. */
const isFromThisDevice = ({ isMe, key, eventId }: ChatMessage) => isMe && key !== eventId;
const renderRow = ({ item }: { item: ChatRoomRow }) => <Row row={item} />;

function Row({ row }: { row: ChatRoomRow }) {
  const styles = useRoomStyles();
  if (row.rowKind === 'message') return <MessageRow message={row.message} />;
  if (row.rowKind === 'pendingImage') return <PendingImageRow image={row.image} />;
  return (
    <AppText preset="caption" style={styles.day}>
      {row.label}
    </AppText>
  );
}

/** The messages of the room, the newest at the bottom. */
export function MessageList({ pendingImage }: { pendingImage: PendingImage | null }) {
  const { t, i18n } = useTranslation();
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const { timeline, isReadOnly } = useRoom();
  const { messages, older } = useSyncExternalStore(timeline.subscribe, timeline.getSnapshot);
  const now = useDayClock();
  // Kept stable because the rows are rebuilt whenever it changes: with a new `now` or another
  // language, but not on every render.
  const dayLabelOf = useCallback(
    (timestamp: number) => formatChatDayLabel(timestamp, now, i18n.language, t),
    [now, i18n.language, t],
  );
  const messageRows = useMemo(() => buildRows(messages, dayLabelOf), [messages, dayLabelOf]);

  // A picture sent from here can be in the timeline while it is still pending. Once the newest
  // message leads to the same local file, the pending row is left out in that very render, so the
  // picture neither shows twice nor vanishes in between.
  const newest = messages.at(-1);
  const isShownAlready =
    newest?.imageUrl !== undefined && localImageUri(newest.imageUrl) === pendingImage?.uri;
  const rows = useMemo<ChatRoomRow[]>(
    () =>
      pendingImage && !isShownAlready
        ? [{ rowKind: 'pendingImage', id: 'pending-image', image: pendingImage }, ...messageRows]
        : messageRows,
    [pendingImage, isShownAlready, messageRows],
  );

  const ids = useMemo(() => rows.map(idOf), [rows]);

  const list = useRef<FlatList<ChatRoomRow>>(null);
  const showNewest = () => list.current?.scrollToOffset({ offset: 0, animated: false });
  // The effect hangs on the address, not on the object: a new object for the same picture doesn't
  // scroll again, and the end of a pending picture doesn't scroll either.
  const pendingUri = pendingImage?.uri;
  useEffect(() => {
    if (pendingUri) showNewest();
  }, [pendingUri]);

  // Whoever writes while reading far above wants to see what they wrote, and a payment made on another
  // page most of all: above it stands an older one.
  const lastKey = useRef<string>(undefined);
  // Looks only at what came after the message that was last before. With 'b' remembered, [a, b, c]
  // leaves c to be checked, whereas older messages in front, as in [x, a, b], leave nothing. On
  // the first run, or when the remembered key is gone, the index is -1 and the list stays where it
  // is.
  useEffect(() => {
    const last = messages.findLastIndex(({ key }) => key === lastKey.current);
    lastKey.current = messages.at(-1)?.key;
    if (last >= 0 && messages.slice(last + 1).some(isFromThisDevice)) showNewest();
  }, [messages]);

  const isForeground = useSyncExternalStore(foreground.subscribe, foreground.getSnapshot);
  // useFilling gets loadOlder only while the timeline is idle and the app is in the foreground.
  // After 'failed' or 'hidden' the RetryLine in the footer offers the next attempt.
  const canReadOn = older === 'idle' && isForeground;
  const sizes = useFilling(canReadOn ? timeline.loadOlder : undefined, rows.length);

  // FlatList doesn't accept another onViewableItemsChanged after mounting, so this function has to
  // keep its identity for as long as the timeline does.
  const noteView = useCallback<ViewabilityHandler>(
    ({ viewableItems }) => {
      const isAtNewest = viewableItems.some(({ index }) => index === 0);
      // Visible items run from the newest to the oldest, so the last message among them is the
      // uppermost. With rows 3 to 9 in view and a day label at 9, the message at 8 is meant if
      // that is one.
      const oldest = viewableItems.findLast(({ item }) => item.rowKind === 'message')?.item;
      // The kind is checked once more for the compiler, which doesn't narrow the item through
      // findLast.
      const eventId = oldest?.rowKind === 'message' ? oldest.message.eventId : null;
      // Null stands for a view that includes the lowest row.
      timeline.setInView(isAtNewest ? null : eventId);
    },
    [timeline],
  );

  // New rows enter at index 0, below what is being read. maintainVisibleContentPosition holds the
  // visible messages in place then, and follows to the newest row only from within 80 points of
  // it.
  return (
    <MovingRows ids={ids}>
      <FlatList
        ref={list}
        testID="chatx-thread"
        inverted
        data={rows}
        renderItem={renderRow}
        keyExtractor={idOf}
        initialNumToRender={15}
        maintainVisibleContentPosition={{ minIndexForVisible: 0, autoscrollToTopThreshold: 80 }}
        keyboardShouldPersistTaps="handled"
        onEndReachedThreshold={1}
        onEndReached={timeline.loadOlder}
        onViewableItemsChanged={noteView}
        {...sizes}
        style={{ marginLeft: insets.left, marginRight: insets.right }}
        // The list stands on its head, so this is its lower end.
        contentContainerStyle={{ paddingTop: isReadOnly ? Math.max(insets.bottom, 20) : 8 }}
        // Always as high: a list that grew by it would ask for older messages again.
        ListFooterComponent={
          <View style={{ height: 48, justifyContent: 'center' }}>
            {older === 'loading' && <Spinner color={colors.accent} />}
            {older === 'failed' && <RetryLine onRetry={timeline.loadOlder} />}
            {older === 'hidden' && (
              <RetryLine invitation={t('ledger.loadMore')} onRetry={timeline.loadOlder} />
            )}
          </View>
        }
      />
    </MovingRows>
  );
}
