/*
 * Draws the payment panel from the form's state and keeps no state of its own. One phase, made
 * from the address lookup and the wallet, picks the text of an empty row and decides whether a
 * missing Token may be reported. A wallet that failed to load gets a line to retry instead. A
 * press on the row only calls onOpen, so the choice itself happens in the parent.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { failureKey } from '@/services/api/apiError';
import { RetryLine } from '@/ui/RetryLine';
import { themedStyles } from '@/ui/theme';

import { SelectedCardRow } from '../../form/CardRow';
import { PaymentNote, PaymentSection } from '../../form/PaymentPage';
import type { TransferForm } from '../useTransferForm';
import { isTokenMissing } from './chooseCard';

type Props = { form: TransferForm; isBusy: boolean; onOpen: () => void };

/**
 * Indexed by the phase, so each phase that a wallet can be in needs a text here.
 */
const emptyTexts = {
  loading: 'common.loading',
  ready: 'send.noCard',
  failed: 'send.selectTokenTitle', // the line below says why there is none
} as const;

/** The card that pays, and why there is none. */
export function TokenSection({ form, isBusy, onOpen }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { cards, card, wallet, route, lookup } = form;
  // Whose the address is decides which cards there are.
  const phase = lookup.phase === 'looking' && wallet.phase === 'ready' ? 'loading' : wallet.phase;
  // While the lookup is 'looking', a ready wallet counts as 'loading', so no Token is called
  // missing too early; a failed wallet stays 'failed' all the same. A request fixes the Token,
  // which is why it drops the hint and disables the row.
  return (
    <PaymentSection
      testID="consumer-transfer-payment-panel"
      label={t('send.outgoingToken')}
      hint={route.request ? undefined : t('send.changeTokenHint')}
    >
      <SelectedCardRow
        testID="consumer-transfer-card-selector"
        balanceTestID="consumer-transfer-balance"
        card={card}
        emptyText={t(emptyTexts[phase])}
        showsLogo
        disabled={route.request !== undefined || isBusy}
        onPress={onOpen}
      />
      {wallet.phase === 'failed' && (
        <RetryLine
          testID="consumer-transfer-assets-retry"
          message={t(failureKey(wallet.error, 'directTransfer.loadFailed'))}
          onRetry={wallet.reload}
        />
      )}
      {phase === 'ready' && isTokenMissing(cards, card, route) && (
        <View style={styles.note}>
          <PaymentNote
            isFault
            text={t(
              route.isSourceSwitch ? 'scan.sourceTokenUnavailable' : 'scan.scanTokenUnavailable',
            )}
          />
        </View>
      )}
    </PaymentSection>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  note: { paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
}));
