/*
 * Puts a back button at the left of a form's top row and its title in the centre; where the back
 * button leads is up to the caller.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

/** The way back and, in the middle, what the form is for. */
export function FormHeader({ title, onBack }: { title?: string; onBack: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <Pressable role="button" aria-label={t('common.back')} onPress={onBack} style={styles.back}>
        <AppIcon name="arrow-left" color={colors.text} />
      </Pressable>
      <AppText role="heading" preset="headline" style={styles.title}>
        {title}
      </AppText>
      <View style={styles.back} />
    </View>
  );
}

/**
 * The empty view after the title uses the back button's style, so both sides are equally wide and
 * the title is centred on the row, not just on the space left over.
 */
const useStyles = themedStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center' },
  back: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1, textAlign: 'center' },
}));
