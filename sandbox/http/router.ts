type Route<Handler> = { method: string; segments: string[]; handler: Handler };

const isName = (segment: string) => segment.startsWith(':');

/** Fixed segments come before names, wherever their routes stand: "/campaigns/my" is no campaign. */
function byFixedSegments(a: Route<unknown>, b: Route<unknown>) {
  for (const [at, segment] of a.segments.entries()) {
    const difference = Number(isName(segment)) - Number(isName(b.segments[at] ?? ''));
    if (difference !== 0) return difference;
  }
  return 0;
}

/** No route has the empty path that stands for a malformed one. */
function segmentsOf(path: string) {
  try {
    return path.split('/').slice(1).map(decodeURIComponent);
  } catch {
    return [];
  }
}

/**
 * Finds the handler of "METHOD /path/:name/…" and the texts that stand for its names, in their order.
 */
export function createRouter<Handler>(table: Record<string, Handler>) {
  const byShape = new Map<string, Route<Handler>[]>();
  const shapeOf = (method: string, segments: string[]) => `${method} ${segments.length}`;

  for (const [pattern, handler] of Object.entries(table)) {
    const [method = '', path = ''] = pattern.split(' ');
    const segments = path.split('/').slice(1);
    const shape = shapeOf(method, segments);
    byShape.set(shape, [...(byShape.get(shape) ?? []), { method, segments, handler }]);
  }
  for (const routes of byShape.values()) routes.sort(byFixedSegments);

  return (method: string, path: string) => {
    const segments = segmentsOf(path);
    const route = byShape
      .get(shapeOf(method, segments))
      ?.find((candidate) =>
        candidate.segments.every((segment, at) => isName(segment) || segment === segments[at]),
      );
    if (!route) return undefined;
    return { handler: route.handler, ids: segments.filter((_, at) => isName(route.segments[at]!)) };
  };
}
