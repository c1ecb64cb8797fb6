/*
 * Puts together the page on which a wallet's owner is paid. useReceive supplies the wallets, the
 * selected one and its code, and useIncomingPayment watches that same wallet, so choosing another
 * in the picker changes the card, the code and the watch together. The screen itself holds only
 * whether the picker is open. Failures of the wallet list and of the code are told apart, each
 * with its own retry.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import { clipboard } from '@/platform/clipboard';
import { isMerchantContext } from '@/session';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { RetryLine } from '@/ui/RetryLine';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';
import { useToast } from '@/ui/useToast';

import { shortAddress } from '../form/recipientRules';
import { AccountCard } from './AccountCard';
import { IncomingPaymentCard } from './IncomingPaymentCard';
import { ReceiveCodeBox } from './ReceiveCodeBox';
import { useIncomingPayment } from './useIncomingPayment';
import { useReceive } from './useReceive';
import { WalletPicker } from './WalletPicker';

/** The code that others scan to pay, and word of what they have paid. */
export function ReceiveScreen() {
  const { t } = useTranslation();
  const { buttons } = useTheme();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const receive = useReceive();
  const { wallets, wallet, code } = receive;
  const [isChoosing, setChoosing] = useState(false);
  const { payment, dismiss } = useIncomingPayment(wallet);
  // The toast keeps at least 40 from the bottom: an inset of 0 gives 24 + 16 = 40, and one of 34
  // gives 24 + 34 = 58.
  const { toast, showToast } = useToast(24 + Math.max(bottom, 16));
  const isMerchant = wallet !== undefined && isMerchantContext(wallet);
  // Taken from the confirmed code and not from the wallet, so the address shown and copied is the
  // one inside the QR code. While there is no payload, the text falls back to "--" and the copy
  // button is disabled.
  const address = code.payload?.walletAddress;

  // The second handler sits in the same then call, so it answers only a failed copy. The empty
  // string merely satisfies the type, as the button can't be pressed without an address.
  const copyAddress = () =>
    clipboard.copyText(address ?? '').then(
      () => showToast(t('receive.copied')),
      () => showToast(t('common.copyFailed')),
    );

  // The account card gives way to the retry line only when the load has failed and no wallet is
  // known; if a wallet is still there, both appear. The card can be pressed from two wallets
  // upwards. The code box gets its retry only with a wallet, because without one the wallet list
  // has to be loaded first, which the retry line does.
  return (
    <TitledPage testID="consumer-receive-screen" title={t('receive.title')}>
      <ScrollView
        testID="receive-body-scroll"
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
      >
        {(wallet || !receive.haveWalletsFailed) && (
          <AccountCard
            wallet={wallet}
            personalName={code.name}
            onChange={wallets.length > 1 ? () => setChoosing(true) : undefined}
          />
        )}
        {receive.haveWalletsFailed && (
          <RetryLine
            testID="receive-context-retry"
            message={t('receive.contextLoadFailed')}
            onRetry={receive.reload}
          />
        )}
        <View style={styles.card}>
          {!isMerchant && (
            <AppText testID="receive-public-id" selectable preset="subhead" style={styles.centred}>
              {code.publicId || '\u00A0' /* keeps its room while it loads */}
            </AppText>
          )}
          <ReceiveCodeBox
            code={code}
            isLoading={receive.isLoading}
            onRetry={wallet && receive.reloadCode}
          />
          <AppText preset="footnote" style={styles.centred}>
            {labelled(t('profile.walletAddressLabel'), shortAddress(address, 8, 4) || '--')}
          </AppText>
          <PrimaryButton
            label={t('receive.copyWalletAccount')}
            disabled={!address}
            leadingIcon={
              isMerchant && <AppIcon name="copy" size={18} color={buttons.primary.label.color} />
            }
            onPress={copyAddress}
          />
        </View>
      </ScrollView>
      <WalletPicker
        visible={isChoosing}
        wallets={wallets}
        current={wallet}
        onChoose={receive.choose}
        onClose={() => setChoosing(false)}
      />
      <IncomingPaymentCard payment={payment} onClose={dismiss} />
      {toast}
    </TitledPage>
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  content: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: 440,
    gap: spacing.md,
    padding: spacing.xl,
  },
  card: { ...card, alignItems: 'center', gap: spacing.lg, padding: spacing._2xl },
  centred: { textAlign: 'center', color: colors.textMuted },
}));
