import type { ServerResponse } from 'node:http';

/** The way between the app and all servers; while it is away, nothing arrives and nothing answers. */
export function createNetwork() {
  const open = new Set<ServerResponse>();
  let isAway = false;

  return {
    /** Whether a request gets through; if so, its answer breaks off when the network goes. */
    carry(response: ServerResponse) {
      if (isAway) {
        response.destroy();
        return false;
      }
      open.add(response);
      response.on('close', () => open.delete(response));
      return true;
    },
    isAway: () => isAway,
    setAway(away: boolean) {
      isAway = away;
      if (away) for (const response of open) response.destroy();
    },
  };
}

export type Network = ReturnType<typeof createNetwork>;
