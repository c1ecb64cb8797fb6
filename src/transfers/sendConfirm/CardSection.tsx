/*
 * Shows the card that will pay and lets the payer pick another from a bottom sheet. The cards, the
 * selection and the loading state come from the form through held, and a choice goes back the same
 * way; the section itself keeps only whether the sheet is open. It reads the phase of the payee
 * lookup together with that of the cards, because what stands in place of a missing card depends
 * on both.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { BottomSheet } from '@/ui/BottomSheet';
import { RetryLine } from '@/ui/RetryLine';
import { themedStyles } from '@/ui/theme';

import { CardOption, SelectedCardRow } from '../form/CardRow';
import { PaymentNote, PaymentSection } from '../form/PaymentPage';
import { isSameCard } from '../form/transferCard';
import type { useMerchantCards } from './useMerchantCards';
import type { Payee } from './usePayee';

type Props = {
  held: ReturnType<typeof useMerchantCards>;
  /** How far it is known whose cards are needed. */
  payeePhase: Payee['phase'];
  /** The merchant's code names the card, or a payment is under way. */
  disabled: boolean;
};

/** Stands in place of the card. */
const emptyTexts = {
  SOME: 'send.noCard',
  BLOCKED: 'send.cardNotRedeemable',
  OWN_WALLET: 'send.noCard',
  NOT_HELD: 'merchantDetail.notHeld',
  NO_CARDS: 'send.noCard',
} as const;

/**
 * Only these two outcomes are explained below the row. The key check in the markup passes over the
 * others, so SOME or BLOCKED shows no note.
 */
const notes = {
  NO_CARDS: 'asset.noMerchantCards',
  OWN_WALLET: 'asset.ownMerchantPaymentUnavailable',
} as const;

export function CardSection({ held, payeePhase, disabled }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [isOpen, setOpen] = useState(false);
  const { phase, cards, card: selected, availability, choose, error, retry } = held;
  // Loading wins over failure: with one phase at 'looking' and the other at 'failed', the row
  // still says 'common.loading'.
  const phases = [payeePhase, phase];
  const isLoading = phases.includes('looking') || phases.includes('loading');
  // After a failure, availability is not consulted, so a lookup that broke off isn't reported as
  // holding no cards. The retry line tests the cards' phase alone, because PayeeSection offers its
  // own retry for the payee.
  const hasFailed = phases.includes('failed');
  const emptyText = isLoading
    ? 'common.loading'
    : hasFailed
      ? 'send.selectTokenTitle'
      : emptyTexts[availability];

  return (
    <PaymentSection label={t('send.outgoingToken')} testID="consumer-send-confirm-payment-panel">
      <SelectedCardRow
        testID="consumer-send-confirm-card-selector"
        card={selected}
        emptyText={t(emptyText)}
        disabled={disabled || cards.length === 0}
        onPress={() => setOpen(true)}
      />
      {phase === 'failed' && <RetryLine error={error} onRetry={retry} />}
      {!isLoading && !hasFailed && availability in notes && (
        <View style={styles.note}>
          <PaymentNote text={t(notes[availability as keyof typeof notes])} />
        </View>
      )}
      <BottomSheet
        visible={isOpen && !disabled}
        onClose={() => setOpen(false)}
        title={t('scan.selectCard')}
        maxHeight={0.65}
      >
        <View role="radiogroup" aria-label={t('scan.selectCard')}>
          {cards.map((card) => (
            <CardOption
              key={card.contractAddress}
              card={card}
              showsMerchant
              isSelected={isSameCard(selected, card)}
              onPress={() => {
                // Choosing doesn't close the sheet by itself, so both steps are needed.
                choose(card.contractAddress);
                setOpen(false);
              }}
            />
          ))}
        </View>
      </BottomSheet>
    </PaymentSection>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  note: { paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
}));
