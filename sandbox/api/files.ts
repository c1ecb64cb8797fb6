import { refuse } from '../http/refuse';
import { newId } from '../world/ids';
import { mediaUrl } from '../world/publicOrigin';
import { matches } from './lists';
import { type Call, forAccounts } from './call';

function keepFile({ world, request }: Call, name: string) {
  const file = request.form?.[name];
  if (typeof file !== 'object') return refuse(400, `${name} must be a file`);
  const { id } = world.media.put({ id: newId(), type: file.type, bytes: file.bytes });
  return mediaUrl(id);
}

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

export const files = forAccounts({
  'POST /upload/image': (call) => {
    const url = keepFile(call, 'image');
    return { url, wideUrl: url };
  },
  'POST /upload/video': (call) => ({ url: keepFile(call, 'video') }),

  'GET /places/autocomplete': ({ query }) =>
    PLACES.filter((place) => matches(query.input, place)).map((description) => ({
      placeId: `place-${PLACES.indexOf(description) + 1}`,
      description,
    })),
});
