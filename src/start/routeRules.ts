type RouteRules = {
  /** Opens without being signed in. */
  isPublic?: true;
  /** Forms read badly in long lines; the camera has no frame at all. */
  width?: 'narrow' | 'full';
  /** Goes on while the account changes; every other page starts anew for each account. */
  staysThroughSwitch?: true;
};

const openToAll: RouteRules = { isPublic: true, staysThroughSwitch: true };

/** What the start of the app needs to know of a route, by the first segment of its address. */
const rules: { readonly [firstSegment: string]: RouteRules | undefined } = {
  init: { ...openToAll, width: 'narrow' },
  login: { ...openToAll, width: 'narrow' },
  register: { ...openToAll, width: 'narrow' },
  'forgot-password': { ...openToAll, width: 'narrow' },
  'social-login': { ...openToAll, width: 'narrow' },
  g: { isPublic: true },
  'ppt-v2': openToAll,
  'switch-account': { staysThroughSwitch: true },
  scan: { width: 'full' },
  'chat-scan': { width: 'full' },
};

const ordinary: RouteRules = {};

export const routeRules = (firstSegment: string | undefined) =>
  (firstSegment !== undefined && Object.hasOwn(rules, firstSegment) && rules[firstSegment]) ||
  ordinary;

export const isPublicRoute = (firstSegment: string | undefined) =>
  routeRules(firstSegment).isPublic === true;
