/*
 * Carries a scanned web sign-in from its code to an approved or declined session. The route gives
 * the session id and the scan secret; useApproval is handed the requests for scanning and
 * rejecting along with the error texts, and gives back the session and its progress. Only the
 * chosen context is state of this page, and it is sent along with the approval.
 */
import { useState } from 'react';

import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { accepted } from '@/services/api/accepted';
import {
  approveWebLoginSession,
  rejectWebLoginSession,
  scanWebLoginSession,
} from '@/services/api/approvals';
import { OutcomePage } from '@/ui/OutcomePage';

import { ApprovalPage, Question } from './ApprovalPage';
import { mapWebLoginErrorMessage } from './errorTexts';
import { type ScannedCode, useApproval } from './useApproval';
import { WebLoginRequest } from './WebLoginRequest';

/** Lets somebody into the merchants' web console whose code was just scanned. */
export function WebLoginConfirmScreen() {
  const { t } = useTranslation();
  const { sessionId, scanSecret } = useTextParameters<'/web-login-confirm'>();
  // Without both values there is nothing to scan, so useApproval isn't even mounted and the page
  // shows its error at once.
  if (!sessionId || !scanSecret) {
    const error = t('webLogin.errorInvalidQR');
    return <ApprovalPage words="webLogin" error={error} onBack={goBack} onDone={goBack} />;
  }
  // Another code can come to the open page: nobody may approve it under the first one's name.
  const key = JSON.stringify([sessionId, scanSecret]);
  // The key covers both values, so a new secret for the same session also starts afresh, without
  // the context chosen before.
  return <WebLogin key={key} sessionId={sessionId} scanSecret={scanSecret} />;
}

async function scan({ sessionId, scanSecret }: ScannedCode) {
  const session = await accepted(scanWebLoginSession(sessionId, scanSecret));
  // A reply without a list of contexts is made to fail as a scan, because the page goes on to read
  // the list's length and map over it.
  if (!Array.isArray(session?.contexts)) throw new Error('');
  return session;
}

function WebLogin(code: ScannedCode) {
  const { sessionId, scanSecret } = code;
  const { t } = useTranslation();
  const approval = useApproval(code, {
    scan,
    reject: () => rejectWebLoginSession(sessionId, scanSecret),
    errorText: (words) => mapWebLoginErrorMessage(t, words),
  });
  const { session, isApproved } = approval;
  const [chosenId, choose] = useState<string>();
  const contexts = session?.contexts ?? [];
  // A single context is taken without a tap. With two, contextId stays undefined until one is
  // chosen, and with none it stays so for good, which keeps the approve button disabled.
  const contextId = contexts.length === 1 ? contexts[0]?.contextId : chosenId;

  function approve() {
    // The button is disabled without a context already; the check also narrows the type to string
    // for the request below.
    if (!contextId) return;
    approval.approve(() => accepted(approveWebLoginSession(sessionId, scanSecret, contextId)));
  }

  return (
    <ApprovalPage
      words="webLogin"
      error={approval.scanError}
      onBack={approval.back}
      onDone={approval.leave}
    >
      {session && !isApproved && (
        <Question
          words="webLogin"
          approval={approval}
          canApprove={contextId !== undefined}
          onApprove={approve}
        >
          <WebLoginRequest session={session} contextId={contextId} onChoose={choose} />
        </Question>
      )}
      {isApproved && (
        <OutcomePage
          isGood
          title={t('webLogin.approvedTitle')}
          message={t('webLogin.approvedHint')}
          label={t('common.done')}
          onPress={approval.leave}
        />
      )}
    </ApprovalPage>
  );
}
