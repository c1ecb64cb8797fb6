/*
 * Ignores what it is given, so shared code may call it everywhere.
 */
import type { DescribePage } from './types';

export const describePage: DescribePage = () => {};
