/*
 * Draws the bar at the foot of a Token's page, with either its actions or a notice that the Token
 * has expired. The caller's `now` chooses between the two while rendering; `send` asks about
 * expiry once more when pressed, then opens the transfer page with the Token's address. The
 * subscribe button hands its press to `useSubscriptionRequest`, whose busy flag changes the label
 * and disables the button.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { ConsumerAssetDetail } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { themedStyles } from '@/ui/theme';

import { cardHasExpired } from './tokenRules';
import { useSubscriptionRequest } from './useSubscriptionRequest';

/**
 * `canSend` removes only the send button; subscribing stays possible as long as the card hasn't
 * expired.
 */
type Props = {
  card: ConsumerAssetDetail;
  walletAddress: string;
  now: number;
  canSend: boolean;
};

export function TokenFooter({ card, walletAddress, now, canSend }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // Called before the expiry is looked at, even though an expired card shows no button for it:
  // hooks must run in the same order on each render.
  const subscription = useSubscriptionRequest(card, walletAddress);

  // The button may outlive the moment it was drawn for, so the expiry is checked here without the
  // rendered `now`.
  function send() {
    if (cardHasExpired(card)) return;
    openRoute('/transfer', { contractAddress: card.contractAddress });
  }

  return (
    <View
      testID="card-detail-footer"
      style={[
        styles.bar,
        {
          paddingBottom: Math.max(insets.bottom, 16),
          paddingLeft: insets.left + 16,
          paddingRight: insets.right + 16,
        },
      ]}
    >
      {cardHasExpired(card, now) ? (
        <View testID="card-detail-expired" style={styles.expired}>
          <AppText preset="button" style={styles.expiredText}>
            {t('issuer.expired')}
          </AppText>
        </View>
      ) : (
        <>
          {canSend && (
            <PrimaryButton
              testID="card-send-token"
              label={t('card.sendToken')}
              onPress={send}
              style={styles.button}
            />
          )}
          <SecondaryButton
            testID="card-subscribe"
            label={t(subscription.isBusy ? 'merchantDetail.openingChat' : 'card.subscribe')}
            disabled={subscription.isBusy}
            onPress={subscription.ask}
            style={styles.button}
          />
        </>
      )}
    </View>
  );
}

/**
 * With `flex: 1`, two buttons share the bar equally, and subscribing alone fills it.
 */
const useStyles = themedStyles(({ colors, radius, spacing, hairline }) => ({
  bar: {
    flexDirection: 'row',
    gap: spacing.md,
    paddingTop: spacing.md,
    borderTopWidth: hairline,
    borderTopColor: colors.border,
    backgroundColor: colors.surface,
  },
  button: { flex: 1 },
  expired: {
    flex: 1,
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
  },
  expiredText: { color: colors.textMuted },
}));
