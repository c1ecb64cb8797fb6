/*
 * Lets a merchant enter an amount and collect it from the payer whose code was scanned. The
 * amount, its checks and the progress of the payment live in `collection`; the preview supplies
 * the Token, the balance and the two accounts. Typing goes to `changeAmount` and pressing the
 * button to `confirm`, and what comes of them returns as flags and texts that this form lays out.
 * While it is busy, the field, the button and the way back are all closed.
 */
import { useRef } from 'react';
import { KeyboardAvoidingView, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type TextKey, useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import type { PaymentSessionPreview } from '@/services/api/types';
import { AmountField } from '@/ui/AmountField';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { PrimaryButton } from '@/ui/Button';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { PaymentAccountRow } from '../public/PaymentAccountRow';
import type { AmountGranularityIssue } from './judgeAmount';
import type { usePaymentCollection } from './usePaymentCollection';
import { useWalletPictures } from './useWalletPictures';

/**
 * The form keeps no copy of the amount, so the hook's value is the one shown and the one judged.
 */
type Props = {
  collection: ReturnType<typeof usePaymentCollection>;
  preview: PaymentSessionPreview;
};

/**
 * The Record type demands a text for each kind of issue, so a new kind won't compile until it has
 * one. The texts get a `unit`: the face value for FACE_VALUE_MULTIPLE, the usage price for the
 * other kinds.
 */
const issueTexts: Record<AmountGranularityIssue, TextKey> = {
  WHOLE_UNIT: 'scan.integerAmountRequired',
  USAGE_PRICE_MULTIPLE: 'scan.usagePriceMultipleRequired',
  FACE_VALUE_MULTIPLE: 'scan.faceValueMultipleRequired',
};

const testID = (part: string) => `merchant-payment-scan-confirm-${part}`;

export function CollectionForm({ collection, preview }: Props) {
  const { t } = useTranslation();
  const { buttons, colors } = useTheme();
  const styles = useStyles();
  // The footer's padding is the larger of this inset and 16: an inset of 34 gives 34, and a phone
  // without one still gets 16.
  const { bottom } = useSafeAreaInsets();
  const { isBusy, isWaitingForPayer, isOverCap, issue, complaint } = collection;
  const { token, payer, receiver } = preview;
  // A merchant without a name appears under its id, here and wherever `merchantName` is used
  // below. The receiver's row for other accounts reads `preview.merchant.name` directly and so
  // doesn't fall back to the id.
  const merchantName = preview.merchant.name || preview.merchant.id;
  // Needed to scroll by hand: the progress panel and the complaint are added at the end of the
  // content, and the change in its size is the signal to go there.
  const page = useRef<ScrollView>(null);
  // Looked up by wallet address, the same key with which the two account rows read their pictures.
  const pictures = useWalletPictures(payer.walletAddress, receiver.walletAddress);
  // Shared by the progress panel and the button, so both say the same. It is worked out on each
  // render but shown just while busy.
  const busyTitle = t(`paymentScanConfirm.${isWaitingForPayer ? 'waitingForPayer' : 'processing'}`);

  // Going back is ignored while a collection is running, so the person can't leave by the title
  // bar before its result is known. A complaint is held back during that time as well, so an
  // earlier failure doesn't stand beside the progress of a new try. The receiver's row depends on
  // the account: a MERCHANT_MASTER shows the merchant alone, any other its wallet label with the
  // merchant below, or the merchant's name in both places when the label is empty.
  return (
    <TitledPage title={t('paymentScanConfirm.title')} onBack={() => !isBusy && goBack()}>
      <KeyboardAvoidingView behavior="padding" style={styles.page}>
        <ScrollView
          ref={page}
          keyboardShouldPersistTaps="handled"
          // What came of the press stands at the end, under the edge of most phones.
          onContentSizeChange={() => (isBusy || complaint) && page.current?.scrollToEnd()}
          contentContainerStyle={styles.content}
        >
          <Label text={t('paymentScanConfirm.token')} />
          <View testID={testID('token-panel')} style={[styles.panel, styles.token]}>
            <Avatar label={merchantName} size={44} circle />
            <View style={styles.texts}>
              <AppText preset="headline">{token.name}</AppText>
              <AppText preset="footnote" style={styles.muted}>
                {merchantName}
              </AppText>
            </View>
          </View>

          <Label text={t('paymentScanConfirm.collectAmount')} />
          <View testID={testID('amount-panel')} style={[styles.panel, styles.amount]}>
            <AmountField
              testID={testID('amount')}
              placeholder={t('paymentScanConfirm.amountPlaceholder')}
              value={collection.amount}
              onChangeText={collection.changeAmount}
              editable={!isBusy}
            />
            <AppText preset="subhead" style={[styles.centred, styles.muted]}>
              {t('paymentScanConfirm.availableBalance', { balance: preview.availableBalance })}
            </AppText>
            <AppText
              preset="footnote"
              style={[styles.centred, isOverCap ? styles.fault : styles.muted]}
            >
              {t('paymentScanConfirm.amountCapHint')}
            </AppText>
            {issue && (
              <AppText preset="footnote" aria-live="polite" style={[styles.centred, styles.fault]}>
                {t(issueTexts[issue], {
                  unit: issue === 'FACE_VALUE_MULTIPLE' ? token.faceValue : token.usagePrice,
                })}
              </AppText>
            )}
          </View>

          <Label text={t('paymentScanConfirm.fromAccount')} />
          <View style={styles.panel}>
            <PaymentAccountRow
              testID={testID('from')}
              name={payer.displayName}
              address={payer.walletAddress}
              imageUrl={pictures[payer.walletAddress]}
            />
          </View>
          <Label text={t('paymentScanConfirm.toAccount')} />
          <View style={styles.panel}>
            <PaymentAccountRow
              testID={testID('to')}
              {...(receiver.accountType === 'MERCHANT_MASTER'
                ? { name: merchantName }
                : {
                    name: receiver.walletLabel || preview.merchant.name,
                    subtitle: preview.merchant.name,
                  })}
              address={receiver.walletAddress}
              imageUrl={pictures[receiver.walletAddress]}
            />
          </View>

          {isBusy && (
            <View role="status" aria-live="polite" style={[styles.panel, styles.token]}>
              <Spinner aria-hidden color={colors.accent} />
              <View style={styles.texts}>
                <AppText preset="headline">{busyTitle}</AppText>
                <AppText preset="footnote" style={styles.muted}>
                  {t(
                    `paymentScanConfirm.${isWaitingForPayer ? 'waitingForPayerCopy' : 'submittedCopy'}`,
                  )}
                </AppText>
              </View>
            </View>
          )}
          {complaint && !isBusy ? (
            <FeedbackCard
              testID={testID('feedback')}
              feedback={{
                tone: 'error',
                title: t('paymentScanConfirm.confirmFailed'),
                message: complaint,
              }}
            />
          ) : null}
        </ScrollView>
        <View style={[styles.footer, { paddingBottom: Math.max(bottom, 16) }]}>
          <PrimaryButton
            isFinal
            testID={testID('action')}
            label={isBusy ? busyTitle : t('paymentScanConfirm.confirmCollect')}
            leadingIcon={isBusy && <Spinner aria-hidden color={buttons.primary.label.color} />}
            disabled={isBusy || !collection.canConfirm}
            onPress={collection.confirm}
          />
        </View>
      </KeyboardAvoidingView>
    </TitledPage>
  );
}

/**
 * Carries the heading role, so a screen reader can move from one section of the form to the next.
 */
function Label({ text }: { text: string }) {
  const styles = useStyles();
  return (
    <AppText role="heading" preset="footnote" style={styles.label}>
      {text}
    </AppText>
  );
}

/**
 * `overflow: 'hidden'` cuts the rows inside a panel to its round corners. The progress panel
 * borrows the `token` style, which sets its spinner and texts side by side like the Token's
 * picture and name.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  content: { padding: spacing.lg, gap: spacing.sm },
  label: { marginTop: spacing.md, color: colors.textMuted },
  panel: { borderRadius: radius.lg, overflow: 'hidden', backgroundColor: colors.surface },
  token: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, padding: spacing.lg },
  texts: { flex: 1, gap: 2 },
  amount: { alignItems: 'center', gap: spacing.xs, padding: spacing.lg },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  fault: { color: colors.dangerText },
  footer: { paddingHorizontal: spacing.lg, paddingTop: spacing.md },
}));
