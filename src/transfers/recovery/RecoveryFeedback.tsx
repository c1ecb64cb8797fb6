import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { useTheme } from '@/ui/theme';

type Props = {
  testID: string;
  tone?: 'info' | 'error';
  text?: string;
  /** The next answer is on its way, and gets the room of the last one. */
  isBusy: boolean;
};

/** What came of the last button. Above the list: the payment may stand far down in it. */
export function RecoveryFeedback({ testID, tone = 'info', text, isBusy }: Props) {
  const { spacing } = useTheme();
  if (!text && !isBusy) return null;
  return (
    <FeedbackCard
      testID={testID}
      feedback={text ? { tone, message: text } : undefined}
      style={{ marginTop: spacing.lg, marginHorizontal: spacing.lg }}
    />
  );
}
