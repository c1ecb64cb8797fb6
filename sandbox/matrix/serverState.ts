import { randomBytes } from 'node:crypto';

import { createNews } from './news';
import type { Room } from './rooms';
import type { User } from './users';

export type Media = { type: string; bytes: Buffer };

export type Surroundings = {
  now: () => number;
  /** Whether a person may post into a room that they are in: somebody may have blocked them. */
  mayPost: (userId: string, roomId: string) => boolean;
};

/** Everything that the homeserver remembers. Each change takes the next position. */
export function createServerState(surroundings: Surroundings) {
  const users = new Map<string, User>();
  const news = createNews();
  let position = 1; // 0 stands for a client that knows nothing

  return {
    /** Tells the tokens and events of this start from those of an earlier one. */
    startId: randomBytes(5).toString('hex'),
    ...surroundings,
    users,
    usersByToken: new Map<string, User>(),
    rooms: new Map<string, Room>(),
    media: new Map<string, Media>(),
    news,
    get position() {
      return position;
    },

    /** Takes the next position for a change, and wakes the clients of those who should hear of it. */
    advance(userIds: Iterable<string>) {
      position += 1;
      for (const id of userIds) {
        const user = users.get(id);
        if (user) user.changedAt = position;
        news.tell(id);
      }
      return position;
    },
  };
}

export type ServerState = ReturnType<typeof createServerState>;
