/*
 * Draws two pressable shortcuts, one leading to /my-qr-card and one to /receive, with a thin rule
 * between them. The result of useIsCrowded picks the layout: stacked with a horizontal rule when
 * true, side by side in equal halves with a vertical rule when false. The parent makes that choice
 * and hands each shortcut just the extra style it needs, so a shortcut knows nothing of the
 * arrangement it stands in.
 */
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { Route } from '@/platform/routes';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { RowIcon, type RowIconName } from './RowIcon';

/** The two codes that people show: one to be found, one to be paid. */
export function ProfileShortcuts() {
  const { t } = useTranslation();
  const styles = useStyles();
  // The container's direction, the flex of both halves and the shape of the rule follow this one
  // flag and must change together. The vertical divider has a width but no height of its own, so
  // it needs the row to stretch it.
  const isCrowded = useIsCrowded();
  return (
    <View
      testID="profile-identity-shortcuts"
      style={[styles.shortcuts, !isCrowded && styles.sideBySide]}
    >
      <Shortcut
        testID="profile-my-card"
        icon="qr-code"
        title={t('profile.myCardEntry')}
        hint={t('profile.myCardEntryHint')}
        route="/my-qr-card"
        style={!isCrowded && styles.half}
      />
      <View style={isCrowded ? styles.line : styles.divider} />
      <Shortcut
        testID="profile-receive-qr"
        icon="qr-code-2"
        title={t('profile.myWalletEntry')}
        hint={t('profile.myWalletEntryHint')}
        route="/receive"
        style={!isCrowded && styles.half}
      />
    </View>
  );
}

type Props = {
  testID: string;
  icon: RowIconName;
  title: string;
  hint: string;
  route: Route;
  /**
   * May be false, which React Native skips; the parent passes that when the shortcuts are stacked.
   */
  style: StyleProp<ViewStyle>;
};

/**
 * Title and hint are joined into one label, so a screen reader reads the button as a whole. The
 * caller's style comes after the base and before the pressed one, so the fading on touch wins over
 * both.
 */
function Shortcut({ testID, icon, title, hint, route, style }: Props) {
  const styles = useStyles();
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={`${title} ${hint}`}
      onPress={() => openRoute(route)}
      style={({ pressed }) => [styles.shortcut, style, pressed && styles.pressed]}
    >
      <RowIcon name={icon} />
      <View style={styles.words}>
        <AppText preset="subhead" style={styles.title}>
          {title}
        </AppText>
        <AppText preset="caption" style={styles.hint}>
          {hint}
        </AppText>
      </View>
    </Pressable>
  );
}

/**
 * The shortcut has a minimum height and not a fixed one, so it can grow when its words wrap or are
 * enlarged.
 */
const useStyles = themedStyles(({ colors, hairline, spacing }) => ({
  shortcuts: { borderTopWidth: hairline, borderColor: colors.border },
  sideBySide: { flexDirection: 'row' },
  line: { height: hairline, marginHorizontal: spacing.md, backgroundColor: colors.border },
  divider: { width: hairline, marginVertical: spacing.md, backgroundColor: colors.border },
  shortcut: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 64,
    gap: spacing.sm,
    padding: spacing.md,
  },
  half: { flex: 1 },
  pressed: { opacity: 0.6 },
  words: { flex: 1, minWidth: 0 },
  title: { fontWeight: '600' },
  hint: { color: colors.textMuted },
}));
