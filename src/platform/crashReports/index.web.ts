import { browserDevice } from '../browserDevice';
import type { CrashReports } from './types';

export type * from './types';

const reports = browserDevice.crashReports;

/** Keeps in the page what a phone would send. */
export const crashReports: CrashReports = {
  load: async () => ({
    async enableCollection() {
      reports.isCollecting = true;
    },
    async setUserId(userId) {
      reports.userId = userId;
    },
    async setAttributes(attributes) {
      Object.assign(reports.attributes, attributes);
    },
    log: (line) => void reports.log.push(line),
    recordError: (error, name) => void reports.errors.push({ name, message: error.message }),
  }),
};
