/*
 * Uses the back key hook as it stands; the type here admits a function only, not `false`.
 */
import { useBackKey } from '../useBackKey';

import type { UseBackToClose } from './types';

export const useBackToClose: UseBackToClose = useBackKey;
