/*
 * Turns a message's content into a card for a person. The user id in it leads to the profile
 * through `useCard`; `IdentityCardBubble` does the drawing, and a press opens the profile by that
 * same id.
 */
import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { ChatUserProfile } from '@/services/api/types';
import { readString } from '@/services/matrix/readString';

import { contactCards } from './cardCaches';
import { IdentityCardBubble } from './IdentityCardBubble';
import { GoneCard } from './LoadedCard';
import { platformMediaUrl } from './platformMediaUrl';
import { useCard } from './useCard';

/**
 * An empty nickname or username is passed over too, which `??` wouldn't do.
 */
const nameOf = ({ nickname, username, id }: ChatUserProfile) => nickname || username || id;

type Props = { content: Record<string, unknown>; onLongPress?: () => void };

/** A person as the server knows them; only until it answers, as the message's sender describes them. */
export function ContactCardBubble({ content, onLongPress }: Props) {
  const { t } = useTranslation();
  const userId = readString(content, 'user_id');
  const { card } = useCard(contactCards, userId);
  // This has to come first: below, any truthy `card` is read as a profile.
  if (card === 'gone')
    return <GoneCard testID="contact-card-gone" text={t('chatx.profileNotFound')} />;
  // Once the profile is there, name and picture both come from it, even if it has no picture.
  return (
    <IdentityCardBubble
      testID={`contact-card-${userId}`}
      name={card ? nameOf(card) : readString(content, 'nickname') || userId}
      avatarUrl={card ? card.avatarUrl : platformMediaUrl(readString(content, 'avatar_url'))}
      footerIcon="dgq-user-business"
      footerLabel={t('chatx.contactCard')}
      footerLinkLabel={t('chatx.viewProfile')}
      onPress={() => openRoute('/ledger-profile', { userId })}
      onLongPress={onLongPress}
    />
  );
}
