/*
 * Shows the code with which one Token is paid, and follows the payment until it ends. Everything
 * shown derives from the object that `usePaymentCode` returns: the white box picks one of its
 * faces from it, the line below offers either a hint or a new code, and a floating card announces
 * success. The sole state kept here is which success has been closed.
 */
import { stringifyTavrinQr } from '@tavrin/shared-domain';
import { useState } from 'react';
import { ScrollView, View } from 'react-native';

import { tokenQrLogoUrl } from '@/tokens/tokenImages';
import { useTranslation } from '@/i18n';
import { openRoute, replaceRoute } from '@/platform/navigation';
import type { Address, ConsumerAssetDetail } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { InlineButton } from '@/ui/form/InlineButton';
import { QrCode } from '@/ui/QrCode';
import { Spinner } from '@/ui/Spinner';
import { readableFill, themedStyles, useTheme } from '@/ui/theme';

import { getCardTypeColor, getCardTypeIcon } from './cardTypeBadge';
import { PaymentSuccessCard } from './PaymentSuccessCard';
import { usePaymentCode } from './usePaymentCode';

/**
 * A code of 188 in the box's width of 220 leaves 16 on either side. The logo takes 0.22 of it,
 * about 41.
 */
const CODE_SIZE = 188;
const WHITE = '#FFFFFF';

type Props = { address: Address; token: ConsumerAssetDetail };

/**
 * Mounting this asks the server for a payment session, so it must not be rendered for a Token that
 * can't pay.
 */
export function PaymentCode({ address, token }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const code = usePaymentCode(address);
  // Holds the session's id rather than a flag: closing the card for one session leaves it free to
  // appear for the next, after `renew` has brought another id.
  const [dismissedId, setDismissedId] = useState<string>();
  const { session } = code;
  // A failed creation leaves no session that could become terminal, so it has to be named
  // separately for the button to appear.
  const isOver = code.isTerminal || code.hasFailedToCreate;

  // The success card stands beside the ScrollView and not in it, so it doesn't move with the
  // content. After it is closed, the box still shows the tick.
  return (
    <>
      <ScrollView contentContainerStyle={styles.content}>
        <TypeBadge tokenType={token.tokenType} />
        <AppText role="heading" preset="title3" style={styles.centred}>
          {token.name}
        </AppText>
        <View testID="consumer-token-payment-qr-box" style={styles.box}>
          <CodeBox code={code} logoUrl={tokenQrLogoUrl(token)} />
        </View>
        {isOver ? (
          <InlineButton
            testID="consumer-token-payment-qr-regenerate"
            label={t('paymentQr.regenerate')}
            onPress={code.renew}
          />
        ) : (
          <AppText preset="subhead" style={styles.hint}>
            {t('card.qrPaymentHint')}
          </AppText>
        )}
        <InlineButton
          label={t('card.qrPaymentViewInWallet')}
          onPress={() => replaceRoute('/(tabs)')}
        />
      </ScrollView>
      {session && code.isSucceeded && dismissedId !== session.sessionId && (
        <PaymentSuccessCard
          payment={session}
          tokenName={token.name}
          onClose={() => setDismissedId(session.sessionId)}
        />
      )}
    </>
  );
}

function TypeBadge({ tokenType }: Pick<ConsumerAssetDetail, 'tokenType'>) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The type's colour is adjusted against white because icon and text on it are white in any
  // theme. A type without a translation shows its own raw name through `defaultValue`.
  const fill = readableFill(getCardTypeColor(colors, tokenType), WHITE);
  return (
    <View style={[styles.badge, { backgroundColor: fill }]}>
      <AppIcon name={getCardTypeIcon(tokenType)} size={12} color={WHITE} />
      <AppText preset="caption" style={styles.badgeText}>
        {t(`cardType.${tokenType}`, { defaultValue: tokenType })}
      </AppText>
    </View>
  );
}

type BoxProps = { code: ReturnType<typeof usePaymentCode>; logoUrl: string };

/**
 * The faces are tried in order and the first match wins, so the order carries meaning. The hooks
 * stand above the early returns because React needs them called in the same order on each render.
 */
function CodeBox({ code, logoUrl }: BoxProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { session, qrPayload, isAuthorizing, isWaitingForPayer } = code;

  // Comes before the spinner: a failed creation leaves no `qrPayload`, and the box would otherwise
  // spin with nothing on its way.
  if (code.isTerminalFailure || code.hasFailedToCreate) {
    return (
      <AppText role="alert" style={styles.boxText}>
        {t(code.isTerminalFailure ? 'paymentQr.sessionFailed' : 'paymentQr.createFailed')}
      </AppText>
    );
  }
  // The payload outlives the payment, so success has to be tested before the code is drawn, or a
  // paid code would stay on show.
  if (code.isSucceeded) {
    return (
      <View role="img" aria-label={t('paymentQr.paymentSuccessTitle')}>
        <AppIcon name="check-circle" size={48} color={colors.success} />
      </View>
    );
  }
  // While a payment is being authorized the code is hidden although its payload is still there. A
  // payload that has yet to arrive gives the spinner without words.
  if (!qrPayload || isAuthorizing) {
    return (
      <>
        <Spinner color={colors.accent} />
        {isAuthorizing && (
          <AppText aria-live="polite" style={styles.boxText}>
            {t('paymentQr.processing')}
          </AppText>
        )}
      </>
    );
  }
  // An empty logo address means a code without a logo. The button leads to the same request that
  // `usePaymentCode` opens by itself, for a person who has come back from it without finishing.
  return (
    <>
      <View role="img" aria-label={t('card.paymentQr')}>
        <QrCode
          value={stringifyTavrinQr(qrPayload)}
          size={CODE_SIZE}
          logo={logoUrl ? { url: logoUrl, size: 0.22 * CODE_SIZE, radius: 8 } : undefined}
        />
      </View>
      {session && isWaitingForPayer && (
        <InlineButton
          testID="consumer-token-payment-qr-approve"
          preset="footnote"
          textStyle={styles.waiting}
          label={t('paymentQr.waitingForApproval')}
          onPress={() => openRoute('/payment-request', { sessionId: session.sessionId })}
        />
      )}
    </>
  );
}

/**
 * `minHeight` keeps the box from collapsing around a spinner or a short text, yet lets it grow
 * when the approval button joins the code.
 */
const useStyles = themedStyles(({ colors, radius, shadow, spacing }) => ({
  content: {
    flexGrow: 1,
    alignItems: 'center',
    padding: spacing._2xl,
    gap: spacing.lg,
  },
  centred: { textAlign: 'center' },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
  },
  badgeText: { color: WHITE, fontWeight: '600' },
  box: {
    width: 220,
    minHeight: 220,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing.lg,
    gap: spacing.md,
    borderRadius: radius.xl,
    backgroundColor: '#FFFFFF',
    ...shadow.md,
  },
  hint: { color: colors.textMuted, textAlign: 'center' },
  boxText: { color: '#555555', textAlign: 'center' }, // the box is white in every theme
  waiting: { color: '#555555', textDecorationLine: 'underline' },
}));
