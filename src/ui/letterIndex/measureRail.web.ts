import type { measureRail as Phone } from './measureRail';

/** Touch browsers hold back `measure` until the finger has left: a tap would find no letter. */
export const measureRail: typeof Phone = (view, done) => {
  if (!view) return done();
  const { top, height } = (view as unknown as HTMLElement).getBoundingClientRect();
  done({ top, height });
};
