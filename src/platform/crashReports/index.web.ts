import { browserDevice } from '../device/index.web';
import type { LoadCrashReports } from './types';

export type { CrashReports } from './types';

export const loadCrashReports: LoadCrashReports = async () => {
  const { crashes } = browserDevice;
  return {
    setCollectionEnabled: async () => {},
    setUserId: async (userId) => {
      crashes.userId = userId;
    },
    setAttributes: async (attributes) => {
      crashes.attributes = attributes;
    },
    log: (line) => void crashes.lines.push(line),
    recordError: (error, label) => void crashes.lines.push(`${label}: ${error.message}`),
  };
};
