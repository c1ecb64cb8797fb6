/*
 * Reads the stored user and gives its fields out flat, beside the loading phase and one id to show
 * and compare.
 */
import { useLoaded } from '@/loading/useLoaded';
import type { AuthUser } from '@/services/api/types';
import { authStore } from '@/session';

/**
 * Without a stored user the read still succeeds, so the phase becomes 'ready' with an empty
 * accountId.
 */
const readUser = async (): Promise<Partial<AuthUser>> => (await authStore.getAuthUser()) ?? {};

/** What this device knows of the signed-in account. */
export function useStoredUser() {
  const loaded = useLoaded(readUser, []);
  const user = loaded.phase === 'ready' ? loaded.data : {};
  // publicId goes before id, and || also passes over an empty one.
  return { phase: loaded.phase, accountId: user.publicId || user.id || '', ...user };
}

export type StoredUser = ReturnType<typeof useStoredUser>;
