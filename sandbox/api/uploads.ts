/*
 * Stores one file of a form upload in the world's media and answers with its address.
 */
import { refuse } from '../http/refuse';
import { newId } from '../world/ids';
import { mediaUrl } from '../world/publicOrigin';
import { type Call, forAccounts } from './call';

function keepFile({ world, request }: Call, name: string) {
  const file = request.form?.[name];
  // A missing form, a missing field and a text field all end here; refuse throws.
  if (typeof file !== 'object') return refuse(400, `${name} must be a file`);
  const { id } = world.media.put({ id: newId(), type: file.type, bytes: file.bytes });
  return mediaUrl(id);
}

export const uploads = forAccounts({
  'POST /upload/image': (call) => {
    const url = keepFile(call, 'image');
    return { url, wideUrl: url };
  },
  'POST /upload/video': (call) => ({ url: keepFile(call, 'video') }),
});
