/*
 * Draws a pressable row with a bell, an optional unread dot and the texts of RowTexts. It takes
 * out the props it needs itself and hands the rest on unread, so a new text prop only has to be
 * added to the type here and to RowTexts.
 */
import { Pressable, View } from 'react-native';

import AppIcon from '@/ui/AppIcon';
import { LIST_METRICS, listStyles } from '@/ui/listStyles';
import { themedStyles, useTheme } from '@/ui/theme';

import { UnreadDot } from '../notices/UnreadDot';
import { RowTexts } from './RowTexts';

type Props = {
  title: string;
  subtitle: string;
  at?: number;
  now: number;
  hasUnread: boolean;
  onPress: () => void;
  testIDs: { row: string; icon: string; dot: string };
};

/** The way to a list of notices, above the conversations. */
export function NoticeRow({ hasUnread, onPress, testIDs, ...texts }: Props) {
  const styles = useStyles();
  const { buttons } = useTheme();
  return (
    <Pressable
      testID={testIDs.row}
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View testID={testIDs.icon} style={styles.icon}>
        <AppIcon name="bell" size={22} color={String(buttons.primary.label.color)} />
        {hasUnread && <UnreadDot testID={testIDs.dot} style={styles.dot} />}
      </View>
      <RowTexts {...texts} />
    </Pressable>
  );
}

/**
 * The bell's circle is 44 wide, and its side margins make up the difference to an avatar. If
 * avatarSize were 52, each margin would be 4 and 44 + 8 gives 52 again, so the texts start where
 * they would beside an avatar of that size.
 */
const useStyles = themedStyles((theme) => {
  const { item, pressed } = listStyles(theme);
  return {
    row: {
      ...item,
      flexDirection: 'row',
      alignItems: 'center',
      gap: LIST_METRICS.gap,
      minHeight: LIST_METRICS.minRowHeight,
    },
    pressed,
    icon: {
      width: 44,
      height: 44,
      marginHorizontal: (LIST_METRICS.avatarSize - 44) / 2,
      borderRadius: 22,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: theme.colors.accent,
    },
    dot: { position: 'absolute', top: 2, right: 2 },
  };
});
