/*
 * Reads the whole file into memory at once through expo-file-system.
 */
import { File } from 'expo-file-system';

import type { ReadFile } from './types';

export const readFile: ReadFile = (uri) => new File(uri).bytes();
