import { matrixAccountError } from '@tavrin/shared-domain';
import type { MatrixClient } from 'matrix-js-sdk';

import type { ServerEnvironment, ServerEnvironmentSnapshot } from '@/environment';
import { getApiErrorStatus } from '@/services/api/apiError';
import type { Caller } from '@/services/api/caller';
import type { ChatSession } from '@/services/api/chat';
import type { ApiEnvelope } from '@/services/api/types';
import type { AccountOwner, AuthStore } from '@/session/types';
import { createSignal } from '@/store/createSignal';
import { createStore } from '@/store/createStore';

import { chatError } from '../chatError';
import { createNewsFetch } from './createNewsFetch';
import { LOGGED_OUT, SYNC } from '../libraryNames';
import { startSync } from './startSync';

/** For whom somebody wants the client. A `Run` has all of it; its `isLatest` is `isCurrent` here. */
export type MatrixSessionBinding = {
  readonly owner: AccountOwner;
  readonly environment: ServerEnvironmentSnapshot;
  isCurrent(): boolean;
};

type ClientKeeperDependencies = {
  session: Pick<AuthStore, 'waitForSessionSettled' | 'isCurrentAccountOwner' | 'getUserDid'>;
  environment: Pick<ServerEnvironment, 'isCurrentServerEnvironment'>;
  getChatSession(caller?: Caller): Promise<ApiEnvelope<ChatSession>>;
  loadLibrary(): Promise<{
    newMatrixClient(session: ChatSession, fetchFn: typeof fetch): MatrixClient;
  }>;
  /** What goes with every client, until the functions that it gives are called. */
  accompany(client: MatrixClient): (() => void)[];
  recordCrashError(error: Error, name: string): void;
};

const RETRY_DELAY_MS = 3000;
/** Then whoever waits for the rooms is told so. The client goes on: many rooms take long. */
const PATIENCE_MS = 20_000;

/** One life of the client, from the wish to have it to the next reset. */
type Start = {
  readonly binding?: MatrixSessionBinding;
  readonly did: string | null;
  readonly opening: Promise<MatrixClient>;
  /** Completes when the client asks for its rooms. */
  readonly syncing: PromiseWithResolvers<void>;
  /** The chat server has closed the account. */
  accountError?: Error;
  companions?: (() => void)[];
  /** Ends the wait for the first sync. */
  cancel?(reason: Error): void;
  /** Ends all that the client does. */
  stopSync?(): void;
};

const callerOf = (binding?: MatrixSessionBinding): Caller | undefined =>
  binding && { token: binding.owner.token, environment: binding.environment };

function isFor({ binding }: Start, { owner, environment }: MatrixSessionBinding): boolean {
  return (
    binding?.owner.token === owner.token &&
    binding.owner.revision === owner.revision &&
    binding.environment.baseUrl === environment.baseUrl &&
    binding.environment.revision === environment.revision
  );
}

/** Keeps the one chat client of the app: started by whoever needs it first, replaced after a reset. */
export function createClientKeeper(dependencies: ClientKeeperDependencies) {
  const { session, environment, getChatSession, recordCrashError } = dependencies;
  const readyClient = createStore<MatrixClient | undefined>(undefined);
  const resetSignal = createSignal();
  const news = createNewsFetch();
  let current: Start | undefined;
  let resets = 0;
  let wasTokenRefused = false;

  /** Ends all that a start has set going. */
  function stop(start: Start | undefined, reason: Error) {
    for (const dismiss of start?.companions ?? []) dismiss();
    start?.cancel?.(reason);
    start?.stopSync?.();
    readyClient.set(undefined);
  }

  function reset() {
    const ended = current;
    current = undefined;
    resets += 1;
    stop(ended, chatError('MATRIX_SESSION_CHANGED'));
    resetSignal.notify();
  }

  const isLive = async ({ owner, environment: startedOn, isCurrent }: MatrixSessionBinding) =>
    (await session.isCurrentAccountOwner(owner)) &&
    isCurrent() &&
    environment.isCurrentServerEnvironment(startedOn);

  async function requestChatSession(caller: Caller | undefined, check: () => Promise<void>) {
    const ask = async () => {
      await check();
      const { data } = await getChatSession(caller);
      return data ?? Promise.reject(chatError('MATRIX_SESSION_MISSING'));
    };
    try {
      return await ask();
    } catch (refusal) {
      if ([403, 429].includes(getApiErrorStatus(refusal) ?? 0)) throw refusal;
      await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
      await check();
      return ask().catch(() => Promise.reject(refusal));
    }
  }

  /** Ends the start when the chat server has closed the account or refuses the token. */
  function watch(client: MatrixClient, start: Start) {
    client.on(SYNC, (_state, _before, report) => {
      const accountError = matrixAccountError(report?.error);
      if (!accountError || current !== start) return;
      start.accountError = accountError;
      stop(start, accountError);
    });
    client.on(LOGGED_OUT, (refusal) => {
      if (current !== start) return;
      const isStarting = readyClient.getSnapshot() !== client;
      // Screens load again after each reset: with a token that is never accepted they would do so
      // without end.
      if (isStarting && wasTokenRefused) return start.cancel?.(refusal);
      wasTokenRefused = isStarting;
      reset();
    });
  }

  async function open(start: Start): Promise<MatrixClient> {
    const { binding } = start;
    const check = async () => {
      const isWanted = !binding || (await isLive(binding));
      if (!isWanted || current !== start) throw chatError('MATRIX_SESSION_CHANGED');
      if (start.accountError) throw start.accountError;
    };
    try {
      const [chatSession, { newMatrixClient }] = await Promise.all([
        requestChatSession(callerOf(binding), check),
        dependencies.loadLibrary(),
      ]);
      await check();
      const client = newMatrixClient(chatSession, news.fetch);
      watch(client, start);
      const { isReady, cancel, stop: stopSync } = startSync(client);
      Object.assign(start, { cancel, stopSync });
      start.syncing.resolve();
      await isReady;
      await check();
      start.companions = dependencies.accompany(client);
      wasTokenRefused = false;
      readyClient.set(client);
      return client;
    } catch (error) {
      start.stopSync?.();
      if (current === start) current = undefined;
      throw error;
    }
  }

  function begin(binding: MatrixSessionBinding | undefined, did: string | null): Start {
    const opening = Promise.resolve().then(() => open(start));
    const start: Start = { binding, did, opening, syncing: Promise.withResolvers() };
    current = start;
    return start;
  }

  async function waitFor({ opening, syncing }: Start): Promise<MatrixClient> {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const isTooLong = new Promise<never>((_, reject) => {
      const tell = () => reject(chatError('MATRIX_INITIAL_SYNC_TIMEOUT'));
      void syncing.promise.then(() => (timer = setTimeout(tell, PATIENCE_MS)));
    });
    return Promise.race([opening, isTooLong]).finally(() => clearTimeout(timer));
  }

  /** With a binding, the client is the caller's own and nobody else's, or there is none. */
  async function getMatrixClient(binding?: MatrixSessionBinding): Promise<MatrixClient> {
    // Whoever asks in the middle of a sign-in would get the client of the account before.
    if (!binding) await session.waitForSessionSettled();
    const resetsBefore = resets;
    const [did, isWanted] = await Promise.all([
      session.getUserDid(),
      binding ? isLive(binding) : true,
    ]);
    // Nothing waits from here to the start, so two callers can't decide differently.
    const isOwn = !binding || !current || isFor(current, binding);
    const wasReset = resets !== resetsBefore && !(binding && current && isOwn);
    if (!isWanted || wasReset) throw chatError('MATRIX_SESSION_CHANGED');
    if (!isOwn) reset();
    if (current && did && did !== current.did) {
      const change = `${current.did} -> ${did}`;
      recordCrashError(new Error(`[matrix] rebuild: did changed ${change}`), 'MatrixClientRebuild');
      reset();
      if (binding) throw chatError('MATRIX_SESSION_CHANGED');
    }
    if (current?.accountError) throw current.accountError;
    const start = current ?? begin(binding, did);

    const resetsAtStart = resets;
    const client = await waitFor(start).catch(async (error) => {
      // It may have failed only because the screen that began it has gone.
      const isAbandoned = start.binding?.isCurrent() === false && resets === resetsAtStart;
      if (isAbandoned && (!binding || (await isLive(binding)))) return getMatrixClient(binding);
      throw error;
    });
    if (binding && !((await isLive(binding)) && readyClient.getSnapshot() === client)) {
      throw chatError('MATRIX_SESSION_CHANGED');
    }
    return client;
  }

  return {
    getMatrixClient,
    /** Never starts one, never waits. */
    getMatrixClientIfReady: readyClient.getSnapshot,
    getMatrixSyncState: () => readyClient.getSnapshot()?.getSyncState() ?? null,
    resetMatrixClient: async () => reset(),
    /** For whoever got no client: a new one, unless one is on its way. Everybody loads again. */
    retryMatrixClient() {
      const isStarting = current && !current.accountError && !readyClient.getSnapshot();
      if (isStarting) resetSignal.notify();
      else reset();
    },
    subscribeClientReset: resetSignal.subscribe,

    /**
     * Attaches something to the client, and after a reset to the next one. `attach` gives the function
     * that takes it off again.
     */
    followClient(attach: (client: MatrixClient) => () => void): () => void {
      let detach: (() => void) | undefined;
      const move = () => {
        detach?.();
        const client = readyClient.getSnapshot();
        detach = client && attach(client);
      };
      const unsubscribe = readyClient.subscribe(move);
      if (readyClient.getSnapshot()) move();
      else {
        getMatrixClient().catch(() => {
          // Whoever starts the next one brings it here as well.
        });
      }
      return () => {
        unsubscribe();
        detach?.();
      };
    },

    /** Back in the app nobody waits out the pause after a lost connection. */
    retryConnection() {
      news.askAgain();
      readyClient.getSnapshot()?.retryImmediately();
    },
  };
}

export type ClientKeeper = ReturnType<typeof createClientKeeper>;
