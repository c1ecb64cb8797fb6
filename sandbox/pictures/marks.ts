// Simple signs on a field of 100 × 100, drawn in the current colour.

const line = (width: number) =>
  `fill="none" stroke="currentColor" stroke-width="${width}" stroke-linecap="round"`;

/**
 * Each value is a fragment without an svg element, so whoever draws it has to wrap it in one with
 * a viewBox of 0 0 100 100. Details on top of a filled shape have fixed colours, since
 * currentColor would vanish against the shape: #0003 is black at 20 % opacity. The flower turns
 * one ellipse around the point 50,48 in five steps of 72 degrees, a full circle, and its centre
 * comes last because later shapes cover earlier ones.
 */
export const marks = {
  cup: `<path d="M26 40h40v18a18 18 0 0 1-18 18h-4a18 18 0 0 1-18-18z" fill="currentColor"/>
    <path d="M66 46h6a8 8 0 0 1 0 16h-7M38 30c-4-5 4-7 0-12M52 30c-4-5 4-7 0-12" ${line(6)}/>`,
  book: `<path d="M50 32c-8-7-20-8-28-6v44c8-2 20-1 28 6 8-7 20-8 28-6V26c-8-2-20-1-28 6z" fill="currentColor"/>
    <path d="M50 34v38" stroke="#0003" stroke-width="4"/>`,
  flower: `${[0, 72, 144, 216, 288]
    .map(
      (turn) =>
        `<ellipse cx="50" cy="30" rx="11" ry="15" fill="currentColor" transform="rotate(${turn} 50 48)"/>`,
    )
    .join('')}<circle cx="50" cy="48" r="8" fill="#ffd76b"/>`,
  dumbbell: `<path d="M34 50h32M28 34v32M20 42v16M72 34v32M80 42v16" ${line(9)}/>`,
  film: `<rect x="22" y="30" width="56" height="40" rx="6" fill="currentColor"/>
    <path d="M44 40l16 10-16 10z" fill="#0005"/>`,
  scissors: `<circle cx="34" cy="66" r="9" ${line(6)}/><circle cx="66" cy="66" r="9" ${line(6)}/>
    <path d="M39 58L62 24M61 58L38 24" ${line(6)}/>`,
  noodles: `<path d="M22 50h56a28 26 0 0 1-56 0z" fill="currentColor"/>
    <path d="M34 46c0-8 8-8 8-16M50 46c0-8 8-8 8-16M64 18L44 44" ${line(4)}/>`,
  moon: `<path d="M62 22a30 30 0 1 0 14 40A24 24 0 0 1 62 22z" fill="currentColor"/>
    <circle cx="72" cy="30" r="4" fill="currentColor"/>`,
  gift: `<path d="M24 44h52v32H24zM20 34h60v8H20z" fill="currentColor"/>
    <path d="M50 34v42M50 34c-18 0-18-16-8-16 6 0 8 16 8 16s2-16 8-16c10 0 10 16-8 16z" stroke="#0003" stroke-width="4" fill="none"/>`,
  ticket: `<path d="M20 34h60v10a6 6 0 0 0 0 12v10H20V56a6 6 0 0 0 0-12z" fill="currentColor"/>
    <path d="M60 38v26" stroke="#0003" stroke-width="4" stroke-dasharray="4 5"/>`,
  cake: `<path d="M24 54h52v22H24z" fill="currentColor"/><path d="M24 54c0-12 52-12 52 0-6 8-11 8-17 2-6 6-12 6-18 0-6 6-12 5-17-2z" fill="#fff8"/>
    <path d="M50 46V32" ${line(5)}/><circle cx="50" cy="25" r="4" fill="#ffd76b"/>`,
  star: '<path d="M50 20l9 20 22 2-17 15 5 22-19-12-19 12 5-22-17-15 22-2z" fill="currentColor"/>',
  heart:
    '<path d="M50 76C20 56 22 30 38 30c8 0 12 8 12 8s4-8 12-8c16 0 18 26-12 46z" fill="currentColor"/>',
} satisfies Record<string, string>;

/**
 * The union of the keys above, so a new sign extends it by itself. It works because satisfies
 * checks the values without widening the keys to string.
 */
export type Mark = keyof typeof marks;
