import { resolveTokenImageUrl } from '@/tokens/tokenImages';
import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';

import { tokenCards } from './cardCaches';
import { LoadedCard, PictureCard } from './LoadedCard';
import { useCard } from './useCard';

type Props = {
  tokenAddress: string;
  /** The sender asks the merchant for this Token. */
  subscriptionRequest?: boolean;
  onLongPress?: () => void;
};

export function TokenCardBubble({ tokenAddress, subscriptionRequest = false, onLongPress }: Props) {
  const { t } = useTranslation();
  return (
    <LoadedCard
      name="token-card"
      shown={useCard(tokenCards, tokenAddress)}
      goneText={t('chatx.tokenGone')}
      onLongPress={onLongPress}
    >
      {(token) => (
        <PictureCard
          testID="token-card-bubble"
          label={token.name}
          imageUrl={resolveTokenImageUrl(token)}
          title={
            subscriptionRequest
              ? t('card.subscriptionRequestTitle', { title: token.name })
              : token.name
          }
          description={{ text: token.merchant?.name, lines: 1 }}
          onPress={() => openRoute('/card-detail', { address: tokenAddress })}
          onLongPress={onLongPress}
        />
      )}
    </LoadedCard>
  );
}
