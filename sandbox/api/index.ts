import { type Answer, type Incoming, WholeAnswer } from '../http/messages';
import type { Part } from '../http/part';
import { refuse, Refusal } from '../http/refuse';
import { createRouter } from '../http/router';
import { accountOfAccessToken } from '../world/sessions';
import { approvals } from './approvals';
import { businessTypes } from './businessTypes';
import { bearerOf } from './call';
import { credentials } from './credentials';
import { push } from './push';
import { signIn, whoIsSignedIn } from './signIn';
import { social } from './social';

const findEndpoint = createRouter({
  ...signIn,
  ...whoIsSignedIn,
  ...credentials,
  ...approvals,
  ...social,
  ...businessTypes,
  ...push,
});

const refusal: Part['refusal'] = ({ status, errorCode, message = errorCode ?? '' }) => ({
  status,
  json: { code: status, message, data: null, ...(errorCode && { errorCode }) },
});

/** The app's own JSON API. */
export const api: Part = {
  refusal,
  whoAsks: (world, request) => accountOfAccessToken(world, bearerOf(request) ?? ''),

  async answer(world, request): Promise<Answer> {
    try {
      const found = findEndpoint(request.method, request.path) ?? refuse(404, 'Not found');
      const data = await found.handler(world, request, found.ids);
      if (data instanceof WholeAnswer) return data.answer;
      return {
        status: 200,
        json: { code: 0, message: 'ok', data: data === undefined ? {} : data },
      };
    } catch (error) {
      if (error instanceof Refusal) return refusal(error);
      if (error instanceof URIError) return refusal({ status: 400, message: 'Malformed address' });
      console.error(describeFault(request), error);
      return refusal({ status: 500, message: 'The sandbox failed; its console says why' });
    }
  },
};

const describeFault = ({ method, path }: Incoming) => `${method} ${path} failed:`;
