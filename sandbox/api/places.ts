/*
 * Answers place searches from a fixed list, keeping the entries that match the typed input.
 */
import { forAccounts } from './call';
import { matches } from './lists';

const PLACES = [
  'Toronto, Ontario, Canada',
  'Vancouver, British Columbia, Canada',
  'Montréal, Québec, Canada',
  'Calgary, Alberta, Canada',
  'New York, New York, United States',
  'San Francisco, California, United States',
  'Paris, Île-de-France, France',
  'Lyon, Auvergne-Rhône-Alpes, France',
  'Madrid, Comunidad de Madrid, España',
  '北京市, 中国',
  '上海市, 中国',
  '臺北市, 臺灣',
];

export const places = forAccounts({
  'GET /places/autocomplete': ({ query }) =>
    PLACES.filter((place) => matches(query.input, place)).map((description) => ({
      placeId: `place-${PLACES.indexOf(description) + 1}`,
      description,
    })),
});
