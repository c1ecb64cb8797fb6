/*
 * Pins down when a change to a group gets a new id, and which choices a role has over a member.
 * The fixtures hold just some of the fields, hence the casts; a member's key is left out, as only
 * the texts are compared.
 */
import type { ChatGroup, ChatGroupMember } from '@/services/api/types';

import { createMutationIds } from './createMutationIds';
import { memberChoices } from './groupRules';

test('only the very same change keeps its id', () => {
  // The counter gives out id 1 for the join, id 2 for the decline, id 3 for the later join and id
  // 4 after forget, so the set must hold four.
  let made = 0;
  const { mutationId, forget } = createMutationIds(() => `id ${(made += 1)}`);
  const join = mutationId({ join: 'g' });
  expect(mutationId({ join: 'g' })).toBe(join);
  const decline = mutationId({ decline: 'g' });
  const joinLater = mutationId({ join: 'g' }); // another change came in between
  forget();
  expect(new Set([join, decline, joinLater, mutationId({ join: 'g' })]).size).toBe(4);
});

const asOwner = { role: 'OWNER', kind: 'PERSONAL', canManage: true } as ChatGroup;
const asAdmin = { ...asOwner, role: 'ADMIN' } as ChatGroup;
const joined = {
  kind: 'USER',
  role: 'MEMBER',
  membership: 'JOINED',
  inviteExpired: false,
} as ChatGroupMember;
const late = { ...joined, membership: 'INVITED', inviteExpired: true } as ChatGroupMember;

// The last row shows that canManage is enough to remove a MEMBER, while inviting again depends on
// the user's own role.
test.each<[string, ChatGroup, ChatGroupMember, string[]]>([
  ['an owner', asOwner, joined, ['remove', 'promote', 'transfer']],
  [
    'an owner, with an administrator',
    asOwner,
    { ...joined, role: 'ADMIN' },
    ['remove', 'demote', 'transfer'],
  ],
  ['an owner of a shop’s group', { ...asOwner, kind: 'MERCHANT' }, joined, ['remove', 'promote']],
  ['an owner, with a late guest', asOwner, late, ['reinvite', 'remove']],
  ['an administrator', asAdmin, joined, ['remove']],
  ['an administrator, with another one', asAdmin, { ...joined, role: 'ADMIN' }, []],
  ['a member with the right to manage', { ...asOwner, role: 'MEMBER' }, late, ['remove']],
])('what %s may do with a member', (_, group, member, choices) => {
  const texts = memberChoices(group, member).map(({ text }) => text);
  // The order counts as well, since toEqual compares the arrays place by place.
  expect(texts).toEqual(choices.map((choice) => `groups.${choice}`));
});
