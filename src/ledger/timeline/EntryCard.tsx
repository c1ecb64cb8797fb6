/*
 * Lays out the frame of a timeline entry: a head with the person, an optional time and the menu
 * button, and below it whatever the caller passes as children. It holds no state of its own. A tap
 * on the person opens their profile from here, while a tap on the menu is left to the caller
 * through onMenu.
 */
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { LedgerUserSummary } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { DETAIL_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';
import { minTouchTarget, touchTargetFrame } from '@/ui/touchTarget';

import { nameInTimeline } from '../records/names';

/**
 * Exported so that code outside can reckon with the same side padding that the card style uses
 * below.
 */
export const CARD_PADDING = DETAIL_METRICS.horizontalPadding;

type Props = {
  testID: string;
  personTestID?: string;
  /**
   * Supplies only the name and the picture. The tap depends on userId alone, so a person without
   * one is shown but cannot be pressed.
   */
  person?: LedgerUserSummary;
  /** Opened by a tap on the person. */
  userId?: string;
  avatarSize?: number;
  /** Below the name. */
  line: string;
  /** At the end of the head. */
  time?: string;
  menuTestID: string;
  /**
   * Gets no argument, so the caller has to bind the entry it is for.
   */
  onMenu: () => void;
  children: ReactNode;
};

/** One entry of the timeline: who, when, the way to its menu, and what it is about. */
export function EntryCard(props: Props) {
  const { testID, personTestID, person, userId, avatarSize = 40, line, time } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  // Empty without a remark or a nickname, and so also without a person; the avatar then gets "?"
  // as its label. A remark of spaces alone is trimmed away and gives place to the nickname.
  const name = nameInTimeline(person);
  // time is compared with undefined, so an empty string would still take a place in the head, with
  // the gap beside it.
  return (
    <View testID={testID} style={styles.card}>
      <View style={styles.head}>
        <Pressable
          testID={personTestID}
          role="button"
          aria-label={`${name}, ${line}`}
          disabled={!userId}
          onPress={() => openRoute('/ledger-profile', { userId })}
          style={({ pressed }) => [styles.person, pressed && styles.pressed]}
        >
          <Avatar circle size={avatarSize} label={name || '?'} imageUrl={person?.avatarUrl} />
          <View style={styles.texts}>
            <AppText preset="headline" numberOfLines={1}>
              {name}
            </AppText>
            <AppText preset="caption" style={styles.muted}>
              {line}
            </AppText>
          </View>
        </Pressable>
        {time !== undefined && (
          <AppText preset="caption" style={styles.muted}>
            {time}
          </AppText>
        )}
        <Pressable
          testID={props.menuTestID}
          role="button"
          aria-label={t('home.more')}
          onPress={props.onMenu}
          style={({ pressed }) => [styles.menu, pressed && styles.pressed]}
        >
          <AppText aria-hidden preset="headline" style={styles.muted}>
            ⋯
          </AppText>
        </Pressable>
      </View>
      {props.children}
    </View>
  );
}

/**
 * person and texts both have flex: 1, so they take the width that the time and the menu leave, and
 * a long name is cut there instead of pushing the menu out.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  card: {
    paddingHorizontal: CARD_PADDING,
    paddingVertical: spacing.md,
    gap: spacing.md,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  person: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: minTouchTarget(),
    gap: spacing.md,
  },
  texts: { flex: 1 },
  muted: { color: colors.textMuted },
  pressed: { opacity: 0.6 },
  menu: {
    ...touchTargetFrame(),
    alignItems: 'center',
    justifyContent: 'center',
    marginRight: -14, // its dots end with the card
  },
}));
