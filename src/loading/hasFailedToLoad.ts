/** Whether the newest answer couldn't be had, also where an older one is still shown. */
export const hasFailedToLoad = ({
  phase,
  refreshError,
}: {
  phase: string;
  refreshError?: unknown;
}): boolean => phase === 'failed' || refreshError !== undefined;
