import type { HostInstance } from 'react-native';

/** Leads whoever has the page read aloud, or uses a keyboard, to what stands in place of all they had. */
export type LeadReaderTo = (view: HostInstance) => void;
