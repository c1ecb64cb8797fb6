/*
 * Gives the browser's present path and query, without host or fragment.
 */
import type { LaunchLink } from './types';

export const launchLink: LaunchLink = () => location.pathname + location.search;
