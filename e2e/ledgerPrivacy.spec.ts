/*
 * Checks the settings for who may see a person's ledger and how they may be found. Choices have to
 * take effect for others, leave in the order they were made, and come out right when an answer is
 * a refusal, gets lost or arrives after a change of account. The page shows a choice before it is
 * saved, and held requests make that state visible. What was really sent and stored is read from
 * the sandbox's log and world.
 */
import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/createSandbox';
import { expect, tabs, test } from './fixtures';

const row = (page: Page, field: string) => page.getByTestId(`perm-${field}`);
const toggle = (page: Page, field: string) =>
  page.getByTestId(`perm-switch-${field}`).getByRole('switch');
const failure = (page: Page) => page.getByTestId('ledger-privacy-save-error');
const saving = (page: Page) => page.getByTestId('ledger-privacy-saving');
/**
 * Fits saves alone; a rule that is to fail the reading too takes only the path from here.
 */
const savings = { method: 'PUT', path: '/ledger/settings' };

async function choose(page: Page, field: string, audience: string) {
  await row(page, field).click();
  await page.getByTestId('app-dialog-card').getByRole('button', { name: audience }).click();
}

const settingsOf = ({ world }: Sandbox, handle: string) =>
  world.accounts.find((account) => account.handle === handle)!.ledgerSettings;

/**
 * The bodies in the order of the log. Each save carries just the field that was changed, so the
 * list tells the order of the changes.
 */
const sent = (sandbox: Sandbox) =>
  sandbox
    .log()
    .filter(({ method, path }) => method === 'PUT' && path === savings.path)
    .map(({ body }) => body);

test('who may see the assets tab decides what friends and strangers find there', async ({
  page,
  startAs,
  openFor,
}) => {
  test.setTimeout(120_000);
  await startAs('alice');
  await page.goto('/profile');
  await page.getByTestId('profile-ledger-privacy-row').click();
  const [friend, stranger] = [await openFor('bob'), await openFor('erin')];

  async function expectOpen(person: Page, isOpen: boolean) {
    // Loads the page each time, so that it goes by the settings of this moment and not by those it
    // saw before.
    await person.goto('/ledger-profile?userId=alice');
    const tab = person.getByTestId('profile-tab-trace');
    await tab.click();
    // The pattern is anchored because the plain word would also be found in 'Assets 🔒'.
    await expect(tab).toContainText(isOpen ? /^Assets$/ : 'Assets 🔒');
    const traces = person.getByTestId(/^trace-[0-9a-f-]{36}$/);
    if (isOpen) await expect(traces.first()).toBeVisible();
    else await expect(traces).toHaveCount(0);
  }
  // From each row to the next the outcome changes for at least one of the two, so a setting that
  // failed to arrive can't go unnoticed.
  for (const [audience, forFriend, forStranger] of [
    ['Friends only', true, false],
    ['Only me', false, false],
    ['Everyone', true, true],
  ] as const) {
    await choose(page, 'traceCard', audience);
    await expect(row(page, 'traceCard')).toContainText(audience);
    // The others may look only once the saving is over, or they could still meet the former
    // setting.
    await expect(saving(page)).toHaveCount(0);
    await expectOpen(friend, forFriend);
    await expectOpen(stranger, forStranger);
  }
});

test('quick changes arrive in their order, also once the page is left', async ({
  page,
  startAs,
  hold,
  sandbox,
}) => {
  await startAs('alice');
  await page.goto('/profile');
  await page.getByTestId('profile-add-methods-row').click();
  const first = await hold(savings);
  // Off, on again, then another one off. The first is held on its way and the other two wait
  // behind it, while the switches already show where all three lead.
  await toggle(page, 'findByEmail').click();
  await toggle(page, 'findByEmail').click();
  await toggle(page, 'addByQr').click();
  await first.arrived();
  await expect(toggle(page, 'findByEmail')).toBeChecked();
  await expect(toggle(page, 'addByQr')).not.toBeChecked();
  await expect(saving(page)).toBeVisible();

  // Leaves and returns without loading the document anew, which would lose the changes that wait
  // in memory.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(tabs(page)).toBeVisible();
  await page.getByTestId('profile-add-methods-row').click();
  await first.letGo();
  await expect(toggle(page, 'findByEmail')).toBeChecked();
  await expect(toggle(page, 'addByQr')).not.toBeChecked();
  // The first two cancel each other out and are sent all the same.
  expect(sent(sandbox)).toEqual([
    { findByEmail: false },
    { findByEmail: true },
    { addByQr: false },
  ]);
});

test('a refused change goes back; one whose answer got lost stays', async ({
  page,
  startAs,
  bend,
  cutNetwork,
  hold,
  sandbox,
}) => {
  await startAs('alice');
  // Without a method the rule also fits the read with which the page opens. That read fails, and
  // the retry brings the settings in.
  await bend('POST', 'rules', { match: { path: savings.path }, answer: { status: 500 } });
  await page.goto('/ledger-privacy');
  await page.getByTestId('ledger-privacy-retry').click();

  await bend('POST', 'rules', { match: savings, answer: { status: 400 } });
  // Measured before and after, so that the error can't push the rows about.
  const place = await row(page, 'favoriteCard').boundingBox();
  await choose(page, 'favoriteCard', 'Only me');
  await expect(failure(page)).toContainText('Your previous setting was restored.');
  expect(await row(page, 'favoriteCard').boundingBox()).toEqual(place);
  await expect(row(page, 'favoriteCard')).toContainText('Everyone');

  // The change is stored but its answer gets lost, so the page has to find out what the server
  // holds before it keeps or restores anything.
  await bend('POST', 'rules', { match: savings, answer: 'drop' });
  await choose(page, 'favoriteCard', 'Friends only');
  await expect(saving(page)).toHaveCount(0);
  await expect(row(page, 'favoriteCard')).toContainText('Friends only');
  await expect(failure(page)).toHaveCount(0);

  // Here the server can't be asked either, until it is back.
  const stored = await hold(savings);
  await choose(page, 'favoriteCard', 'Only me');
  await stored.arrived();
  // The value must be stored before the network goes, while its answer is still held; cut earlier,
  // there might be nothing to find on return.
  await expect.poll(() => settingsOf(sandbox, 'alice').favoriteCard).toBe('SELF');
  const restoreNetwork = await cutNetwork();
  await expect(failure(page)).toBeVisible();
  await restoreNetwork();
  await expect(row(page, 'favoriteCard')).toContainText('Only me', { timeout: 20_000 });
  await expect(failure(page)).toHaveCount(0);
});

test('what waits when another account takes over reaches neither of the two', async ({
  page,
  startAs,
  switchAccount,
  hold,
  sandbox,
}) => {
  // Both accounts are signed in on the device, and alice, named last, is the one in use.
  await startAs('bob', 'alice');
  await page.goto('/ledger-add-methods');
  const first = await hold(savings);
  await toggle(page, 'findById').click();
  await toggle(page, 'addByOther').click();
  await first.arrived();
  // The second change still waits behind the held one at this moment. It must not go out
  // afterwards, least of all under bob's session.
  await switchAccount('alice', 'bob');
  await first.letGo();

  await page.goto('/ledger-add-methods');
  await expect(toggle(page, 'findById')).toBeChecked();
  await expect(toggle(page, 'addByOther')).toBeChecked();
  expect(sent(sandbox)).toEqual([{ findById: false }]);
  // Only what was on its way counts for alice: findById is off, while addByOther keeps its former
  // value.
  expect(settingsOf(sandbox, 'alice')).toMatchObject({ findById: false, addByOther: true });
  expect(settingsOf(sandbox, 'bob')).toMatchObject({ findById: true, addByOther: true });
});
