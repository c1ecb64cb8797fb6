import { type Href, router } from 'expo-router';

import { type Route, routeAddress, type RouteParameters } from './routes';

/**
 * The router knows a group's first page only by the group's own address: "/(tabs)/index" would end
 * on the page for unknown addresses.
 */
export const routerAddress = (address: string) =>
  (address.replace(/\/index(?=\?|$)/, '') || '/') as Href;

/** Opens an address that came from a link or a message. What the app itself opens is a route. */
export const openAddress = (address: string) => router.push(routerAddress(address));

export const replaceAddress = (address: string) => router.dismissTo(routerAddress(address));

export const openRoute = <R extends Route>(route: R, parameters?: RouteParameters<R>) =>
  openAddress(routeAddress(route, parameters));

/**
 * Opens a route in place of the present one. Where it already lies below, it comes to light again: two
 * of the same page would both go on working.
 */
export const replaceRoute = <R extends Route>(route: R, parameters?: RouteParameters<R>) =>
  replaceAddress(routeAddress(route, parameters));

/** Goes back; on a page that was opened from outside, to the app's first page. */
export function goBack() {
  if (router.canGoBack()) router.back();
  else replaceRoute('/(tabs)');
}
