/*
 * Lays out the transfer page and wires its parts together. The form comes first, the payment is
 * built on it, and the source wallet reports its faults through the payment's feedback. Sections
 * read from the form and write to it, while the windows over the page are driven by one piece of
 * state. The action stays disabled until isComplete accepts the form.
 */
import { useState } from 'react';
import { TextInput } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import { themedStyles, useTheme } from '@/ui/theme';

import { PaymentPage, PaymentSection } from '../form/PaymentPage';
import { TransferAmount } from './TransferAmount';
import { TokenSection } from './cards/TokenSection';
import { useTransferPayment } from './payment/useTransferPayment';
import { TransferRecipient } from './recipient/TransferRecipient';
import { formKeyOf, isFriendTransfer } from './rules/describeTransfer';
import { isComplete } from './rules/judgeTransfer';
import type { TransferRoute } from './rules/transferRoute';
import { SourceWalletRow } from './source/SourceWalletRow';
import { useSourceWallet } from './source/useSourceWallet';
import { type OpenWindow, TransferWindows } from './TransferWindows';
import { useFieldReveal } from './useFieldReveal';
import type { KeptForm } from './useKeptForm';
import { type TransferForm, useTransferForm } from './useTransferForm';

/**
 * The route and the kept form are handed on to useTransferForm; the page itself stores neither.
 */
type Props = {
  route: TransferRoute;
  kept: KeptForm;
  /** Whether the page still stands somewhere, for the same account. */
  isOpen: () => boolean;
};

export function TransferPage({ route, kept, isOpen }: Props) {
  const { t } = useTranslation();
  const form = useTransferForm(route, kept);
  // Must follow useTransferForm, as it works on the form of this render. isOpen is passed as a
  // function so that it can be asked later, after the page may have gone.
  const payment = useTransferPayment(form, isOpen);
  const { isBusy, feedback, showFault, clearFeedback } = payment;
  // Has its own isBusy besides the payment's, and the source wallet row is locked by either one.
  // The callback puts a storage fault into the same feedback as payment faults.
  const source = useSourceWallet(form, () =>
    showFault(undefined, t('walletTransfer.storageUnavailable')),
  );
  // One value for cards, scanner and contacts, so at most one of them can be open. The source
  // picker isn't among them; its state comes from useSourceWallet.
  const [openWindow, setOpenWindow] = useState<OpenWindow | null>(null);
  const { scrollRef, reveal } = useFieldReveal();
  // Also serves as the accessibility label, so that screen readers keep hearing what the button
  // does while the visible label reads send.sending.
  const actionLabel = t(form.merchant ? 'send.confirmAction' : 'send.transferAction');

  return (
    <>
      <PaymentPage
        title={t('send.confirmTitle')}
        scrollRef={scrollRef}
        feedbackTestID="consumer-transfer-feedback"
        feedback={feedback}
        link={
          route.chat
            ? {
                testID: 'consumer-transfer-recovery',
                label: t('directTransferRecovery.open'),
                // A route with a chat leads to the recovery page of direct transfers, any other
                // route to that of wallet transfers.
                onPress: () => openRoute('/direct-transfer-recovery'),
              }
            : {
                testID: 'wallet-transfer-activity',
                label: t('walletTransfer.activity'),
                onPress: () => openRoute('/wallet-transfer-recovery'),
              }
        }
        action={{
          testID: 'consumer-transfer-action',
          label: isBusy ? t('send.sending') : actionLabel,
          accessibilityLabel: actionLabel,
          isBusy,
          disabled: !isComplete(form),
          onPress: payment.submit,
        }}
      >
        <TokenSection form={form} isBusy={isBusy} onOpen={() => setOpenWindow('cards')} />
        <TransferAmount form={form} isBusy={isBusy} onEdit={clearFeedback} onFocus={reveal} />
        <PaymentSection label={t(form.merchant ? 'send.fromAccount' : 'send.outgoingAccount')}>
          <SourceWalletRow form={form} isBusy={isBusy || source.isBusy} onChange={source.open} />
        </PaymentSection>
        <TransferRecipient
          form={form}
          isBusy={isBusy}
          onChange={(text) => {
            // Feedback belongs to the form as it was submitted, so changing the recipient clears
            // it, as changing the amount does.
            form.setRecipient(text);
            clearFeedback();
          }}
          onOpenContacts={() => {
            clearFeedback();
            // Stores the key of the form as it is now. TransferWindows compares it with the
            // current key and shows the contacts only while the two are equal.
            setOpenWindow({ contactsFor: formKeyOf(form) });
          }}
          onOpenScanner={() => setOpenWindow('scanner')}
          onFocus={reveal}
        />
        {isFriendTransfer(form) && <NoteSection form={form} isBusy={isBusy} />}
      </PaymentPage>
      <TransferWindows
        {...{ form, payment, openWindow }}
        sourcePicker={source.picker}
        onClose={() => setOpenWindow(null)}
      />
    </>
  );
}

/**
 * Appears only for transfers to a friend. The text lives in the form, so taking this section off
 * the page doesn't by itself discard it.
 */
function NoteSection({ form, isBusy }: { form: TransferForm; isBusy: boolean }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <PaymentSection label={t('send.note')}>
      <TextInput
        testID="consumer-transfer-note-input"
        aria-label={t('send.note')}
        placeholder={t('send.notePlaceholder')}
        placeholderTextColor={colors.textTertiary}
        value={form.note}
        onChangeText={form.setNote}
        readOnly={isBusy}
        multiline
        style={styles.note}
      />
    </PaymentSection>
  );
}

/**
 * Android centres text vertically in a tall multiline input unless textAlignVertical is top. The
 * cast on outlineStyle only satisfies the type; the value used is still "none".
 */
const useStyles = themedStyles(({ colors, spacing, typography }) => ({
  note: {
    ...typography.callout,
    minHeight: 72,
    padding: spacing.lg,
    textAlignVertical: 'top',
    color: colors.text,
    outlineStyle: 'none' as 'solid', // the caret shows where one types
  },
}));
