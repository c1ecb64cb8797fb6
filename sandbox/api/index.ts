import { type Answer, type Incoming, WholeAnswer } from '../http/messages';
import type { Server } from '../http/server';
import { refuse, Refusal } from '../http/refuse';
import { createRouter } from '../http/router';
import { endWhatIsOver } from '../world/endings';
import { accountOfAccessToken } from '../world/sessions';
import { approvals } from './approvals';
import { assets } from './assets';
import { businessTypes } from './businessTypes';
import { bearerOf } from './call';
import { campaigns } from './campaigns';
import { chat } from './chat';
import { chatMoney } from './chatMoney';
import { credentials } from './credentials';
import { discard } from './discard';
import { dropbox } from './dropbox';
import { friends } from './friends';
import { groups } from './groups';
import { ledger } from './ledger';
import { ledgerProfiles } from './ledgerProfiles';
import { ledgerReactions } from './ledgerReactions';
import { memberships } from './memberships';
import { merchants } from './merchants';
import { moderation } from './moderation';
import { notices } from './notices';
import { orders } from './orders';
import { paymentSecurity } from './paymentSecurity';
import { paymentSessions } from './paymentSessions';
import { places } from './places';
import { profile } from './profile';
import { myPublicClaims, publicClaims } from './publicClaims';
import { push } from './push';
import { recommendations } from './recommendations';
import { recovery } from './recovery';
import { share } from './share';
import { signIn, whoIsSignedIn } from './signIn';
import { social } from './social';
import { tickets } from './tickets';
import { tokens } from './tokens';
import { receiveCodes, transactions } from './transactions';
import { uploads } from './uploads';

const findEndpoint = createRouter({
  ...approvals,
  ...assets,
  ...businessTypes,
  ...campaigns,
  ...chat,
  ...chatMoney,
  ...credentials,
  ...discard,
  ...dropbox,
  ...friends,
  ...groups,
  ...ledger,
  ...ledgerProfiles,
  ...ledgerReactions,
  ...memberships,
  ...merchants,
  ...moderation,
  ...notices,
  ...orders,
  ...paymentSecurity,
  ...paymentSessions,
  ...places,
  ...profile,
  ...myPublicClaims,
  ...publicClaims,
  ...push,
  ...recommendations,
  ...recovery,
  ...share,
  ...signIn,
  ...whoIsSignedIn,
  ...social,
  ...tickets,
  ...tokens,
  ...receiveCodes,
  ...transactions,
  ...uploads,
});

const refusal: Server['refusal'] = ({ status, errorCode, message = errorCode ?? '' }) => ({
  status,
  json: { code: status, message, data: null, ...(errorCode && { errorCode }) },
});

/** The app's own JSON API. */
export const api: Server = {
  refusal,
  whoAsks: (world, request) => accountOfAccessToken(world, bearerOf(request) ?? ''),

  async answer(world, request): Promise<Answer> {
    try {
      endWhatIsOver(world);
      const found = findEndpoint(request.method, request.path) ?? refuse(404, 'Not found');
      const data = await found.handler(world, request, found.ids);
      if (data instanceof WholeAnswer) return data.answer;
      return {
        status: 200,
        json: { code: 0, message: 'ok', data: data === undefined ? {} : data },
      };
    } catch (error) {
      if (error instanceof Refusal) return refusal(error);
      console.error(describeFault(request), error);
      return refusal({ status: 500, message: 'The sandbox failed; its console says why' });
    }
  },
};

const describeFault = ({ method, path }: Incoming) => `${method} ${path} failed:`;
