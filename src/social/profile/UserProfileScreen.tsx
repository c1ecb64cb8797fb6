/*
 * Shows one person's profile, found by the id in the route, and offers what can be done about
 * them. A single load feeds the page: its result is reduced to `profile`, and the identity card,
 * main button, menu and remark sheet exist only while that is set. The parts that change something
 * are handed `loaded.reload`, so new facts come from the server and the page never patches its own
 * copy. The main button, the menu and the remark sheet all speak through the same dialog.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import { useAction } from '@/loading/useAction';
import { useLoaded } from '@/loading/useLoaded';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import { failureKey, isOutcomeUnknown } from '@/services/api/apiError';
import { getChatUserProfile } from '@/services/api/friends';
import type { ChatUserProfile } from '@/services/api/types';
import { chatDisplayName } from '@/services/friends';
import AppDialog from '@/ui/AppDialog';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { LoadingPage } from '@/ui/LoadingPage';
import { NavBarIconButton } from '@/ui/NavBar';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import { RemarkSheet } from '../public/RemarkSheet';
import { usePeopleDialog } from '../usePeopleDialog';
import { PrimaryAction } from './PrimaryAction';
import { ProfileMenu } from './ProfileMenu';

/** Somebody as the chat knows them, and what the user can do about them. */
export function UserProfileScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // An empty id is never sent to the server: the load below then gives a null profile, which ends
  // in the same text as somebody who was not found.
  const { id = '' } = useTextParameters<'/user-profile'>();
  // The result is wrapped in an object, so `loaded.data` is an object even when there is no
  // profile; the null turns up only at `.profile`.
  const loaded = useLoaded(
    async () => ({ profile: id ? await accepted(getChatUserProfile(id)) : null }),
    [id],
    { onFocus: true },
  );
  // Its AppDialog is rendered outside the `profile` block, so a message can still be shown when a
  // reload has just taken the profile away.
  const dialog = usePeopleDialog();
  // Handed to the menu. While it is busy a spinner stands in for the main button, so that button
  // cannot start a second change on top of the first.
  const changing = useAction();
  // One value for both, so the menu and the remark sheet are never open together. The last call
  // wins: a `close` after `setOpen('remark')` would shut the sheet again.
  const [open, setOpen] = useState<'menu' | 'remark' | null>(null);
  const close = () => setOpen(null);

  // What was known no longer holds once the server refuses to tell it; its silence says nothing.
  const error = loaded.phase === 'failed' ? loaded.error : undefined;
  // A failed refresh leaves the phase at 'ready' with the old data beside `refreshError`. If the
  // server refused, this is true and the profile is dropped; if the outcome is unknown, it is
  // false and the old profile stays. After a refusal `error` is still undefined, because the phase
  // is not 'failed', so `failureKey` gets nothing but the not-found key to go by.
  const hasGone =
    loaded.phase === 'ready' &&
    loaded.refreshError !== undefined &&
    !isOutcomeUnknown(loaded.refreshError);
  // The `|| undefined` folds false and null into one value, so the markup needs to test only
  // `profile`. Missing, failed and refused all look alike from here on.
  const profile = (loaded.phase === 'ready' && !hasGone && loaded.data.profile) || undefined;
  const actions = { dialog, onChanged: loaded.reload };

  // One of three bodies shows at a time: loading, the missing text, or the profile. They cannot
  // overlap, because `profile` needs the phase 'ready'. The menu button is also left out on the
  // user's own profile.
  return (
    <TitledPage
      title={t('chatx.profileTitle')}
      trailing={
        profile &&
        !profile.isSelf && (
          <NavBarIconButton
            testID="profile-menu"
            accessibilityLabel={t('chat.moreOptions')}
            onPress={() => setOpen('menu')}
          >
            <AppText style={styles.dots}>•••</AppText>
          </NavBarIconButton>
        )
      }
    >
      {loaded.phase === 'loading' && <LoadingPage />}
      {loaded.phase !== 'loading' && !profile && (
        <View style={styles.missing}>
          <AppText aria-live="polite" style={styles.centred}>
            {t(failureKey(error, 'chatx.profileNotFound'))}
          </AppText>
        </View>
      )}
      {profile && (
        <>
          <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + 16 }]}>
            <Identity profile={profile} />
            {profile.bio ? (
              <View style={styles.card}>
                <AppText preset="footnote" style={styles.muted}>
                  {t('chatx.profileBio')}
                </AppText>
                <AppText>{profile.bio}</AppText>
              </View>
            ) : null}
            {profile.blockedByMe && (
              <AppText testID="profile-blocked-hint" preset="footnote" style={styles.blocked}>
                {t('chatx.profileBlockedHint')}
              </AppText>
            )}
            {changing.isBusy ? (
              <Spinner color={colors.accent} style={styles.changing} />
            ) : (
              <PrimaryAction profile={profile} {...actions} />
            )}
          </ScrollView>
          <ProfileMenu
            profile={profile}
            changing={changing}
            {...actions}
            visible={open === 'menu'}
            onClose={close}
            onRemark={() => setOpen('remark')}
          />
          <RemarkSheet
            person={profile}
            visible={open === 'remark'}
            onClose={close}
            onSaved={loaded.reload}
            onFailed={dialog.sayFailed}
          />
        </>
      )}
      <AppDialog {...dialog.dialogProps} />
    </TitledPage>
  );
}

/**
 * The nickname gets a line of its own only beside a remark that is more than spaces. With the
 * remark "Boss" and the nickname " Lee " the second line reads "Lee"; with a blank remark there is
 * no such line.
 */
function Identity({ profile }: { profile: ChatUserProfile }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { remark, username, location } = profile;
  const name = chatDisplayName(profile);
  const nickname = profile.nickname?.trim();
  return (
    <View style={[styles.card, styles.identity]}>
      <Avatar size={64} label={name} imageUrl={profile.avatarUrl} />
      <View style={styles.names}>
        <AppText role="heading" preset="section" numberOfLines={1}>
          {name}
        </AppText>
        {remark?.trim() && nickname ? (
          <AppText preset="subhead" numberOfLines={1} style={styles.muted}>
            {nickname}
          </AppText>
        ) : null}
        {username ? (
          <AppText preset="footnote" style={styles.muted}>
            {labelled(t('chatx.profileId'), username)}
          </AppText>
        ) : null}
        {location ? (
          <AppText preset="footnote" style={styles.muted}>
            {labelled(t('chatx.profileRegion'), location)}
          </AppText>
        ) : null}
      </View>
    </View>
  );
}

/**
 * In `names`, `flex: 1` with `minWidth: 0` lets the text column shrink beside the avatar, so a
 * long name is cut to its one line and does not widen the card.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  dots: { letterSpacing: 1, fontWeight: '700' },
  missing: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing._2xl },
  centred: { textAlign: 'center' },
  content: { gap: spacing.lg, padding: spacing.lg },
  card: { ...card, gap: spacing.xs, padding: spacing.lg },
  identity: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  names: { flex: 1, minWidth: 0, gap: 2 },
  muted: { color: colors.textMuted },
  changing: { minHeight: 52 },
  blocked: { textAlign: 'center', color: colors.textMuted },
}));
