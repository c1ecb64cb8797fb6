import type { Incoming } from './messages';

export type LogEntry = {
  n: number;
  at: string;
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  body: unknown;
  /** 0 when the connection was lost on purpose. */
  status: number;
  /** The handle of whoever asked. */
  account?: string;
};

const LOGGED_HEADERS = [
  'content-type',
  'authorization',
  'x-tavrin-context-id',
  'x-payment-authorization',
];

function shortened(name: string, value: string) {
  const isSecret = name === 'authorization' || name === 'x-payment-authorization';
  return isSecret && value.length > 20 ? `${value.slice(0, 20)}…` : value;
}

/** Every request that a stand-in server answered, in order. */
export function createLog() {
  let entries: LogEntry[] = [];
  let count = 0;

  return {
    add(request: Incoming, { status, account }: Pick<LogEntry, 'status' | 'account'>) {
      const headers = LOGGED_HEADERS.flatMap((name) => {
        const value = request.headers[name];
        return typeof value === 'string' ? [[name, shortened(name, value)]] : [];
      });
      entries.push({
        n: (count += 1),
        at: new Date().toISOString(),
        method: request.method,
        path: request.path,
        query: request.query,
        headers: Object.fromEntries(headers),
        body: request.json,
        status,
        ...(account && { account }),
      });
    },
    entries: () => entries,
    clear() {
      entries = [];
    },
  };
}

export type Log = ReturnType<typeof createLog>;
