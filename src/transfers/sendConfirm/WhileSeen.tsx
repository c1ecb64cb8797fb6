import { useIsFocused } from 'expo-router';
import type { PropsWithChildren } from 'react';

/** For the windows of a page, which would otherwise lie over the next page, too. */
export const WhileSeen = ({ children }: PropsWithChildren) => (useIsFocused() ? children : null);
