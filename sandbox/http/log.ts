import { describeBody } from './form';
import type { Incoming } from './messages';

export type LogEntry = {
  n: number;
  at: string;
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  /** JSON as it came, or the fields of a form with each file as `{ name, type, size }`. */
  body: unknown;
  /** Null while the request waits for its answer, 0 when it never got one on purpose. */
  status: number | null;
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
  // Two tokens of one account differ in their last signs only.
  return isSecret && value.length > 20 ? `${value.slice(0, 15)}…${value.slice(-6)}` : value;
}

/** Every request that reached a stand-in server, in order. */
export function createLog() {
  let entries: LogEntry[] = [];
  let count = 0;

  return {
    /** The entry gets its status when the request is answered. */
    add(request: Incoming, account: string | undefined): LogEntry {
      const headers = LOGGED_HEADERS.flatMap((name) => {
        const value = request.headers[name];
        return typeof value === 'string' ? [[name, shortened(name, value)]] : [];
      });
      const entry: LogEntry = {
        n: (count += 1),
        at: new Date().toISOString(),
        method: request.method,
        path: request.path,
        query: request.query,
        headers: Object.fromEntries(headers),
        body: describeBody(request),
        status: null,
        ...(account && { account }),
      };
      entries.push(entry);
      return entry;
    },
    entries: () => entries,
    clear() {
      entries = [];
    },
  };
}

export type Log = ReturnType<typeof createLog>;
