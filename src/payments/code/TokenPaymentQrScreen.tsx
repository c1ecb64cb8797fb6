import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { getConsumerAssetDetail } from '@/services/api/consumer';
import { AppText } from '@/ui/AppText';
import { LoadedPage } from '@/ui/LoadedPage';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { PaymentCode } from './PaymentCode';

/** Lets the holder of a Token pay with it: a merchant scans the code that it shows. */
export function TokenPaymentQrScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { address = '' } = useTextParameters<'/token-payment-qr'>();
  const asset = useLoaded(() => accepted(getConsumerAssetDetail(address)), [address]);

  return (
    <TitledPage title={t('card.qrPaymentTitle')}>
      <LoadedPage loaded={asset} failedMessage={t('card.qrPaymentUnavailable')}>
        {(token) =>
          token.allowedActions?.canRedeem === true ? (
            <PaymentCode key={address} address={address} token={token} />
          ) : (
            <View style={styles.notice}>
              <AppText style={styles.noticeText}>
                {t('asset.ownMerchantPaymentUnavailable')}
              </AppText>
            </View>
          )
        }
      </LoadedPage>
    </TitledPage>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  notice: { flex: 1, justifyContent: 'center', padding: spacing._4xl },
  noticeText: { color: colors.textMuted, textAlign: 'center' },
}));
