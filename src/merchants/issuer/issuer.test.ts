/*
 * Runs tables of raw server values through hoursByDay and hoursText, and of web sites through
 * websiteUrl.
 */
import { hoursByDay, hoursText } from './hoursByDay';
import { websiteUrl } from './websiteUrl';

const entry = (open: string, close: string, closed = false) => ({ open, close, closed });
const onDay = (day: unknown, open = '09:00', close = '17:00', closed = false) => ({
  day,
  ...entry(open, close, closed),
});

/**
 * A plain object of texts lets a case tell a day that is listed as closed, '', from one that is
 * not listed at all.
 */
const listed = (hours: unknown) =>
  Object.fromEntries([...hoursByDay(hours)].map(([day, entries]) => [day, hoursText(entries)]));

// The same unreadable times give {} in a list but { wed: '' } under a day's key: a list adds a day
// with its first valid entry, a key with an array sets its day even when no entry passes.
test.each([
  [
    'several hours of one day',
    [onDay('Monday', '09:00', '12:00'), onDay('MON', '14:00', '18:00')],
    { mon: '09:00-12:00, 14:00-18:00' },
  ],
  ['long names, but none after a space', [onDay('Thurs.'), onDay(' tue')], { thu: '09:00-17:00' }],
  [
    'closed days with times, none without',
    [
      onDay('sat', '09:00', '17:00', true),
      onDay('sun', '', '', true),
      onDay('fri', '08:00', '08:00'),
    ],
    { sat: '', fri: '' },
  ],
  ['what is no entry', [null, 7, 'mon', onDay(3), onDay('mon', '00:00', '24:00')], {}],
  [
    'a list for each day, of which the last counts',
    { mon: [entry('09:00', '12:00')], Monday: [entry('10:00', '11:00'), null], tue: 'all day' },
    { mon: '10:00-11:00' },
  ],
  ['a day whose times cannot be read', { wednesday: [entry('00:00', '24:00')] }, { wed: '' }],
  ['no hours at all', null, {}],
])('hours are listed for %s', (_case, hours, expected) => expect(listed(hours)).toEqual(expected));

test.each([
  [' cafe.example ', 'https://cafe.example'],
  ['HTTP://cafe.example', 'HTTP://cafe.example'],
  ['javascript:alert(1)', 'https://javascript:alert(1)'],
])('the web site %j opens as %s', (website, url) => expect(websiteUrl(website)).toBe(url));
