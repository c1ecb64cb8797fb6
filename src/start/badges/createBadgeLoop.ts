/*
 * Runs one refresh of the unread counts at a time: it finds the account, counts the chat's
 * messages, asks the server, then publishes the summary and writes the icon's number. Requests
 * during a run merge into one follow-up, and spaced ones keep two seconds between starts. A reset
 * doesn't wait for the current run but overtakes it; the generation number then keeps the older
 * run from showing anything.
 */
import { accepted } from '@/services/api/accepted';
import type { ApiEnvelope, BadgeSummary } from '@/services/api/types';
import type { AuthStore, FinancialSession } from '@/session';

export const BADGE_REFRESH_MIN_INTERVAL_MS = 2000;

type BadgeLoopDependencies = {
  session: Pick<AuthStore, 'prepareFinancialSession' | 'isCurrentFinancialSession'>;
  /** Unread messages, without notices; fails while the chat can't say. */
  countUnreadMessages(session: FinancialSession): Promise<number>;
  /** With the app's own count of unread messages, or without when it has none. */
  fetchBadges(session: FinancialSession, chatUnread?: number): Promise<ApiEnvelope<BadgeSummary>>;
  publish(summary?: BadgeSummary): void;
  setAppIconBadge(count: number): Promise<void>;
  now?(): number;
};

const isBadgeSummary = (data: unknown): data is BadgeSummary =>
  typeof data === 'object' && data !== null && 'total' in data && 'chat' in data;

/**
 * Shared by all loops of the module. An icon write still queued in an older loop is skipped once a
 * newer loop exists, so a late zero can't wipe the newer number.
 */
let newestLoop = 0;

/** Keeps the unread counts fresh while the tabs are shown. Requests start runs and never wait. */
export function createBadgeLoop(dependencies: BadgeLoopDependencies) {
  const { session, publish, now = Date.now } = dependencies;
  const ownLoop = ++newestLoop;

  let isMounted = true;
  let generation = 0;
  let currentRun: object | undefined;
  let followUp: 'spaced' | 'immediate' | undefined;
  let lastStartedAt = Number.NEGATIVE_INFINITY;
  let spacing: ReturnType<typeof setTimeout> | undefined;
  let iconWrites = Promise.resolve();

  const isNewest = (run: number) => isMounted && run === generation;

  // Writes go one after the other, and isWanted is asked only when a write's turn comes, as it may
  // be outdated by then.
  function writeIcon(count: number, isWanted: () => boolean) {
    iconWrites = iconWrites.then(async () => {
      if (!isWanted() || ownLoop !== newestLoop) return;
      await dependencies.setAppIconBadge(count).catch(() => {
        // Not every launcher shows a number.
      });
    });
  }

  function show(run: number, summary?: BadgeSummary) {
    publish(summary);
    writeIcon(summary?.total ?? 0, () => isNewest(run));
  }

  async function refresh(isReset: boolean) {
    generation += 1;
    const run = generation;
    if (isReset) show(run);
    const account = await session.prepareFinancialSession();
    if (!isNewest(run)) return;
    if (!account) return show(run);

    const chatUnread = await dependencies.countUnreadMessages(account).catch(() => undefined);
    // The session check takes time itself, and a reset may come meanwhile; so the run's number is
    // compared before and after it.
    const isCurrent = async () =>
      isNewest(run) && (await session.isCurrentFinancialSession(account)) && isNewest(run);
    if (!(await isCurrent())) return;
    const summary = await accepted(dependencies.fetchBadges(account, chatUnread));
    if (isBadgeSummary(summary) && (await isCurrent())) show(run, summary);
  }

  function start({ isReset = false } = {}) {
    clearTimeout(spacing);
    spacing = undefined;
    const run = {};
    currentRun = run;
    // A reset doesn't count for the spacing, so a spaced request after it may follow sooner than
    // two seconds.
    if (!isReset) lastStartedAt = now();
    refresh(isReset)
      .catch(() => {
        // The last counts stay until the next run.
      })
      .finally(() => {
        // A run that a reset has overtaken must neither clear the newer run nor take its
        // follow-up.
        if (currentRun !== run) return;
        currentRun = undefined;
        const next = followUp;
        followUp = undefined;
        if (next) request(next);
      });
  }

  function request(urgency: 'spaced' | 'immediate') {
    if (!isMounted) return;
    if (currentRun) {
      // An immediate follow-up is never lowered to a spaced one.
      if (followUp !== 'immediate') followUp = urgency;
      return;
    }
    // Started at 1000 and asked at 1500, a spaced request waits 1000 + 2000 - 1500 = 1500 ms.
    // Before the first start the result is negative infinity, so it runs at once.
    const delay =
      urgency === 'immediate' ? 0 : lastStartedAt + BADGE_REFRESH_MIN_INTERVAL_MS - now();
    if (delay <= 0) start();
    else spacing ??= setTimeout(start, delay);
  }

  return {
    /** The account, the server or the chat changed: nothing shown so far holds any more. */
    reset() {
      if (!isMounted) return;
      followUp = undefined;
      start({ isReset: true });
    },
    requestSoon: () => request('spaced'),
    requestNow: () => request('immediate'),
    stop() {
      isMounted = false;
      // Makes a run that is still waiting outdated, so it publishes nothing after the stop.
      generation += 1;
      clearTimeout(spacing);
      writeIcon(0, () => true);
    },
  };
}
