import { useState } from 'react';

import { useLoaded } from '@/loading/useLoaded';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { getLedgerProfile } from '@/services/api/ledgerProfiles';

import { ProfileMissing } from './ProfileMissing';
import { ProfilePage } from './ProfilePage';
import type { ProfileTab } from './profileTabs';

/** The ledger of one person, as they show it to the viewer. */
export function LedgerProfileScreen() {
  const { userId, source } = useTextParameters<'/ledger-profile'>();
  const [tab, setTab] = useState<ProfileTab>('feed');
  const [starts, setStarts] = useState(0);
  const startOver = () => setStarts((count) => count + 1);

  if (!userId) return <ProfileMissing onRetry={startOver} />;
  return (
    <Person
      key={`${starts} ${userId}`}
      userId={userId}
      source={source}
      tab={tab}
      onSelectTab={setTab}
      onStartOver={startOver}
    />
  );
}

type Props = {
  /** As an address names people: by their id or their handle. */
  userId: string;
  source?: string;
  tab: ProfileTab;
  onSelectTab: (tab: ProfileTab) => void;
  onStartOver: () => void;
};

function Person({ userId, ...page }: Props) {
  const loaded = useLoaded(() => accepted(getLedgerProfile(userId)), [userId], { onFocus: true });

  if (loaded.phase === 'loading') return <ProfileMissing />;
  // An older page might show what the person has hidden since.
  if (loaded.phase === 'failed' || loaded.refreshError !== undefined) {
    return <ProfileMissing onRetry={page.onStartOver} />;
  }
  return <ProfilePage {...page} profile={loaded.data} reloadProfile={loaded.reload} />;
}
