import { findChatRace } from './findChatRace';

// `npx tsx bench/chatRaces.ts` tries many more, and tells what happened under one seed.
test('no schedule of failures, gaps and restarts loses a chat message or shows it twice', async () => {
  for (let seed = 1; seed <= 8; seed += 1) {
    const race = await findChatRace(seed);
    if (race) throw new Error(`Seed ${seed}: ${race}`);
  }
});
