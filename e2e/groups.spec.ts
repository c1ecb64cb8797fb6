/*
 * Plays groups from creation to dissolution, mostly with one person's page acting and another's,
 * left open, having to find out by itself. `confirm` and `actOn` wrap the clicks that a decision
 * takes, and `member` finds a person's row in the open group. The sandbox's world supplies the IDs
 * of seeded groups and is the final word on how many groups exist. The later tests lose or hold
 * answers, to see that the app neither repeats a change nor complains in the wrong place.
 */
import type { Page } from '@playwright/test';

import { accountId } from '../sandbox/seed/people';
import { expect, test } from './fixtures';
import { addressOf, thread } from './rooms';

/**
 * A string has to be the whole label, so "Groups" does not also hit "Create group". A pattern
 * decides for itself how much it matches, as Playwright ignores `exact` for it.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' });

const member = (page: Page, handle: string) =>
  page.getByTestId(`group-member-user:${accountId(handle)}`);

/**
 * For actions that ask back: the button first, then Confirm in the question it opens.
 */
async function confirm(page: Page, action: string) {
  await button(page, action).click();
  await button(page, 'Confirm').click();
}

/**
 * The action stands in the menu of that member's row, so the menu has to be opened before
 * `confirm` can find it.
 */
const actOn = async (page: Page, handle: string, action: string) => {
  await page.getByTestId(`group-member-more-user:${accountId(handle)}`).click();
  await confirm(page, action);
};

test('a group lives from its first invitation to its end', async ({
  page,
  signIn,
  openFor,
  sandbox,
}) => {
  test.setTimeout(120_000); // people look again every ten seconds
  await signIn('alice');
  const bob = await openFor('bob');
  // Bob's page is open before the group exists, so the invitation has to appear there without a
  // reload.
  await Promise.all([page.goto('/chat-groups'), bob.goto('/chat-groups')]);

  await button(page, 'Create group').click();
  await page.getByTestId('group-name').fill('Hikers');
  await page.getByRole('checkbox', { name: 'Bobby' }).click();
  await page.getByRole('checkbox', { name: 'Carol Jensen' }).click();
  await button(page, 'Save').click();
  await button(page, 'Group details Hikers').click();
  await expect(member(page, 'bob')).toContainText('Invited');

  const invitation = bob.getByTestId(/^group-invitation-/).filter({ hasText: 'Hikers' });
  // `and` keeps the one Join button that also lies inside the invitation to Hikers, in case Bob
  // has other invitations.
  await button(bob, 'Join group').and(invitation.getByRole('button')).click();
  await button(bob, 'Group details Hikers').click();
  // This is Alice's page, untouched since it said "Invited".
  await expect(member(page, 'bob')).toContainText('Member');

  // Carol has not answered her invitation yet; somebody who is only invited can be removed too.
  await actOn(page, 'carol', 'Remove member');
  await expect(member(page, 'carol')).toHaveCount(0);
  await page.getByTestId('group-edit').click();
  await page.getByTestId('group-name').fill('Slow hikers');
  await page.getByTestId('group-announcement').fill('Sundays at nine');
  await button(page, 'Save').click();
  await expect(bob.getByRole('heading', { name: 'Slow hikers' })).toBeVisible();
  await expect(bob.getByText('Sundays at nine')).toBeVisible();
  await expect(member(bob, 'carol')).toHaveCount(0);

  await page.getByTestId('group-edit').click();
  await page.getByTestId('group-announcement').fill('Sundays at ten');
  // The name changes behind the form that Alice has just opened and that still holds "Slow
  // hikers". Saving her new announcement must not put the old name back, so the change has to come
  // after opening and before saving.
  sandbox.world.groups.find(({ name }) => name === 'Slow hikers')!.name = 'Slower hikers';
  await button(page, 'Save').click();
  await expect(bob.getByText('Sundays at ten')).toBeVisible();
  await expect(bob.getByRole('heading', { name: 'Slower hikers' })).toBeVisible();

  const mute = bob.getByRole('switch', { name: 'Mute ordinary messages' });
  await mute.click();
  await expect(mute).toBeChecked();

  // An owner can't leave while the group is theirs, so this shows a notice and no question. Once
  // Bob owns the group, the same button asks and lets her go.
  await button(page, 'Leave group').click();
  await expect(page.getByText(/^Transfer ownership before leaving/)).toBeVisible();
  await button(page, 'OK').click();
  await actOn(page, 'bob', 'Transfer ownership');
  await expect(member(page, 'bob')).toContainText('Owner');
  await confirm(page, 'Leave group');
  await expect(page.getByRole('heading', { name: 'Groups' })).toBeVisible();
  await expect(button(page, /Slower hikers/)).toHaveCount(0);

  // Waits until Bob's page knows that Alice has left, before he ends the group as its new owner.
  await expect(member(bob, 'alice')).toHaveCount(0);
  await confirm(bob, 'Dissolve group');
  await expect(bob.getByRole('heading', { name: 'Groups' })).toBeVisible();
  await expect(button(bob, /Slower hikers/)).toHaveCount(0);
});

test('who leaves a group from its chat does not come back to it', async ({
  page,
  startAs,
  sandbox,
}) => {
  const group = sandbox.world.groups.find(({ name }) => name === 'Night Owls')!;
  await startAs('alice');
  await page.goto(addressOf({ roomId: group.roomId!, groupId: group.id }));
  await expect(thread(page)).toBeVisible();
  await button(page, 'Group details').click();
  await confirm(page, 'Leave group');
  await expect(button(page, 'Create group')).toBeVisible();
  await expect(button(page, /Night Owls/)).toHaveCount(0);
  // Back must lead to the main tabs and not to the chat, which she can no longer read.
  await button(page, 'Back').click();
  await expect(page.getByTestId('consumer-tab-shell')).toBeVisible();

  // An old link to the group has to end in a notice with a way to the list, not in an empty page.
  await page.goto(`/chat-groups?id=${group.id}`);
  await expect(page.getByText('Unavailable')).toBeVisible();
  await button(page, 'Groups').click();
  await expect(button(page, 'Create group')).toBeVisible();
});

test('a failure is not told over the page that was opened meanwhile', async ({
  page,
  startAs,
  hold,
  sandbox,
}) => {
  const group = sandbox.world.groups.find(({ name }) => name === 'Sunday Brunch')!;
  await startAs('alice');
  await page.goto(`/chat-groups?id=${group.id}`);
  const muting = await hold(
    { method: 'PATCH', path: '/chat/groups/*/notifications' },
    { answer: 'drop' },
  );
  const mute = page.getByRole('switch');
  await mute.click();
  // Leaving the page earlier could mean that nothing had been sent yet, and then no failure would
  // follow.
  await muting.arrived();
  await member(page, 'bob').click();
  await expect(page.getByTestId('ledger-profile')).toBeVisible();
  // Set up before the answer is let go, as a request that went out earlier would be missed. The
  // pattern ends with the group's ID, so the call for notifications itself doesn't match.
  const look = page.waitForRequest(`**/chat/groups/${group.id}`); // what follows a failure
  await muting.letGo();
  await look;
  await page.goBack();
  await expect(mute).toBeChecked(); // only the answer was lost
  await expect(page.getByTestId('app-dialog-card')).toHaveCount(0);
});

test('a group whose answer was lost is not made twice', async ({
  page,
  startAs,
  bend,
  sandbox,
}) => {
  await startAs('alice');
  await page.goto('/chat-groups');
  // Spoils one creation in the way `more` says; the save after it is answered normally unless
  // another rule is set.
  const bendNext = (more: object) =>
    bend('POST', 'rules', { match: { method: 'POST', path: '/chat/groups' }, times: 1, ...more });

  await button(page, 'Create group').click();
  await page.getByTestId('group-name').fill('Once');
  for (const answer of [
    { answer: 'drop' },
    { patch: [{ path: 'code', value: 7 }] }, // done, but refused as far as the app can tell
  ]) {
    await bendNext(answer);
    await button(page, 'Save').click();
    await expect(page.getByText(/^Unable to complete this action/)).toBeVisible();
    await button(page, 'OK').click();
    // The form has to stay open with its name, since the next round saves it again as it is.
    await expect(page.getByTestId('group-name')).toHaveValue('Once');
  }
  await button(page, 'Save').click();
  await expect(button(page, /^Once/)).toHaveCount(1);
  // Three saves, the first two with a spoiled answer, must come to one group in the sandbox as
  // well as on the page.
  expect(sandbox.world.groups.filter(({ name }) => name === 'Once')).toHaveLength(1);
});

test('who gives up on a lost answer sees that the group is there', async ({
  page,
  startAs,
  bend,
}) => {
  await startAs('alice');
  await page.goto('/chat-groups');
  await button(page, 'Create group').click();
  await page.getByTestId('group-name').fill('Once');
  const match = { method: 'POST', path: '/chat/groups' };
  await bend('POST', 'rules', { match, times: 1, answer: 'drop' });
  await button(page, 'Save').click();
  await button(page, 'OK').click();
  // Closes the form without another save, so the list has to be read anew for the group to appear.
  await page.keyboard.press('Escape');
  // Sooner than the page looks by itself.
  await expect(button(page, /^Once/)).toBeVisible({ timeout: 3000 });
});
