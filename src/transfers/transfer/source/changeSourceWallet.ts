import { isCurrentServerEnvironment } from '@/environment';
import { t } from '@/i18n';
import { openRoute, replaceRoute } from '@/platform/navigation';
import type { RouteParameters } from '@/platform/routes';
import { systemAlert } from '@/platform/systemAlert';
import type { AuthUser } from '@/services/api/types';
import { authStore, type FinancialSession, getSessionSnapshot } from '@/session';
import { askToOpen } from '@/session/appLock';

import { presentSession } from '../../intents/presentSession';

const signInTo = ({ id, email = '' }: AuthUser) =>
  openRoute('/login', { mode: 'addAccount', prefillEmail: email, accountId: id });

/**
 * Signs another of the device's accounts in, and opens the same form for it. The page that asked for it
 * is gone before the answer is there, so nothing here may depend on it.
 */
export async function changeSourceWallet(
  account: AuthUser,
  session: FinancialSession,
  form: RouteParameters<'/transfer'>,
) {
  const permission = await askToOpen(account);
  if (permission === 'refused') return;
  const present = await presentSession(session); // its token may have been renewed before the answer
  if (!present) return;
  if (permission === 'sign-in') return signInTo(account);

  const switching = authStore.switchToAccount(account.publicId);
  const { revision } = getSessionSnapshot();
  replaceRoute('/transfer', { ...form, sourceSwitch: '1' });

  const result = await switching;
  if (result === 'server-away') systemAlert(t('common.networkError'));
  if (result === 'server-stumbled') systemAlert(t('common.pleaseTryLater'));
  if (result !== 'reauth-required') return;
  if (!isCurrentServerEnvironment(session.environment)) return;
  const [owner, user] = await Promise.all([
    authStore.getAccountOwner({ settled: true }),
    authStore.getAuthUser().catch(() => null),
  ]);
  const isUnchanged =
    getSessionSnapshot().revision === revision &&
    owner?.token === present.token &&
    user?.id === session.userId;
  if (isUnchanged) signInTo(account);
}
