/*
 * Lets the user tick members of the group and gives them to the composer. The members come from
 * the room by way of mentionCandidates; the search narrows what is drawn, while the ticks are kept
 * apart from it and outlast it. Both ways out go through endMentions: the confirm button passes
 * the ticked members, the cancel button an empty list.
 */
import { useMemo, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { ChatGroupMember } from '@/services/api/types';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import { SearchField } from '@/ui/SearchField';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';
import { useIsCrowded } from '@/ui/useIsCrowded';

import { useRoom } from '../RoomContext';
import { useComposer } from './ComposerContext';
import { mentionCandidates } from './mentions';

/** Opens at a typed "@": the members of the group, to be called by name. */
export function MentionPicker() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { group, me, remarks } = useRoom();
  const { endMentions } = useComposer();
  const [search, setSearch] = useState('');
  // Holds the keys of members, not the members, so that ticks still fit when the candidates are
  // worked out anew.
  const [selected, setSelected] = useState<readonly string[]>([]);
  const candidates = useMemo(() => mentionCandidates(group, me?.id ?? ''), [group, me]);

  // A blank search is trimmed to an empty one, which every text includes, so it shows everybody.
  const wanted = search.trim().toLowerCase();
  // Name and remark are searched as one text: for Ann with the remark Boss it is "ann boss", so
  // "bos" finds her.
  const shown = candidates.filter(({ id, name }) =>
    `${name} ${remarks.get(id) ?? ''}`.toLowerCase().includes(wanted),
  );
  // Works from the latest list that React hands in, so two quick taps both count; a second tap on
  // the same member takes the key out again.
  const toggle = (key: string) =>
    setSelected((now) =>
      now.includes(key) ? now.filter((other) => other !== key) : [...now, key],
    );
  const isEmpty = selected.length === 0;
  const isCrowded = useIsCrowded();
  // Stands in one of two places: on a line of its own above the buttons when it is crowded, else
  // between them, where flex: 1 gives it the width they leave.
  const title = (
    <AppText role="heading" preset="headline" style={[styles.title, !isCrowded && styles.between]}>
      {t('groups.mention')}
    </AppText>
  );

  // Confirming filters the candidates, not the shown ones: a member ticked before the search
  // changed is still passed on. They go out in the order of the candidates, not of the ticks.
  return (
    <View testID="chatx-mention-picker" style={styles.picker}>
      {isCrowded && title}
      <View style={styles.header}>
        <Pressable role="button" onPress={() => endMentions([])} style={styles.action}>
          <AppText preset="callout">{t('common.cancel')}</AppText>
        </Pressable>
        {!isCrowded && title}
        <Pressable
          testID="chatx-mention-confirm"
          role="button"
          disabled={isEmpty}
          onPress={() => endMentions(candidates.filter(({ key }) => selected.includes(key)))}
          style={styles.action}
        >
          <AppText preset="button" style={isEmpty && styles.disabled}>
            {`${t('groups.confirm')} (${selected.length})`}
          </AppText>
        </Pressable>
      </View>
      <SearchField
        testID="chatx-mention-search"
        value={search}
        onChangeText={setSearch}
        placeholder={t('groups.searchMembers')}
      />
      <ScrollView
        testID="chatx-mention-scroll"
        keyboardShouldPersistTaps="handled"
        style={styles.list}
      >
        {shown.map((member) => (
          <Candidate
            key={member.key}
            member={member}
            remark={remarks.get(member.id)}
            isSelected={selected.includes(member.key)}
            onPress={() => toggle(member.key)}
          />
        ))}
        {shown.length === 0 && (
          <AppText preset="callout" style={[styles.muted, styles.nobody]}>
            {t('groups.noMatchingMembers')}
          </AppText>
        )}
      </ScrollView>
    </View>
  );
}

type CandidateProps = {
  member: ChatGroupMember;
  remark?: string;
  isSelected: boolean;
  onPress: () => void;
};

/**
 * Keeps no state: the tick comes from the picker's list of keys, and the whole row is the
 * checkbox.
 */
function Candidate({ member, remark, isSelected, onPress }: CandidateProps) {
  const styles = useStyles();
  const { colors } = useTheme();
  const { key, name, avatarUrl } = member;
  return (
    <Pressable
      testID={`chatx-mention-${key}`}
      role="checkbox"
      aria-checked={isSelected}
      aria-label={name}
      onPress={onPress}
      style={styles.row}
    >
      <Avatar circle size={36} label={name} imageUrl={avatarUrl} />
      <View style={styles.names}>
        <AppText preset="callout" numberOfLines={1}>{`@${name}`}</AppText>
        {remark && (
          <AppText preset="meta" numberOfLines={1} style={styles.muted}>
            {remark}
          </AppText>
        )}
      </View>
      {isSelected && <AppIcon name="checkmark" size={18} color={colors.accentText} />}
    </Pressable>
  );
}

/**
 * The list is at most 216 high, which is four rows of the least height (4 × 54); beyond that it
 * scrolls.
 */
const useStyles = themedStyles(({ colors, spacing }) => ({
  picker: { flexShrink: 1, gap: spacing.sm, paddingBottom: spacing.sm },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  action: {
    ...touchTargetFrame(),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.sm,
  },
  title: { textAlign: 'center' },
  between: { flex: 1 },
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 216 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 54,
    gap: spacing.md,
    paddingHorizontal: spacing.sm,
  },
  names: { flex: 1 },
  muted: { color: colors.textMuted },
  disabled: { opacity: 0.5 },
  nobody: { textAlign: 'center', padding: spacing.lg },
}));
