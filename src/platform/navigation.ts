import { type Href, router } from 'expo-router';

/**
 * The router knows a group's first page only by the group's own address: "/(tabs)/index" would end
 * on the page for unknown addresses.
 */
export const routeAddress = (route: string) =>
  (route.replace(/\/index(?=\?|$)/, '') || '/') as Href;

export const openRoute = (route: string) => router.push(routeAddress(route));

/**
 * Opens a route in place of the present one. Where it already lies below, it comes to light again: two
 * of the same page would both go on working.
 */
export const replaceRoute = (route: string) => router.dismissTo(routeAddress(route));

/** Goes back; on a page that was opened from outside, to the app's first page. */
export function goBack() {
  if (router.canGoBack()) router.back();
  else replaceRoute('/(tabs)');
}
