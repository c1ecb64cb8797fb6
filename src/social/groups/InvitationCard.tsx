/*
 * Shows an invitation to a group with the buttons to answer it. Until it expires the user can
 * accept or decline; afterwards the only thing left is to dismiss it. All answers take the same
 * path through `answer`, and the list is reloaded so that it reflects them.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import { useClock } from '@/loading/useClock';
import { groupApi } from '@/services/api/groups';
import type { ChatGroup } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { themedStyles } from '@/ui/theme';

import { PillButton } from '../PillButton';
import type { GroupChanges } from './useGroupChanges';

type Props = {
  group: ChatGroup;
  /** Kind and size of the group. */
  summary: string;
  changes: GroupChanges;
  reload: () => Promise<void>;
};

export function InvitationCard({ group, summary, changes, reload }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // An invitation without a date gets Infinity, which no clock reaches, so it stays open. A date
  // that can't be parsed gives NaN, and as comparisons with NaN are false, it stays open too.
  const expiresAt = group.expiresAt ? Date.parse(group.expiresAt) : Infinity;
  // The very moment of expiry already counts as expired.
  const isExpired = useClock([expiresAt]) >= expiresAt;

  // Declining and dismissing both tell the server `false`. The payload isn't sent by this call
  // itself; it only goes into the mutation id, where the differing keys keep accepting, declining
  // and dismissing apart.
  const answer = (accept: boolean, payload: object) =>
    changes.act(() => groupApi.respond(group.id, accept, changes.mutationId(payload)), { reload });

  return (
    <View testID={`group-invitation-${group.id}`} style={styles.card}>
      <AppText preset="headline">{group.name}</AppText>
      <AppText preset="footnote" style={styles.faint}>
        {summary}
      </AppText>
      <AppText preset="footnote" style={styles.note}>
        {t(isExpired ? 'groups.inviteExpired' : 'groups.consent')}
      </AppText>
      <View style={styles.buttons}>
        {isExpired ? (
          <PillButton
            isFinal
            look="outline"
            label={t('groups.dismiss')}
            disabled={changes.isBusy}
            onPress={() => answer(false, { dismiss: group.id })}
          />
        ) : (
          <>
            <PillButton
              isFinal
              label={t('groups.accept')}
              disabled={changes.isBusy}
              onPress={() => answer(true, { join: group.id })}
            />
            <PillButton
              isFinal
              look="outline"
              label={t('groups.decline')}
              disabled={changes.isBusy}
              onPress={() => answer(false, { decline: group.id })}
            />
          </>
        )}
      </View>
    </View>
  );
}

const useStyles = themedStyles(({ card, colors, spacing }) => ({
  card: { ...card, marginHorizontal: spacing.xl, marginBottom: spacing.md, padding: spacing.lg },
  faint: { color: colors.textMuted },
  note: { marginTop: spacing.sm },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.xs },
}));
