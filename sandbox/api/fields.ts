import { refuse } from '../http/refuse';

export type Fields = Record<string, unknown>;

export const fieldsOf = (json: unknown): Fields =>
  typeof json === 'object' && json !== null && !Array.isArray(json) ? (json as Fields) : {};

export function text(fields: Fields, name: string): string {
  const value = fields[name];
  return typeof value === 'string' && value.trim() !== ''
    ? value
    : refuse(400, `${name} is required`);
}

/** A missing text and null are the same to a reader who may do without. */
export function optionalText(fields: Fields, name: string): string | undefined {
  const value = fields[name] ?? undefined;
  return value === undefined || typeof value === 'string'
    ? value
    : refuse(400, `${name} must be a text`);
}

export function flag(fields: Fields, name: string): boolean {
  const value = fields[name];
  return typeof value === 'boolean' ? value : refuse(400, `${name} must be true or false`);
}

export function texts(
  fields: Fields,
  name: string,
  { min = 0, max }: { min?: number; max: number },
): string[] {
  const value = fields[name];
  const fits =
    Array.isArray(value) &&
    value.every((item) => typeof item === 'string') &&
    value.length >= min &&
    value.length <= max;
  return fits ? value : refuse(400, `${name} must be a list of ${min} to ${max} texts`);
}

export function choice<const Choice extends string>(
  fields: Fields,
  name: string,
  choices: readonly Choice[],
): Choice {
  const value = choices.find((one) => one === fields[name]);
  return value ?? refuse(400, `${name} must be one of ${choices.join(', ')}`);
}
