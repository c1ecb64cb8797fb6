/*
 * Chooses how a message looks. A wallet notice comes first, then whatever businessBubble
 * recognises; both return early and bring a look of their own. What remains gets the common bubble
 * around a picture, the plain body of a custom or unknown event, or text with an optional quote.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { ChatMessage } from '@/services/matrix';
import { AppText } from '@/ui/AppText';
import { useTheme } from '@/ui/theme';

import { useRoom } from '../RoomContext';
import { businessBubble } from './businessBubble';
import { ChatImage } from './ChatImage';
import { imageDisplaySize } from './imageDisplaySize';
import { PersonalWalletNoticeBubble } from './PersonalWalletNoticeBubble';
import { Quote } from './Quote';
import { useRoomStyles } from './roomStyles';

/**
 * How long a picture has to be held, in milliseconds, until the press counts as a long one.
 */
export const LONG_PRESS_MS = 400;

type Props = {
  message: ChatMessage;
  /** Of the notice bot; none anywhere else. */
  references: Pick<ChatMessage, 'walletNoticeRef' | 'ledgerInteractionRef'>;
  /**
   * Changes the style of the text only; the press itself is not handled here.
   */
  isLink: boolean;
  /**
   * Passed on to business bubbles and pictures. Text gets no handler in this component.
   */
  onLongPress?: () => void;
};

export function MessageBubble({ message, references, isLink, onLongPress }: Props) {
  const { t } = useTranslation();
  const styles = useRoomStyles();
  const room = useRoom();
  const { eventId, isMe, status, kind, imageUrl, body } = message;
  const dimmed = status === 'sending' && styles.bubbleSending;

  // Read from `references`, not from the fields of the same names in `message`, which this
  // component leaves alone.
  if (references.walletNoticeRef) {
    return <PersonalWalletNoticeBubble noticeId={references.walletNoticeRef.noticeId} />;
  }
  // Anything falsy means that the message is no business of that function, and the common bubble
  // follows. The View around its result only adds the dimming while the message is being sent.
  const business = businessBubble(message, room, onLongPress);
  if (business) return <View style={dimmed}>{business}</View>;

  // An image without an address isn't treated as one: it falls through to the last branch and
  // shows its body as text.
  const isImage = kind === 'image' && Boolean(imageUrl);
  // Matters in the last branch only, where its translated sentence with the nickname takes the
  // place of the body.
  const interaction = references.ledgerInteractionRef;
  const isForeign = kind === 'custom' || kind === 'unknown';
  return (
    <View
      testID={`chatx-bubble-${isMe ? 'me' : 'other'}-${eventId}`}
      style={[
        styles.bubble,
        isMe ? styles.bubbleMe : styles.bubbleOther,
        isImage && styles.bubbleImage,
        dimmed,
      ]}
    >
      {isImage ? (
        <Picture message={message} onLongPress={onLongPress} />
      ) : isForeign ? (
        <AppText
          testID={`chatx-custom-${eventId}`}
          style={[styles.custom, isMe && styles.customMe]}
        >
          {body}
        </AppText>
      ) : (
        <>
          {message.replyTo && <Quote message={message} replyTo={message.replyTo} />}
          <AppText preset="body" style={[isMe && styles.textMe, isLink && styles.link]}>
            {interaction ? t(interaction.translationKey, { nickname: interaction.nickname }) : body}
          </AppText>
        </>
      )}
    </View>
  );
}

/**
 * The innermost Pressable takes the touch, so a picture needs the long press on itself besides the
 * tap that opens it.
 */
function Picture({ message, onLongPress }: Pick<Props, 'message' | 'onLongPress'>) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { accessToken, openPicture } = useRoom();
  // Two addresses: the bubble loads `imageUrl`, a tap opens `wholeImageUrl`.
  const { eventId, imageUrl = '', wholeImageUrl = '', imageInfo } = message;
  return (
    <Pressable
      testID={`chatx-image-press-${eventId}`}
      role="button"
      aria-label={t('chatx.imageMessage')}
      delayLongPress={LONG_PRESS_MS}
      onPress={() => openPicture(wholeImageUrl)}
      onLongPress={onLongPress}
    >
      <ChatImage
        eventId={eventId}
        url={imageUrl}
        accessToken={accessToken}
        style={imageDisplaySize(imageInfo)}
        spinnerColor={colors.textMuted}
      />
    </Pressable>
  );
}
