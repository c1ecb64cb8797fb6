/*
 * Shows a person as one pressable row of picture, name and optional texts that opens their page.
 * What is drawn comes from the person, while userId alone decides whether and where a tap leads,
 * so a row without userId still draws but is disabled. How crowded the screen is decides where the
 * time goes.
 */
import { Pressable, View } from 'react-native';

import { openRoute } from '@/platform/navigation';
import type { LedgerUserSummary } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { nameInTimeline } from '../records/names';

type Props = {
  testID?: string;
  person?: LedgerUserSummary | null;
  /** Whose page a tap opens. */
  userId?: string | null;
  avatarSize?: number;
  /** Below the name. */
  line?: string;
  /** At the end, or below all the rest where names need the room. */
  time?: string;
};

/** The person at the head of an entry, and the way to their page. */
export function EntryPerson({ testID, person, userId, avatarSize = 40, line, time }: Props) {
  const styles = useStyles();
  const isCrowded = useIsCrowded();
  // Runs for a missing person too. If the name comes out empty, the picture gets '?' as its label
  // and the spoken label skips that part instead of starting with a comma.
  const name = nameInTimeline(person);
  // Built once for two possible places: under the name when crowded, otherwise at the end of the
  // row. An undefined time makes this false, which React draws as nothing.
  const timeText = time !== undefined && (
    <AppText preset="caption" style={styles.line}>
      {time}
    </AppText>
  );
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={[name, line, time].filter(Boolean).join(', ')}
      disabled={!userId}
      onPress={() => openRoute('/ledger-profile', { userId })}
      style={({ pressed }) => [styles.person, pressed && styles.pressed]}
    >
      <Avatar circle size={avatarSize} label={name || '?'} imageUrl={person?.avatarUrl} />
      <View style={styles.texts}>
        <AppText preset="headline" numberOfLines={1}>
          {name}
        </AppText>
        {line !== undefined && (
          <AppText preset="caption" style={styles.line}>
            {line}
          </AppText>
        )}
        {isCrowded && timeText}
      </View>
      {!isCrowded && timeText}
    </Pressable>
  );
}

const useStyles = themedStyles(({ colors, spacing }) => ({
  person: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: spacing.md,
  },
  texts: { flex: 1 },
  line: { color: colors.textMuted },
  pressed: { opacity: 0.6 },
}));
