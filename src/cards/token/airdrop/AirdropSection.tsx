/*
 * Shows a Token's airdrop with its claim button, or what stands in for it: a spinner, a retry, or
 * nothing. The state comes in whole from `useAirdrop`; `AirdropSection` decides whether there is
 * anything to show and passes the state on to `Offer` once an airdrop is known. `Offer` turns it
 * into one claim state, which gives either the button or a line of text. Retry and claim both go
 * back up through the functions of the hook.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, View } from 'react-native';

import { labelled } from '@/i18n/labelled';
import { type ClaimState, claimStateOf } from '@/tokens/airdropClaims';
import { type TextKey, useTranslation } from '@/i18n';
import { formatLocalizedDate } from '@/i18n/dates';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import type { Airdrop } from './useAirdrop';

type Props = Airdrop & {
  issuerName: string;
  /** Somebody came here for it, so it has its place before it is there. */
  isAwaited: boolean;
};

/** What the issuer gives away of the Token, and the user's claim to it. Most Tokens have no such thing. */
export function AirdropSection({ issuerName, isAwaited, ...state }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { airdrop, isLoading, hasFailed, refresh } = state;
  // Set by the first retry and never taken back, so that loading is visible from then on to
  // somebody who asked for it.
  const [hasRetried, setRetried] = useState(false);

  // A first load that nobody awaits stays invisible: with `isLoading` true and both other flags
  // false this is false, and the section returns null. Otherwise most pages would flash a heading
  // for an airdrop that doesn't exist.
  const isWaiting = isLoading && (isAwaited || hasRetried);
  if (!airdrop && !hasFailed && !isWaiting) return null;
  return (
    <View testID="card-airdrop-detail" style={styles.section}>
      <AppText role="heading" preset="headline">
        {t('card.airdropActivity')}
      </AppText>
      {isWaiting && <Spinner color={colors.accent} />}
      {hasFailed && (
        <Pressable
          testID="card-airdrop-retry"
          role="button"
          onPress={() => {
            // Without this, the section would vanish under the user's finger during the new load,
            // unless the airdrop was awaited.
            setRetried(true);
            void refresh();
          }}
          style={styles.retry}
        >
          <AppText preset="subhead" style={styles.retryText}>
            {t('issuer.loadFailedRetry')}
          </AppText>
        </Pressable>
      )}
      {airdrop && <Offer {...state} airdrop={airdrop} issuerName={issuerName} />}
    </View>
  );
}

/**
 * Picks just what the claim needs from the hook's result and rules out a null airdrop, so `Offer`
 * has no empty case to handle.
 */
type OfferProps = Pick<Airdrop, 'isClaiming' | 'claim'> & {
  airdrop: NonNullable<Airdrop['airdrop']>;
  issuerName: string;
};

function Offer({ airdrop, issuerName, isClaiming, claim }: OfferProps) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { title, tokenName, claimedCount, remainingCount, expiresAt } = airdrop;
  // Joins what the server says with what is going on here. Only `claimable` shows the button; each
  // other state replaces it with a text, announced politely to screen readers.
  const state = claimStateOf(airdrop, isClaiming);
  return (
    <>
      <AppText testID="card-airdrop-title" style={styles.title}>
        {title || tokenName}
      </AppText>
      <Line>{labelled(t('card.issuer'), `${issuerName} · ${tokenName}`)}</Line>
      <Line>{t('issuer.claimStats', { claimed: claimedCount, remaining: remainingCount })}</Line>
      {expiresAt ? (
        <Line>
          {labelled(t('card.expiryLabel'), formatLocalizedDate(expiresAt, i18n.language))}
        </Line>
      ) : null}
      {state === 'claimable' ? (
        <PrimaryButton
          isFinal
          testID="card-airdrop-claim"
          label={t('issuer.claim')}
          onPress={claim}
          style={styles.claim}
        />
      ) : (
        <AppText
          testID={`card-airdrop-${state}`}
          aria-live="polite"
          preset="subhead"
          style={styles.state}
        >
          {t(stateTexts[state])}
        </AppText>
      )}
    </>
  );
}

/**
 * `Exclude` leaves out the one state that has a button. A state added to `ClaimState` won't
 * compile until it has a text here.
 */
const stateTexts: Record<Exclude<ClaimState, 'claimable'>, TextKey> = {
  expired: 'issuer.expired',
  claimed: 'issuer.claimed',
  pending: 'issuer.claimPending',
  unavailable: 'card.airdropUnavailable',
};

function Line({ children }: { children: ReactNode }) {
  const styles = useStyles();
  return (
    <AppText preset="footnote" style={styles.line}>
      {children}
    </AppText>
  );
}

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  section: {
    gap: spacing.sm,
    padding: spacing.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  retry: { minHeight: minTouchTarget(), justifyContent: 'center' },
  retryText: { color: colors.dangerText },
  title: { fontWeight: '600' },
  line: { color: colors.textMuted },
  claim: { marginTop: spacing.sm },
  state: { marginTop: spacing.sm, fontWeight: '600', color: colors.textMuted },
}));
