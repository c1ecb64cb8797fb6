/*
 * Loads one Token by the address in the route and decides whether it can pay now. If so, it hands
 * over to the payment code; if not, it shows the reason in its place. The decision is made again
 * on each render with the clock's present time.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatFullDate } from '@/i18n/dates';
import { useClock } from '@/loading/useClock';
import { useLoaded } from '@/loading/useLoaded';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { getConsumerAssetDetail } from '@/services/api/assets';
import type { ConsumerAssetDetail } from '@/services/api/types';
import { lockedUntil } from '@/tokens/lockedUntil';
import { AppText } from '@/ui/AppText';
import { LoadedPage } from '@/ui/LoadedPage';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { PaymentCode } from './PaymentCode';

/** Lets the holder of a Token pay with it: a merchant scans the code that it shows. */
export function TokenPaymentQrScreen() {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { address = '' } = useTextParameters<'/token-payment-qr'>();
  const asset = useLoaded(() => accepted(getConsumerAssetDetail(address)), [address]);
  // The clock gets the moment when the lock ends, or null before the Token has loaded. `now` can't
  // be used here, as it comes out of this very call, so 0 stands in for the present.
  const now = useClock([asset.phase === 'ready' ? lockedUntil(asset.data, 0) : null]);

  /** Why the Token can't pay; nothing for one that can. */
  function obstacleOf(token: ConsumerAssetDetail) {
    // The lock is judged first: a Token that is both locked and not redeemable shows its date.
    const opensAt = lockedUntil(token, now);
    if (opensAt !== null) {
      return t('card.unlocksOn', { date: formatFullDate(opensAt, i18n.language) });
    }
    // Missing `allowedActions` count as a refusal, just like `false`.
    const canPay = token.allowedActions?.canRedeem === true;
    return canPay ? undefined : t('asset.ownMerchantPaymentUnavailable');
  }

  return (
    <TitledPage title={t('card.qrPaymentTitle')}>
      <LoadedPage loaded={asset} failedMessage={t('card.qrPaymentUnavailable')}>
        {(token) => {
          const obstacle = obstacleOf(token);
          // Rendered just when nothing stands in the way, since mounting it creates a payment
          // session. The key makes another address start afresh, without the former Token's
          // session or closed card.
          if (!obstacle) return <PaymentCode key={address} address={address} token={token} />;
          return (
            <View style={styles.notice}>
              <AppText style={styles.noticeText}>{obstacle}</AppText>
            </View>
          );
        }}
      </LoadedPage>
    </TitledPage>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  notice: { flex: 1, justifyContent: 'center', padding: spacing._4xl },
  noticeText: { color: colors.textMuted, textAlign: 'center' },
}));
