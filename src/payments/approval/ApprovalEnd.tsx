import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { PrimaryButton } from '@/ui/Button';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = { title: string; message: string; isGood?: boolean };

/** What became of the request. There is nothing left to do but to go back. */
export function ApprovalEnd({ title, message, isGood = false }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.page}>
      <AppIcon
        name={isGood ? 'check-circle' : 'close-circle'}
        size={56}
        color={isGood ? colors.accent : colors.danger}
      />
      <View role="alert" aria-live="polite" style={styles.texts}>
        <AppText role="heading" preset="title3" style={styles.centred}>
          {title}
        </AppText>
        <AppText style={[styles.centred, styles.muted]}>{message}</AppText>
      </View>
      <PrimaryButton label={t('common.done')} onPress={goBack} style={styles.button} />
    </View>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing._2xl,
    gap: spacing._2xl,
  },
  texts: { gap: spacing.sm },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  button: { maxWidth: 360, alignSelf: 'center', width: '100%' },
}));
