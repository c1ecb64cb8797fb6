/*
 * Renders the customize step of a gift: a live card preview, the fields that fill it, and the
 * sheets that sending can raise. The typed values come from useGiftForm, and judgeGiftAmount
 * checks the amount against the asset on each render, which gates the button and picks the error
 * note. Pressing the button hands a draft to useGiftSending, which supplies the props of the
 * confirm, unresolved and decision sheets and of the PIN modal. Its onPaid callback leads back
 * into the form to clear the amount.
 */
import { ScrollView, TextInput, type TextInputProps, View } from 'react-native';

import { type Translate, useTranslation } from '@/i18n';
import { formatDisplayUnitAmount, normalizeDisplayAmountToFixedDecimals } from '@/i18n/amounts';
import { AuthorizationPinModal } from '@/payments/public/AuthorizationPinModal';
import type { AssetToken, ChatFriend, EffectiveAsset } from '@/services/api/types';
import type { FinancialSession } from '@/session';
import { AmountField } from '@/ui/AmountField';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { PaymentNote, PaymentSection } from '../form/PaymentPage';
import { GiftCardPreview } from '../giftCards/GiftCardPreview';
import { UnresolvedIntentSheet } from '../questions/UnresolvedIntentSheet';
import { WalletTransferDecisionSheet } from '../questions/WalletTransferDecisionSheet';
import { verifiedFriendName } from './friendNames';
import { type GiftAmountIssue, judgeGiftAmount } from './giftAmountRules';
import { GiftPage } from './GiftPage';
import { GiftSendConfirmSheet } from './GiftSendConfirmSheet';
import { ThemePicker } from './ThemePicker';
import { useGiftForm } from './useGiftForm';
import { type GiftSendingOptions, useGiftSending } from './useGiftSending';

/**
 * onPaid is left out because the form supplies its own; the other sending options pass through
 * from the parent untouched.
 */
type Props = Omit<GiftSendingOptions, 'onPaid'> & {
  session: FinancialSession;
  friend: ChatFriend;
  asset: EffectiveAsset;
  roomId: string;
};

/** Makes up a gift, with its card as the friend will see it, and sends it. */
export function GiftForm({ session, friend, asset, roomId, ...options }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { token, merchant, balance } = asset;
  // Two names are in play. This one goes beside the draft and is what the confirm sheet shows as
  // the receiving account; the freely typed recipientName further down only becomes text on the
  // card.
  const friendName = verifiedFriendName(friend);
  const form = useGiftForm(asset, friend);
  // The form has to exist before this call, since onPaid is bound to its clearAmount.
  const sending = useGiftSending({ ...options, onPaid: form.clearAmount });
  const { amount, theme, blessing } = form;
  // This judges the asset the form was given. sendGift applies the same rule again to freshly
  // loaded assets, so a pass here doesn't settle that the gift will be paid.
  const { canSend, issue } = judgeGiftAmount(asset, amount);
  // A name made of spaces counts as no name, so "  " leads to the meta line without a recipient.
  // The input itself keeps the untrimmed text, otherwise a space typed between two words would
  // vanish at once.
  const recipientName = form.recipientName.trim();
  // For display only. The draft gets its amount from normalizeDisplayAmountToFixedDecimals
  // instead, so formatted text never goes into a payment.
  const value = formatDisplayUnitAmount(amount);

  // recipientId and roomId decide who is paid, while recipientDisplayName is only wording.
  // friendName, tokenName and symbol travel outside the draft because they serve the confirm
  // sheet, not the payment.
  const send = () =>
    sending.send({
      session,
      draft: {
        recipientId: friend.user.id,
        roomId,
        tokenAddress: token.contractAddress,
        amount: normalizeDisplayAmountToFixedDecimals(amount),
        kind: 'GIFT',
        blessingMessage: blessing,
        recipientDisplayName: recipientName,
        cardTheme: theme.id,
      },
      friendName,
      tokenName: token.name,
      symbol: token.symbol,
    });

  // The scroll view lets handled taps through, so a theme can be picked while the keyboard is open
  // without a first tap being lost on closing it.
  return (
    <>
      <GiftPage
        step="customize"
        action={{
          testID: 'gift-card-send',
          label: t('giftCard.send'),
          isBusy: sending.isBusy,
          disabled: !canSend,
          onPress: send,
        }}
      >
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          <GiftCardPreview
            merchantName={merchant.name}
            cardName={token.name}
            metaLine={
              recipientName
                ? t('giftCard.metaLine', { value, name: recipientName })
                : t('giftCard.metaLineNoRecipient', { value })
            }
            blessingMessage={blessing}
            themeId={theme.id}
          />
          <PaymentSection label={t('giftCard.amount')} hint={t('giftCard.claimHint')}>
            <View style={styles.amount}>
              <AmountField
                testID="gift-card-amount"
                placeholder={t('giftCard.amountPlaceholder')}
                value={amount}
                onChangeText={form.typeAmount}
                onBlur={form.tidyAmount}
              />
              <PaymentNote
                text={t('giftCard.availableBalance', { value: formatDisplayUnitAmount(balance) })}
              />
              {issue && (
                <PaymentNote
                  testID="gift-card-amount-error"
                  text={issueText(t, issue, token)}
                  isFault
                />
              )}
            </View>
          </PaymentSection>
          <PaymentSection label={t('giftCard.chooseTheme')}>
            <ThemePicker chosen={theme} onChoose={form.chooseTheme} />
          </PaymentSection>
          <PaymentSection label={t('giftCard.recipientName')}>
            <TextLine
              testID="gift-card-recipient-name"
              aria-label={t('giftCard.recipientName')}
              placeholder={t('giftCard.recipientNamePlaceholder')}
              value={form.recipientName}
              onChangeText={form.typeRecipientName}
            />
          </PaymentSection>
          <PaymentSection label={t('giftCard.blessingMessage')}>
            <TextLine
              testID="gift-card-blessing"
              aria-label={t('giftCard.blessingMessage')}
              placeholder={t('giftCard.blessingPlaceholder')}
              value={blessing}
              onChangeText={form.typeBlessing}
              multiline
            />
          </PaymentSection>
        </ScrollView>
      </GiftPage>
      <GiftSendConfirmSheet {...sending.confirmSheet} />
      <UnresolvedIntentSheet {...sending.unresolvedSheet} />
      <WalletTransferDecisionSheet {...sending.decisionSheet} />
      <AuthorizationPinModal authorization={sending.authorization} />
    </>
  );
}

/**
 * Turns an issue into words, with the Token's own usagePrice or faceValue where the message names
 * a figure. There is no default case: a new GiftAmountIssue needs its own line here, or the note
 * would get undefined as its text.
 */
function issueText(t: Translate, issue: GiftAmountIssue, { usagePrice, faceValue }: AssetToken) {
  switch (issue) {
    case 'ABOVE_BALANCE':
      return t('giftCard.insufficientBalance');
    case 'WHOLE_UNIT':
      return t('scan.integerAmountRequired');
    case 'USAGE_UNIT':
      return t('scan.usagePriceMultipleRequired', { unit: formatDisplayUnitAmount(usagePrice) });
    case 'FACE_VALUE':
      return t('giftCard.amountNotQuantized', { value: formatDisplayUnitAmount(faceValue) });
    case 'INVALID_UNIT':
      return t('giftCard.sendFailed');
  }
}

/**
 * The order of the props matters. A caller can override placeholderTextColor because the spread
 * follows it, but a style that is passed in is dropped because the style here comes last.
 */
function TextLine(props: TextInputProps) {
  const styles = useStyles();
  const { colors } = useTheme();
  return (
    <TextInput
      placeholderTextColor={colors.textTertiary}
      {...props}
      style={[styles.field, props.multiline && styles.lines]}
    />
  );
}

/**
 * lines is applied after field, so its minHeight of 96 replaces the touch target height for
 * multiline inputs. textAlignVertical matters on Android, where multiline text would otherwise
 * start in the middle.
 */
const useStyles = themedStyles(({ colors, spacing, typography }) => ({
  content: { padding: spacing.lg, gap: spacing.xl },
  amount: { padding: spacing.lg, gap: spacing.xs },
  field: {
    ...typography.callout,
    minHeight: minTouchTarget(),
    paddingHorizontal: spacing.lg,
    color: colors.text,
  },
  lines: { minHeight: 96, paddingVertical: spacing.md, textAlignVertical: 'top' },
}));
