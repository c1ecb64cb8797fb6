import type { Part } from './http/part';

/** Holds the chat server's place: every path is unknown. */
export const matrix: Part = {
  refusal: ({ status, errorCode = 'M_UNKNOWN', message = '' }) => ({
    status,
    json: { errcode: errorCode, error: message },
  }),
  whoAsks: () => undefined,
  answer: async () =>
    matrix.refusal({ status: 404, errorCode: 'M_UNRECOGNIZED', message: 'Unrecognized request' }),
};
