/*
 * Draws the text field, its buttons and the panels that open around it. Text, panel and quoted
 * message live in the composer's context; the components here render them and pass typing and
 * presses back. A single `panel` value decides what is open, so there are never two panels at
 * once: mentions stand above the field, the other two below it. `ReplyBar` and `PanelButton` read
 * that context themselves, which keeps their props few.
 */
import type { ReactNode } from 'react';
import { Pressable, TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Circle, Path } from 'react-native-svg';

import { useTranslation } from '@/i18n';
import { labelled } from '@/i18n/labelled';
import AppIcon from '@/ui/AppIcon';
import { AppText } from '@/ui/AppText';
import { IconSvg } from '@/ui/IconSvg';
import { themedStyles, useTheme } from '@/ui/theme';
import { touchTargetFrame } from '@/ui/touchTarget';

import { replySenderName, useRoom } from '../RoomContext';
import { useComposer } from './ComposerContext';
import { EmojiPanel } from './EmojiPanel';
import { MentionPicker } from './MentionPicker';
import { PlusMenu } from './PlusMenu';

/** Where a message is written, with all that can be sent instead of words. */
export function Composer({ isKeyboardOpen }: { isKeyboardOpen: boolean }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  // The bottom inset counts only while the keyboard is closed, and then as at least 20: an inset
  // of 34 gives 34, one of 0 gives 20. Above the keyboard a fixed 12 is enough.
  const { left, right, bottom } = useSafeAreaInsets();
  // Focusing the field calls `closePanels`, so a panel makes way for the keyboard. Opening a panel
  // does the reverse and dismisses the keyboard.
  const { text, panel, inputRef, type, closePanels, send } = useComposer();
  // White space alone counts as empty, just as in `send`, which trims the text before it checks.
  const isEmpty = text.trim() === '';

  return (
    <View
      testID="chatx-composer-surface"
      style={[
        styles.surface,
        { marginLeft: left, marginRight: right },
        { paddingBottom: isKeyboardOpen ? 12 : Math.max(bottom, 20) },
      ]}
    >
      {panel === 'mentions' && <MentionPicker />}
      <ReplyBar />
      <View style={styles.row}>
        <TextInput
          ref={inputRef}
          testID="chatx-input"
          multiline
          value={text}
          onChangeText={type}
          onFocus={closePanels}
          placeholder={t('chatx.inputPlaceholder')}
          aria-label={t('chatx.inputPlaceholder')}
          placeholderTextColor={colors.textTertiary}
          textAlignVertical="top"
          style={styles.input}
        />
        <PanelButton opens="emoji" label={t('chatx.emoji')}>
          <Path d="M9 9.5v.5M15 9.5v.5M8 14.5c2 2.6 6 2.6 8 0" />
        </PanelButton>
        <PanelButton opens="plus" label={t('chat.moreOptions')}>
          <Path d="M12 7.5v9M7.5 12h9" />
        </PanelButton>
        <IconButton id="send" label={t('chatx.send')} isDisabled={isEmpty} onPress={send}>
          <AppIcon name="csg-send" size={24} color={colors.text} />
        </IconButton>
      </View>
      {panel === 'plus' && <PlusMenu />}
      {panel === 'emoji' && <EmojiPanel />}
    </View>
  );
}

/**
 * The children are strokes inside the circle that the button draws, in the coordinates of its 24
 * by 24 box.
 */
type PanelButtonProps = { opens: 'emoji' | 'plus'; label: string; children: ReactNode };

function PanelButton({ opens, label, children }: PanelButtonProps) {
  const { colors } = useTheme();
  const { panel, togglePanel } = useComposer();
  // Derived from the shared `panel`, so opening one panel shows the other button as closed without
  // a word between them.
  const isOpen = panel === opens;
  return (
    <IconButton id={opens} label={label} isOpen={isOpen} onPress={() => togglePanel(opens)}>
      <IconSvg
        width={24}
        height={24}
        viewBox="0 0 24 24"
        stroke={isOpen ? colors.accentText : colors.textMuted}
        strokeWidth={1.5}
        strokeLinecap="round"
      >
        <Circle cx="12" cy="12" r="9.5" />
        {children}
      </IconSvg>
    </IconButton>
  );
}

/**
 * Without `isOpen`, `aria-expanded` stays undefined, so the send button isn't announced as
 * something that unfolds.
 */
type IconButtonProps = {
  id: string;
  label: string;
  isOpen?: boolean;
  isDisabled?: boolean;
  onPress: () => void;
  children: ReactNode;
};

/**
 * The `id` only names the button for tests: `send` becomes `chatx-send`. Disabled and pressed
 * share one dimmed look.
 */
function IconButton({ id, label, isOpen, isDisabled, onPress, children }: IconButtonProps) {
  const styles = useStyles();
  return (
    <Pressable
      testID={`chatx-${id}`}
      role="button"
      aria-label={label}
      aria-expanded={isOpen}
      disabled={isDisabled}
      onPress={onPress}
      style={({ pressed }) => [styles.button, (isDisabled || pressed) && styles.dimmed]}
    >
      {children}
    </Pressable>
  );
}

function ReplyBar() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const room = useRoom();
  // `replyTo(null)` drops just the quoted message; the text and the picked members stay in the
  // draft.
  const { replyTarget, replyTo } = useComposer();
  // Has to follow the hooks: React needs the same ones in every render, whether or not there is a
  // quote.
  if (!replyTarget) return null;
  const { kind, body } = replyTarget;
  const name = replySenderName(room, replyTarget, t);
  // `send` makes the same choice, so the bar shows the words that the reply will quote.
  const quoted = kind === 'image' ? t('chatx.imageMessage') : body;
  return (
    <View testID="chatx-reply-bar" style={styles.reply}>
      <AppText preset="footnote" numberOfLines={1} style={styles.replyText}>
        {labelled(t('chatx.replyingTo', { name }), quoted)}
      </AppText>
      <Pressable
        testID="chatx-reply-cancel"
        role="button"
        aria-label={t('common.cancel')}
        onPress={() => replyTo(null)}
        style={styles.button}
      >
        <AppIcon name="close-circle" size={18} color={colors.textMuted} />
      </Pressable>
    </View>
  );
}

/**
 * The field grows from 48 to 228, and `flex-end` keeps the buttons beside its last line meanwhile.
 * Its radius of 24 is half the smallest height, which gives a field of one line round ends.
 * `minWidth: 0` lets it shrink, so that long text doesn't push the buttons out.
 */
const useStyles = themedStyles(({ colors, spacing, radius, typography, hairline }) => ({
  surface: {
    flexShrink: 1, // above the keyboard of a small phone its panels get smaller
    minHeight: 52,
    paddingTop: spacing.sm,
    paddingHorizontal: spacing.md,
    borderTopWidth: hairline,
    borderTopColor: colors.border,
    backgroundColor: colors.surface,
  },
  row: { flexDirection: 'row', alignItems: 'flex-end' },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 48,
    maxHeight: 228,
    paddingHorizontal: spacing.lg,
    paddingVertical: 13,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.bg,
    color: colors.text,
    fontFamily: 'Inter_400Regular',
    fontSize: typography.callout.fontSize,
    lineHeight: typography.callout.lineHeight,
    // The phone's fields grow with their text; a browser has to be asked.
    ...({ fieldSizing: 'content' } as object),
  },
  button: { ...touchTargetFrame(), alignItems: 'center', justifyContent: 'center' },
  dimmed: { opacity: 0.5 },
  reply: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: spacing.md,
    marginBottom: spacing.sm,
    borderRadius: radius.md,
    backgroundColor: colors.surfaceMuted,
  },
  replyText: { flex: 1, color: colors.textMuted },
}));
