import type { Incoming } from '../http/messages';
import { refuse } from '../http/refuse';
import { newId } from '../world/ids';
import { mediaUrl } from '../world/publicOrigin';
import { matches } from './lists';
import { type Call, forAccounts } from './call';

/** The file that a form sends under this name. */
function readFile({ bytes, headers }: Incoming, name: string) {
  const boundary = /boundary="?([^";]+)/.exec(headers['content-type'] ?? '')?.[1];
  const start = bytes.indexOf(`name="${name}"`);
  const contentAt = bytes.indexOf('\r\n\r\n', start);
  const end = bytes.indexOf(`\r\n--${boundary}`, contentAt);
  if (!boundary || start < 0 || contentAt < 0 || end < 0) refuse(400, `${name} must be a file`);
  const head = bytes.subarray(start, contentAt).toString();
  const type = /content-type: *(\S+)/i.exec(head)?.[1] ?? 'application/octet-stream';
  return { type, bytes: Buffer.from(bytes.subarray(contentAt + 4, end)) };
}

const keepFile = ({ world, request }: Call, name: string) =>
  mediaUrl(world.media.put({ id: newId(), ...readFile(request, name) }).id);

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
