/*
 * Drives the navigation functions through expo-router's testing library with empty pages, then
 * reads the path or whether going back is possible. The two tests before the stack of pages
 * compare strings only and render nothing. Each navigation is awaited in an act of its own, so
 * that the router's state has settled before the next call reads it. Group names don't show in a
 * path: "/(tabs)" reads as "/".
 */
import { act } from '@testing-library/react-native';
import { router, Stack, Tabs, useNavigationContainerRef } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { useEffect } from 'react';

import {
  goBackOr,
  openAddress,
  openRoute,
  openRouteOnce,
  followNavigation,
  replaceRoute,
  routerAddress,
} from './navigation';
import { routeAddress } from './routes';

test.each([
  ['/(tabs)/index', '/(tabs)'],
  ['/index', '/'],
  ['/ppt-v2/index?step=1', '/ppt-v2?step=1'],
  ['/(tabs)/ledger', '/(tabs)/ledger'],
  ['/indexes', '/indexes'],
])('the router opens %s as %s', (address, expected) => {
  expect(routerAddress(address)).toBe(expected);
});

test('parameters stand encoded in the address, or in their place of the path', () => {
  const title = 'Ann & Ben?';
  expect(routeAddress('/chatx', { roomId: '!a:b', title, groupId: undefined })).toBe(
    '/chatx?roomId=!a%3Ab&title=Ann%20%26%20Ben%3F',
  );
  expect(routeAddress('/g/[merchantId]', { merchantId: 'a/b', environment: 'staging' })).toBe(
    '/g/a%2Fb?environment=staging',
  );
});

describe('on a stack of pages', () => {
  const Page = () => null;

  // The tabs have no layout here, so their pages lie directly on the root stack beside the forms.
  function startAt(initialUrl: string) {
    const names = ['(tabs)/index', '(tabs)/ledger', 'login', 'register', 'social-login', 'chatx'];
    const pages = Object.fromEntries(names.map((name) => [name, Page]));
    return renderRouter({ _layout: () => <Stack />, ...pages }, { initialUrl });
  }

  test('whoever enters the tabs has no form below them', async () => {
    const app = startAt('/login');
    await act(async () => openRoute('/register'));
    await act(async () => replaceRoute('/(tabs)'));
    expect(app.getPathname()).toBe('/');
    expect(router.canGoBack()).toBe(false);
  });

  // The tabs come to light with the tab they were left on, here the other one. Only the last
  // navigate in replaceAddress switches to the wanted tab.
  test.each([
    ['/', '/(tabs)/messages', '/messages'],
    ['/messages', '/(tabs)', '/'],
  ] as const)('a page over the tab %s leads to %s', async (initialUrl, tab, path) => {
    const layouts = { _layout: () => <Stack />, '(tabs)/_layout': () => <Tabs /> };
    const pages = { '(tabs)/index': Page, '(tabs)/messages': Page, dropbox: Page };
    const app = renderRouter({ ...layouts, ...pages }, { initialUrl });
    await act(async () => openRoute('/dropbox'));
    await act(async () => replaceRoute(tab));
    expect(app.getPathname()).toBe(path);
  });

  // The anchor lays the tabs below the start page, so the router could go back although nobody
  // came from there. The second dropbox has a key of its own and pops normally; the first one's
  // key equals the remembered one, so the fallback route opens instead.
  test('only the page that the app was started on leads back to its own place', async () => {
    const Layout = () => {
      const container = useNavigationContainerRef();
      useEffect(() => followNavigation(container), [container]);
      return <Stack />;
    };
    const _layout = { unstable_settings: { anchor: '(tabs)' }, default: Layout };
    const layouts = { _layout, '(tabs)/_layout': () => <Tabs /> };
    const tabs = { '(tabs)/index': Page, '(tabs)/messages': Page, '(tabs)/ledger': Page };
    const app = renderRouter({ ...layouts, ...tabs, dropbox: Page }, { initialUrl: '/dropbox' });

    await act(async () => openRoute('/dropbox'));
    await act(async () => goBackOr('/(tabs)/ledger'));
    expect(app.getPathname()).toBe('/dropbox');
    await act(async () => goBackOr('/(tabs)/ledger'));
    expect(app.getPathname()).toBe('/ledger');

    await act(async () => openRoute('/(tabs)/messages'));
    await act(async () => openRoute('/dropbox'));
    await act(async () => goBackOr('/(tabs)/ledger'));
    expect(app.getPathname()).toBe('/messages');
  });

  // A single step back must reach the login. Had the second call pushed the page again, that step
  // would end on the first copy.
  test('a page that a link has opened already opens no second time', async () => {
    const app = startAt('/login');
    await act(async () => openAddress('/social-login?state=a'));
    await act(async () => openRouteOnce('/social-login', { state: 'a' }));
    await act(async () => router.back());
    expect(app.getPathname()).toBe('/login');
  });

  // An address passes only with one leading slash that neither a slash nor a backslash follows.
  test.each(['//evil.example/chatx', 'https://evil.example', '/\\evil.example'])(
    'the address %s from outside opens nothing',
    async (address) => {
      const app = startAt('/login');
      await act(async () => openAddress(address));
      expect(app.getPathname()).toBe('/login');
    },
  );
});
