/*
 * Edits the profile of the signed-in account and the looks of the app, and checks that page and
 * server end up agreeing even when answers are dropped, refused or late. The helpers go through
 * the Me tab to the form; the tests then type, pick pictures and save, with bend and hold set up
 * before the request they are to spoil or delay. What was saved is read back from the server's
 * state as well as from the page.
 */
import type { Page } from '@playwright/test';

import { expect, LAKE, tabs, test } from './fixtures';

const openMe = (page: Page) => tabs(page).getByRole('tab', { name: 'Me', exact: true }).click();
const openForm = async (page: Page) => {
  await openMe(page);
  await page.getByTestId('profile-edit-button').click();
};
const nickname = (page: Page) => page.getByRole('textbox', { name: 'Nickname' });
const save = (page: Page) => page.getByTestId('profile-save');
const pickPicture = async (page: Page, button: string) => {
  // The wait begins before the press, since a chooser that opens earlier than the wait would be
  // missed; it is awaited only afterwards, as the press is what opens it.
  const chooser = page.waitForEvent('filechooser');
  await page.getByTestId(button).click();
  await (await chooser).setFiles(LAKE);
};

test('keeps what was typed until the server has taken it', async ({ page, signIn, bend }) => {
  await signIn('alice');
  await openForm(page);
  // Two blanks count as nothing typed.
  await nickname(page).fill('  ');
  await expect(page.getByText('Required')).toBeVisible();
  await expect(save(page)).toBeDisabled();
  await nickname(page).fill('Ada');
  // Full-width small letters; the account must end up with plain 'FR', while the city, not touched
  // here, stays 'Toronto'.
  await page.getByTestId('profile-region-country').fill('ｆｒ');

  const match = { method: 'PUT', path: '/consumer/profile' };
  // The second press further down relies on this rule being used up by the first.
  await bend('POST', 'rules', { match, answer: 'drop' });
  await save(page).click();
  await expect(page.getByText('Failed to save. Please try again.')).toBeVisible();
  await save(page).click();
  await expect(save(page)).toHaveText(/Saved/);
  await expect(page.getByTestId('profile-details')).toContainText('Ada');

  const [alice] = await bend<object[]>('GET', 'state/accounts?handle=alice');
  expect(alice).toMatchObject({ nickname: 'Ada', regionCountryCode: 'FR', regionCity: 'Toronto' });
});

test('keeps what was typed while another page is looked at', async ({ page, signIn }) => {
  await signIn('alice');
  await openForm(page);
  await nickname(page).fill('Ada');
  await tabs(page).getByRole('tab', { name: 'Wallet' }).click();
  // Only the tab is opened, not the form: it has to be still open with its text.
  await openMe(page);
  await expect(nickname(page)).toHaveValue('Ada');
});

test('offers places, but never those for an earlier text', async ({ page, signIn, hold }) => {
  await signIn('alice');
  await openForm(page);
  const location = page.getByRole('textbox', { name: 'Location' });
  const held = await hold({ path: '/places/autocomplete', query: { input: 'Ott' } });
  await location.fill('Ott');
  // The request for 'Ott' has to be out before the text changes, or there would be no late answer
  // to ignore.
  await held.arrived();
  await location.fill('Par');
  await expect(page.getByText('Google Maps')).toBeVisible();
  await held.letGo();
  const places = page.getByRole('button', { name: /^Par/ });
  const name = await places.first().textContent();
  await places.first().click();
  await expect(location).toHaveValue(name!);
  await expect(page.getByText('Google Maps')).toBeHidden();
});

test('new pictures come with the next save', async ({ page, signIn, bend, hold }) => {
  await signIn('alice');
  await openForm(page);
  const upload = { path: '/upload/image' };
  await bend('POST', 'rules', { match: upload, answer: { status: 413, message: 'Too large' } });
  await pickPicture(page, 'edit-avatar-picker');
  await expect(page.getByText('Too large')).toBeVisible();

  const held = await hold(upload);
  await pickPicture(page, 'edit-avatar-picker');
  await held.arrived();
  // Saving while the upload is under way could leave the new picture out, so the button waits for
  // it.
  await expect(save(page)).toBeDisabled();
  await held.letGo();
  await expect(save(page)).toBeEnabled();
  await expect(page.getByText('Too large')).toBeHidden();

  await pickPicture(page, 'edit-cover-picker');
  // Cancelling the crop must not leave the form waiting for an upload that will never come.
  await page.getByTestId('cover-crop-cancel').click();
  await expect(save(page)).toBeEnabled();
  await pickPicture(page, 'edit-cover-picker');
  await page.getByTestId('cover-crop-done').click();
  await expect(page.getByTestId('cover-crop-gesture')).toBeHidden();
  await expect(save(page)).toBeEnabled();

  // Read after both uploads but before saving, so a difference later on comes from the save and
  // not from the uploads alone.
  const before = await bend<{ avatarUrl: string; coverUrl: string }[]>(
    'GET',
    'state/accounts?handle=alice',
  );
  await save(page).click();
  await expect(page.getByTestId('profile-details')).toBeVisible();
  const after = await bend<typeof before>('GET', 'state/accounts?handle=alice');
  expect(after[0]!.avatarUrl).not.toBe(before[0]!.avatarUrl);
  expect(after[0]!.coverUrl).not.toBe(before[0]!.coverUrl);
  await expect(page.getByTestId('dock-profile-avatar').locator('img').first()).toHaveAttribute(
    'src',
    after[0]!.avatarUrl,
  );
});

test('moves the airdrop switch only when the server agrees', async ({ page, signIn, bend }) => {
  await signIn('alice');
  await openMe(page);
  const airdrops = page.getByRole('switch', { name: 'Receive airdrops' });
  await expect(airdrops).toBeChecked();
  const match = { method: 'PUT', path: '/consumer/profile' };
  await bend('POST', 'rules', { match, answer: { status: 500 } });
  await airdrops.click();
  await expect(page.getByText('Could not save. Please retry.')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(airdrops).toBeChecked();
  await airdrops.click();
  await expect(airdrops).not.toBeChecked();
});

test('looks and language outlive a reload, and a cancelled colour does not', async ({
  page,
  signIn,
}) => {
  await signIn('alice');
  await openMe(page);
  const background = () =>
    page
      .getByTestId('app-window-backdrop')
      .evaluate((one) => getComputedStyle(one).backgroundColor);
  const light = await background();

  await page.getByRole('button', { name: 'Color scheme' }).click();
  await page.getByTestId('profile-scheme-teal').click();
  expect(await background()).not.toBe(light);
  await page.getByTestId('profile-scheme-custom').click();
  const blue = await background();
  // A click lands in the middle of the element, which has to pick another hue than the one shown.
  await page.getByTestId('color-picker-hue').click();
  await expect.poll(background).not.toBe(blue);
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();
  // Cancel goes back past teal as well, to the colour from before any scheme was tried.
  await expect.poll(background).toBe(light);

  await page.getByRole('button', { name: 'Appearance' }).click();
  await page.getByRole('button', { name: 'Dark' }).click();
  // Language comes last, because the buttons are looked up by their English names.
  await page.getByRole('button', { name: 'Language' }).click();
  await page.getByRole('button', { name: 'Español' }).click();
  await expect(page.getByText('Idioma cambiado')).toBeVisible();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Perfil' })).toBeVisible();
  // The scheme is back at its first colour, so the dark look has to make the difference.
  expect(await background()).not.toBe(light);
});
