/*
 * Draws a round button that floats at the lower right, above the dock, and opens the compose page.
 */
import { Pressable } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { dockClearance } from '@/ui/dock/dockConfig';
import { themedStyles, useTheme } from '@/ui/theme';

export function ComposeButton() {
  const { t } = useTranslation();
  const { buttons } = useTheme();
  const styles = useStyles();
  // The inset goes through dockClearance and gains 16, so a clearance of 80 puts the button 96
  // above the lower edge. It is added inline because the inset is known only while rendering.
  const { bottom } = useSafeAreaInsets();
  return (
    <Pressable
      testID="ledger-compose-fab"
      role="button"
      aria-label={t('ledger.composeTitle')}
      onPress={() => openRoute('/ledger-compose')}
      style={({ pressed }) => [
        styles.button,
        { bottom: dockClearance(bottom) + 16 },
        pressed && styles.pressed,
      ]}
    >
      <AppIcon name="edit" size={24} color={buttons.primary.label.color} />
    </Pressable>
  );
}

/**
 * The absolute position takes the button out of the layout, so it covers what lies beneath instead
 * of pushing it. The radius is half of width and height; change the three together to keep a
 * circle.
 */
const useStyles = themedStyles(({ colors, shadow }) => ({
  button: {
    position: 'absolute',
    right: 20,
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
