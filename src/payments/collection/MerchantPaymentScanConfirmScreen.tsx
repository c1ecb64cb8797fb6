/*
 * Takes a scanned code from the route, looks up its payment session and passes both on to the
 * collection. The parameters are checked first; then ScannedPayment loads the preview and shows a
 * loading page, the failure page or PaymentCollection, according to the phase of the load.
 * Unavailable serves both an incomplete code and a failed lookup, and offers a retry only if the
 * lookup's outcome is unknown.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { failedLoadText } from '@/i18n/apiErrors';
import { useLoaded } from '@/loading/useLoaded';
import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { isOutcomeUnknown } from '@/services/api/apiError';
import { previewPaymentSession } from '@/services/api/paymentSessions';
import { PrimaryButton } from '@/ui/Button';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { LoadingPage } from '@/ui/LoadingPage';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { PaymentCollection } from './PaymentCollection';
import type { ScannedCode } from './requestPayment';

/** Where a merchant collects a payment from the customer whose code was scanned. */
export function MerchantPaymentScanConfirmScreen() {
  const { sessionId, scanSecret, contextId } = useTextParameters<'/payment-scan-confirm'>();
  // A missing or empty parameter ends here, before a request is made. Without props, Unavailable
  // has no `refresh` and so shows no retry.
  if (!sessionId || !scanSecret || !contextId) return <Unavailable />;
  // All three fields go into the key, so the same session with another wallet also remounts and
  // drops the typed amount. JSON keeps the borders between fields, which plain joining would lose:
  // "a" and "bc" would equal "ab" and "c".
  const code = { sessionId, scanSecret, contextId };
  // Another code starts afresh: no payer may stand over somebody else's payment.
  return <ScannedPayment key={JSON.stringify(code)} {...code} />;
}

async function loadPreview({ sessionId, scanSecret, contextId }: ScannedCode) {
  try {
    // The `await` has to stay inside the `try`: a bare return would let a rejection pass by the
    // log.
    return await accepted(previewPaymentSession(sessionId, scanSecret, { contextId }));
  } catch (error) {
    // Logging alone would turn the failure into a result of undefined, hence the rethrow.
    console.error('Failed to preview payment session:', error);
    throw error;
  }
}

function ScannedPayment({ sessionId, scanSecret, contextId }: ScannedCode) {
  const { t } = useTranslation();
  // A new object on each render, which is why the load below depends on the three strings instead.
  const code = { sessionId, scanSecret, contextId };
  const preview = useLoaded(
    () => loadPreview({ sessionId, scanSecret, contextId }),
    [sessionId, scanSecret, contextId],
  );
  if (preview.phase === 'failed') return <Unavailable {...preview} />;
  if (preview.phase === 'ready') return <PaymentCollection code={code} preview={preview.data} />;
  return (
    <TitledPage title={t('paymentScanConfirm.title')}>
      <LoadingPage />
    </TitledPage>
  );
}

type UnavailableProps = {
  /** Why the code couldn't be looked up, if it was asked for. */
  error?: unknown;
  /**
   * Runs the lookup again; absent when the parameters were incomplete.
   */
  refresh?: () => void;
};

function Unavailable({ error, refresh }: UnavailableProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  // With an unknown outcome the code itself may still be valid, so asking again makes sense.
  // Otherwise the card only says that the preview is unavailable.
  const mayBeGood = refresh && isOutcomeUnknown(error);
  return (
    <TitledPage title={t('paymentScanConfirm.title')}>
      <View style={styles.content}>
        <FeedbackCard
          testID="merchant-payment-scan-confirm-unavailable"
          feedback={
            mayBeGood
              ? {
                  tone: 'error',
                  message: failedLoadText(t, error),
                  action: { label: t('common.retry'), run: refresh },
                }
              : {
                  tone: 'error',
                  title: t('paymentScanConfirm.previewUnavailable'),
                  message: t('paymentScanConfirm.previewUnavailableHint'),
                }
          }
        />
        <PrimaryButton label={t('paymentScanConfirm.backToScan')} onPress={goBack} />
      </View>
    </TitledPage>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  content: { padding: spacing.lg, gap: spacing.xl },
}));
