/*
 * Shows a group's name, its announcement and, while it is unsettled, a notice of that. The buttons
 * for editing and inviting only report the wanted mode through `onEdit`; the page that owns the
 * editor opens it.
 */
import { View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { ChatGroup } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import Button from '@/ui/Button';
import { themedStyles } from '@/ui/theme';

import type { GroupEditorMode } from './GroupEditor';
import { isUnsettled } from './groupRules';

type Props = {
  group: ChatGroup;
  /** Nothing can be changed just now. */
  isResting: boolean;
  onEdit: (mode: GroupEditorMode) => void;
};

/** What the group is, and the ways to change that. */
export function GroupHeader({ group, isResting, onEdit }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // The two buttons follow separate rights: `canManage` for the texts, any role but MEMBER for
  // invitations, so one can appear without the other. The announcement uses a ternary because `&&`
  // would pass an empty string on to the View, and React Native accepts text only inside a text
  // component.
  return (
    <View style={styles.section}>
      <AppText role="heading" preset="title2">
        {group.name}
      </AppText>
      <AppText preset="footnote" style={styles.faint}>
        {t('groups.history')}
      </AppText>
      {isUnsettled(group) && (
        <AppText role="status" preset="footnote" style={styles.faint}>
          {t('groups.pending')}
        </AppText>
      )}
      {group.announcement ? (
        <View style={styles.announcement}>
          <AppText selectable preset="callout">
            {group.announcement}
          </AppText>
        </View>
      ) : null}
      {group.canManage && (
        <Button
          testID="group-edit"
          variant="ghost"
          label={t('groups.settings')}
          disabled={isResting}
          onPress={() => onEdit('edit')}
        />
      )}
      {group.role !== 'MEMBER' && (
        <Button
          testID="group-invite"
          variant="ghost"
          label={t('groups.invite')}
          disabled={isResting}
          onPress={() => onEdit('invite')}
        />
      )}
    </View>
  );
}

/**
 * The announcement spreads the theme's card first, so that its own padding wins over one that the
 * card may bring.
 */
const useStyles = themedStyles(({ card, colors, spacing }) => ({
  section: { gap: spacing.md, padding: spacing.xl },
  faint: { color: colors.textMuted },
  announcement: { ...card, padding: spacing.lg },
}));
