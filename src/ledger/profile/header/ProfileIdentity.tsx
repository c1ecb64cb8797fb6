/*
 * Shows who a person is: avatar, name, relation and the details they have given, beside the
 * buttons for the viewer's next step. Details that are missing or empty take no line. The avatar
 * row is pulled up over the cover, and pressing the avatar opens it enlarged.
 */
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import type { LedgerUserProfile } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { AvatarPreview } from '@/ui/media/AvatarPreview';
import { themedStyles } from '@/ui/theme';

import { CARD_PADDING } from '../../entries/EntryCard';
import { statsLine } from '../../records/statsLine';
import { nicknameBehindRemark, profileTitle } from './profileNames';
import { RelationActions, type RelationActionsProps } from './RelationActions';

/**
 * Used twice in the styles with opposite signs: it lifts the whole first row, then pushes the
 * buttons back down.
 */
const REACH_INTO_COVER = 24;

/**
 * A relation without an entry, such as 'self', gets no tag. A new kind of relation stays untagged
 * until it is added here.
 */
const relationTags = new Map<LedgerUserProfile['relation'], TextKey>([
  ['friend', 'ledger.relationFriend'],
  ['stranger', 'ledger.relationStranger'],
]);

/** Who the person is, and the next step with them. */
export function ProfileIdentity(props: RelationActionsProps) {
  const { profile } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const title = profileTitle(profile);
  // Gives a line of its own only when there is a nickname to tell besides the title.
  const nickname = nicknameBehindRemark(profile);
  const { relation, username, location, bio, stats } = profile;
  // May come back empty, in which case the line of counts is left out.
  const counts = statsLine(t, stats);
  const relationTag = relationTags.get(relation);

  return (
    <View testID="profile-header-body" style={styles.body}>
      <View style={styles.firstRow}>
        <ProfileAvatar title={title} avatarUrl={profile.avatarUrl} />
        <View style={styles.actions}>
          <RelationActions {...props} />
        </View>
      </View>
      <View style={styles.nameRow}>
        <AppText role="heading" preset="section" numberOfLines={1} style={styles.name}>
          {title}
        </AppText>
        {relationTag && (
          <AppText preset="caption" style={styles.tag}>
            {t(relationTag)}
          </AppText>
        )}
      </View>
      {nickname && <Line text={t('ledger.nicknamePrefix') + nickname} />}
      {username ? <Line text={username} /> : null}
      {location ? <Line text={location} /> : null}
      {bio ? <Line text={t('ledger.bioPrefix') + bio} lines={2} /> : null}
      {counts && <Line text={counts} />}
    </View>
  );
}

/**
 * Without lines the text may wrap freely; the bio passes 2 and is cut after that.
 */
const Line = ({ text, lines }: { text: string; lines?: number }) => (
  <AppText preset="footnote" numberOfLines={lines} style={useStyles().line}>
    {text}
  </AppText>
);

/**
 * Takes the title as the label for a person without a picture, with '?' when that is empty too.
 * Without a picture the press is disabled, since there is nothing to enlarge.
 */
function ProfileAvatar({ title, avatarUrl }: { title: string; avatarUrl?: string | null }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The preview is open while its url isn't null. Needing both the flag and the address closes it
  // if the picture disappears on a later read.
  const [isEnlarged, setEnlarged] = useState(false);
  return (
    <>
      <Pressable
        testID="profile-avatar"
        role="button"
        aria-label={t('media.viewImage')}
        disabled={!avatarUrl}
        onPress={() => setEnlarged(true)}
        style={styles.avatar}
      >
        <Avatar circle size={64} label={title || '?'} imageUrl={avatarUrl} />
      </Pressable>
      <AvatarPreview
        url={isEnlarged && avatarUrl ? avatarUrl : null}
        onClose={() => setEnlarged(false)}
      />
    </>
  );
}

/**
 * The avatar's numbers belong together: 64 wide with a ring of 3 makes 70, hence the radius of 35,
 * and the margin of -3 keeps the picture itself in line with the text below. The row rises by 24
 * and the actions come down by 24 plus spacing.sm, so they start just under the cover's edge.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  body: { paddingHorizontal: CARD_PADDING, paddingBottom: spacing.md, gap: spacing.xs },
  firstRow: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    gap: spacing.md,
    marginTop: -REACH_INTO_COVER,
  },
  actions: { flexShrink: 1, paddingTop: REACH_INTO_COVER + spacing.sm },
  avatar: { padding: 3, marginLeft: -3, borderRadius: 35, backgroundColor: colors.bg },
  nameRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.sm },
  name: { flexShrink: 1 },
  tag: {
    paddingHorizontal: spacing.sm,
    paddingVertical: 2,
    borderRadius: radius.pill,
    overflow: 'hidden',
    color: colors.accentText,
    backgroundColor: colors.accentSoft,
  },
  line: { color: colors.textMuted },
}));
