/*
 * Draws the message and the buttons for notices that can't be shown. The kind of end picks the
 * text, and 'identity' alone adds a button that leads to the login page. What trying again means
 * is up to the caller: the detail page passes goBack when it has no id to load.
 */
import { View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { replaceRoute } from '@/platform/navigation';
import { AppText } from '@/ui/AppText';
import { SecondaryButton, TextButton } from '@/ui/Button';
import { themedStyles } from '@/ui/theme';

import type { NoticesEnd } from './noticesEnd';

/**
 * Being a Record over NoticesEnd, this doesn't compile when a new kind of end has no text here.
 */
const texts: Record<NoticesEnd, TextKey> = {
  identity: 'walletNotices.sessionUnavailable',
  revoked: 'walletNotices.revoked',
  unavailable: 'walletNotices.unavailable',
};

/** Takes the place of notices that this account may not see, or not any more. */
export function NoticesEndView({ end, onRetry }: { end: NoticesEnd; onRetry: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.page}>
      <AppText role="alert" preset="callout" style={styles.text}>
        {t(texts[end])}
      </AppText>
      <SecondaryButton
        testID="wallet-notices-retry"
        label={t('walletNotices.retry')}
        fullWidth={false}
        onPress={onRetry}
      />
      {end === 'identity' && (
        <TextButton
          testID="wallet-notices-sign-in"
          label={t('walletNotices.signInAgain')}
          fullWidth={false}
          onPress={() => replaceRoute('/login')}
        />
      )}
    </View>
  );
}

/**
 * The page must fill the height it is given, or there would be no room to centre in.
 */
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
