import { type PropsWithChildren, type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { KeyboardAvoidingView, ScrollView, View, type ViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '@/ui/AppText';
import { TextButton } from '@/ui/Button';
import { type Feedback, FeedbackCard } from '@/ui/form/FeedbackCard';
import { SubmitButton, type SubmitButtonProps } from '@/ui/form/SubmitButton';
import { themedStyles } from '@/ui/theme';
import { TitledPage } from '@/ui/TitledPage';
import { minTouchTarget } from '@/ui/touchTarget';

type FooterProps = {
  /** Leads to the payments of before. */
  link: { testID: string; label: string; onPress: () => void };
  action?: SubmitButtonProps;
};

type PageProps = PropsWithChildren<{
  title: string;
  /** What came of the last press. */
  feedback?: Feedback;
  feedbackTestID: string;
  action: SubmitButtonProps;
  /** For pages that scroll by themselves, too. */
  scrollRef?: RefObject<ScrollView | null>;
}> &
  FooterProps;

/** A form that pays from the wallet: sections, and under them what came of it and the button. */
export function PaymentPage({
  title,
  feedback,
  feedbackTestID,
  link,
  action,
  scrollRef,
  children,
}: PageProps) {
  const styles = useStyles();
  const ownScrollRef = useRef<ScrollView>(null);
  const scroll = scrollRef ?? ownScrollRef;

  // What came of the press stands at the end, under the edge of most phones.
  const showFeedback = () => {
    if (feedback) scroll.current?.scrollToEnd();
  };
  useEffect(showFeedback, [feedback, scroll]); // may take the room of the one before

  return (
    <TitledPage material="chrome" title={title}>
      <KeyboardAvoidingView behavior="padding" style={styles.page}>
        <ScrollView
          ref={scroll}
          keyboardShouldPersistTaps="handled"
          onContentSizeChange={showFeedback}
          contentContainerStyle={styles.content}
        >
          {children}
          <FeedbackCard testID={feedbackTestID} feedback={feedback} />
        </ScrollView>
        <PaymentFooter link={link} action={action} />
      </KeyboardAvoidingView>
    </TitledPage>
  );
}

/** Stays in sight under a form, however long that is. */
export function PaymentFooter({ link, action }: FooterProps) {
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.footer, { paddingBottom: Math.max(bottom, 16) }]}>
      <TextButton {...link} />
      {action && <SubmitButton isFinal {...action} />}
    </View>
  );
}

type SectionProps = PropsWithChildren<{
  label: string;
  /** Buttons at the end of its line. */
  actions?: ReactNode;
  /** Stands under the panel. */
  hint?: string;
  /** Of the panel. */
  testID?: string;
  /** Tells where in the page it stands. */
  onLayout?: ViewProps['onLayout'];
}>;

/** One subject of the form: a panel under its name. */
export function PaymentSection({ label, actions, hint, testID, onLayout, children }: SectionProps) {
  const styles = useStyles();
  return (
    <View onLayout={onLayout} style={styles.section}>
      <View style={[styles.labelLine, actions !== undefined && styles.withActions]}>
        <AppText role="heading" preset="footnote" style={styles.muted}>
          {label}
        </AppText>
        {actions}
      </View>
      <View testID={testID} style={styles.panel}>
        {children}
      </View>
      {hint ? (
        <AppText preset="caption" style={[styles.muted, styles.centred]}>
          {hint}
        </AppText>
      ) : null}
    </View>
  );
}

type NoteProps = { text: string; isFault?: boolean; testID?: string };

/** A line in a panel about what is above it. An empty one keeps its room for a text to come. */
export function PaymentNote({ text, isFault = false, testID }: NoteProps) {
  const styles = useStyles();
  return (
    <AppText
      testID={testID}
      preset="footnote"
      aria-live={isFault ? 'polite' : 'off'}
      style={[styles.centred, isFault ? styles.fault : styles.muted]}
    >
      {text || NO_BREAK_SPACE}
    </AppText>
  );
}

const NO_BREAK_SPACE = '\u00A0';

const useStyles = themedStyles(({ colors, radius, spacing }) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  content: { padding: spacing.lg, gap: spacing.xl },
  section: { gap: spacing.sm },
  labelLine: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  withActions: { minHeight: minTouchTarget(), marginVertical: -spacing.sm },
  panel: { borderRadius: radius.lg, overflow: 'hidden', backgroundColor: colors.surface },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  fault: { color: colors.dangerText, fontWeight: '600' },
  footer: { paddingHorizontal: spacing.lg, paddingTop: spacing.xs },
}));
