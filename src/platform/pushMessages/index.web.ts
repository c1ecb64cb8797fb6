import { browserDevice } from '../browserDevice';
import type { PushMessageData, PushMessages } from './types';

export type * from './types';

type Delivery = { n: number; data?: PushMessageData; tapped?: boolean };
type Listener = (data: PushMessageData | undefined) => void;

// A new one for each page, so that a reload doesn't bring back the messages of the page before it.
const newDeviceToken = () => `browser-${crypto.randomUUID()}`;
let deviceToken = newDeviceToken();

const foregroundListeners = new Set<Listener>();
const tapListeners = new Set<Listener>();
let receivingFor: string | undefined;

/** Answers nothing where no sandbox serves the page. The sandbox holds the answer back for a while. */
async function fetchDeliveries(fcmToken: string, since: number): Promise<Delivery[] | undefined> {
  try {
    const answer = await fetch(`/__sandbox/push?fcmToken=${fcmToken}&since=${since}`);
    return answer.ok ? await answer.json() : undefined;
  } catch {
    return undefined; // a web page in place of messages, or the sandbox has ended
  }
}

async function receive() {
  const fcmToken = deviceToken;
  if (receivingFor === fcmToken) return;
  receivingFor = fcmToken;
  let since = 0;
  while (foregroundListeners.size + tapListeners.size > 0) {
    const deliveries = await fetchDeliveries(fcmToken, since);
    if (fcmToken !== deviceToken) return; // deleted meanwhile
    if (!deliveries) break;
    for (const { n, data, tapped } of deliveries) {
      since = n;
      for (const listener of [...(tapped ? tapListeners : foregroundListeners)]) listener(data);
    }
  }
  receivingFor = undefined;
}

const listenWith = (listeners: Set<Listener>) => (listener: Listener) => {
  listeners.add(listener);
  void receive();
  return () => void listeners.delete(listener);
};

export const pushMessages: PushMessages = {
  hasPermission: async () => browserDevice.allowsNotifications,
  requestPermission: async () => browserDevice.allowsNotifications,
  getDeviceToken: async () => deviceToken,
  async deleteDeviceToken() {
    const { ok } = await fetch(`/__sandbox/push?fcmToken=${deviceToken}`, { method: 'DELETE' });
    if (!ok) throw new Error('The push service is away');
    deviceToken = newDeviceToken();
    void receive();
  },
  onDeviceToken: () => () => {}, // a page gets another one only when it asks for it
  onForegroundMessage: listenWith(foregroundListeners),
  onNotificationTapped: listenWith(tapListeners),
  getLaunchNotification: async () => browserDevice.launchNotification,
};
