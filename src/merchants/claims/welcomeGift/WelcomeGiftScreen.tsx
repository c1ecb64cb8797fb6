/*
 * Shows a store's welcome gift to someone who has yet to sign in. The screen checks the merchant
 * id from the route; a valid one goes to Gift, which follows useWelcomeGift and shows a failure,
 * the offer or a spinner. The sign-in button calls back into that hook, which saves the gift
 * before it opens the login page.
 */
import { useLocalSearchParams } from 'expo-router';
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { getCurrentServerEnv } from '@/environment';
import { validWelcomeGiftTarget, type WelcomeGiftTarget } from '@/environment/claimLinks';
import { useTranslation } from '@/i18n';
import { formatStoredCentsAmount } from '@/i18n/amounts';
import { formatLocalizedDateTime } from '@/i18n/dates';
import { labelled } from '@/i18n/labelled';
import { failureKey } from '@/services/api/apiError';
import type { PublicClaimCampaign } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { Image } from '@/ui/Image';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { publicClaimUnavailableReason } from '../publicClaimUnavailableReason';
import { useWelcomeGift } from './useWelcomeGift';

/** What a store gives to new customers. Whoever is signed in goes on to the claim at once. */
export function WelcomeGiftScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const { merchantId, environment } = useLocalSearchParams();
  const here = getCurrentServerEnv();
  // Built with the current server and not with the one in the link, so the gift is asked for and
  // saved under the server in use.
  const target = validWelcomeGiftTarget(merchantId, here);
  // A link of the other server is tried all the same; this only explains why it may fail.
  const isForeign = typeof environment === 'string' && environment !== '' && environment !== here;

  return (
    <TitledPage title={t('welcomeGift.title')}>
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + 32 }]}>
        {target ? (
          <Gift key={target.merchantId} target={target} isForeign={isForeign} />
        ) : (
          <AppText style={styles.message}>{t('welcomeGift.unavailable')}</AppText>
        )}
      </ScrollView>
    </TitledPage>
  );
}

/**
 * Mounted with the merchant id as its key: another merchant gets a fresh Gift, without the failed
 * save of the one before.
 */
function Gift({ target, isForeign }: { target: WelcomeGiftTarget; isForeign: boolean }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const gift = useWelcomeGift(target);

  // Comes before the offer because saving can fail while the offer is loaded; the other way round
  // that failure would never show. Retrying clears it and asks for the gift again.
  if (gift.hasFailed) {
    // The text to fall back on. For a link of the other server it names that as the likely cause.
    const refusal = isForeign ? 'welcomeGift.wrongEnvironment' : 'welcomeGift.unavailable';
    return (
      <>
        <AppText role="alert" style={styles.message}>
          {t(failureKey(gift.error, refusal))}
        </AppText>
        <SecondaryButton label={t('common.retry')} onPress={gift.reload} />
      </>
    );
  }
  if (gift.offer) return <Offer offer={gift.offer} nowMs={gift.nowMs} onSignIn={gift.signIn} />;
  // Also what a signed-in person sees: the hook then withholds the offer while it opens the
  // claim's page.
  return <Spinner size="large" color={colors.accent} />;
}

type OfferProps = { offer: PublicClaimCampaign; nowMs: number; onSignIn: () => void };

function Offer({ offer, nowMs, onSignIn }: OfferProps) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  // Worked out anew with each nowMs, so the line appears or goes when the campaign starts or
  // expires. It only adds a text: the sign-in button stays, whatever the reason.
  const reason = publicClaimUnavailableReason(offer, nowMs);
  const amount = formatStoredCentsAmount(offer.amountPerClaim);
  return (
    <>
      {offer.artworkUrl && (
        <Image source={offer.artworkUrl} contentFit="contain" style={styles.artwork} />
      )}
      <AppText role="heading" preset="title1" style={styles.title}>
        {offer.title}
      </AppText>
      <AppText>{offer.merchantName}</AppText>
      <AppText>
        {labelled(
          t('publicClaim.amountPerClaim'),
          `${amount} ${offer.tokenSymbol || offer.tokenName}`,
        )}
      </AppText>
      <AppText>
        {labelled(
          t('publicClaim.claimUntil'),
          formatLocalizedDateTime(offer.expiresAt, i18n.language),
        )}
      </AppText>
      {reason && <AppText style={styles.reason}>{t(`publicClaim.${reason}`)}</AppText>}
      <PrimaryButton label={t('welcomeGift.login')} onPress={onSignIn} />
    </>
  );
}

/**
 * The content fills a narrow screen and stays a centred column of at most 640 on a wide one. The
 * artwork's height follows from its width: 320 wide gives 200 high.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  content: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    padding: spacing._2xl,
    gap: spacing.lg,
  },
  message: { color: colors.textMuted, textAlign: 'center' },
  artwork: { width: '100%', aspectRatio: 1.6, borderRadius: radius.lg },
  title: { fontWeight: '700' },
  reason: { color: colors.dangerText },
}));
