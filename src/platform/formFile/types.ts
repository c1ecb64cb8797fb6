/** Adds a local file to a form. The phone reads it while sending, the browser before. */
export type AppendFile = (
  form: FormData,
  field: string,
  file: { uri: string; fileName: string; mimeType: string },
) => Promise<void>;
