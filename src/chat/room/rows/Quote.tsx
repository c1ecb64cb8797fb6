import { useSyncExternalStore } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { ChatMessage, ReplyReference } from '@/services/matrix';
import { AppText } from '@/ui/AppText';

import { replySenderName, useRoom } from '../RoomContext';
import { useRoomStyles } from './roomStyles';

type Props = { message: ChatMessage; replyTo: ReplyReference };

/** What an answer answers. Where the message itself is loaded, it speaks, whatever the answer claims. */
export function Quote({ message, replyTo }: Props) {
  const { t } = useTranslation();
  const { eventId, isMe } = message;
  const styles = useRoomStyles();
  const room = useRoom();
  const { subscribe, findMessage } = room.timeline;
  const original = useSyncExternalStore(subscribe, () => findMessage(replyTo.eventId));
  const body = original?.kind === 'image' ? t('chatx.imageMessage') : (original ?? replyTo).body;
  const color = isMe && styles.textMe;
  return (
    <View testID={`chatx-quote-${eventId}`} style={[styles.quote, isMe && styles.quoteMe]}>
      <AppText preset="caption" numberOfLines={1} style={[{ fontWeight: '600' }, color]}>
        {replySenderName(room, original ?? replyTo, t)}
      </AppText>
      <AppText preset="caption" numberOfLines={2} style={color}>
        {body}
      </AppText>
    </View>
  );
}
