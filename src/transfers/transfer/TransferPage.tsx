import { useEffect, useState } from 'react';
import { KeyboardAvoidingView, Pressable, ScrollView, TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { goBack, openRoute } from '@/platform/navigation';
import { AppText } from '@/ui/AppText';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { SubmitButton } from '@/ui/form/SubmitButton';
import NavBar from '@/ui/NavBar';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { AmountPanel } from './AmountPanel';
import { TokenPanel } from './cards/TokenPanel';
import { useTransferPayment } from './payment/useTransferPayment';
import { RecipientActions, RecipientSection } from './recipient/RecipientSection';
import { isComplete } from './rules/judgeTransfer';
import type { TransferRoute } from './rules/transferRoute';
import { SourceWalletRow } from './source/SourceWalletRow';
import { useSourceWallet } from './source/useSourceWallet';
import { type OpenWindow, TransferWindows } from './TransferWindows';
import { useFieldReveal } from './useFieldReveal';
import type { KeptForm } from './useKeptForm';
import { type TransferForm, useTransferForm } from './useTransferForm';

type Props = {
  route: TransferRoute;
  kept: KeptForm;
  /** Whether the page still stands somewhere, for the same account. */
  isOpen: () => boolean;
};

export function TransferPage({ route, kept, isOpen }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const form = useTransferForm(route, kept);
  const payment = useTransferPayment(form, isOpen);
  const { isBusy, feedback, setFeedback } = payment;
  const source = useSourceWallet(form, () =>
    setFeedback({ title: t('scan.payFailed'), message: t('directTransfer.storageUnavailable') }),
  );
  const [openWindow, setOpenWindow] = useState<OpenWindow | null>(null);
  const { scrollRef, contentRef, reveal } = useFieldReveal();
  const clearFeedback = () => setFeedback(null);

  // It stands at the end, under the edge of most phones.
  const showFeedback = () => {
    if (feedback) scrollRef.current?.scrollToEnd();
  };
  useEffect(showFeedback, [feedback, scrollRef]);

  return (
    <View style={styles.page}>
      <NavBar title={t('send.confirmTitle')} material="chrome" onBack={goBack} />
      <KeyboardAvoidingView behavior="padding" style={styles.page}>
        <ScrollView
          ref={scrollRef}
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
          onContentSizeChange={showFeedback}
        >
          <View ref={contentRef} style={styles.content}>
            <Label text={t('send.outgoingToken')} />
            <TokenPanel form={form} isBusy={isBusy} onOpen={() => setOpenWindow('cards')} />
            {!route.request && <Hint text={t('send.changeTokenHint')} />}

            <Label text={t(amountLabel(form))} />
            <AmountPanel form={form} isBusy={isBusy} onChange={clearFeedback} onFocus={reveal} />

            <Label text={t(form.merchant ? 'send.fromAccount' : 'send.outgoingAccount')} />
            <View style={styles.panel}>
              <SourceWalletRow
                form={form}
                isBusy={isBusy || source.isBusy}
                onChange={source.open}
              />
            </View>

            <View style={styles.labelLine}>
              <Label text={t('send.receivingAccount')} isInLine />
              <RecipientActions
                form={form}
                isBusy={isBusy}
                onOpenContacts={() => {
                  clearFeedback();
                  setOpenWindow({ contactsFor: form.key });
                }}
                onOpenScanner={() => setOpenWindow('scanner')}
              />
            </View>
            <View style={styles.panel}>
              <RecipientSection
                form={form}
                isBusy={isBusy}
                onChange={(text) => {
                  form.setRecipient(text);
                  clearFeedback();
                }}
                onFocus={reveal}
              />
            </View>
            {!route.chat && !route.request && <Hint text={t('send.addressHint')} />}

            {form.isFriendTransfer && <NoteField form={form} isBusy={isBusy} />}
            <FeedbackCard
              testID="consumer-transfer-feedback"
              feedback={feedback ? { tone: 'error', ...feedback } : undefined}
            />
          </View>
        </ScrollView>
        <Footer form={form} isBusy={isBusy} onSubmit={payment.submit} />
      </KeyboardAvoidingView>
      <TransferWindows
        {...{ form, payment, openWindow }}
        sourcePicker={source.picker}
        onClose={() => setOpenWindow(null)}
      />
    </View>
  );
}

const amountLabel = ({ isFriendTransfer, isCounted }: TransferForm) =>
  isFriendTransfer
    ? (`send.transfer${isCounted ? 'Quantity' : 'Amount'}` as const)
    : (`send.payment${isCounted ? 'Quantity' : 'Amount'}` as const);

function Label({ text, isInLine = false }: { text: string; isInLine?: boolean }) {
  const styles = useStyles();
  return (
    <AppText role="heading" preset="footnote" style={[styles.label, !isInLine && styles.section]}>
      {text}
    </AppText>
  );
}

function Hint({ text }: { text: string }) {
  const styles = useStyles();
  return (
    <AppText preset="caption" style={styles.hint}>
      {text}
    </AppText>
  );
}

function NoteField({ form, isBusy }: { form: TransferForm; isBusy: boolean }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <>
      <Label text={t('send.note')} />
      <TextInput
        testID="consumer-transfer-note-input"
        aria-label={t('send.note')}
        placeholder={t('send.notePlaceholder')}
        placeholderTextColor={colors.textTertiary}
        value={form.note}
        onChangeText={form.setNote}
        readOnly={isBusy}
        multiline
        style={[styles.panel, styles.note]}
      />
    </>
  );
}

type FooterProps = { form: TransferForm; isBusy: boolean; onSubmit: () => void };

function Footer({ form, isBusy, onSubmit }: FooterProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const label = t(form.merchant ? 'send.confirmAction' : 'send.transferAction');
  const activity = form.route.chat
    ? ({
        testID: 'consumer-transfer-recovery',
        text: 'directTransferRecovery.open',
        route: '/direct-transfer-recovery',
      } as const)
    : ({
        testID: 'wallet-transfer-activity',
        text: 'walletTransfer.activity',
        route: '/wallet-transfer-recovery',
      } as const);
  return (
    <View style={[styles.footer, { paddingBottom: Math.max(bottom, 16) }]}>
      <Pressable
        testID={activity.testID}
        role="link"
        onPress={() => openRoute(activity.route)}
        style={({ pressed }) => [styles.link, pressed && styles.pressed]}
      >
        <AppText preset="footnote" style={styles.linkText}>
          {t(activity.text)}
        </AppText>
      </Pressable>
      <SubmitButton
        testID="consumer-transfer-action"
        label={isBusy ? t('send.sending') : label}
        accessibilityLabel={label}
        isBusy={isBusy}
        disabled={!isComplete(form)}
        onPress={onSubmit}
      />
    </View>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing, typography }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  content: { padding: spacing.lg, gap: spacing.sm },
  label: { color: colors.textMuted },
  section: { marginTop: spacing.md },
  labelLine: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: minTouchTarget(),
  },
  hint: { color: colors.textMuted, textAlign: 'center' },
  panel: { borderRadius: radius.lg, overflow: 'hidden', backgroundColor: colors.surface },
  note: {
    minHeight: 72,
    padding: spacing.lg,
    fontFamily: 'Inter_400Regular',
    fontSize: typography.callout.fontSize,
    textAlignVertical: 'top',
    color: colors.text,
  },
  footer: { paddingHorizontal: spacing.lg },
  link: { alignSelf: 'center', minHeight: minTouchTarget(), justifyContent: 'center' },
  linkText: { fontWeight: '600', color: colors.accentText },
  pressed: { opacity: 0.6 },
}));
