/*
 * Lays out the user's own profile page: a fixed title bar above a scrolling list of the identity
 * card and the groups of settings. The one profile object feeds the card, the preferences and the
 * pull to refresh, so they share the same loading state. The page loads nothing itself and passes
 * onEdit on to the card.
 */
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { useDockScroll } from '@/ui/dock/useDockScroll';
import { ThemedListGroup } from '@/ui/ListGroup';
import NavBar from '@/ui/NavBar';
import { Pull } from '@/ui/Pull';

import type { OwnProfile } from '../useProfileData';
import { AboutSection } from './AboutSection';
import { PageRow } from './PageRow';
import { PreferencesSection } from './PreferencesSection';
import { ProfileCard } from './ProfileCard';
import { SecuritySection } from './SecuritySection';

type Props = { profile: OwnProfile; onEdit: () => void };

export function MeTab({ profile, onEdit }: Props) {
  const { t } = useTranslation();
  // The side insets go to the content rather than the scroll view, which keeps its full width
  // while rows stay clear of a notch in landscape.
  const { left, right } = useSafeAreaInsets();
  // bottomInset is taken out for the padding; the rest are props for the ScrollView. The last row
  // thus ends 40 above the inset.
  const { bottomInset, ...dockScroll } = useDockScroll();

  return (
    <View testID="consumer-profile-screen" style={{ flex: 1 }}>
      <NavBar material="chrome" title={t('profile.screenTitle')} />
      <ScrollView
        {...dockScroll}
        showsVerticalScrollIndicator={false}
        refreshControl={<Pull of={profile} />}
        contentContainerStyle={{
          paddingBottom: bottomInset + 40,
          paddingLeft: left,
          paddingRight: right,
        }}
      >
        <ProfileCard profile={profile} onEdit={onEdit} />
        <SecuritySection />
        <ThemedListGroup header={t('profile.sectionPrivacy')}>
          <PageRow
            testID="profile-chat-settings-row"
            icon="forum"
            title={t('profile.chatSettings')}
            route="/chat-settings"
          />
          <PageRow
            testID="profile-add-methods-row"
            icon="person-add"
            title={t('ledger.permAddMethodsTitle')}
            route="/ledger-add-methods"
          />
          <PageRow
            testID="profile-ledger-privacy-row"
            icon="lock-outline"
            title={t('profile.ledgerPrivacy')}
            route="/ledger-privacy"
          />
        </ThemedListGroup>
        <PreferencesSection profile={profile} />
        <AboutSection />
      </ScrollView>
    </View>
  );
}
