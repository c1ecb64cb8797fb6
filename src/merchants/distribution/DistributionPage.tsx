/*
 * Leads one distribution from the form through the review to the result, all on a single page. The
 * step on show follows from `draft` and `operation`, which `useDistribution` holds, so no step
 * navigates to the next. The scanner is the exception: a state of this page puts it in place of
 * everything below the title. An error from the distribution stands under the content of the
 * current step, and the page scrolls down to it once.
 */
import { useRef, useState } from 'react';
import { KeyboardAvoidingView, ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { goBack } from '@/platform/navigation';
import { accepted } from '@/services/api/accepted';
import { getIssuedToken } from '@/services/api/tokens';
import { FormError } from '@/ui/form/FormError';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { DistributionForm } from './DistributionForm';
import { DistributionResult } from './DistributionResult';
import { DistributionReview } from './DistributionReview';
import { faultText } from './distributionFaults';
import type { OpenedDistribution } from './openDistribution';
import { RecipientScanner } from './RecipientScanner';
import { ShopCard } from './ShopCard';
import { useDistribution } from './useDistribution';

type Props = { opened: OpenedDistribution; contractAddress: string };

export function DistributionPage({ opened, contractAddress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const { contextId } = opened.shop;
  // Only the form waits for the token. A draft can be reviewed, and its result shown, while the
  // token is still loading or has failed to load.
  const token = useLoaded(
    () => accepted(getIssuedToken(contractAddress, { contextId })),
    [contractAddress, contextId],
  );
  const distribution = useDistribution(opened);
  const { draft, operation, error } = distribution;
  // Scanning unmounts the form and its scroll view. The typed texts survive because
  // `useDistribution` is called up here.
  const [isScanning, setScanning] = useState(false);
  const closeScanner = () => setScanning(false);
  const page = useRef<ScrollView>(null);
  // The error that the page has dealt with last. It is a ref because changing it needs no new
  // render.
  const shownError = useRef<unknown>(undefined);

  /** It stands at the end, under the edge of small phones. Later the page stays where it is pulled to. */
  function leadToError() {
    // This runs when the content has changed its size, so the error text is already laid out and
    // the end of the page includes it. Errors are compared by identity: a new error object scrolls
    // again even if its text is the same, while other growth of the page under an old error
    // doesn't.
    if (error !== undefined && error !== shownError.current) page.current?.scrollToEnd();
    shownError.current = error;
  }

  // The order matters: an accepted distribution has a draft too, so the operation must be looked
  // at first. It is called as a plain function, since a component defined in here would be a new
  // type at each render, and the form would be mounted anew and lose its focus.
  function content() {
    if (draft && operation) return <DistributionResult draft={draft} operation={operation} />;
    if (draft) return <DistributionReview distribution={distribution} draft={draft} />;
    return (
      <DistributionForm
        distribution={distribution}
        token={token}
        recent={opened.recent}
        onScan={() => setScanning(true)}
      />
    );
  }

  return (
    <TitledPage title={t('walletAccounts.distribute')} onBack={isScanning ? closeScanner : goBack}>
      {isScanning ? (
        <RecipientScanner
          onClose={closeScanner}
          onScanned={(text) => {
            // Closing brings the steps and the error line back, so whatever comes of the scanned
            // text can be seen.
            closeScanner();
            distribution.takeScanned(text);
          }}
        />
      ) : (
        <KeyboardAvoidingView behavior="padding" style={styles.page}>
          <ScrollView
            ref={page}
            onContentSizeChange={leadToError}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
          >
            <ShopCard shop={opened.shop} />
            {content()}
            {error !== undefined && <FormError text={faultText(t, error)} />}
          </ScrollView>
        </KeyboardAvoidingView>
      )}
    </TitledPage>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  content: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    padding: spacing.lg,
    gap: spacing.lg,
  },
}));
