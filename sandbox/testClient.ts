/*
 * Starts a sandbox for a test and wraps its HTTP endpoints in short calls. openSandbox switches
 * settleMs to null before it hands out the helpers, so a test makes its requests through signIn or
 * anonymous and then calls settle to finish the latest operation.
 */
import { createSandbox, type Sandbox } from './createSandbox';
import { addressOf } from './world/ids';

type Reply = {
  status: number;
  code: number;
  message: string;
  errorCode?: string;
  data: any;
};

/** Sends "METHOD /path" below an address. */
async function ask(root: string, request: string, body?: unknown, headers?: object) {
  // The request splits at spaces and only two parts are read, so a path must hold none.
  const [method, path] = request.split(' ');
  return fetch(`${root}${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', ...headers },
    body: body === undefined ? undefined : JSON.stringify(body),
  });
}

/** A sandbox of its own whose operations wait until the test settles them. */
export async function openSandbox() {
  const sandbox: Sandbox = await createSandbox();
  /** The switches, which answer without an envelope. */
  const turn = async (request: string, body?: unknown): Promise<any> =>
    (await ask(`${sandbox.url}/__sandbox`, request, body)).json();
  const callApi = async (request: string, body?: unknown, headers?: object): Promise<Reply> => {
    const response = await ask(`${sandbox.url}/api/v1`, request, body, headers);
    return { status: response.status, ...(await response.json()) };
  };
  await turn('PUT /state/settings/settings', { settleMs: null });

  /** Requests as one of the demo accounts. */
  async function signIn(account: string) {
    const { accessToken, user, contexts } = await turn('POST /session', { account });
    // Headers of a single call come last and may replace the token.
    const call = (request: string, body?: unknown, headers?: object) =>
      callApi(request, body, { Authorization: `Bearer ${accessToken}`, ...headers });
    /** The same for the merchant wallet of this number. */
    const forMerchant = (at = 0) => {
      // Number 0 is contexts[1], as the first context is not a merchant's.
      const contextId = contexts[at + 1].contextId;
      return (request: string, body?: unknown) =>
        call(request, body, { 'X-Tavrin-Context-Id': contextId });
    };
    return Object.assign(call, { user, forMerchant });
  }

  return {
    sandbox,
    turn,
    signIn,
    anonymous: (request: string, body?: unknown) => callApi(request, body),
    // Settles only the last operation, so call it after each one that has to end.
    settle: (status = 'SUCCEEDED') => turn('PUT /state/operations/latest', { status }),
    balance: (owner: string, tokenAddress: string) =>
      sandbox.world.holdings.get(`${addressOf(owner)}:${tokenAddress}`)?.cents ?? 0,
  };
}

export type OpenSandbox = Awaited<ReturnType<typeof openSandbox>>;
