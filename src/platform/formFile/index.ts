import type { AppendFile } from './types';

export const appendFile: AppendFile = async (form, field, { uri, fileName, mimeType }) => {
  // Only XMLHttpRequest sends this form of a file; the phone's `fetch` refuses it.
  form.append(field, { uri, name: fileName, type: mimeType } as unknown as Blob);
};
