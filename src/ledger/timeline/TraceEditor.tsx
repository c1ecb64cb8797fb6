/*
 * Lets the viewer edit a trace in a floating card. `TraceEditor` decides whether the card is open
 * and whether it may close; `Form` holds the draft of note and visibility and hands both to
 * `onSave`. Nothing is stored or closed here after a save: the parent reports progress through
 * `isSaving` and closes the card by setting `trace` to null. Until then the draft exists beside
 * the unchanged trace.
 */
import { Pressable, ScrollView, TextInput, View } from 'react-native';

import { useTranslation } from '@/i18n';
import type { LedgerTrace, PostVisibility } from '@/services/api/types';
import { AppText } from '@/ui/AppText';
import { FloatingCard } from '@/ui/FloatingCard';
import { Spinner } from '@/ui/Spinner';
import { themedStyles, useTheme } from '@/ui/theme';
import { minTouchTarget, touchTargetFrame } from '@/ui/touchTarget';
import { useFilledIn } from '@/ui/useFilledIn';

/**
 * Set as the input's `maxLength`, so it limits what is typed; `onSave` gets the note without a
 * further check.
 */
const MAX_NOTE_LENGTH = 2000;
/**
 * The order is that of the radio buttons. Each value also completes a translation key, as in
 * `ledger.traceVisibilityPUBLIC`, so a new one needs its text as well.
 */
const VISIBILITIES = ['PUBLIC', 'FRIENDS', 'PRIVATE'] as const;

/**
 * Both fields are sent with each save, changed or not. The note goes out untrimmed, and a cleared
 * one is '' rather than null.
 */
export type TraceChanges = { note: string; visibility: PostVisibility };

type Props = {
  /** Null while nothing is edited. */
  trace: LedgerTrace | null;
  /**
   * Locks the whole form while true: the input, the options, saving and each way to close.
   */
  isSaving: boolean;
  onSave: (changes: TraceChanges) => void;
  onClose: () => void;
};

/** Changes the note of an own trace, and who sees it. */
export function TraceEditor({ trace, isSaving, onSave, onClose }: Props) {
  const { t } = useTranslation();
  // Without a handler neither the backdrop nor a button can dismiss the card during a save, so the
  // draft is still there if the save fails.
  const close = isSaving ? undefined : onClose;
  return (
    <FloatingCard
      visible={trace !== null}
      label={t('ledger.editPost')}
      onClose={close}
      onPressOutside={close}
      backdropTestID="ledger-trace-backdrop"
    >
      {trace && (
        <Form key={trace.id} trace={trace} isSaving={isSaving} onSave={onSave} close={close} />
      )}
    </FloatingCard>
  );
}

/**
 * `trace` can't be null here, because the form is rendered only when there is one. `close` is
 * missing during a save.
 */
type FormProps = Pick<Props, 'isSaving' | 'onSave'> & { trace: LedgerTrace; close?: () => void };

/**
 * Holds the draft. Its key is the trace id, so a different trace mounts a new form and can't
 * inherit text typed for the one before; a new object for the same trace keeps the form mounted.
 */
function Form({ trace, isSaving, onSave, close }: FormProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // A controlled input needs a string, so a trace without a note starts with an empty one.
  const [note, setNote] = useFilledIn('note', trace.note ?? '');
  const [visibility, setVisibility] = useFilledIn<PostVisibility>(
    'visibility',
    trace.visibility ?? 'PRIVATE', // a new note alone never lets more people see it
  );

  return (
    <ScrollView
      bounces={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
    >
      <View style={styles.head}>
        <AppText role="heading" preset="headline" style={styles.title}>
          {t('ledger.editPost')}
        </AppText>
        <Pressable
          testID="ledger-trace-close"
          role="button"
          aria-label={t('common.cancel')}
          disabled={isSaving}
          onPress={close}
          style={styles.close}
        >
          <AppText preset="title2" style={styles.muted}>
            ×
          </AppText>
        </Pressable>
      </View>
      <AppText preset="footnote" style={styles.muted}>
        {t('ledger.editTraceHint')}
      </AppText>
      <TextInput
        testID="ledger-trace-note"
        aria-label={t('ledger.editTraceHint')}
        multiline
        maxLength={MAX_NOTE_LENGTH}
        editable={!isSaving}
        value={note}
        onChangeText={setNote}
        style={styles.note}
      />
      <View role="radiogroup">
        {VISIBILITIES.map((option) => {
          // Compared with the draft and not with `trace.visibility`, so the tick moves on a press,
          // before anything is saved.
          const isChosen = option === visibility;
          const label = t(`ledger.traceVisibility${option}`);
          return (
            <Pressable
              key={option}
              role="radio"
              aria-checked={isChosen}
              disabled={isSaving}
              onPress={() => setVisibility(option)}
              style={styles.option}
            >
              <AppText preset="callout" style={isChosen && styles.chosen}>
                {isChosen ? `✓ ${label}` : label}
              </AppText>
            </Pressable>
          );
        })}
      </View>
      <View style={styles.buttons}>
        <Pressable
          testID="ledger-trace-cancel"
          role="button"
          disabled={isSaving}
          onPress={close}
          style={styles.button}
        >
          <AppText preset="callout" style={styles.muted}>
            {t('common.cancel')}
          </AppText>
        </Pressable>
        <Pressable
          testID="ledger-trace-save"
          role="button"
          aria-label={t('common.save')}
          aria-busy={isSaving}
          disabled={isSaving}
          onPress={() => onSave({ note, visibility })}
          style={styles.button}
        >
          {isSaving ? (
            <Spinner color={colors.accent} />
          ) : (
            <AppText preset="callout" style={styles.chosen}>
              {t('common.save')}
            </AppText>
          )}
        </Pressable>
      </View>
    </ScrollView>
  );
}

/**
 * The negative margin on `close` lets its touch frame reach into the padding around it, so the
 * head row grows less. `note` grows with its text from 100 to 160 and then scrolls inside itself.
 */
const useStyles = themedStyles(({ colors, radius, spacing, typography }) => ({
  content: { padding: spacing.xl, gap: spacing.sm },
  head: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  close: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center', margin: -8 },
  muted: { color: colors.textMuted },
  note: {
    minHeight: 100,
    maxHeight: 160,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    color: colors.text,
    fontFamily: 'Inter_400Regular',
    fontSize: typography.callout.fontSize,
    textAlignVertical: 'top',
  },
  option: { minHeight: minTouchTarget(), justifyContent: 'center' },
  chosen: { fontWeight: '600', color: colors.accentText },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: spacing.md },
  button: {
    ...touchTargetFrame(),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
  },
}));
