import { type Href, router, type useNavigationContainerRef } from 'expo-router';

import { type Route, routeAddress, type RouteParameters } from './routes';

/**
 * The router knows a group's first page only by the group's own address: "/(tabs)/index" would end
 * on the page for unknown addresses.
 */
export const routerAddress = (address: string) =>
  (address.replace(/\/index(?=\?|$)/, '') || '/') as Href;

/** Whether an address lies in the app. The router would open any other one in a browser. */
const isOurs = (address: string) => /^\/(?![/\\])/.test(address);

const isTab = (address: string) => /^\/(\(tabs\)|\?|$)/.test(address);

/** Opens an address that came from a link or a message. What the app itself opens is a route. */
export function openAddress(address: string) {
  if (isOurs(address)) router.push(routerAddress(address));
}

export function replaceAddress(address: string) {
  if (!isOurs(address)) return;
  const target = routerAddress(address);
  if (!isTab(address) || !router.canDismiss()) return router.dismissTo(target);
  // Everything stands on the tabs. Nothing may lie below them, or "back" would leave them for a form.
  router.dismissAll();
  router.dismissTo(target);
  router.navigate(target); // tabs that lay below come to light as they were left, maybe with another one open
}

export const openRoute = <R extends Route>(route: R, parameters?: RouteParameters<R>) =>
  openAddress(routeAddress(route, parameters));

/**
 * Opens a route in place of the present one. Where it already lies below, it comes to light again: two
 * of the same page would both go on working.
 */
export const replaceRoute = <R extends Route>(route: R, parameters?: RouteParameters<R>) =>
  replaceAddress(routeAddress(route, parameters));

/** Opens a route that a link may just have opened as well: that page then stays the only one. */
export const openRouteOnce = <R extends Route>(route: R, parameters?: RouteParameters<R>) =>
  router.navigate(routerAddress(routeAddress(route, parameters)));

type Navigation = ReturnType<typeof useNavigationContainerRef>;

let navigation: Navigation | undefined;
let startPage: string | undefined;

const pageOnTop = () => navigation?.getRootState()?.routes[0]?.state?.routes.at(-1)?.key;

/** Some page lies below the one that the app was started on, but nobody has come from there. */
export function followNavigation(started: Navigation) {
  navigation = started;
  const rememberStartPage = () => void (startPage = pageOnTop());
  if (started.isReady()) rememberStartPage();
  return started.addListener('ready', rememberStartPage);
}

/** Goes back; on the page that the app was started on, to the page that leads there. */
export function goBackOr(route: Route) {
  const isStartPage = startPage !== undefined && startPage === pageOnTop();
  if (router.canGoBack() && !isStartPage) router.back();
  else replaceRoute(route);
}

/** Goes back; on the page that the app was started on, to the app's first page. */
export const goBack = () => goBackOr('/(tabs)');
