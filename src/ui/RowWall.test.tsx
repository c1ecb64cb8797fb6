/*
 * Checks that a row that throws gives way to "Unavailable" while its neighbour stays, and that
 * another record in the same view is drawn afresh.
 */
import { render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';

import { recordCrashError } from '@/session/crashReporting';

import { AppText } from './AppText';
import { RowWall } from './RowWall';

jest.mock('@/session/crashReporting', () => ({ recordCrashError: jest.fn() }));

type Post = { author?: { name: string }; breaksLater?: boolean };

function Row({ post }: { post: Post }) {
  useEffect(() => {
    if (post.breaksLater) throw new Error('in an effect');
  }, [post]);
  // The `!` only quiets the type checker: a post without `author` throws here, during drawing.
  return <AppText>{post.author!.name}</AppText>;
}

const drawn = (post: Post) => (
  <>
    <AppText>Others</AppText>
    <RowWall of={post}>
      <Row post={post} />
    </RowWall>
  </>
);

test('a row that can not be drawn says so in its place, until its view shows another record', () => {
  jest.spyOn(console, 'error').mockImplementation();
  const broken: Post = {};
  const { rerender } = render(drawn(broken));
  for (const next of [broken, { author: { name: 'Ann' } }, broken, { author: { name: 'Ben' } }]) {
    rerender(drawn(next));
    expect(screen.getByText('Others')).toBeTruthy();
    expect(screen.getByText(next.author?.name ?? 'Unavailable')).toBeTruthy();
  }
  rerender(drawn({ author: { name: 'Cid' }, breaksLater: true }));
  expect(screen.getByText('Unavailable')).toBeTruthy();
  // One for the first drawing of `broken`, none for the same object again, one when it returns
  // after Ann, and one for Cid's effect.
  expect(recordCrashError).toHaveBeenCalledTimes(3);
});
