import type { Incoming } from './messages';

export type SentFile = { name: string; type: string; bytes: Buffer };
/** What a form sends, by the names of its fields. */
export type SentForm = Record<string, string | SentFile>;

const readFile = async (file: File): Promise<SentFile> => ({
  name: file.name,
  type: file.type,
  bytes: Buffer.from(await file.arrayBuffer()),
});

/** The fields of an upload; nothing when the body is no form, or a broken one. */
export async function readForm(
  contentType: string | undefined,
  bytes: Buffer,
): Promise<SentForm | undefined> {
  if (!contentType?.startsWith('multipart/form-data')) return undefined;
  try {
    const headers = { 'Content-Type': contentType };
    const form = await new Response(new Uint8Array(bytes), { headers }).formData();
    const fields: SentForm = {};
    for (const [name, value] of form as unknown as Iterable<[string, string | File]>) {
      fields[name] = typeof value === 'string' ? value : await readFile(value);
    }
    return fields;
  } catch {
    return undefined; // the endpoint refuses it as missing its fields
  }
}

/** A body as the log shows it: files without their content. */
export function describeBody({ json, form }: Incoming): unknown {
  if (!form) return json;
  const fields = Object.entries(form).map(([name, value]) => {
    if (typeof value === 'string') return [name, value];
    return [name, { name: value.name, type: value.type, size: value.bytes.length }];
  });
  return Object.fromEntries(fields);
}
