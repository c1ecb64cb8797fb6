/*
 * Draws the translated "or" between two thin lines that separate the ways to sign in from the one
 * to register.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

export function OrDivider() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <View style={styles.line} />
      <AppText preset="footnote" style={styles.word}>
        {t('auth.or')}
      </AppText>
      <View style={styles.line} />
    </View>
  );
}

/**
 * Both lines have flex 1 and share what the word leaves, so it stays centred at any length.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  line: { flex: 1, height: 1, backgroundColor: colors.border },
  word: { color: colors.textMuted },
}));
