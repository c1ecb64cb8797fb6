/*
 * Shows where a web sign-in comes from and lets the person choose the context it is for. It keeps
 * no state: a tapped row hands its id to onChoose, and the mark moves only when the parent comes
 * back with a new contextId. The texts about origin, device and IP hint are shown as the session
 * brings them.
 */
import { Pressable, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { WebLoginSession } from '@/services/api/approvals';
import AppIcon, { type AppIconName } from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { themedStyles, useTheme } from '@/ui/theme';

type Props = {
  session: WebLoginSession;
  /**
   * undefined as long as nothing is chosen, and then no row is marked. The parent may also fill it
   * without a tap, as it does for a single context.
   */
  contextId: string | undefined;
  /**
   * Called on each tap, also for the row that is already selected, so it has to bear the same id
   * twice.
   */
  onChoose: (contextId: string) => void;
};

/** Who asks from where, and the wallets that may sign in. */
export function WebLoginRequest({ session, contextId, onChoose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  // An empty list shows the error text over a radio group without rows. The contextId serves as
  // React key and as the mark of selection, so it must be unique within the session: two rows with
  // the same id would be selected together.
  return (
    <View style={styles.body}>
      <SectionLabel text={t('webLogin.deviceSectionTitle')} />
      <View style={styles.card}>
        <Detail icon="qr-code" label={t('webLogin.origin')} value={session.origin} />
        <Detail icon="setting" label={t('webLogin.device')} value={session.deviceName} />
        <Detail icon="location" label={t('webLogin.ipHint')} value={session.ipHint} />
      </View>
      <SectionLabel text={t('webLogin.contextSectionTitle')} />
      {session.contexts.length === 0 && (
        <AppText style={styles.error}>{t('webLogin.errorNoMerchant')}</AppText>
      )}
      <View role="radiogroup" style={styles.contexts}>
        {session.contexts.map((context) => (
          <ContextRow
            key={context.contextId}
            context={context}
            isSelected={context.contextId === contextId}
            onSelect={onChoose}
          />
        ))}
      </View>
    </View>
  );
}

/**
 * The capitals come from the style alone, so the translations can keep their normal spelling.
 */
function SectionLabel({ text }: { text: string }) {
  const styles = useStyles();
  return (
    <AppText role="heading" preset="caption" style={styles.sectionLabel}>
      {text}
    </AppText>
  );
}

/**
 * The label keeps to its text while the value takes the rest of the row, aligned to the right and
 * wrapping when it is long.
 */
function Detail({ icon, label, value }: { icon: AppIconName; label: string; value: string }) {
  const { colors } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.detail}>
      <AppIcon name={icon} color={colors.textMuted} />
      <AppText preset="subhead" style={styles.muted}>
        {label}
      </AppText>
      <AppText preset="subhead" style={styles.value}>
        {value}
      </AppText>
    </View>
  );
}

type ContextRowProps = {
  /**
   * Derived from the session's type, so that a row follows any change to the contexts there.
   */
  context: WebLoginSession['contexts'][number];
  isSelected: boolean;
  onSelect: (contextId: string) => void;
};

function ContextRow({ context, isSelected, onSelect }: ContextRowProps) {
  const { colors } = useTheme();
  const styles = useStyles();
  // 'Main' and 'Cashier' become 'Main · Cashier'. With one of them missing the other stands
  // without a dot, and with neither the string is empty and its line is left out.
  const details = [context.walletLabel, context.staffRole].filter(Boolean).join(' · ');
  // The selection is told by more than colour: aria-checked carries it to screen readers, and a
  // check mark stands beside the coloured border. The selected style comes last in the list, so
  // its colours win over those of the plain row.
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      onPress={() => onSelect(context.contextId)}
      style={[styles.context, isSelected && styles.selected]}
    >
      <View style={styles.contextWords}>
        <AppText preset="headline">{context.label}</AppText>
        {details !== '' && (
          <AppText preset="footnote" style={styles.muted}>
            {details}
          </AppText>
        )}
      </View>
      {isSelected && <AppIcon name="checkmark" color={colors.accent} />}
    </Pressable>
  );
}

/**
 * The plain row already has a border of 1, and selecting only recolours it, so the rows keep their
 * size. Heights are given as minimums, which lets a row grow with a wrapped value or a larger
 * font.
 */
const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  body: { gap: spacing.md },
  sectionLabel: { color: colors.textMuted, fontWeight: '600', textTransform: 'uppercase' },
  card: { borderRadius: radius.lg, backgroundColor: colors.surface, paddingHorizontal: spacing.lg },
  detail: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    gap: spacing.md,
    paddingVertical: spacing.sm,
  },
  muted: { color: colors.textMuted },
  value: { flex: 1, minWidth: 0, textAlign: 'right' }, // else a long address is cut off in browsers
  contexts: { gap: spacing.sm },
  context: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  selected: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  contextWords: { flex: 1, gap: 2 },
  error: { color: colors.dangerText },
}));
