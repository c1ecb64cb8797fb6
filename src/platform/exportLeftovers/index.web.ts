import type { DeleteExportLeftovers } from './types';

export const deleteExportLeftovers: DeleteExportLeftovers = async () => {}; // nothing outlives the page
