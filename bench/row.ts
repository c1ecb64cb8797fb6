/**
 * One result, ready to print, with the unit inside `value`.
 */
export type Row = { title: string; value: string; note?: string };
