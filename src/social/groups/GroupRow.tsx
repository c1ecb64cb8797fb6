/*
 * Draws one group as a row with two targets: the wide part opens the chat, the arrow at its end
 * opens the details. Where no room can be opened, the wide part leads to the details as well.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { ChatGroup } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import Avatar from '@/ui/Avatar';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { Person } from '../Person';
import { useRowStyles } from '../rowStyles';
import { isUnsettled, openRoomOf } from './groupRules';

type Props = {
  group: ChatGroup;
  /** Kind and size of the group. */
  summary: string;
  isBusy: boolean;
};

/** Leads into the chat, and beside that to the group's details. */
export function GroupRow({ group, summary, isBusy }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const rowStyles = useRowStyles();
  const { id, name } = group;
  const openDetails = () => openRoute('/chat-groups', { id });

  // The room is looked up at the moment of the press. The details are the fallback, so a press on
  // the row leads somewhere in either case.
  function open() {
    const roomId = openRoomOf(group);
    if (roomId) openRoute('/chatx', { roomId, groupId: id, title: name });
    else openDetails();
  }
  // Worked out for every row but shown only for unsettled groups: a dissolved one is reported as
  // failed, any other as pending.
  const trouble = group.status === 'DISSOLVED' ? t('groups.failed') : t('groups.pending');
  // An unsettled group has no arrow, which leaves the wide part as its only target. While a change
  // is under way just the arrow is disabled and dimmed; the chat can still be opened.
  return (
    <View style={rowStyles.row}>
      <Pressable
        testID={`group-row-${id}`}
        role="button"
        onPress={open}
        style={({ pressed }) => [styles.open, pressed && styles.pressed]}
      >
        <Person
          name={name}
          handle={summary}
          message={isUnsettled(group) ? trouble : undefined}
          avatar={<Avatar circle size={LIST_METRICS.avatarSize} label={name} />}
        />
      </Pressable>
      {!isUnsettled(group) && (
        <Pressable
          testID={`group-settings-${id}`}
          role="button"
          aria-label={`${t('groups.settings')} ${name}`}
          disabled={isBusy}
          onPress={openDetails}
          style={({ pressed }) => [styles.details, (pressed || isBusy) && styles.pressed]}
        >
          <AppIcon name="arrow-right" size={18} color={colors.textMuted} />
        </Pressable>
      )}
    </View>
  );
}

const useStyles = themedStyles(() => ({
  open: { flex: 1, flexDirection: 'row', minWidth: 0 },
  details: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
}));
