import { useState } from 'react';

import { type TextKey, useTranslation } from '@/i18n';
import type { Feedback } from '@/ui/form/FeedbackCard';

/** What the page says about the last press, until the form changes. */
export function useFeedback() {
  const { t } = useTranslation();
  const [feedback, setFeedback] = useState<Feedback>();
  return {
    feedback,
    /** The message may be the server's own. Not every end is a failure: see `moneyFault`. */
    showFault: (title: TextKey | undefined, message: string, tone: Feedback['tone'] = 'error') =>
      setFeedback({ tone, title: title && t(title), message }),
    clearFeedback: () => setFeedback(undefined),
  };
}

export type ShowFault = ReturnType<typeof useFeedback>['showFault'];
