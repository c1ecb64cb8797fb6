/*
 * Holds what both approval flows share: a frame that shows an error, a loading state or its
 * children, and a question with its two answers fixed under the scrolled request. Neither keeps
 * the progress of the flow; that comes in through the approval object, and the answers go back out
 * through its decline and the caller's onApprove. The words prefix picks the translations, so the
 * keys used here have to exist under both prefixes.
 */
import { Children, type PropsWithChildren, useRef } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTranslation } from '@/i18n';
import Button from '@/ui/Button';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { LoadingPage } from '@/ui/LoadingPage';
import { OutcomePage } from '@/ui/OutcomePage';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';

import type { Approval } from './useApproval';

/** Where a page has its words: both say the same things, each in its own way. */
type Words = 'webLogin' | 'accountAction';

type PageProps = PropsWithChildren<{
  words: Words;
  /** Why there is nothing to decide. */
  error?: string;
  /**
   * Taken by the title bar, in each of the frame's three states.
   */
  onBack: () => void;
  /**
   * Taken only by the button under an error; an outcome among the children brings its own handler.
   */
  onDone: () => void;
}>;

/** The frame around a question of the web console; without children it is still to come. */
export function ApprovalPage({ words, error, onBack, onDone, children }: PageProps) {
  const { t } = useTranslation();
  // toArray leaves out booleans, null and undefined. Children.count would answer 2 for two `false`
  // children, and the page would stay blank instead of loading.
  const isEmpty = Children.toArray(children).length === 0; // also where each of them is `false`
  // An error goes before everything else and hides the children. It is compared with undefined, so
  // that even an empty message counts as one.
  return (
    <TitledPage material="chrome" title={t(`${words}.title`)} onBack={onBack}>
      {error !== undefined ? (
        <OutcomePage
          title={t(`${words}.errorTitle`)}
          message={error}
          label={t('common.done')}
          onPress={onDone}
        />
      ) : isEmpty ? (
        <LoadingPage text={t('common.loading')} />
      ) : (
        children
      )}
    </TitledPage>
  );
}

type QuestionProps = PropsWithChildren<{
  words: Words;
  /**
   * The session's own shape doesn't matter here: only the two busy flags, the failure and decline
   * are read.
   */
  approval: Approval<object>;
  /**
   * Holds back approving until the caller has what it needs, such as a choice. Declining stays
   * possible.
   */
  canApprove?: boolean;
  onApprove: () => void;
}>;

/** What is asked, over the two answers. */
export function Question({
  words,
  approval,
  canApprove = true,
  onApprove,
  children,
}: QuestionProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const { isApproving, isDeclining, failure } = approval;
  // One answer under way blocks both buttons, so that a request can't be declined while its
  // approval is being sent.
  const isBusy = isApproving || isDeclining;
  const scroll = useRef<ScrollView>(null);
  // The feedback stands at the end of the scrolled content and may appear out of sight. Scrolling
  // waits for the content's new size, since the card has no place before that, and without a
  // failure the page stays where it is.
  return (
    <>
      <ScrollView
        ref={scroll}
        contentContainerStyle={styles.body}
        onContentSizeChange={() => failure && scroll.current?.scrollToEnd()}
      >
        {children}
        <FeedbackCard
          testID="approval-feedback"
          feedback={
            failure === undefined
              ? undefined
              : { tone: 'error', title: t(`${words}.errorTitle`), message: failure }
          }
        />
      </ScrollView>
      <View style={[styles.footer, { paddingBottom: bottom + 16 }]}>
        <Button
          variant="secondary"
          style={styles.button}
          label={t(isDeclining ? `${words}.rejecting` : `${words}.reject`)}
          disabled={isBusy}
          onPress={approval.decline}
        />
        <Button
          isFinal
          style={styles.button}
          label={t(isApproving ? `${words}.confirming` : `${words}.approve`)}
          disabled={isBusy || !canApprove}
          onPress={onApprove}
        />
      </View>
    </>
  );
}

const useStyles = themedStyles(({ spacing }) => ({
  body: { padding: spacing.lg, gap: spacing.lg },
  footer: { flexDirection: 'row', gap: spacing.md, padding: spacing.lg },
  button: { flex: 1 },
}));
