import { openRoute } from '@/platform/navigation';
import type { AuthUser } from '@/services/api/types';

export const accountTitle = ({ nickname, email, publicId }: AuthUser) =>
  nickname || email || publicId;

export const accountInitial = (user: AuthUser) => ([...accountTitle(user)][0] ?? '?').toUpperCase();

/** The sign-in that must reach this account: its own tokens no longer do. */
export const signInAgain = ({ email = '', id = '' }: Partial<AuthUser>) =>
  openRoute('/login', { mode: 'addAccount', prefillEmail: email, accountId: id });
