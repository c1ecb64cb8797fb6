/*
 * Shows who the user is at the top of the profile page, or a spinner or a retry while there is no
 * profile to show. The phase of the profile decides: once it is ready, the identity and the
 * shortcuts appear. From the identity the user can open their own ledger, copy their id or start
 * editing. Copying reports its outcome for a short time in the button itself.
 */
import { useEffect, useState } from 'react';
import { Pressable, View } from 'react-native';

import { type TextKey, useTranslation } from '@/i18n';
import { clipboard } from '@/platform/clipboard';
import { openRoute } from '@/platform/navigation';
import type { ConsumerProfile } from '@/services/api/types';
import { authStore } from '@/session';
import { AppText } from '@/ui/AppText';
import { useAppViewport } from '@/ui/AppWindow';
import Avatar from '@/ui/Avatar';
import Button from '@/ui/Button';
import { MaterialIcons } from '@/ui/iconGlyphs';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { displayName, initialsOf } from '../displayName';
import type { OwnProfile } from '../useProfileData';
import { ProfileShortcuts } from './ProfileShortcuts';

type Props = { profile: OwnProfile; onEdit: () => void };

/**
 * Narrows the profile to its ready phase, so that Identity gets plain data and needn't deal with
 * loading.
 */
export function ProfileCard({ profile, onEdit }: Props) {
  const styles = useStyles();
  return (
    <View testID="profile-identity-section" style={styles.card}>
      {profile.phase === 'ready' ? (
        <>
          <Identity profile={profile.data} onEdit={onEdit} />
          <ProfileShortcuts />
        </>
      ) : (
        <ProfileMissing profile={profile} />
      )}
    </View>
  );
}

/** Stands where the profile will: it loads, or could not be loaded. */
export function ProfileMissing({ profile }: { profile: OwnProfile }) {
  // Any phase but 'loading' is shown as a failure, so a caller must check for 'ready' before using
  // this.
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View aria-live="polite" style={styles.missing}>
      {profile.phase === 'loading' ? (
        <>
          <Spinner aria-hidden color={colors.accent} />
          <AppText style={styles.muted}>{t('profile.loadingProfile')}</AppText>
        </>
      ) : (
        <>
          <AppText>{t('common.error')}</AppText>
          <Button
            testID="profile-load-retry"
            variant="secondary"
            fullWidth={false}
            label={t('common.retry')}
            onPress={profile.refresh}
          />
        </>
      )}
    </View>
  );
}

/**
 * Takes the id from the session, not from the profile on screen. A failed read counts like a
 * missing user, so the press then does nothing and leaves no unhandled rejection.
 */
async function openOwnLedger() {
  const user = await authStore.getAuthUser().catch(() => null); // nothing to open without it
  if (user?.id) openRoute('/ledger-profile', { userId: user.id });
}

/**
 * The details need a minimum width that grows with the text: a headline of 20 at a font scale of
 * 1.5 gives 5.5 * 20 * 1.5 = 165. When that no longer fits beside the avatar and the edit button,
 * the row wraps instead of squeezing the name. Location and bio are left out when empty.
 */
function Identity({ profile, onEdit }: { profile: ConsumerProfile; onEdit: () => void }) {
  const { t } = useTranslation();
  const { colors, typography } = useTheme();
  const { fontScale } = useAppViewport();
  const styles = useStyles();
  const { id, avatarUrl, location, bio } = profile;
  return (
    <View style={styles.identity}>
      <View testID="profile-avatar-actions">
        <Pressable
          testID="profile-avatar-edit"
          role="button"
          aria-label={t('ledger.profileTitle')}
          onPress={openOwnLedger}
        >
          <Avatar
            circle
            size={64}
            label={displayName(profile)}
            initials={initialsOf(profile)}
            imageUrl={avatarUrl}
          />
        </Pressable>
      </View>
      <View
        testID="profile-details"
        style={[styles.details, { minWidth: 5.5 * typography.headline.fontSize * fontScale }]}
      >
        <AppText preset="headline" numberOfLines={1} style={styles.name}>
          {displayName(profile)}
        </AppText>
        <View style={[styles.line, styles.wrapping]}>
          <AppText preset="footnote" numberOfLines={1} style={styles.handle}>
            {`@${id}`}
          </AppText>
          <CopyIdButton id={id} />
        </View>
        {location ? (
          <View style={styles.line}>
            <MaterialIcons aria-hidden name="location-on" size={14} color={colors.textMuted} />
            <AppText preset="footnote" numberOfLines={2} style={styles.handle}>
              {location}
            </AppText>
          </View>
        ) : null}
        {bio ? (
          <AppText preset="footnote" numberOfLines={2}>
            {bio}
          </AppText>
        ) : null}
      </View>
      <Pressable testID="profile-edit-button" role="button" onPress={onEdit} style={styles.edit}>
        <MaterialIcons aria-hidden name="edit" size={16} color={colors.accentText} />
        <AppText preset="caption" style={styles.editLabel}>
          {t('profile.editProfile')}
        </AppText>
      </Pressable>
    </View>
  );
}

/**
 * How long the outcome of a copy replaces the label.
 */
const SHOWN_MS = 2000;

/**
 * Changes its own text to tell the outcome; the live region lets a screen reader announce it too.
 */
function CopyIdButton({ id }: { id: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Wrapped in an object so that each copy is a new value, even with the same text. A bare string
  // would leave the state equal and the effect below wouldn't run again.
  const [outcome, setOutcome] = useState<{ text: TextKey }>();

  // A new outcome clears the old timer and starts a full wait: after copies at 0 and 1500 ms the
  // label returns at 3500 ms. The cleanup also stops the timer when the button goes away.
  useEffect(() => {
    if (!outcome) return;
    const timer = setTimeout(() => setOutcome(undefined), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [outcome]);

  async function copy() {
    // With an empty id the clipboard stays as it is and no success is claimed.
    if (!id) return;
    // Both handlers return a text key, so a rejected copy becomes a message instead of an error.
    // The const assertions keep the keys literal, as TextKey requires.
    const text = await clipboard.copyText(id).then(
      () => 'profile.idCopied' as const,
      () => 'common.copyFailed' as const,
    );
    setOutcome({ text });
  }
  return (
    <Pressable
      testID="profile-copy-id"
      role="button"
      aria-label={t('profile.copyId')}
      hitSlop={{ top: 12, bottom: 12, left: 8, right: 8 }}
      onPress={copy}
      style={styles.copy}
    >
      <AppText preset="caption" aria-live="polite" style={styles.copyLabel}>
        {t(outcome?.text ?? 'profile.copyId')}
      </AppText>
    </Pressable>
  );
}

/**
 * The automatic left margin of the edit button holds it at the right edge, also when it has
 * wrapped onto a line of its own.
 */
const useStyles = themedStyles(({ card, colors, radius, shadow, spacing }) => ({
  card: {
    ...card,
    ...shadow.soft,
    minHeight: 163, // of a short profile: the rows below mustn't move when it arrives
    justifyContent: 'center',
    marginTop: spacing.xl,
    marginHorizontal: spacing.lg,
  },
  missing: { alignItems: 'center', padding: spacing._2xl, gap: spacing.md },
  muted: { color: colors.textMuted },
  identity: {
    flexDirection: 'row',
    flexWrap: 'wrap', // the button goes below where it would leave no room for a short name
    alignItems: 'center',
    padding: spacing.lg,
    gap: spacing.md,
  },
  details: { flex: 1, gap: 2 },
  name: { fontWeight: '700' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  wrapping: { flexWrap: 'wrap', columnGap: 8 }, // a long handle has a line of its own
  handle: { flexShrink: 1, color: colors.textMuted },
  copy: { flexShrink: 0, paddingVertical: 2 },
  copyLabel: { color: colors.accentText, fontWeight: '600' },
  edit: {
    alignSelf: 'flex-start',
    minHeight: minTouchTarget(),
    marginLeft: 'auto',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  editLabel: { flexShrink: 1, color: colors.accentText, fontWeight: '600' },
}));
