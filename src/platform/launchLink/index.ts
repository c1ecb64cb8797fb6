import type { LaunchLink } from './types';

/** On the phone the router gets every link that opens the app, before it opens anything. */
export const launchLink: LaunchLink = () => undefined;
