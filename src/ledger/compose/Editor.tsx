/*
 * Draws the page on which a post is written or edited, and ties it to a composer that is kept for
 * as long as the component is mounted. The composer has two stores, the draft and the progress of
 * publishing, and the page is drawn from both. Typing and the choice of visibility go back through
 * `composer.change`, and the publish button calls `composer.publish`. Writing is possible only
 * while the page is ready and the progress is idle. Once the progress says "published" and the
 * page has the focus, it closes itself.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { KeyboardAvoidingView, Platform, ScrollView, TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { useBackKey } from '@/platform/useBackKey';
import { registerLogoutHook } from '@/session';
import { themedStyles, useTheme } from '@/ui/theme';
import { useToast } from '@/ui/useToast';

import { createComposer } from './createComposer';
import { type Draft, hasContent, MAX_TEXT_LENGTH, withText } from './draft/draft';
import { Attachments } from './parts/Attachments';
import { ComposeBar } from './parts/ComposeBar';
import { ComposeStatus } from './parts/ComposeStatus';
import { UploadProgress } from './parts/UploadProgress';
import { VisibilityChoice } from './parts/VisibilityChoice';
import type { Author } from './publish/createAuthor';
import type { Publishing } from './publish/publishDraft';
import { useDefaultVisibility } from './useDefaultVisibility';
import { useFoundLinks } from './useFoundLinks';

type Props = {
  /** Nothing can be written until "ready". */
  phase: 'loading' | 'failed' | 'ready';
  isEdit: boolean;
  author: Author;
  sendPost: Publishing['sendPost'];
  initial: Draft;
  onRetry: () => void;
  /** Gives up the draft. */
  onStartOver: () => void;
};

export function Editor({ phase, isEdit, author, sendPost, initial, onRetry, onStartOver }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  // The inset counts only above 16: with none the first argument is 40, with an inset of 34 it is
  // 58.
  const { toast, showToast } = useToast(24 + Math.max(bottom, 16), { stayMs: 2400 });

  // Made once, from the props of the first drawing; a later `initial`, `author` or `sendPost`
  // doesn't reach it. That is why the page gives the editor another key when loading is done.
  const [composer] = useState(() =>
    createComposer({ initial, isEdit, author, sendPost, showToast }),
  );
  const draft = useSyncExternalStore(composer.drafts.subscribe, composer.drafts.getSnapshot);
  const progress = useSyncExternalStore(composer.progress.subscribe, composer.progress.getSnapshot);
  const isEditable = phase === 'ready' && progress.phase === 'idle';
  // A conflict sits between the two flags: the draft is locked, since the progress isn't idle, yet
  // the back key works. "published" still counts as publishing, so the key can't go back a second
  // time.
  const isPublishing = progress.phase !== 'idle' && progress.phase !== 'conflict';

  // Uploads would go on for the next account.
  useEffect(() => registerLogoutHook(composer.stop), [composer]);
  // Here `stop` is the clean-up, so it runs when the editor goes away, also when a new key
  // replaces it.
  useEffect(() => composer.stop, [composer]);

  // Leaving gives up the uploads, and with them the draft: the back key rests when "✕" does.
  useBackKey(() => {
    if (!isPublishing) goBack();
  });

  // Another page may have come over this one meanwhile; going back would close that.
  const isFocused = useIsFocused();
  // If publishing ends under another page, this stays false and turns true when the focus returns;
  // the effect then goes back once.
  const isDone = progress.phase === 'published' && isFocused;
  useEffect(() => {
    if (isDone) goBack();
  }, [isDone]);

  useFoundLinks(composer, draft, isEditable);
  // `isBegun` compares objects, not contents, so it needs an `initial` that stays the same between
  // drawings, as that of a new post does. An edit gets a fresh one each time its page is drawn,
  // but there no default is wanted.
  const defaultVisibility = useDefaultVisibility({
    isWanted: phase === 'ready' && !isEdit,
    isBegun: draft !== initial,
  });
  // The default isn't written into the draft: it is shown as chosen and handed to
  // `composer.publish` separately, until the user's own choice takes its place.
  const visibility = draft.visibility ?? defaultVisibility;

  return (
    <KeyboardAvoidingView testID="ledger-compose" behavior="padding" style={styles.screen}>
      <ComposeBar
        isEdit={isEdit}
        isPublishing={isPublishing}
        canPublish={isEditable && !draft.picking && hasContent(draft)}
        onPublish={() => composer.publish(visibility)}
      />
      <View style={styles.status}>
        <ComposeStatus
          phase={phase}
          isEdit={isEdit}
          hasConflict={progress.phase === 'conflict'}
          onRetry={onRetry}
          onStartOver={onStartOver}
        />
      </View>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
      >
        <TextInput
          testID="compose-input"
          aria-label={t('ledger.composePlaceholder')}
          placeholder={t('ledger.composePlaceholder')}
          placeholderTextColor={colors.textTertiary}
          multiline
          maxLength={MAX_TEXT_LENGTH}
          readOnly={!isEditable}
          value={draft.text}
          onChangeText={(text) => composer.change((now) => withText(now, text))}
          style={styles.input}
        />
        <Attachments composer={composer} draft={draft} isEditable={isEditable} />
        {progress.phase === 'uploading' && progress.percent !== null && (
          <UploadProgress percent={progress.percent} onCancel={composer.cancel} />
        )}
        <VisibilityChoice
          chosen={visibility}
          isDisabled={!isEditable}
          onChoose={(choice) => composer.change((now) => ({ ...now, visibility: choice }))}
        />
      </ScrollView>
      {toast}
    </KeyboardAvoidingView>
  );
}

/** Phones let a field grow with its text by themselves. */
const growing = Platform.select<object>({ web: { fieldSizing: 'content' } });

/**
 * On phones `growing` is undefined, and spreading that adds nothing to the input's style.
 */
const useStyles = themedStyles(({ colors, radius, spacing, typography }) => ({
  screen: { flex: 1 },
  status: { paddingHorizontal: spacing.lg },
  content: { padding: spacing.lg, gap: spacing.lg },
  input: {
    minHeight: 140,
    padding: spacing.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    color: colors.text,
    fontFamily: 'Inter_400Regular',
    fontSize: typography.body.fontSize,
    lineHeight: typography.body.lineHeight,
    textAlignVertical: 'top',
    ...growing,
  },
}));
