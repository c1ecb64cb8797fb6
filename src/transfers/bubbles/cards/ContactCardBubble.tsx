import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import { readString } from '@/services/matrix/readString';

import { contactCards } from './cardCaches';
import { IdentityCardBubble } from './IdentityCardBubble';
import { platformMediaUrl } from './platformMediaUrl';
import { useCard } from './useCard';

type Props = { content: Record<string, unknown>; onLongPress?: () => void };

/** A person as the server knows them; until it answers, as the message's sender saw them. */
export function ContactCardBubble({ content, onLongPress }: Props) {
  const { t } = useTranslation();
  const userId = readString(content, 'user_id');
  const { card } = useCard(contactCards, userId);
  return (
    <IdentityCardBubble
      testID={`contact-card-${userId}`}
      name={card?.nickname || readString(content, 'nickname') || userId}
      avatarUrl={card ? card.avatarUrl : platformMediaUrl(readString(content, 'avatar_url'))}
      footerIcon="dgq-user-business"
      footerLabel={t('chatx.contactCard')}
      footerLinkLabel={t('chatx.viewProfile')}
      onPress={userId ? () => openRoute('/ledger-profile', { userId }) : undefined}
      onLongPress={onLongPress}
    />
  );
}
