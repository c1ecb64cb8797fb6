/*
 * Checks in which order saved claims and gifts open, and when the same one may open again. The
 * fakes keep everything in plain objects that a test fills in and reads back, and routes are short
 * texts, so the list of opened routes tells the whole story.
 */
import type { PublicClaimTarget, WelcomeGiftTarget } from '@/environment/claimLinks';

import { createClaimResume } from './createClaimResume';

const claim = (campaignId: string): PublicClaimTarget => ({ campaignId, environment: 'staging' });
/**
 * The fakes answer without timers, so one turn of the timer queue is enough for a whole resume to
 * finish.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 0));

function setUp() {
  const opened: string[] = [];
  const saved: { claim?: PublicClaimTarget; gift?: WelcomeGiftTarget; installed?: string } = {};
  const account = { signIn: 1 };
  const resume = createClaimResume({
    takePendingPublicClaim: async () => saved.claim ?? null,
    clearPendingPublicClaim: async () => delete saved.claim,
    publicClaimRoute: ({ campaignId }) => `claim ${campaignId}`,
    takeWelcomeGift: async () => saved.gift ?? null,
    welcomeGiftRoute: ({ merchantId }) => `gift ${merchantId}`,
    recoverAppClipClaim: async () => {},
    takePendingAppClipClaim: async () => null,
    // Moves the installed claim to the saved ones, where the resume looks a second time after this
    // step.
    recoverInstallClaim: async () => {
      if (saved.installed) saved.claim = claim(saved.installed);
      delete saved.installed;
    },
    getUserId: async () => 'ada',
    getSignIn: () => account.signIn,
    openRoute: (route) => void opened.push(route),
  });
  return { opened, saved, account, resume };
}

// The first visit leaves the claim saved. The second finds its campaign already opened, clears it
// and goes on to the gift.
test('a claim opens once; the next visit removes it and goes on to the gift', async () => {
  const { opened, saved, resume } = setUp();
  saved.claim = claim('1');
  saved.gift = { merchantId: 'm', environment: 'staging' };
  resume();
  await settle();
  resume();
  await settle();
  expect(opened).toEqual(['claim 1', 'gift m']);
  expect(saved.claim).toBeUndefined();
});

test('after another sign-in the same claim opens again', async () => {
  const { opened, saved, account, resume } = setUp();
  // The loop assigns straight to account.signIn, so each round runs under another sign-in number,
  // and the resume forgets which campaigns it opened.
  for (account.signIn of [1, 2]) {
    saved.claim = claim('1');
    resume();
    await settle();
  }
  expect(opened).toEqual(['claim 1', 'claim 1']);
});

test('a claim that came with the installation opens', async () => {
  const { opened, saved, resume } = setUp();
  saved.installed = '2';
  resume();
  await settle();
  expect(opened).toEqual(['claim 2']);
});

test('nothing opens once the user has left the tabs', async () => {
  const { opened, saved, resume } = setUp();
  saved.claim = claim('3');
  // The second pair of brackets cancels at once, while the saved claim is still being read.
  resume()();
  await settle();
  expect(opened).toEqual([]);
});
