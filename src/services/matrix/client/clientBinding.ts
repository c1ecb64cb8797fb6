import type { MatrixClient } from 'matrix-js-sdk';

import { chatError } from '../chatError';
import type { ClientKeeper } from './createClientKeeper';

/** Ties a piece of work to the client it began with, for as long as its caller wants it. */
export type MatrixClientBinding = { readonly client: MatrixClient; isCurrent(): boolean };

export type Clients = Pick<ClientKeeper, 'getMatrixClient' | 'getMatrixClientIfReady'>;

export function checkBinding(clients: Clients, binding?: MatrixClientBinding) {
  if (!binding) return;
  const isLive = binding.isCurrent() && clients.getMatrixClientIfReady() === binding.client;
  if (!isLive) throw chatError('MATRIX_SESSION_CHANGED');
}
