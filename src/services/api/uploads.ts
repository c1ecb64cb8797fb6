/*
 * Both upload functions come from createUploads, which is handed the form sender, environment,
 * session and translator here.
 */
import { serverEnvironment } from '@/environment';
import { t } from '@/i18n';
import { appendFile } from '@/platform/formFile';
import { sessionCore } from '@/session/sessionCore';

import { createUploads } from './createUploads';
import { sendForm } from './sendForm';

export const { uploadImage, uploadVideo } = createUploads({
  sendForm,
  appendFile,
  environment: serverEnvironment,
  session: sessionCore,
  t,
});
