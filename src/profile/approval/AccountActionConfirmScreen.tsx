/*
 * Carries one scanned account change from the question to its outcome. The route gives the session
 * id and the scan secret, useAccountAction holds the session and the answers, and ApprovalPage
 * frames whatever is to be shown. Before the session arrives both children are falsy, which the
 * frame takes for loading; afterwards isApproved decides between question and outcome, so the two
 * never stand together.
 */
import { useTranslation } from '@/i18n';
import { goBack } from '@/platform/navigation';
import { useTextParameters } from '@/platform/useTextParameters';
import { OutcomePage } from '@/ui/OutcomePage';

import { AccountActionRequest } from './AccountActionRequest';
import { ApprovalPage, Question } from './ApprovalPage';
import { useAccountAction } from './useAccountAction';
import type { ScannedCode } from './useApproval';

/** Asks the account's holder about a change that was started on the merchants' web console. */
export function AccountActionConfirmScreen() {
  const { t } = useTranslation();
  const { sessionId, scanSecret } = useTextParameters<'/account-action-confirm'>();
  // Checked before AccountAction is mounted, because its hook takes both values as given.
  if (!sessionId || !scanSecret) {
    const error = t('accountAction.errorInvalidQR');
    return <ApprovalPage words="accountAction" error={error} onBack={goBack} onDone={goBack} />;
  }
  // Another code can come to the open page, which then begins anew.
  const key = JSON.stringify([sessionId, scanSecret]);
  // A changed key discards the old component with its state. JSON keeps the parts apart: 'a' with
  // 'bc' and 'ab' with 'c' give different keys, though both would join to 'abc'.
  return <AccountAction key={key} sessionId={sessionId} scanSecret={scanSecret} />;
}

function AccountAction(code: ScannedCode) {
  const { t } = useTranslation();
  // The hook's own back serves the title bar as well as the outcome's button, whose label promises
  // a sign-out when endsSession is set.
  const { approval, endsSession, isSigningOut, approve, back } = useAccountAction(code);
  const { session, isApproved } = approval;

  return (
    <ApprovalPage
      words="accountAction"
      error={approval.scanError}
      onBack={back}
      onDone={approval.leave}
    >
      {session && !isApproved && (
        <Question words="accountAction" approval={approval} onApprove={approve}>
          <AccountActionRequest {...session} />
        </Question>
      )}
      {isApproved && (
        <OutcomePage
          isGood
          title={t('accountAction.approvedTitle')}
          message={t(
            endsSession ? 'accountAction.approvedHint' : 'accountAction.bindingApprovedHint',
          )}
          label={t(endsSession ? 'accountAction.signOutNow' : 'common.done')}
          isBusy={isSigningOut}
          onPress={back}
        />
      )}
    </ApprovalPage>
  );
}
