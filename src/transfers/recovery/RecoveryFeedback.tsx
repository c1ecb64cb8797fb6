import { type TextKey, useTranslation } from '@/i18n';
import { FeedbackCard } from '@/ui/form/FeedbackCard';
import { useTheme } from '@/ui/theme';

type Props = {
  testID: string;
  tone?: 'info' | 'error';
  text?: TextKey;
  /** The next answer is on its way, and gets the room of the last one. */
  isBusy: boolean;
};

/** What came of the last button. Above the list: the payment may stand far down in it. */
export function RecoveryFeedback({ testID, tone = 'info', text, isBusy }: Props) {
  const { t } = useTranslation();
  const { spacing } = useTheme();
  if (!text && !isBusy) return null;
  return (
    <FeedbackCard
      testID={testID}
      feedback={text && { tone, message: t(text) }}
      style={{ marginTop: spacing.lg, marginHorizontal: spacing.lg }}
    />
  );
}
