/*
 * Lays out the profile editor: a bar, the scrolling fields, a footer with the save button, and the
 * window for cropping the cover. They share what useProfileEdit returns: the fields show its draft
 * and send partial changes back through `change`, the pickers call its pick functions, and the
 * footer shows its feedback and saving state. The only state kept here is the text to search
 * places for.
 */
import { type PropsWithChildren, type ReactNode, useState } from 'react';
import { KeyboardAvoidingView, Pressable, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import type { ConsumerProfile } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { dockClearance } from '@/ui/dock/dockConfig';
import { useDockController } from '@/ui/dock/DockProvider';
import { FormField } from '@/ui/form/FormField';
import { MaterialIcons } from '@/ui/iconGlyphs';
import NavBar, { NavBarIconButton } from '@/ui/NavBar';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';

import type { OwnProfile } from '../useProfileData';
import { CoverCropModal } from './CoverCropModal';
import { LocationSuggestions } from './LocationSuggestions';
import { AvatarPicker, CoverPicker } from './PicturePickers';
import { MAX_LOCATION_LENGTH } from './profileDraft';
import { RegionFields } from './RegionFields';
import { type ProfileEdit, useProfileEdit } from './useProfileEdit';

/**
 * `shown` is the loaded data of `profile`, passed on its own because the caller has already
 * checked the phase: the form isn't drawn without it.
 */
type Props = { profile: OwnProfile; shown: ConsumerProfile; onClose: () => void };

export function ProfileForm(props: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The side insets become margins of the scrolled content, so the fields keep clear of a notch in
  // landscape while the scroll view itself reaches both edges.
  const { left, right } = useSafeAreaInsets();
  // Called once and handed down by spreading, so that the location, the regions and the footer all
  // work on the same draft.
  const edit = useProfileEdit(props);
  // `crop` is there while a picked cover waits to be cut; without it the source is undefined and
  // the window stays closed. Its finish gets the cut picture, or no argument when the user
  // cancels.
  const { draft, change, faults, crop } = edit;

  // keyboardShouldPersistTaps matters for the place suggestions: with "handled" the first tap
  // chooses one while the keyboard is up, where by default it would merely close the keyboard.
  return (
    <>
      <NavBar
        material="chrome"
        title={t('profile.editProfileTitle')}
        leading={
          <NavBarIconButton accessibilityLabel={t('common.cancel')} onPress={props.onClose}>
            <MaterialIcons aria-hidden name="close" size={24} color={colors.text} />
          </NavBarIconButton>
        }
      />
      <KeyboardAvoidingView behavior="padding" style={styles.body}>
        <ScrollView
          showsVerticalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[styles.content, { marginLeft: left, marginRight: right }]}
        >
          <Block
            label={`${t('profile.username')} *`}
            note={faults.isNicknameMissing && t('profile.usernameRequired')}
          >
            <FormField
              label={t('profile.username')}
              placeholder={t('profile.usernamePlaceholder')}
              value={draft.nickname}
              onChangeText={(nickname) => change({ nickname })}
              hasError={faults.isNicknameMissing}
              trailing={
                faults.isNicknameMissing && (
                  <MaterialIcons aria-hidden name="error" size={20} color={colors.danger} />
                )
              }
            />
          </Block>
          <LocationBlock {...edit} />
          <Block label={t('profile.recommendRegion')} hint={t('profile.recommendRegionHint')}>
            <RegionFields {...edit} />
          </Block>
          <Block label={t('profile.bio')}>
            <FormField
              multiline
              label={t('profile.bio')}
              placeholder={t('profile.bioPlaceholder')}
              value={draft.bio}
              onChangeText={(bio) => change({ bio })}
            />
          </Block>
          <Block label={t('profile.coverImage')}>
            <CoverPicker
              url={draft.coverUrl}
              isUploading={edit.isUploadingCover}
              onPress={edit.pickCover}
            />
          </Block>
          <Block label={t('profile.profilePicture')}>
            <AvatarPicker
              url={draft.avatarUrl}
              isUploading={edit.isUploadingAvatar}
              onPress={edit.pickAvatar}
            />
          </Block>
        </ScrollView>
        <Footer {...edit} />
      </KeyboardAvoidingView>
      <CoverCropModal
        source={crop?.source}
        onCancel={() => crop?.finish()}
        onDone={(cover) => crop?.finish(cover)}
      />
    </>
  );
}

/**
 * `note` is a ReactNode so that a caller can pass `condition && text`: false draws nothing. It
 * shares the line with the label, while `hint` gets a line of its own beneath.
 */
type BlockProps = PropsWithChildren<{ label: string; hint?: string; note?: ReactNode }>;

function Block({ label, hint, note, children }: BlockProps) {
  const styles = useStyles();
  return (
    <View style={styles.block}>
      <View style={styles.labelLine}>
        <AppText preset="subhead" style={styles.label}>
          {label}
        </AppText>
        {note && (
          <AppText preset="caption" aria-live="polite" style={styles.error}>
            {note}
          </AppText>
        )}
      </View>
      {hint && (
        <AppText preset="caption" style={styles.hint}>
          {hint}
        </AppText>
      )}
      {children}
    </View>
  );
}

/**
 * Keeps two texts apart: draft.location is the value being edited, query is what suggestions are
 * searched for. That way a form opened with a stored location doesn't search before somebody
 * types.
 */
function LocationBlock({ draft, change }: ProfileEdit) {
  const { t } = useTranslation();
  const [query, setQuery] = useState(''); // empty until somebody types
  return (
    <Block label={t('profile.location')}>
      <FormField
        label={t('profile.location')}
        placeholder={t('profile.locationPlaceholder')}
        maxLength={MAX_LOCATION_LENGTH}
        icon={(color) => <MaterialIcons aria-hidden name="location-on" size={20} color={color} />}
        value={draft.location}
        onChangeText={(location) => {
          // Free text counts as a location too; it goes into the draft whether or not a suggestion
          // is chosen later.
          change({ location });
          setQuery(location);
        }}
      />
      <LocationSuggestions
        query={query}
        onSelect={(location) => {
          change({ location });
          // Closes the list. With the chosen description as the query, the suggestions would
          // search for it again after the pause.
          setQuery('');
        }}
      />
    </Block>
  );
}

/** Stays in sight, with what went wrong. */
function Footer({ feedback, isSaving, isSaved, canSave, save }: ProfileEdit) {
  const { t } = useTranslation();
  const { buttons } = useTheme();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const dock = useDockController();
  // With the keyboard up the dock needs no room. The footer then keeps the larger of the bottom
  // inset and 16: an inset of 34 gives 34, an inset of 0 gives 16. Over a visible dock it is the
  // dock's clearance plus 16.
  const isOverDock = dock.present && !dock.keyboardVisible;
  // Spinner and check mark take the label's colour, so they suit the button in whichever theme is
  // on.
  const { color } = buttons.primary.label;

  // canSave alone decides whether a press counts. isSaving and isSaved just choose what the button
  // shows: a spinner, or the label with a check mark once saved.
  return (
    <View
      testID="profile-edit-footer"
      style={[
        styles.footer,
        { paddingBottom: isOverDock ? dockClearance(bottom) + 16 : Math.max(bottom, 16) },
      ]}
    >
      {feedback && (
        <AppText role="alert" aria-live="polite" style={styles.error}>
          {feedback}
        </AppText>
      )}
      <Pressable
        testID="profile-save"
        role="button"
        aria-busy={isSaving}
        disabled={!canSave}
        onPress={save}
        style={[buttons.primary.container, styles.save, !canSave && styles.disabled]}
      >
        {isSaving ? (
          <Spinner color={color} />
        ) : (
          <>
            <AppText aria-live="polite" style={buttons.primary.label}>
              {t(isSaved ? 'profile.saved' : 'profile.saveProfileChanges')}
            </AppText>
            {isSaved && <MaterialIcons aria-hidden name="check-circle" size={20} color={color} />}
          </>
        )}
      </Pressable>
    </View>
  );
}

/**
 * The footer is a sibling of the scroll view inside the KeyboardAvoidingView, so it doesn't scroll
 * away and moves up with the keyboard. `body` needs its flex to fill the screen below the bar,
 * which keeps the footer at the bottom.
 */
const useStyles = themedStyles(({ colors, hairline, spacing }) => ({
  body: { flex: 1 },
  content: { padding: spacing.lg, gap: spacing.xl },
  block: { gap: 6 },
  labelLine: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.sm },
  label: { flexShrink: 1, fontWeight: '600' },
  hint: { color: colors.textMuted },
  error: { color: colors.dangerText },
  footer: {
    gap: spacing.md,
    paddingTop: spacing.md,
    paddingHorizontal: spacing.lg,
    borderTopWidth: hairline,
    borderColor: colors.border,
  },
  save: { flexDirection: 'row', gap: spacing.sm },
  disabled: { opacity: 0.5 },
}));
