import { browserDevice } from '../device/index.web';
import type { PushMessageData, PushMessages } from './types';

export type { PushMessageData, PushMessages } from './types';

type Delivery = { n: number; data?: PushMessageData; tapped?: boolean };

const TOKEN_KEY = 'tavrin.browserDeviceToken';
const MESSAGES_URL = '/__sandbox/push';

/** One a browser profile, as a phone has one for each installation. */
function deviceToken() {
  const known = localStorage.getItem(TOKEN_KEY);
  if (known) return known;
  const made = `browser-${crypto.randomUUID()}`;
  localStorage.setItem(TOKEN_KEY, made);
  return made;
}

const listeners = {
  message: new Set<(data: PushMessageData) => void>(),
  tap: new Set<(data: PushMessageData) => void>(),
};
let isFetching = false;

/** Takes messages from the sandbox that serves this page; any other server has none for a browser. */
async function fetchMessages() {
  if (isFetching) return;
  isFetching = true;
  let since = 0;
  while (listeners.message.size + listeners.tap.size > 0) {
    const query = `fcmToken=${encodeURIComponent(deviceToken())}&since=${since}`;
    const response = await fetch(`${MESSAGES_URL}?${query}`).catch(() => undefined);
    const isSandbox = response?.headers.get('content-type')?.includes('json');
    if (!response?.ok || !isSandbox) break;
    const deliveries: Delivery[] = await response.json();
    for (const { n, data, tapped } of deliveries) {
      since = Math.max(since, n);
      for (const listener of listeners[tapped ? 'tap' : 'message']) listener(data);
    }
  }
  isFetching = false;
}

function listen(kind: keyof typeof listeners) {
  return (listener: (data: PushMessageData) => void) => {
    listeners[kind].add(listener);
    void fetchMessages();
    return () => void listeners[kind].delete(listener);
  };
}

export const pushMessages: PushMessages = {
  requestPermission: async () => browserDevice.push.isPermitted,
  getDeviceToken: async () => deviceToken(),
  onDeviceToken: () => () => {},
  onForegroundMessage: listen('message'),
  onNotificationTapped: listen('tap'),
  getLaunchNotification: async () => null,
};
