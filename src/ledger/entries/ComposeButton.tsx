import { Pressable } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { themedStyles, useTheme } from '@/ui/theme';
import { useKeyboardVisible } from '@/ui/useKeyboardVisible';

type Props = {
  testID: string;
  /** Its distance from the edges of the screen. */
  right: number;
  bottom: number;
};

/**
 * Floats over a ledger and opens a new post. Above the keyboard it would lie on the button that sends
 * a comment.
 */
export function ComposeButton({ testID, right, bottom }: Props) {
  const { t } = useTranslation();
  const { buttons } = useTheme();
  const styles = useStyles();
  if (useKeyboardVisible()) return null;
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={t('ledger.composeTitle')}
      onPress={() => openRoute('/ledger-compose')}
      style={({ pressed }) => [styles.button, { right, bottom }, pressed && styles.pressed]}
    >
      <AppIcon name="edit" size={24} color={buttons.primary.label.color} />
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, shadow }) => ({
  button: {
    position: 'absolute',
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
    ...shadow.float,
  },
  pressed: { opacity: 0.8 },
}));
