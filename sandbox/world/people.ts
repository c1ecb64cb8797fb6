import type { LedgerSettings } from '@/services/api/types';

import type { World } from './createWorld';
import { newAddress, newId } from './ids';
import type { Account } from './records';

const openLedger: LedgerSettings = {
  feedCard: 'ALL',
  traceCard: 'ALL',
  favoriteCard: 'ALL',
  findById: true,
  findByName: true,
  findByEmail: true,
  addByQr: true,
  addByCard: true,
  addByLedger: true,
  addByGroup: true,
  addByOther: true,
  feedPageVisibility: 'ALL',
  showFavorites: true,
  traceTransfer: true,
};

export type NewAccount = Pick<Account, 'handle' | 'nickname'> &
  Partial<Omit<Account, 'ledgerSettings'>> & { ledgerSettings?: Partial<LedgerSettings> };

/** What every account has from the start. */
export const newAccountFields = () => ({
  wallet: newAddress(),
  avatarUrl: '',
  coverUrl: '',
  bio: '',
  location: '',
  locale: 'en',
  regionCountryCode: '',
  regionProvince: '',
  regionCity: '',
  receiveAirdrops: true,
  ledgerSettings: { ...openLedger },
  silentEmpty: false,
  chatSettings: { friendPermission: 'REQUIRE_APPROVAL' as const, chatSearchable: true },
  pinFailures: 0,
  recovery: { enabled: false, threshold: 2, contacts: [] },
  closed: false,
});

/** Adds an account with everything that a new one has: a wallet, open settings and a notice room. */
export function addAccount(world: World, { ledgerSettings, ...given }: NewAccount): Account {
  const account = world.accounts.put({
    id: newId(),
    ...newAccountFields(),
    ...given,
    ledgerSettings: { ...openLedger, ...ledgerSettings },
  });
  world.rooms.ensureNoticeRoom(account);
  return account;
}

/** A public id for a new account: the name in its address, with a number where that is taken. */
export function freeHandle(world: World, email: string): string {
  const name = email
    .split('@')[0]!
    .toLowerCase()
    .replace(/[^a-z0-9_]/g, '_')
    .slice(0, 24)
    .padEnd(3, '_');
  const isTaken = (handle: string) => world.accounts.find((one) => one.handle === handle);
  let handle = name;
  for (let number = 2; isTaken(handle); number += 1) handle = `${name}_${number}`;
  return handle;
}

export const accountByEmail = (world: World, email: string) =>
  world.accounts.find((account) => !account.closed && account.email === email);

/** People are named by their id or by their handle, wherever a path or a body names one. */
export const accountByReference = (world: World, reference: string) => {
  const name = reference.toLowerCase();
  return world.accounts.find(
    (account) => !account.closed && (account.id === name || account.handle === name),
  );
};
