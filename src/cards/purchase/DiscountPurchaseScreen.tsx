/*
 * Opens the discounted purchase of the Token named in the route. The address goes to a hook that
 * loads the Token and its lock periods, and the result leads to one of three views: a loading
 * card, a notice that nothing can be bought, or the purchase form. The form is reached only with a
 * loaded Token and at least one period.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { SecondaryButton } from '@/ui/Button';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { PurchaseForm } from './PurchaseForm';
import { useDiscountOffer } from './useDiscountOffer';

/** Sells a Token cheaper to those who leave it locked for a while. */
export function DiscountPurchaseScreen() {
  const { t } = useTranslation();
  // A route without the parameter gives an empty address, which still goes through the same
  // loading path.
  const { tokenAddress = '' } = useTextParameters<'/discount-purchase'>();
  // The key mounts the offer anew for another Token, so no state of the former one, such as a
  // half-filled form, is carried over.
  return (
    <TitledPage title={t('screens.discountPurchase')}>
      <Offer key={tokenAddress} tokenAddress={tokenAddress} />
    </TitledPage>
  );
}

function Offer({ tokenAddress }: { tokenAddress: string }) {
  const { isLoading, token, periods, hasReloadFailed } = useDiscountOffer(tokenAddress);
  // Loading has to be asked first: a Token that is still missing would otherwise be reported as a
  // failed load.
  if (isLoading) return <Loading />;
  // Two cases share this notice. No Token means that loading failed; a Token with an empty list of
  // periods was loaded but has no discount plan, and the text says so.
  if (!token || periods.length === 0) return <Unavailable isLoaded={token !== undefined} />;
  return <PurchaseForm {...{ tokenAddress, token, periods, hasReloadFailed }} />;
}

function Loading() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.notice}>
      <View testID="consumer-discount-purchase-loading-shell" style={styles.card}>
        <AppIcon name="wallet" size={32} color={colors.accent} />
        <AppText preset="headline" style={styles.centred}>
          {t('discount.loadingTitle')}
        </AppText>
        <AppText preset="callout" style={[styles.centred, styles.muted]}>
          {t('discount.loadingCopy')}
        </AppText>
        <Spinner color={colors.accent} />
      </View>
    </View>
  );
}

function Unavailable({ isLoaded }: { isLoaded: boolean }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.notice}>
      <View style={styles.card}>
        <AppIcon name="tag" size={32} color={colors.textMuted} />
        <AppText role="heading" preset="headline" style={styles.centred}>
          {t(isLoaded ? 'discount.noDiscountPlan' : 'discount.cardLoadFailed')}
        </AppText>
        <AppText preset="callout" style={[styles.centred, styles.muted]}>
          {t(isLoaded ? 'discount.noDiscountPlanHint' : 'discount.cardLoadFailedHint')}
        </AppText>
        <SecondaryButton
          testID="consumer-discount-purchase-empty-action"
          label={t('discount.emptyAction')}
          onPress={() => replaceRoute('/(tabs)')}
        />
      </View>
    </View>
  );
}

/**
 * Loading and notice use the same centred card, so the layout keeps its shape when one gives way
 * to the other.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  notice: { flex: 1, justifyContent: 'center', padding: spacing.lg },
  card: {
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing._2xl,
    borderRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
}));
