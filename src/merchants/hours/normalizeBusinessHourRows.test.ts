import { normalizeBusinessHourRows } from './normalizeBusinessHourRows';

test('reads both forms of opening hours, and leaves out what names no day or time', () => {
  const times = { open: '09:00', close: '25:99' };
  expect(
    normalizeBusinessHourRows([
      { day: 'monday', ...times },
      { day: 'Tues', ...times },
      { day: 'Wed', closed: 'yes' },
      { day: 'THU', ...times, closed: true },
      null,
    ]),
  ).toEqual([
    { day: 'MONDAY', ...times, closed: false },
    { day: 'THU', open: '', close: '', closed: true },
  ]);
  expect(normalizeBusinessHourRows({ tue: [{ day: 'mon', ...times }, 7], wed: times })).toEqual([
    { day: 'TUE', ...times, closed: false },
  ]);
  expect(normalizeBusinessHourRows('09:00-17:00')).toEqual([]);
});
