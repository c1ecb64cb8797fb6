import 'expo'; // first: it fetches the code that loads later

import { settleWithin } from '@/loading/settleWithin';
import { authStore } from '@/session';

import { startGate } from './startGate';

const READ_SESSION_MS = 300;

async function isSignedOut() {
  await startGate.prepareAhead();
  return !(await authStore.isLoggedIn());
}

/**
 * The tabs would only lead a signed-out person to the launch page, and drawing both takes a fifth
 * longer. A storage that is slow or fails leaves the decision to the gate, which says what happens.
 */
async function openApp() {
  const isTabs = location.pathname === '/';
  if (isTabs && (await settleWithin(isSignedOut(), READ_SESSION_MS, false).catch(() => false))) {
    history.replaceState(null, '', '/init');
    await startGate.enter('init');
  }
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- `import()` would fetch it apart
  require('expo-router/entry');
}

void openApp();
