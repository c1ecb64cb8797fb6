/*
 * Takes the recipient and the amount of a distribution and passes them on to be reviewed against
 * the loaded token. Both texts live in the `distribution` it is given, so they outlast this
 * component when the scanner takes its place. Its own state is only whether the earlier recipients
 * are shown. Until the token is there, a spinner or a retry line stands in for the whole form,
 * since a review can't begin without it.
 */
import { useRef, useState } from 'react';
import { type TextInput, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { readTypedAmount } from '@/i18n/amounts';
import type { LoadedThing } from '@/loading/useLoaded';
import type { InventoryToken } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { FormField } from '@/ui/form/FormField';
import { RetryLine } from '@/ui/RetryLine';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import { matchingRecipients, type RecentRecipient } from './distributionDraft';
import { RecentRecipients } from './RecentRecipients';
import type { Distribution } from './useDistribution';

type Props = {
  distribution: Distribution;
  token: LoadedThing<InventoryToken>;
  recent: readonly RecentRecipient[];
  onScan: () => void;
};

/** Who gets how much. */
export function DistributionForm({ distribution, token: loaded, recent, onScan }: Props) {
  const { t } = useTranslation();
  const { buttons, colors } = useTheme();
  const styles = useStyles();
  const amountField = useRef<TextInput>(null);
  // Focus and typing open the list, and a pick closes it. Leaving the field does not, so the rows
  // are still there to be pressed once the field has lost its focus.
  const [showsRecent, setShowsRecent] = useState(false);
  const { recipient, setRecipient, amount, setAmount, isBusy } = distribution;

  // The hooks must all stand above these early returns, because React needs the same hooks in the
  // same order at each render.
  if (loaded.phase === 'loading') {
    return <Spinner color={colors.accent} />;
  }
  if (loaded.phase === 'failed') return <RetryLine error={loaded.error} onRetry={loaded.refresh} />;
  const token = loaded.data;
  // A recipient of blanks alone counts as none. This holds back both ways to the review, the
  // button and the keyboard's submit key. The amount is not looked at here, so an empty one still
  // gets as far as `distribution.review`.
  const isNamed = recipient.trim() !== '';
  // Bound to the token whose balance is on show, so the button and the amount field start the same
  // review.
  const review = () => distribution.review(token);
  return (
    <>
      <View style={styles.card}>
        <AppText preset="headline">{`${token.name} · ${token.symbol}`}</AppText>
        <View style={styles.balance}>
          <AppText preset="footnote" style={styles.muted}>
            {t('merchantDistribution.balance')}
          </AppText>
          <AppText preset="headline">{token.walletBalance}</AppText>
        </View>
      </View>
      <View style={styles.recipient}>
        <FormField
          showsLabel
          testID="distribution-recipient"
          next={amountField}
          label={t('merchantDistribution.recipient')}
          autoCapitalize="none"
          autoCorrect={false}
          value={recipient}
          isBusy={isBusy}
          onFocus={() => setShowsRecent(true)}
          onChangeText={(text) => {
            setRecipient(text);
            // After a pick the field may still have the focus, and then typing on brings no new
            // focus event. Without this line the list would stay closed.
            setShowsRecent(true);
          }}
        />
        {showsRecent && (
          <RecentRecipients
            recipients={matchingRecipients(recent, recipient)}
            isDisabled={isBusy}
            onPick={({ walletAddress }) => {
              // The field gets the address, not the nickname: it names one wallet, while a
              // nickname may be empty or belong to several people.
              setRecipient(walletAddress);
              setShowsRecent(false);
            }}
          />
        )}
        <SecondaryButton
          label={t('merchantDistribution.scan')}
          leadingIcon={<AppIcon name="scan" size={20} color={buttons.secondary.label.color} />}
          disabled={isBusy}
          onPress={onScan}
        />
      </View>
      <FormField
        showsLabel
        testID="distribution-amount"
        ref={amountField}
        label={t('merchantDistribution.amount')}
        placeholder="0.00"
        inputMode="decimal"
        value={amount}
        isBusy={isBusy}
        onChangeText={(typed) => setAmount(readTypedAmount(typed))}
        onSubmitEditing={isNamed ? review : undefined}
      />
      <PrimaryButton
        label={t('merchantDistribution.review')}
        loading={isBusy}
        disabled={!isNamed}
        onPress={review}
      />
    </>
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: { ...card, gap: spacing.sm, padding: spacing.lg },
  balance: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'baseline' },
  muted: { color: colors.textMuted },
  recipient: { gap: spacing.md },
}));
