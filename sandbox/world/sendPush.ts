import type { World } from './createWorld';
import type { PushMessage } from './pushBox';

/** Reaches every device that the account has registered. */
export function sendPush(world: World, accountId: string, message: PushMessage) {
  for (const device of world.pushDevices.filter((one) => one.accountId === accountId)) {
    world.pushes.deliver(device.id, message);
  }
}
