import { useSyncExternalStore } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { ChatMessage, ReplyReference } from '@/services/matrix';
import { AppText } from '@/ui/AppText';

import { replySenderName, useRoom } from '../RoomContext';
import { useRoomStyles } from './roomStyles';

type Props = { message: ChatMessage; replyTo: ReplyReference };

/**
 * What an answer answers. Where the message itself is loaded, it speaks, whatever the answer claims. Where it
 * isn't, nobody knows whose words these are: anybody can write a quote that was never said.
 */
export function Quote({ message, replyTo }: Props) {
  const { t } = useTranslation();
  const { eventId, isMe } = message;
  const styles = useRoomStyles();
  const room = useRoom();
  const { subscribe, findMessage } = room.timeline;
  const original = useSyncExternalStore(subscribe, () => findMessage(replyTo.eventId));
  const body = original?.kind === 'image' ? t('chatx.imageMessage') : (original ?? replyTo).body;
  const speaker = original ?? (isMe && replyTo);
  const color = isMe && styles.textMe;
  return (
    <View testID={`chatx-quote-${eventId}`} style={[styles.quote, isMe && styles.quoteMe]}>
      {speaker && (
        <AppText preset="caption" numberOfLines={1} style={[{ fontWeight: '600' }, color]}>
          {replySenderName(room, speaker, t)}
        </AppText>
      )}
      <AppText preset="caption" numberOfLines={2} style={color}>
        {body}
      </AppText>
    </View>
  );
}
