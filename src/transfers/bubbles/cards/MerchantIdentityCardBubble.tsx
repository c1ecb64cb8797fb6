import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import { readString } from '@/services/matrix/readString';

import { merchantCards } from './cardCaches';
import { IdentityCardBubble } from './IdentityCardBubble';
import { platformMediaUrl } from './platformMediaUrl';
import { useCard } from './useCard';

type Props = { content: Record<string, unknown>; onLongPress?: () => void };

/** A merchant as the server knows it; until it answers, as the message's sender saw it. */
export function MerchantIdentityCardBubble({ content, onLongPress }: Props) {
  const { t } = useTranslation();
  const merchantId = readString(content, 'merchant_id');
  const sentName = readString(content, 'merchant_name');
  const { card } = useCard(merchantCards, merchantId);
  const { name, address, logoUrl } =
    card && card !== 'gone'
      ? card
      : {
          name: sentName,
          address: readString(content, 'merchant_address'),
          logoUrl: platformMediaUrl(readString(content, 'merchant_logo_url')),
        };
  return (
    <IdentityCardBubble
      testID={`merchant-identity-card-${merchantId}`}
      name={name || sentName}
      avatarUrl={logoUrl}
      nameTag={t('chatx.merchantTag')}
      subtitle={address}
      subtitleIcon="location"
      footerIcon="shop"
      footerLabel={t('chatx.merchantCard')}
      footerLinkLabel={t('chatx.viewProfile')}
      onPress={merchantId ? () => openRoute('/merchant-detail', { id: merchantId }) : undefined}
      onLongPress={onLongPress}
    />
  );
}
