/*
 * Draws one member of a group as a row that opens the member's page, with a button for further
 * actions beside it. The row decides nothing about rights: whoever renders it passes `onMore` only
 * where there is something to do.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { openRoute } from '@/platform/navigation';
import type { ChatGroupMember } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { LIST_METRICS } from '@/ui/listStyles';
import { themedStyles } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { Person } from '../Person';
import { useRowStyles } from '../rowStyles';
import { standingText } from './groupRules';

type Props = {
  member: ChatGroupMember;
  /** Shows what can be done with the member; missing where that is nothing. */
  onMore?: () => void;
  /** Nothing can be changed just now. */
  isResting: boolean;
};

/**
 * Merchants have a page of their own that takes the id as `id`. Everybody else goes to the
 * profile, which takes it as `userId` along with the source GROUP.
 */
function openPage({ id, kind }: ChatGroupMember) {
  if (kind === 'MERCHANT') openRoute('/merchant-detail', { id });
  else openRoute('/ledger-profile', { userId: id, source: 'GROUP' });
}

export function MemberRow({ member, onMore, isResting }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const rowStyles = useRowStyles();
  const { key, name, avatarUrl } = member;
  // Resting disables and dims only the button for more; the member's page can be opened at any
  // time. Test ids use `key`, the same value that the member list uses to tell its rows apart,
  // while navigation uses `id`.
  return (
    <View style={rowStyles.row}>
      <Pressable
        testID={`group-member-${key}`}
        role="button"
        onPress={() => openPage(member)}
        style={({ pressed }) => [styles.open, pressed && styles.pressed]}
      >
        <Person
          name={name}
          handle={t(standingText(member))}
          avatar={
            <Avatar circle size={LIST_METRICS.avatarSize} label={name} imageUrl={avatarUrl} />
          }
        />
      </Pressable>
      {onMore && (
        <Pressable
          testID={`group-member-more-${key}`}
          role="button"
          aria-label={`${t('chat.moreOptions')} ${name}`}
          disabled={isResting}
          onPress={onMore}
          style={({ pressed }) => [styles.more, (pressed || isResting) && styles.pressed]}
        >
          <AppText preset="headline">···</AppText>
        </Pressable>
      )}
    </View>
  );
}

const useStyles = themedStyles(() => ({
  open: { flex: 1, flexDirection: 'row', minWidth: 0 },
  more: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
}));
