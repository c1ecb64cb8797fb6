import { useEffect, useMemo, useState, useSyncExternalStore } from 'react';

import { authStore, createRuns } from '@/session';
import { accountWrites } from '@/session/accountWrites';

import { createSettings, type SettingsOnServer } from './createSettings';
import { useReloads } from './useReloads';

/**
 * Settings of the signed-in account that show a change at once:
 *
 *     const settings = useSettings({ load: getSettings, save: putSettings });
 *     const isSaved = await settings.change({ findById: false });
 *
 * They are read again when the app returns to the foreground.
 */
export function useSettings<Values extends object>(onServer: SettingsOnServer<Values>) {
  const [settings] = useState(() =>
    createSettings({ runs: createRuns(), writes: accountWrites, authStore }, onServer),
  );
  useEffect(() => settings.start(), [settings]);
  const state = useSyncExternalStore(settings.subscribe, settings.getSnapshot);
  useReloads(settings.reload, { onForeground: true }, state);
  return useMemo(() => {
    const { reload, refresh, change } = settings;
    return { ...state, reload, refresh, change };
  }, [state, settings]);
}
