/*
 * Checks the route's parameters first and mounts the claim page when they name a valid claim of
 * this server; otherwise a hint explains why not. The page gets everything from `usePublicClaim`
 * and shows one of loading, failed or ready, with offer and actions sharing the loaded campaign.
 * Both branches use the same frame with title and scrolling.
 */
import { useLocalSearchParams } from 'expo-router';
import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { getCurrentServerEnv } from '@/environment';
import { isClaimId, type PublicClaimTarget } from '@/environment/claimLinks';
import { type TextKey, useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { useBackKey } from '@/platform/useBackKey';
import { failureKey } from '@/services/api/apiError';
import { AppText } from '@/ui/AppText';
import { SecondaryButton } from '@/ui/Button';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { ClaimActions } from './ClaimActions';
import { ClaimOffer } from './ClaimOffer';
import { usePublicClaim } from './usePublicClaim';

/** The app of the other server reads the link; this one has to say which that is. */
function foreignAppText(environment: unknown): TextKey {
  // The parameter comes from a link and can be anything. A value that is neither server, such as a
  // repeated parameter that arrives as a list, gets the general text.
  if (environment === 'production') return 'publicClaim.useProductionApp';
  return environment === 'staging' ? 'publicClaim.useStagingApp' : 'publicClaim.unavailable';
}

/** What anybody with the link may claim once. */
export function PublicClaimScreen() {
  const { campaignId, environment } = useLocalSearchParams();
  const here = getCurrentServerEnv();
  const { t } = useTranslation();

  // A link without an environment is taken to mean this server. Foreign is tested apart from the
  // id, so a link for the other server gets its hint even when the id is invalid.
  const isForeign = Boolean(environment) && environment !== here;
  if (isClaimId(campaignId) && !isForeign) {
    // The key mounts a new page when another claim is opened on the same route, so that no state
    // of the former claim carries over.
    return <ClaimPage key={campaignId} campaignId={campaignId} environment={here} />;
  }
  return (
    <Page onBack={goBack}>
      <Hint text={t(isForeign ? foreignAppText(environment) : 'publicClaim.unavailable')} />
    </Page>
  );
}

function ClaimPage(target: PublicClaimTarget) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const claim = usePublicClaim(target);
  const { campaign, nowMs } = claim;
  // The phone's back key and the title's back button take the same way out through the hook.
  useBackKey(claim.leave);

  // The phases exclude one another. Retry appears only for a campaign that failed to load; a
  // failed claim is dealt with inside `ClaimActions`.
  return (
    <Page onBack={claim.leave}>
      {campaign.phase === 'loading' && (
        <Spinner testID="public-claim-loading" size="large" color={colors.accent} />
      )}
      {campaign.phase === 'failed' && (
        <>
          <Hint text={t(failureKey(campaign.error, 'publicClaim.unavailable'))} />
          <SecondaryButton
            testID="public-claim-retry"
            label={t('common.retry')}
            onPress={campaign.refresh}
          />
        </>
      )}
      {campaign.phase === 'ready' && (
        <>
          <ClaimOffer campaign={campaign.data} />
          <ClaimActions campaign={campaign.data} claim={claim} nowMs={nowMs} />
        </>
      )}
    </Page>
  );
}

function Page({ onBack, children }: { onBack: () => void; children: ReactNode }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // The bottom padding overrides that of the content style, so the last button clears the system's
  // bar: an inset of 34 gives 66.
  return (
    <TitledPage material="chrome" title={t('publicClaim.title')} onBack={onBack}>
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + 32 }]}>
        {children}
      </ScrollView>
    </TitledPage>
  );
}

/**
 * The alert role lets screen readers announce the text, which may appear after the page has
 * opened.
 */
function Hint({ text }: { text: string }) {
  const styles = useStyles();
  return (
    <AppText role="alert" style={styles.hint}>
      {text}
    </AppText>
  );
}

/**
 * On wide screens the content stops at 640 and is centred; on narrower ones it fills the width.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  content: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    padding: spacing._2xl,
    gap: spacing.xl,
  },
  hint: { color: colors.textMuted, textAlign: 'center' },
}));
