/**
 * The ids of changes to groups. A change that is tried again unaltered keeps its id: its answer may
 * have been lost, and the server must not make a second group.
 */
export function createMutationIds(createRequestId: () => string) {
  let latest: { change: string; id: string } | undefined;
  return {
    mutationId(payload: object): string {
      const change = JSON.stringify(payload);
      if (latest?.change !== change) latest = { change, id: createRequestId() };
      return latest.id;
    },
    /** The same change would from now on be a new one. */
    forget() {
      latest = undefined;
    },
  };
}
