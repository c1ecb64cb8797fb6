import { without } from '../views/without';
import type { World } from '../world/createWorld';
import { newId } from '../world/ids';
import type { Answer, Incoming } from './messages';
import type { Server } from './server';

type RefusalRule = { status: number; errorCode?: string; message?: string };
type RawRule = { raw: string; status?: number; type?: string };

/** How a test bends the answers of any endpoint. */
export type Rule = {
  match: {
    method?: string;
    /** "*" stands for one segment, at the end for all that follow: "*" alone fits every path. */
    path: string;
    /** "*" stands for any value that is given. */
    query?: Partial<Record<string, string>>;
    /** Fields that the body must hold; it may hold more. */
    body?: object;
    /** A handle. */
    account?: string;
    contextId?: string;
  };
  /** Lets so many matches pass first. */
  skip?: number;
  /** Then applies so often; 0 stands for "until removed". */
  times?: number;
  delayMs?: number;
  /** Keeps the answers back until the rule is removed. */
  hold?: true;
  /** "late" does the work after the delay or the hold. */
  work?: 'do' | 'skip' | 'late';
  answer?: 'normal' | 'drop' | 'hang' | RefusalRule | RawRule;
  patch?: { path: string; value?: unknown; remove?: true }[];
};

type ActiveRule = Rule & { id: string; seen: number; removed: Promise<void>; letGo: () => void };

/** A request that may take long; it starts again when a new rule fits it. */
type Patient = { request: Incoming; whoAsks: () => string | undefined; interrupt: () => void };

function isSubset(wanted: unknown, found: unknown): boolean {
  if (typeof wanted !== 'object' || wanted === null) return wanted === found;
  if (typeof found !== 'object' || found === null) return false;
  return Object.entries(wanted).every(([key, value]) =>
    isSubset(value, (found as Record<string, unknown>)[key]),
  );
}

function fitsPath(pattern: string, path: string) {
  const wanted = pattern.split('/');
  const found = path.split('/');
  const fitsLength = pattern.endsWith('*')
    ? found.length >= wanted.length
    : found.length === wanted.length;
  return fitsLength && wanted.every((segment, at) => segment === '*' || segment === found[at]);
}

function patched(answer: Answer, patches: NonNullable<Rule['patch']>): Answer {
  const json = structuredClone(answer.json);
  for (const { path, value, remove } of patches) {
    const names = path.split('.');
    const last = names.pop()!;
    let target = json as Record<string, unknown>;
    for (const name of names) target = target[name] as Record<string, unknown>;
    if (remove) delete target[last];
    else target[last] = value;
  }
  return { ...answer, json };
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

export function createRules() {
  let rules: ActiveRule[] = [];
  const patients = new Set<Patient>();

  function fits({ match }: Rule, request: Incoming, whoAsks: () => string | undefined) {
    const { query = {}, contextId } = match;
    return (
      fitsPath(match.path, request.path) &&
      (!match.method || match.method === request.method) &&
      Object.entries(query).every(([name, value]) =>
        value === '*' ? name in request.query : request.query[name] === value,
      ) &&
      isSubset(match.body ?? {}, request.json ?? {}) &&
      (!contextId || contextId === request.headers['x-tavrin-context-id']) &&
      (!match.account || match.account === whoAsks())
    );
  }

  function take(request: Incoming, whoAsks: () => string | undefined) {
    for (const rule of rules) {
      const { skip = 0, times = 1 } = rule;
      const isSpent = times > 0 && rule.seen >= skip + times;
      if (isSpent || !fits(rule, request, whoAsks)) continue;
      rule.seen += 1;
      if (rule.seen > skip) return rule;
    }
    return undefined;
  }

  function remove(id?: string) {
    for (const rule of rules) if (!id || rule.id === id) rule.letGo();
    rules = id ? rules.filter((rule) => rule.id !== id) : [];
  }

  async function bend(rule: ActiveRule, server: Server, world: World, request: Incoming) {
    const { answer: wanted = 'normal', delayMs = 0 } = rule;
    const isRefusal = typeof wanted === 'object' && !('raw' in wanted);
    const isLostReading = request.method === 'GET' && (wanted === 'drop' || wanted === 'hang');
    const work = rule.work ?? (isRefusal || isLostReading ? 'skip' : 'do');

    let real: Answer | undefined;
    if (work === 'do') real = await server.answer(world, request);
    if (delayMs > 0) await wait(delayMs);
    if (rule.hold) await rule.removed;
    if (work === 'late') real = await server.answer(world, request);

    if (wanted === 'drop' || wanted === 'hang') return wanted;
    if (typeof wanted === 'object') {
      if (!('raw' in wanted)) return server.refusal(wanted);
      return { status: wanted.status ?? 200, content: wanted.raw, type: wanted.type };
    }
    real ??= { status: 200, json: { code: 0, message: 'ok', data: {} } };
    return rule.patch ? patched(real, rule.patch) : real;
  }

  /** The answer of one of the servers, as the first fitting rule wants it. */
  async function answer(
    server: Server,
    world: World,
    request: Incoming,
  ): Promise<Answer | 'drop' | 'hang'> {
    const whoAsks = () => server.whoAsks(world, request)?.handle;
    const rule = take(request, whoAsks);
    if (rule) return bend(rule, server, world, request);
    if (request.method !== 'GET') return server.answer(world, request);

    // A chat client's request may wait half a minute for news; a rule of today shall reach it today.
    const interrupted = new AbortController();
    const patient = { request, whoAsks, interrupt: () => interrupted.abort() };
    patients.add(patient);
    const signal = AbortSignal.any([request.signal, interrupted.signal]);
    const real = await server
      .answer(world, { ...request, signal })
      .finally(() => patients.delete(patient));
    return interrupted.signal.aborted ? answer(server, world, request) : real;
  }

  return {
    add(rule: Rule) {
      let letGo = () => {};
      const removed = new Promise<void>((resolve) => (letGo = resolve));
      const active = { ...rule, id: newId(), seen: 0, removed, letGo };
      rules.push(active);
      for (const { request, whoAsks, interrupt } of patients) {
        if (fits(active, request, whoAsks)) interrupt();
      }
      return active.id;
    },
    /** Every rule with the number of requests that fitted it so far. */
    all: () => rules.map((rule) => without(rule, 'removed', 'letGo')),
    /** Lets go what the rule holds. */
    remove: (id: string) => remove(id),
    clear: () => remove(),
    answer,
  };
}

export type Rules = ReturnType<typeof createRules>;
