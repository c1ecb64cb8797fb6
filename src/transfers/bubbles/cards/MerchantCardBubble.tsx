import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';

import { merchantCards } from './cardCaches';
import { LoadedCard, PictureCard } from './LoadedCard';
import { useCard } from './useCard';

type Props = { merchantId: string; onLongPress?: () => void };

export function MerchantCardBubble({ merchantId, onLongPress }: Props) {
  const { t } = useTranslation();
  return (
    <LoadedCard
      name="merchant-card"
      shown={useCard(merchantCards, merchantId)}
      goneText={t('chatx.merchantGone')}
      onLongPress={onLongPress}
    >
      {({ name, logoUrl, address, businessType }) => (
        <PictureCard
          testID="merchant-card-bubble"
          label={name}
          imageUrl={logoUrl}
          title={name}
          description={{
            text:
              address ||
              (businessType && t(`businessType.${businessType}`, { defaultValue: businessType })),
            lines: 3,
          }}
          onPress={() => openRoute('/merchant-detail', { id: merchantId })}
          onLongPress={onLongPress}
        />
      )}
    </LoadedCard>
  );
}
