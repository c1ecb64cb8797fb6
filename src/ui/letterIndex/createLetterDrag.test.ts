/*
 * Drives createLetterDrag with a rail of five letters and collects what it selects. Measurements
 * are held back in a list and answered by hand, so that each test decides whether an answer comes
 * during its drag, after it or without a rail.
 */
import { createLetterDrag, type Rail } from './createLetterDrag';

function setUp() {
  const selected: string[] = [];
  const measurements: ((rail?: Rail) => void)[] = [];
  const drag = createLetterDrag({
    measureRail: (done) => void measurements.push(done),
    // Each letter takes 10: on a rail that starts at 100, a finger at 112 has the offset 12 and
    // means B.
    letterAt: (offset, railHeight) =>
      railHeight > 0 ? 'ABCDE'[Math.floor(offset / 10)] : undefined,
    onSelect: (letter) => void selected.push(letter),
  });
  return { drag, selected, measurements };
}
const rail = { top: 100, height: 50 };

test('tells of a letter once, however often the finger moves on it', () => {
  const { drag, selected, measurements } = setUp();
  drag.start(101);
  drag.move(112); // before the rail is measured nobody knows what this is
  expect(selected).toEqual([]);
  measurements[0]!(rail);
  // 113 and 119 are still B, 121 and 129 are C, and 118 is B again, so five moves add two letters.
  for (const y of [113, 119, 121, 129, 118]) drag.move(y);
  expect(selected).toEqual(['B', 'C', 'B']);

  drag.end();
  drag.start(118);
  measurements[1]!(rail);
  expect(selected).toEqual(['B', 'C', 'B', 'B']);
});

test('a measurement that comes after its drag selects nothing', () => {
  const { drag, selected, measurements } = setUp();
  drag.start(101);
  drag.end();
  measurements[0]!(rail);
  drag.start(131);
  // The first drag's callback stays ignored even while a second drag is under way. Only the second
  // callback counts, and 131 gives D.
  measurements[0]!(rail);
  expect(selected).toEqual([]);
  measurements[1]!(rail);
  expect(selected).toEqual(['D']);
});

test('where the rail cannot be measured it is taken to lie where it last was', () => {
  const { drag, selected, measurements } = setUp();
  drag.start(101);
  measurements[0]!();
  expect(selected).toEqual([]);
  measurements[0]!(rail);
  drag.end();
  drag.start(141);
  // Without a measurement the rail of the first drag serves: 141 less 100 is 41, which is E.
  measurements[1]!();
  expect(selected).toEqual(['A', 'E']);
});
