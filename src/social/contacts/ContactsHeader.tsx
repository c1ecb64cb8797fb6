/*
 * Draws the search line and the two fixed entries above the friends: new friends and all
 * merchants. The search text belongs to the screen, which filters the list with it; this header
 * only shows it and reports each change. The number of incoming friend requests is loaded here,
 * apart from the friends themselves, so neither load has to wait for the other.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useLoaded } from '@/loading/useLoaded';
import { openRoute } from '@/platform/navigation';
import type { Route } from '@/platform/routes';
import { getChatFriendRequests } from '@/services/api/friends';
import { listOf } from '@/services/api/listOf';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { CountBadge } from '@/ui/CountBadge';
import { SearchField } from '@/ui/SearchField';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

/**
 * Gives 0 while the requests load and also when that fails: the count is an extra, and the entry
 * must stay usable without it.
 */
function useRequestCount() {
  // Requests are answered on another page, hence onFocus: a count loaded just once would be out of
  // date on the way back.
  const requests = useLoaded(() => listOf(getChatFriendRequests('incoming')), [], {
    onFocus: true,
  });
  return requests.phase === 'ready' ? requests.data.length : 0;
}

/**
 * Controlled from outside, because the text is needed by the header and by the list beside it.
 */
type Props = { search: string; onSearch: (text: string) => void };

/** Stays in its place above the friends, and works while they can't be loaded. */
export function ContactsHeader({ search, onSearch }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const requestCount = useRequestCount();
  return (
    <View style={styles.header}>
      <View style={styles.searchLine}>
        <View style={styles.search}>
          <SearchField
            testID="contacts-search-input"
            value={search}
            onChangeText={onSearch}
            placeholder={t('chatx.contactsSearchPlaceholder')}
          />
        </View>
        <Pressable
          testID="contacts-manage"
          role="button"
          onPress={() => openRoute('/contacts-manage')}
          style={({ pressed }) => [styles.manage, pressed && styles.pressed]}
        >
          <AppText preset="callout" style={styles.manageLabel}>
            {t('chatx.contactsManage')}
          </AppText>
        </Pressable>
      </View>
      <Entry
        testID="contacts-new-friends"
        icon="person-add"
        label={t('chatx.newFriends')}
        route="/friend-requests"
        count={requestCount}
      />
      <View style={styles.divider} />
      <Entry
        testID="contacts-all-merchants"
        icon="shop"
        label={t('home.allMerchants')}
        route="/all-merchants"
      />
    </View>
  );
}

type EntryProps = {
  testID: string;
  icon: AppIconName;
  label: string;
  route: Route;
  /**
   * Only the new friends entry passes one; without it the badge gets 0.
   */
  count?: number;
};

/**
 * A row that leads to another page. The badge's testID is built from the row's own, so
 * "contacts-new-friends" gives "contacts-new-friends-badge".
 */
function Entry({ testID, icon, label, route, count = 0 }: EntryProps) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      testID={testID}
      role="button"
      onPress={() => openRoute(route)}
      style={({ pressed }) => [styles.entry, pressed && styles.pressed]}
    >
      <AppIcon name={icon} size={22} color={colors.accentText} />
      <AppText preset="body" style={styles.entryLabel}>
        {label}
      </AppText>
      <CountBadge testID={`${testID}-badge`} count={count} />
    </Pressable>
  );
}

/**
 * Shared by the header and its entries. In both kinds of line the flexible part (search,
 * entryLabel) takes the width that is left, which pushes the manage link or the badge to the end.
 */
const useStyles = themedStyles(({ colors, hairline, spacing }) => ({
  header: { borderBottomWidth: hairline, borderBottomColor: colors.border },
  searchLine: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: spacing.lg,
    paddingVertical: spacing.sm,
  },
  search: { flex: 1 },
  manage: { minHeight: minTouchTarget(), justifyContent: 'center', paddingHorizontal: spacing.lg },
  manageLabel: { fontWeight: '600', color: colors.accentText },
  pressed: { opacity: 0.6 },
  entry: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 52,
    paddingHorizontal: spacing.xl,
  },
  entryLabel: { flex: 1 },
  divider: { height: hairline, marginLeft: 54, backgroundColor: colors.border },
}));
