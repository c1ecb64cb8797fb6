import { accountTokensKey } from '@/environment/createEnvironmentStorage';
import { normalizeEmail } from '@/services/api/normalizeEmail';
import type { AuthUser } from '@/services/api/types';

import { settleSessionWrites } from './createGuardedWrites';
import type { SessionCore } from './createSessionCore';
import type { AccountOwner, AuthStore, RememberedLogin } from './types';

export type SavedAccounts = ReturnType<typeof createSavedAccounts>;

/** Accounts and passwords that the device keeps for the next sign-in. */
export function createSavedAccounts(core: SessionCore) {
  const { records, writes } = core;
  const { secrets, records: plain } = core.storage;

  return {
    getSavedAccounts: records.getSavedAccounts,

    async forgetSavedAccount(forgottenId: string) {
      const accounts = await records.getSavedAccounts();
      const others = accounts.filter(({ publicId }) => publicId !== forgottenId);
      await settleSessionWrites([
        secrets.removeItem(accountTokensKey(forgottenId)),
        plain.setItem('savedAccounts', JSON.stringify(others)),
      ]);
    },

    /** Takes over a profile that the server accepted. Fields that aren't named stay as they are. */
    updateCurrentAccountUser(
      changes: Pick<Partial<AuthUser>, 'nickname' | 'avatarUrl' | 'email' | 'hasPassword'>,
      owner: AccountOwner,
      isStillCurrent: () => boolean = () => true,
    ) {
      const { revision } = writes.getSessionSnapshot();
      return writes.enqueue(async () => {
        const [stored, token, accounts] = await Promise.all([
          records.getAuthUser(),
          records.getAccessToken(),
          records.getSavedAccounts(),
        ]);
        const isOwner = revision === owner.revision && token === owner.token;
        if (!stored || !isOwner || !writes.isSettledAt(revision) || !isStillCurrent()) return false;
        const { nickname = stored.nickname, avatarUrl = stored.avatarUrl } = changes;
        const { email = stored.email, hasPassword = stored.hasPassword } = changes;
        const user = { ...stored, nickname, avatarUrl, email, hasPassword };
        const updated = accounts.map((one) => (one.publicId === user.publicId ? user : one));
        await settleSessionWrites([
          plain.setItem('authUser', JSON.stringify(user)),
          plain.setItem('savedAccounts', JSON.stringify(updated)),
        ]);
        core.notifyProfileListeners();
        return true;
      });
    },

    getRememberedLogin: records.getRememberedLogin,
    async getRememberedLoginForEmail(email: string) {
      const login = await records.getRememberedLogin();
      return login && normalizeEmail(login.email) === normalizeEmail(email) ? login : null;
    },
    setRememberedLogin: (login: RememberedLogin) =>
      secrets.setItem('rememberedLogin', JSON.stringify(login)),
    clearRememberedLogin: () => secrets.removeItem('rememberedLogin'),

    isRememberLoginEnabled: async () => (await plain.getItem('rememberLoginEnabled')) === 'true',
    setRememberLoginEnabled: (isOn: boolean) =>
      isOn
        ? plain.setItem('rememberLoginEnabled', 'true')
        : plain.removeItem('rememberLoginEnabled'),
  } satisfies Partial<AuthStore>;
}
