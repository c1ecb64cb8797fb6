import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import { readString } from '@/services/matrix/readString';

import { merchantCards } from './cardCaches';
import { IdentityCardBubble } from './IdentityCardBubble';
import { GoneCard } from './LoadedCard';
import { platformMediaUrl } from './platformMediaUrl';
import { useCard } from './useCard';

type Props = { content: Record<string, unknown>; onLongPress?: () => void };

/** A merchant as the server knows it; only until it answers, as the message's sender describes it. */
export function MerchantIdentityCardBubble({ content, onLongPress }: Props) {
  const { t } = useTranslation();
  const merchantId = readString(content, 'merchant_id');
  const { card } = useCard(merchantCards, merchantId);
  if (card === 'gone')
    return <GoneCard testID="merchant-identity-card-gone" text={t('chatx.merchantGone')} />;
  const { name, address, logoUrl } = card ?? {
    name: readString(content, 'merchant_name'),
    address: readString(content, 'merchant_address'),
    logoUrl: platformMediaUrl(readString(content, 'merchant_logo_url')),
  };
  return (
    <IdentityCardBubble
      testID={`merchant-identity-card-${merchantId}`}
      name={name}
      avatarUrl={logoUrl}
      nameTag={t('chatx.merchantTag')}
      subtitle={address}
      subtitleIcon="location"
      footerIcon="shop"
      footerLabel={t('chatx.merchantCard')}
      footerLinkLabel={t('chatx.viewProfile')}
      onPress={() => openRoute('/merchant-detail', { id: merchantId })}
      onLongPress={onLongPress}
    />
  );
}
