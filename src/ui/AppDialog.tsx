/*
 * Shows a modal card with an optional title, message and preview above a column of buttons. It
 * keeps no state of its own: the owner sets `visible` and is asked through `onRequestClose` to
 * change it. Every button goes through `press`, which asks for closing and then runs the button's
 * action, while the backdrop and the modal's own close request ask for closing alone. Text and
 * buttons scroll separately, so that neither pushes the other off the card.
 */
import { useId } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';

import { useTranslation } from '@/i18n';

import AdaptiveModal from './AdaptiveModal';
import { AppText } from './AppText';
import { Backdrop } from './Backdrop';
import { FinalPressable } from './rest/FinalPressable';
import { themedStyles } from './theme';

/**
 * `style` picks the text style of the same name in `useStyles`, and `default` when it is missing.
 * A button without `onPress` just closes the dialog.
 */
export type DialogButton = {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
};

export type AppDialogProps = {
  visible: boolean;
  title?: string;
  message?: string;
  /** Quoted under the message, for example the post that is about to be deleted. */
  preview?: string;
  /** One below the other. Without any there is an "OK". */
  buttons?: readonly DialogButton[];
  /**
   * The only way in which the dialog asks to be closed. If the owner leaves `visible` true, the
   * card stays, even after a button's action has run.
   */
  onRequestClose?: () => void;
};

/** The app's own alert. Screens keep its state with `useDialog`. */
export default function AppDialog({
  visible,
  title,
  message,
  preview,
  buttons,
  onRequestClose,
}: AppDialogProps) {
  const styles = useStyles();
  const { t } = useTranslation();
  // Limits the button list to 0.6 of the window: in a window 800 high it scrolls beyond 480.
  const { height } = useWindowDimensions();
  // Ties the message to the dialog as its description, but only beside a title. Without one the
  // message is already the dialog's label, and a screen reader would get it twice.
  const messageId = useId();
  // Decides whether the first button gets a line above it; later buttons have one in any case. An
  // empty string counts as no text, and a preview alone doesn't count either.
  const hasText = Boolean(title || message);
  // An empty array is treated like a missing one, so there is a button in either case. The "OK"
  // has no action and only asks for closing.
  const shownButtons = buttons?.length ? buttons : [{ text: t('common.ok') }];

  // Asking for closing doesn't change `visible` within this call, so the button's action still
  // runs after it.
  function press(button: DialogButton) {
    if (!visible) return; // the keyboard still reaches a card that fades away
    // Away with this dialog first, so that the action may show the next one.
    onRequestClose?.();
    button.onPress?.();
  }

  // The label falls back from title to message to a general text, so a dialog of buttons alone has
  // a name too.
  return (
    <AdaptiveModal
      transparent
      animationType="fade"
      visible={visible}
      onRequestClose={onRequestClose}
      aria-label={title || message || t('chat.moreOptions')}
      {...(title && message && { 'aria-describedby': messageId })}
    >
      <View style={styles.screen}>
        <View testID="app-dialog-card" accessibilityViewIsModal style={styles.card}>
          <ScrollView bounces={false} keyboardShouldPersistTaps="handled" style={styles.scroll}>
            {title ? (
              <AppText
                role="heading"
                preset="headline"
                style={[styles.title, !message && styles.last]}
              >
                {title}
              </AppText>
            ) : null}
            {message ? (
              <AppText
                id={messageId}
                preset="subhead"
                style={[
                  styles.message,
                  !title && styles.alone,
                  preview !== undefined && styles.emphasised,
                ]}
              >
                {message}
              </AppText>
            ) : null}
            {preview ? (
              <View testID="app-dialog-preview" style={styles.preview}>
                <AppText preset="footnote" style={styles.previewText}>
                  {preview}
                </AppText>
              </View>
            ) : null}
          </ScrollView>
          <ScrollView
            bounces={false}
            keyboardShouldPersistTaps="handled"
            style={[styles.buttons, { maxHeight: 0.6 * height }]}
          >
            {shownButtons.map((button, index) => (
              <FinalPressable
                key={index}
                subject={button.text}
                role="button"
                onPress={() => press(button)}
                style={({ pressed }) => [
                  styles.button,
                  (index > 0 || hasText) && styles.line,
                  pressed && styles.pressed,
                ]}
              >
                <AppText preset="callout" style={[styles.label, styles[button.style ?? 'default']]}>
                  {button.text}
                </AppText>
              </FinalPressable>
            ))}
          </ScrollView>
        </View>
        <Backdrop testID="app-dialog-backdrop" onPress={onRequestClose} />
      </View>
    </AdaptiveModal>
  );
}

/**
 * `default`, `cancel` and `destructive` are looked up by a button's `style` and must keep the
 * names used in `DialogButton`. The card's `zIndex` lifts it over the backdrop, which comes later
 * in the tree and would otherwise cover it and take its touches.
 */
const useStyles = themedStyles(({ colors, radius, shadow, hairline, mode }) => ({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 40,
    paddingVertical: 24,
  },
  card: {
    zIndex: 1,
    width: '100%',
    maxWidth: 480,
    maxHeight: '85%',
    overflow: 'hidden',
    backgroundColor: colors.surface,
    borderRadius: radius.xl,
    borderWidth: hairline,
    borderColor: colors.border,
    ...shadow.float,
  },
  scroll: { flexGrow: 0, flexShrink: 1 },
  buttons: { flexGrow: 0, flexShrink: 0 }, // stay in sight under a long text
  title: {
    fontWeight: '700',
    color: colors.text,
    textAlign: 'center',
    marginTop: 20,
    marginHorizontal: 20,
    marginBottom: 4,
  },
  message: {
    color: colors.textMuted,
    marginHorizontal: 20,
    marginBottom: 16,
  },
  alone: { marginTop: 20 },
  last: { marginBottom: 20 },
  emphasised: { color: colors.text, fontWeight: '600' },
  preview: {
    marginHorizontal: 20,
    marginBottom: 20,
    padding: 12,
    backgroundColor: colors.surfaceMuted,
    borderRadius: radius.md,
    borderLeftWidth: 3,
    borderLeftColor: colors.border,
  },
  previewText: { color: mode === 'dark' ? '#A3AFB9' : '#667085' },
  button: {
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 14,
  },
  line: { borderTopWidth: hairline, borderTopColor: colors.border },
  pressed: { opacity: 0.65 },
  label: { textAlign: 'center' },
  default: { color: colors.text, fontWeight: '600' },
  cancel: { color: colors.textMuted, fontWeight: '400' },
  destructive: { color: colors.dangerText, fontWeight: '600' },
}));
