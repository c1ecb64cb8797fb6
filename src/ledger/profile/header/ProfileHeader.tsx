/*
 * Stacks the parts of a profile's top: cover, identity, tabs and, on one tab, the held assets. It
 * keeps no state: the profile, the current tab and the functions for changes and failures come
 * from the page and are handed on. Whether the page is the viewer's own decides which buttons lie
 * on the cover.
 */
import type { Animated } from 'react-native';

import type { RunChange } from '../../actions/useEntryChange';
import type { ProfileTab } from '../profileTabs';
import { HeldAssets } from './HeldAssets';
import { PersonMenu } from './PersonMenu';
import { ProfileCover } from './ProfileCover';
import { ProfileIdentity } from './ProfileIdentity';
import { ProfileStar } from './ProfileStar';
import { ProfileTabs } from './ProfileTabs';
import type { RelationActionsProps } from './RelationActions';
import { ShareOwnPage } from './ShareOwnPage';

/**
 * Extends the props of the relation buttons, which already bring the profile, show and onChanged.
 */
type Props = RelationActionsProps & {
  scrollY: Animated.Value;
  run: RunChange;
  sayFailed: () => void;
  tab: ProfileTab;
  /**
   * Tells of the current tab only, and must be renewed when the tab changes.
   */
  isTabLocked: boolean;
  onSelectTab: (tab: ProfileTab) => void;
};

/** The top of somebody's page: who they are, what the viewer can do, and the tabs. */
export function ProfileHeader(props: Props) {
  const { profile, scrollY, run, show, sayFailed, onChanged, tab, isTabLocked } = props;
  const { id, relation, coverUrl, heldAssets, silentEmpty } = profile;
  // On their own page people can share it; saving, naming and blocking make sense only for
  // somebody else.
  const isOwn = relation === 'self';
  // The assets come with the profile, not with the tab's items, so a refused tab wouldn't hide
  // them by itself; this check does.
  const showsAssets = tab === 'trace' && !isTabLocked && !silentEmpty;

  return (
    <>
      <ProfileCover coverUrl={coverUrl} isOwn={isOwn} scrollY={scrollY}>
        {isOwn ? (
          <ShareOwnPage profile={profile} />
        ) : (
          <>
            <ProfileStar profileId={id} sayFailed={sayFailed} />
            <PersonMenu
              profile={profile}
              run={run}
              show={show}
              sayFailed={sayFailed}
              onChanged={onChanged}
            />
          </>
        )}
      </ProfileCover>
      <ProfileIdentity profile={profile} source={props.source} show={show} onChanged={onChanged} />
      <ProfileTabs
        profile={profile}
        current={tab}
        isLocked={isTabLocked}
        onSelect={props.onSelectTab}
      />
      {showsAssets && heldAssets && heldAssets.length > 0 && <HeldAssets assets={heldAssets} />}
    </>
  );
}
