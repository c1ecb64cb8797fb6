import type { ReactNode } from 'react';
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack, replaceRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import NavBar from '@/ui/NavBar';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

export function TokenLoading() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <Placeholder
      testID="consumer-card-detail-loading-shell"
      title={t('card.loadingTitle')}
      text={t('card.loadingCopy')}
    >
      <Spinner size="small" color={colors.accent} />
    </Placeholder>
  );
}

export function TokenUnavailable() {
  const { t } = useTranslation();
  return (
    <Placeholder
      testID="consumer-card-detail-empty-shell"
      title={t('card.loadFailed')}
      text={t('card.loadFailedHint')}
    >
      <PrimaryButton
        testID="consumer-card-detail-empty-action"
        label={t('card.emptyAction')}
        fullWidth={false}
        onPress={() => replaceRoute('/(tabs)')}
      />
    </Placeholder>
  );
}

type Props = { testID: string; title: string; text: string; children: ReactNode };

function Placeholder({ testID, title, text, children }: Props) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.page}>
      <NavBar material="chrome" onBack={goBack} />
      <View testID={testID} style={styles.panel}>
        <AppIcon name="card" size={40} color={colors.accentText} />
        <View aria-live="polite" style={styles.texts}>
          <AppText role="heading" preset="title3" style={styles.centred}>
            {title}
          </AppText>
          <AppText preset="subhead" style={[styles.centred, styles.muted]}>
            {text}
          </AppText>
        </View>
        {children}
      </View>
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  panel: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing._2xl,
    padding: spacing._4xl,
  },
  texts: { gap: spacing.sm, maxWidth: 360 },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
}));
