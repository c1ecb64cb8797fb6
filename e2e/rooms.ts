import type { BrowserContext, Locator, Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { directRoomOf } from '../sandbox/world/rooms';
import { expect, test as base, startPageAs } from './fixtures';

type Room = { roomId: string; groupId?: string; notice?: string };

/** Where Alice and Bob talk. */
export const FRIENDS: Room = { roomId: directRoomOf(accountId('alice'), accountId('bob')) };

export const addressOf = (room: Room) =>
  `/chatx?${new URLSearchParams({ title: 'Room', ...room })}`;

export const thread = (page: Page) => page.getByTestId('chatx-thread');
export const composer = (page: Page) => page.getByTestId('chatx-input');
export const bubble = (page: Page, text: string) =>
  page.getByTestId(/^chatx-bubble-/).filter({ hasText: text });

export async function say(page: Page, text: string) {
  await composer(page).fill(text);
  await page.getByTestId('chatx-send').click();
}

/** What Alice's device asks the chat server. */
export const SYNC = { path: '/_matrix/client/v3/sync', account: 'alice' };
export const SENDING = {
  method: 'PUT',
  path: '/_matrix/client/v3/rooms/*/send/m.room.message/*',
  account: 'alice',
};

/** Holds the mouse down on a message until its menu opens. */
export async function openMenu(page: Page, message: Locator) {
  const menu = page.getByTestId('chatx-msg-menu-overlay');
  await expect(async () => {
    await page.mouse.up(); // the list moves while messages arrive, and ends a press
    await message.hover();
    await page.mouse.down();
    await expect(menu).toBeVisible({ timeout: 2000 });
  }).toPass();
  await page.mouse.up();
}

/** Opens a room for somebody in a window of their own. */
type OpenRoom = (handle: string, room: Room) => Promise<Page>;

export const test = base.extend<{ openRoom: OpenRoom }>({
  openRoom: async ({ browser, baseURL }, use) => {
    const windows: BrowserContext[] = [];
    await use(async (handle, room) => {
      const window = await browser.newContext({ baseURL });
      windows.push(window);
      const page = await window.newPage();
      await startPageAs(page, handle);
      await page.goto(addressOf(room));
      await expect(thread(page)).toBeVisible({ timeout: 20_000 });
      return page;
    });
    await Promise.all(windows.map((window) => window.close()));
  },
});
