import { digest } from '../world/ids';
import { type Mark, marks } from './marks';

// Pictures are called "<kind>-<name>.svg"; the name alone decides their colours and shapes.

type Draw = (name: string) => string;

/** Numbers from 0 to 1 that follow from a name. */
function chancesOf(name: string) {
  const bytes = Buffer.from(digest(name), 'hex');
  let at = 0;
  return () => bytes[at++ % bytes.length]! / 255;
}

const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`;

const gradient = (from: string, to: string) =>
  `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>`;

const hsl = (hue: number, saturation: number, light: number) =>
  `hsl(${Math.round(hue) % 360} ${saturation}% ${light}%)`;

function markOf(name: string): string {
  const found = (Object.keys(marks) as Mark[]).find((mark) => name.endsWith(mark));
  return found ? marks[found] : marks.star;
}

/** Head and shoulders in front of a plain wall. */
const avatar: Draw = (name) => {
  const chance = chancesOf(name);
  const wall = chance() * 360;
  const skin = hsl(20 + chance() * 16, 55, 45 + chance() * 35);
  const hair = hsl(chance() * 45, 45, 12 + chance() * 40);
  const hairShape = [
    'M60 78a40 42 0 0 1 80 0v8H60z',
    'M54 112V80a46 46 0 0 1 92 0v32h-14V84H68v28z',
  ];
  return svg(
    200,
    200,
    `${gradient(hsl(wall, 60, 82), hsl(wall + 40, 60, 70))}<rect width="200" height="200" fill="url(#g)"/>
    <path d="M36 200c0-40 28-58 64-58s64 18 64 58z" fill="${hsl(wall + 180, 45, 45)}"/>
    <path d="M86 120h28v30a14 14 0 0 1-28 0z" fill="${skin}"/><ellipse cx="100" cy="94" rx="34" ry="38" fill="${skin}"/>
    <path d="${hairShape[Math.round(chance())]}" fill="${hair}"/>
    <circle cx="87" cy="96" r="3.5" fill="#2b2b33"/><circle cx="113" cy="96" r="3.5" fill="#2b2b33"/>
    <path d="M90 112q10 8 20 0" fill="none" stroke="#2b2b33" stroke-width="3" stroke-linecap="round"/>`,
  );
};

const logo: Draw = (name) => {
  const hue = chancesOf(name)() * 360;
  return svg(
    200,
    200,
    `${gradient(hsl(hue, 52, 46), hsl(hue + 24, 56, 36))}<rect width="200" height="200" fill="url(#g)"/>
    <g color="#fff" transform="translate(10 10) scale(1.8)">${markOf(name)}</g>`,
  );
};

/** Hills, one behind the other, under a low sun. */
function landscape(name: string, width: number, height: number) {
  const chance = chancesOf(name);
  const hue = chance() * 360;
  const hills = [0.45, 0.6, 0.76].map((level, at) => {
    const top = height * level;
    const wave = height * (0.1 + chance() * 0.12);
    const turn = width * (0.3 + chance() * 0.4);
    return `<path d="M0 ${top}Q${turn / 2} ${top - wave} ${turn} ${top}T${width} ${top - wave / 2}V${height}H0z" fill="${hsl(hue + 150 + at * 14, 38, 58 - at * 13)}"/>`;
  });
  return svg(
    width,
    height,
    `${gradient(hsl(hue, 75, 82), hsl(hue + 40, 80, 72))}<rect width="${width}" height="${height}" fill="url(#g)"/>
    <circle cx="${width * (0.2 + chance() * 0.6)}" cy="${height * 0.32}" r="${height * 0.11}" fill="#fff8"/>${hills.join('')}`,
  );
}

/** The face of a Token: a card with a large sign that fades into its corner. */
const token: Draw = (name) => {
  const chance = chancesOf(name);
  const hue = chance() * 360;
  const rings = [150, 230, 310].map(
    (radius) =>
      `<circle cx="560" cy="60" r="${radius}" fill="none" stroke="#fff2" stroke-width="26"/>`,
  );
  return svg(
    640,
    400,
    `${gradient(hsl(hue, 58, 48), hsl(hue + 28, 60, 34))}<rect width="640" height="400" fill="url(#g)"/>${rings.join('')}
    <g color="#fff" transform="translate(50 120) scale(2.2)">${markOf(name)}</g>`,
  );
};

const kinds: Record<string, Draw> = {
  avatar,
  logo,
  token,
  cover: (name) => landscape(name, 1200, 480),
  photo: (name) => landscape(name, 1200, 900),
  portrait: (name) => landscape(name, 900, 1200),
};

export function drawPicture(id: string): string | undefined {
  const [, kind = '', name = ''] = /^([a-z]+)-([a-z0-9-]+)\.svg$/.exec(id) ?? [];
  return kinds[kind]?.(name);
}
