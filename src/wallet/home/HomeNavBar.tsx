/*
 * Draws the bar at the top of the wallet home, with the wallet selector, the title, a search
 * button and a gift button that opens the dropbox route. It keeps no state of its own: whether the
 * search is open comes from the caller, and a press only asks for the change.
 */
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import { useAppBadgeSummary } from '@/services/push';
import AppIcon from '@/ui/AppIcon';
import NavBar, { NavBarIconButton } from '@/ui/NavBar';
import { pressedState } from '@/ui/selectedState';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

type Props = { walletSelector?: ReactNode; searchOpen: boolean; onToggleSearch: () => void };

export function HomeNavBar({ walletSelector, searchOpen, onToggleSearch }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // Any count above zero shows the same dot; the number itself isn't displayed.
  const { dropbox } = useAppBadgeSummary();
  // An open search is shown twice, by the pressed state for screen readers and by the colours of
  // icon and background. The dot lies inside the gift's button, so it moves and is pressed
  // together with it.
  return (
    <View testID="wallet-chrome-header" style={styles.bar}>
      <NavBar
        material="chrome"
        title={t('wallet.title')}
        leading={walletSelector}
        trailing={
          <View style={styles.buttons}>
            <Pressable
              testID="home-search-icon"
              role="button"
              aria-label={t('home.searchPlaceholder')}
              {...pressedState(searchOpen)}
              onPress={onToggleSearch}
              style={styles.button}
            >
              <View style={[styles.searchIcon, searchOpen && styles.open]}>
                <AppIcon
                  name="csa-search"
                  size={20}
                  color={searchOpen ? colors.accentText : colors.text}
                />
              </View>
            </Pressable>
            <NavBarIconButton
              testID="home-dropbox-icon"
              accessibilityLabel={t('dropbox.title')}
              onPress={() => openRoute('/dropbox')}
            >
              <AppIcon name="bph-gift" size={22} color={colors.text} />
              {dropbox > 0 && <View testID="home-dropbox-badge" style={styles.dot} />}
            </NavBarIconButton>
          </View>
        }
      />
    </View>
  );
}

/**
 * The touch frame belongs to the button and the tinted background to the smaller view inside, so
 * the coloured patch doesn't fill the whole touch area. The dot is placed from the button's edges,
 * so a change of that button's size needs new offsets.
 */
const useStyles = themedStyles(({ colors, radius }) => ({
  bar: { zIndex: 1 }, // the rest of the header slides under it
  buttons: { flexDirection: 'row', alignItems: 'center' },
  button: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  searchIcon: { padding: 8, borderRadius: radius.md },
  open: { backgroundColor: colors.accentSoft },
  dot: {
    position: 'absolute',
    top: 9, // on the corner of the gift, whose button is wider
    right: 9,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: colors.danger,
  },
}));
