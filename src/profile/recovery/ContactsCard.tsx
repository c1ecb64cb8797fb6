/*
 * Lists the recovery contacts and removes one in two steps. The delete button of a row merely
 * calls askToRemove; while recovery.leaving names a contact, a confirmation stands above the rows,
 * where remove goes through with it and askToRemove with undefined backs out. The card holds no
 * state of its own, so what it shows follows from the contacts and the recovery object. An empty
 * list gives way to an invitation to add somebody.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import { formatFullDate } from '@/i18n/dates';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import Avatar from '@/ui/Avatar';
import Button, { SecondaryButton } from '@/ui/Button';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetSlop } from '@/ui/touchTarget';

import { RecoveryCard } from './RecoveryCard';
import { shortAddress } from './recoveryRules';
import type { RecoveryContact, SocialRecovery } from './useSocialRecovery';

type Props = {
  /**
   * Handed in apart from recovery, which serves the removal here and does not supply the list.
   */
  contacts: readonly RecoveryContact[];
  recovery: SocialRecovery;
  /**
   * Called from the empty list alone; what follows is up to the page.
   */
  onAdd: () => void;
};

/**
 * The address is the key of a row and has to be unique among the contacts, or React could mix the
 * rows up. The confirmation is drawn once for the card and not per row, so one removal at a time
 * is asked about.
 */
export function ContactsCard({ contacts, recovery, onAdd }: Props) {
  const { t } = useTranslation();
  return (
    <RecoveryCard
      testID="consumer-recovery-contacts-card"
      title={t('recovery.contactsTitle', { count: contacts.length })}
      text={t('recovery.safetyText')}
    >
      {recovery.leaving && <ConfirmRemoval contact={recovery.leaving} recovery={recovery} />}
      {contacts.map((contact) => (
        <ContactRow
          key={contact.address}
          contact={contact}
          onRemove={() => recovery.askToRemove(contact)}
        />
      ))}
      {contacts.length === 0 && <NoContacts onAdd={onAdd} />}
    </RecoveryCard>
  );
}

/**
 * The label of the delete button includes the nickname, since a screen reader would otherwise read
 * the same word for each row. The 40 and 31 given to touchTargetSlop repeat the minimum size in
 * the delete style, so a change to one needs the other.
 */
function ContactRow({ contact, onRemove }: { contact: RecoveryContact; onRemove: () => void }) {
  // The language is passed to the date as well, so that it matches the words around it.
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const { address, nickname, addedAt } = contact;
  return (
    <View style={styles.row}>
      <Avatar circle size={40} label={nickname} />
      <View style={styles.words}>
        <AppText preset="callout" numberOfLines={1}>
          {nickname}
        </AppText>
        <AppText preset="caption" style={styles.muted}>
          {shortAddress(address)}
        </AppText>
        <AppText preset="caption" style={styles.muted}>
          {t('recovery.addedAt', { date: formatFullDate(addedAt, i18n.language) })}
        </AppText>
      </View>
      <Pressable
        role="button"
        aria-label={`${t('common.delete')} ${nickname}`}
        hitSlop={touchTargetSlop(40, 31)}
        onPress={onRemove}
        style={styles.delete}
      >
        <AppText preset="caption" style={styles.deleteLabel}>
          {t('common.delete')}
        </AppText>
      </Pressable>
    </View>
  );
}

/**
 * Cancelling is disabled while the removal runs, so the question cannot be withdrawn halfway. The
 * feedback is shared with the rest of the page, and just its errors are repeated here, next to the
 * buttons that a person would press again.
 */
function ConfirmRemoval({
  contact,
  recovery,
}: {
  contact: RecoveryContact;
  recovery: SocialRecovery;
}) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // remove is not told which contact is meant. The name shown fits the one removed because
  // ContactsCard passes recovery.leaving as the contact, and that has to stay so.
  const { isRemoving, remove, askToRemove, feedback } = recovery;
  return (
    <View testID="consumer-recovery-delete-confirm-card" style={styles.confirm}>
      <View style={styles.row}>
        <AppIcon name="close-circle" color={colors.dangerText} />
        <View style={styles.words}>
          <AppText preset="headline">{t('recovery.confirmDelete')}</AppText>
          <AppText preset="footnote">
            {t('recovery.confirmDeleteMsg', { name: contact.nickname })}
          </AppText>
        </View>
      </View>
      {feedback?.tone === 'error' && (
        <AppText preset="footnote" style={styles.deleteLabel}>
          {feedback.message}
        </AppText>
      )}
      <View style={styles.row}>
        <SecondaryButton
          style={styles.choice}
          label={t('common.cancel')}
          disabled={isRemoving}
          onPress={() => askToRemove(undefined)}
        />
        <Button
          isFinal
          variant="danger"
          style={styles.choice}
          label={t('common.delete')}
          loading={isRemoving}
          onPress={remove}
        />
      </View>
    </View>
  );
}

/**
 * Stands in the same card as the rows would, below a title that then counts 0.
 */
function NoContacts({ onAdd }: { onAdd: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.empty}>
      <AppIcon name="profile" size={28} color={colors.textMuted} />
      <AppText preset="headline" style={styles.centred}>
        {t('recovery.noContacts')}
      </AppText>
      <AppText preset="footnote" style={[styles.muted, styles.centred]}>
        {t('recovery.noContactsHint')}
      </AppText>
      <SecondaryButton
        testID="consumer-recovery-empty-action"
        label={t('recovery.emptyAction')}
        onPress={onAdd}
      />
    </View>
  );
}

/**
 * The words take the width that the picture and the delete button leave, so a long nickname is cut
 * to its one line instead of pushing the button out. Both choices of the confirmation have flex 1
 * and share its width equally, however long their labels are.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  words: { flex: 1, minWidth: 0, gap: 2 },
  muted: { color: colors.textMuted },
  centred: { textAlign: 'center' },
  delete: {
    minWidth: 40,
    minHeight: 31,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
    backgroundColor: colors.dangerSoft,
  },
  deleteLabel: { color: colors.dangerText, fontWeight: '600' },
  confirm: {
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.lg,
    backgroundColor: colors.dangerSoft,
  },
  choice: { flex: 1 },
  empty: { alignItems: 'center', gap: spacing.sm },
}));
