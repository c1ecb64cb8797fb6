/*
 * Offers the colour schemes in groups, with a colour of one's own below them. A press writes
 * straight to the theme preferences, and every option reads its checked state back from there, so
 * the sheet keeps no choice itself. Confirming or dismissing therefore only closes, while
 * cancelling first writes the scheme in former back. The owner controls visibility through former
 * and must clear it in onClose.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { AppText } from '@/ui/AppText';
import { BottomSheet } from '@/ui/BottomSheet';
import { PrimaryButton, SecondaryButton } from '@/ui/Button';
import { MaterialIcons } from '@/ui/iconGlyphs';
import {
  type ColorScheme,
  SCHEME_ACCENTS,
  setColorScheme,
  setCustomAccent,
  themedStyles,
  type ThemePrefs,
  useTheme,
  useThemePrefs,
} from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { ColorPicker } from './ColorPicker';
import { DEFAULT_ACCENT, schemeGroups, schemeLabels } from './colorSchemes';

type Props = {
  /** The look as it was when the sheet opened; none while it is closed. */
  former: ThemePrefs | undefined;
  /**
   * Called on every way out, cancel included; it carries no result, as the choice is already in
   * the preferences.
   */
  onClose: () => void;
};

/**
 * A custom look goes back through setCustomAccent, which needs the colour, as the custom option
 * below does too. Any other scheme is named by itself, and so is a custom one that had no colour.
 */
function restore({ colorScheme, customAccent }: ThemePrefs) {
  if (colorScheme === 'custom' && customAccent) setCustomAccent(customAccent);
  else setColorScheme(colorScheme);
}

/** Each choice shows in the whole app at once. */
export function ColorSchemeSheet({ former, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();

  // For the cancel button only. The sheet's own dismissal calls onClose directly and so keeps what
  // was chosen.
  function cancel() {
    if (former) restore(former);
    onClose();
  }
  return (
    <BottomSheet
      visible={former !== undefined}
      onClose={onClose}
      title={t('profile.themeColor')}
      maxHeight={0.9}
    >
      <View style={styles.content}>
        {schemeGroups.map(({ label, schemes }) => (
          <View key={label} role="radiogroup" aria-label={t(label)}>
            <AppText preset="caption" style={styles.groupLabel}>
              {t(label)}
            </AppText>
            <View style={styles.schemes}>
              {schemes.map((scheme) => (
                <SchemeOption key={scheme} scheme={scheme} />
              ))}
            </View>
          </View>
        ))}
        <CustomColor />
        <PrimaryButton label={t('common.confirm')} onPress={onClose} />
        <SecondaryButton label={t('common.cancel')} onPress={cancel} />
      </View>
    </BottomSheet>
  );
}

/**
 * Chooses on press without closing the sheet, so several schemes can be tried in turn before
 * confirming.
 */
function SchemeOption({ scheme }: { scheme: ColorScheme }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Read from the preferences in each option, so a new choice moves the check mark without any
  // state passed down.
  const isChosen = useThemePrefs().colorScheme === scheme;
  const label = t(schemeLabels[scheme]);
  return (
    <Pressable
      testID={`profile-scheme-${scheme}`}
      role="radio"
      aria-label={label}
      aria-checked={isChosen}
      onPress={() => setColorScheme(scheme)}
      style={styles.option}
    >
      <View style={[styles.swatch, { backgroundColor: SCHEME_ACCENTS[scheme] }]}>
        {isChosen && <MaterialIcons aria-hidden name="check" size={20} color="#FFFFFF" />}
      </View>
      <AppText preset="caption" style={isChosen ? styles.chosenLabel : styles.label}>
        {label}
      </AppText>
    </Pressable>
  );
}

/**
 * Unlike the other options this one is chosen by setting a colour: pressing it applies the stored
 * accent again, or '#1D9BF0' if there is none yet. The picker exists only while the custom scheme
 * is chosen, so it mounts anew, and reads the accent anew, each time the choice returns here. Its
 * reports change customAccent and thereby initialColor, which the mounted picker ignores.
 */
function CustomColor() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { colorScheme, customAccent = DEFAULT_ACCENT } = useThemePrefs();
  const isChosen = colorScheme === 'custom';
  return (
    <View style={styles.custom}>
      <Pressable
        testID="profile-scheme-custom"
        role="radio"
        aria-checked={isChosen}
        onPress={() => setCustomAccent(customAccent)}
        style={styles.customHeader}
      >
        <MaterialIcons
          aria-hidden
          name={isChosen ? 'check-circle' : 'radio-button-unchecked'}
          size={22}
          color={isChosen ? colors.accent : colors.textMuted}
        />
        <AppText preset="callout">{t('profile.customAccentTitle')}</AppText>
      </Pressable>
      {isChosen && <ColorPicker initialColor={customAccent} onChange={setCustomAccent} />}
    </View>
  );
}

/**
 * Three options of a third each fill a line, so the schemes have a gap between rows only; a gap
 * between columns would push the third option onto the next line.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  content: { paddingHorizontal: 20, gap: spacing.lg },
  groupLabel: {
    marginBottom: spacing.sm,
    color: colors.textMuted,
    fontWeight: '600',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
  schemes: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.md },
  option: { width: '33.333%', minHeight: minTouchTarget(), alignItems: 'center', gap: 4 },
  swatch: {
    width: 34,
    height: 34,
    borderRadius: 17,
    borderWidth: 1,
    borderColor: colors.borderStrong,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { color: colors.textMuted, textAlign: 'center' },
  chosenLabel: { color: colors.text, fontWeight: '700', textAlign: 'center' },
  custom: { gap: spacing.md },
  customHeader: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: spacing.sm,
  },
}));
