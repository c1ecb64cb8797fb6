/*
 * Sends the view a focus event, which moves the screen reader there.
 */
import { AccessibilityInfo } from 'react-native';

import type { LeadReaderTo } from './types';

export const leadReaderTo: LeadReaderTo = (view) =>
  AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
