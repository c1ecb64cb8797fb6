/*
 * Builds the top of the messages tab: a bar with the way to the contacts and a button for the add
 * menu, then the search field. The search text belongs to the caller and only passes through here,
 * while the open state of the menu is kept locally. One set of counts feeds the button's spoken
 * label, its badge and the menu, so all three agree.
 */
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import { openRoute } from '@/platform/navigation';
import AppIcon from '@/ui/AppIcon';
import { CountBadge } from '@/ui/CountBadge';
import NavBar, { NavBarIconButton } from '@/ui/NavBar';
import { SearchField } from '@/ui/SearchField';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { AddMenu } from './AddMenu';

type Props = {
  search: string;
  onSearch: (text: string) => void;
  /**
   * hasGroups only goes on to the menu; the two counts are used here as well.
   */
  newcomers: { hasGroups: boolean; friendRequests: number; groupInvitations: number };
};

export function MessagesHeader({ search, onSearch, newcomers }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The button toggles this and the menu's onClose only ever sets it to false, so closing twice
  // does no harm.
  const [isMenuOpen, setMenuOpen] = useState(false);
  const { hasGroups, friendRequests, groupInvitations } = newcomers;
  // The badge shows a bare sum, so the spoken label names its parts. With 2 requests and 1
  // invitation the badge gets 3, and the label joins the add text and both counts with semicolons.
  // The requests are in the label even at 0; the invitations join only above 0.
  const waiting = [labelled(t('chatx.friendRequests'), friendRequests)];
  if (groupInvitations > 0) waiting.push(labelled(t('groups.invitations'), groupInvitations));

  return (
    <>
      <NavBar
        material="chrome"
        title={t('chatx.title')}
        leading={
          <NavBarIconButton
            testID="chatx-nav-contacts"
            accessibilityLabel={t('chatx.contacts')}
            onPress={() => openRoute('/contacts')}
          >
            <AppIcon name="contacts" color={colors.text} />
          </NavBarIconButton>
        }
        trailing={
          <Pressable
            testID="chatx-add-button"
            role="button"
            aria-label={[t('chatx.addFriend'), ...waiting].join('; ')}
            aria-expanded={isMenuOpen}
            onPress={() => setMenuOpen(!isMenuOpen)}
            style={({ pressed }) => [styles.addButton, pressed && styles.pressed]}
          >
            <AppIcon name="person-add" color={colors.text} />
            <CountBadge
              testID="chatx-add-button-badge"
              size={16}
              count={friendRequests + groupInvitations}
              style={styles.badge}
            />
          </Pressable>
        }
      />
      <AddMenu
        visible={isMenuOpen}
        onClose={() => setMenuOpen(false)}
        hasGroups={hasGroups}
        friendRequests={friendRequests}
        groupInvitations={groupInvitations}
      />
      <View testID="chatx-search-surface" style={styles.search}>
        <SearchField
          testID="chatx-search-input"
          value={search}
          onChangeText={onSearch}
          placeholder={t('chatx.conversationSearchPlaceholder')}
        />
      </View>
    </>
  );
}

/**
 * The badge is positioned absolutely, so it takes no part in the layout and the icon stays centred
 * whether or not there is a count.
 */
const useStyles = themedStyles(({ spacing }) => ({
  addButton: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  badge: { position: 'absolute', top: 6, left: 28 },
  search: { paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
}));
