/*
 * Draws what stands in for a list of notices, by its phase: a loading page, or a text with a
 * button to try again. An empty list is treated like the failures here and gets the same alert and
 * button. Nothing is loaded or opened from here; both actions come from the caller.
 */
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { SecondaryButton, TextButton } from '@/ui/Button';
import { LoadingPage } from '@/ui/LoadingPage';
import { themedStyles } from '@/ui/theme';

import type { EmptyPhase } from './phases';

/**
 * 'loading' is left out because it has a page of its own; a new phase without a text doesn't
 * compile.
 */
const texts: Record<Exclude<EmptyPhase, 'loading'>, TextKey> = {
  empty: 'walletNotices.empty',
  unavailable: 'walletNotices.unavailable',
  revoked: 'walletNotices.revoked',
  identity: 'walletNotices.sessionUnavailable',
  error: 'walletNotices.loadError',
};

/**
 * signIn is reached only in the phase 'identity', but has to be passed in every phase.
 */
type Props = { phase: EmptyPhase; retry: () => void; signIn: () => void };

/** Stands where the notices of the merchants' platform would be. */
export function StateView({ phase, retry, signIn }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Has to come before the texts are looked up: it narrows phase to those that have an entry.
  if (phase === 'loading') return <LoadingPage />;
  return (
    <View style={styles.page}>
      <AppText role="alert" preset="callout" style={styles.text}>
        {t(texts[phase])}
      </AppText>
      <SecondaryButton
        testID="wallet-notices-retry"
        label={t('walletNotices.retry')}
        fullWidth={false}
        onPress={retry}
      />
      {phase === 'identity' && (
        <TextButton
          testID="wallet-notices-sign-in"
          label={t('walletNotices.signInAgain')}
          fullWidth={false}
          onPress={signIn}
        />
      )}
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xl,
    padding: spacing._4xl,
  },
  text: { textAlign: 'center', color: colors.textMuted },
}));
