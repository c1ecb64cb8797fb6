/*
 * Checks that the keyboard is enough to work with: focus goes into a menu and back to its message,
 * comes out from under the bars, and returns to a button after its request. A key press that may
 * go unheard while the page moves is repeated until its result shows.
 */
import { expect, test } from './fixtures';
import { addressOf, FRIENDS } from './rooms';

test('the key for menus opens that of a message, which gives the focus back', async ({
  page,
  startAs,
}) => {
  await startAs('alice');
  await page.goto(addressOf(FRIENDS));
  const message = page.getByTestId(/^chatx-msg-/).filter({ hasText: 'So this is where' });
  const menu = page.getByRole('dialog', { name: 'More' });
  await expect(async () => {
    await message.press('Shift+F10'); // the list moves while messages arrive, and ends a press
    await expect(menu.getByRole('button').first()).toBeFocused({ timeout: 2000 });
  }).toPass();
  await expect(async () => {
    await page.keyboard.press('Escape'); // goes unheard while the menu slides in
    await expect(menu).toBeHidden({ timeout: 1000 });
  }).toPass();
  await expect(message).toBeFocused();
});

test('what gets the focus comes out from under the bars', async ({ page, startAs }) => {
  await startAs('alice');
  await page.goto('/profile');
  const last = page.getByRole('button', { name: 'About tavrin' });
  await expect(last).toBeVisible();
  // Walks on from wherever the focus is. The check and the pause take 1 ms each, because a longer
  // wait after each Tab would add up over the whole page.
  await expect(async () => {
    await page.keyboard.press('Tab');
    await expect(last).toBeFocused({ timeout: 1 });
  }).toPass({ intervals: [1] });
  // Asks what is drawn at the centre of the element; a bar lying over it would be found instead.
  // Outside the viewport the answer is null, which contains() turns into false.
  const isOnTop = (element: Element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  await expect.poll(() => last.evaluate(isOnTop)).toBe(true);
});

test('a button has the focus again once it has done its work', async ({ page, startAs, hold }) => {
  await startAs('alice');
  await page.goto('/ledger');
  const like = page.getByRole('button', { name: /^Like \d/ }).first();
  // Held, the request leaves time to see the focus gone before it comes back.
  const work = await hold({ method: 'PUT', path: '/ledger/*' });
  await like.press('Enter');
  await work.arrived();
  await expect(like).not.toBeFocused();
  await work.letGo();
  await expect(like).toBeFocused();
});
