/*
 * Offers places for a typed text. The outer component waits until the text is long enough and has
 * rested, then mounts Places, which asks the server and lists what can be chosen. Typing on takes
 * the list away at once, because the settled text and the query differ until the next pause.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { resolveSupportedLanguageCode } from '@/i18n/dates';
import { useLoaded } from '@/loading/useLoaded';
import { useSettled } from '@/loading/useSettled';
import { accepted } from '@/services/api/accepted';
import { getLocationSuggestions } from '@/services/api/places';
import { AppText } from '@/ui/AppText';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';

import { MAX_LOCATION_LENGTH } from './profileDraft';

const PAUSE_MS = 350;
/**
 * Counted after trimming: " a " has one character and starts no search.
 */
const MIN_LENGTH = 2;
const MAX_SUGGESTIONS = 5;

type Props = { query: string; onSelect: (description: string) => void };

/** Places that begin as the typed text does. Whoever types on is not held up by them. */
export function LocationSuggestions({ query, onSelect }: Props) {
  const settled = useSettled(query, PAUSE_MS);
  const isSearchable = query.trim().length >= MIN_LENGTH;
  // What was found for another text is never shown.
  return isSearchable && settled === query && <Places query={query} onSelect={onSelect} />;
}

function Places({ query, onSelect }: Props) {
  const { t, i18n } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const language = resolveSupportedLanguageCode(i18n.language);
  // Descriptions that the location field couldn't hold are dropped before the cut to five, so they
  // don't use up a place: of eight answers with two too long, the first five of the other six are
  // shown. A change of language asks again.
  const found = useLoaded(async () => {
    const places = await accepted(getLocationSuggestions(query.trim(), language));
    return places
      .filter(({ description }) => description.length <= MAX_LOCATION_LENGTH)
      .slice(0, MAX_SUGGESTIONS);
  }, [query, language]);

  if (found.phase === 'loading') return <Spinner color={colors.accent} />;
  // A failed search is shown like one without results. The typed text stays usable, as the field
  // doesn't depend on a suggestion being chosen.
  const places = found.phase === 'ready' ? found.data : [];
  if (places.length === 0) {
    return (
      <AppText preset="caption" aria-live="polite" style={styles.muted}>
        {t('profile.locationNoSuggestions')}
      </AppText>
    );
  }
  return (
    <View>
      {places.map(({ placeId, description }) => (
        <Pressable
          key={placeId}
          role="button"
          onPress={() => onSelect(description)}
          style={({ pressed }) => [styles.place, pressed && styles.pressed]}
        >
          <AppText preset="subhead">{description}</AppText>
        </Pressable>
      ))}
      <AppText preset="caption" style={styles.muted}>
        Google Maps
      </AppText>
    </View>
  );
}

const useStyles = themedStyles(({ colors, hairline, spacing }) => ({
  muted: { marginTop: 4, color: colors.textMuted },
  place: {
    minHeight: minTouchTarget(),
    justifyContent: 'center',
    paddingHorizontal: spacing.sm,
    borderBottomWidth: hairline,
    borderColor: colors.border,
  },
  pressed: { opacity: 0.6 },
}));
