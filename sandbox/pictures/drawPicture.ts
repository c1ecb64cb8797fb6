import { digest } from '../world/ids';
import { type Mark, marks } from './marks';

// Pictures are called "<kind>-<name>.svg"; the name alone decides their colours and shapes.

type Draw = (name: string) => string;

/** Numbers from 0 to 1 that follow from a name. */
function chancesOf(name: string) {
  const bytes = Buffer.from(digest(name), 'hex');
  let at = 0;
  return () => bytes[at++ % bytes.length]! / 256;
}

const oneOf = <T>(choices: T[], chance: number) => choices[Math.floor(chance * choices.length)]!;

const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`;

/** A field that fades from one corner to the other. */
const background = (width: number, height: number, [from, to]: string[]) =>
  `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>
  <rect width="${width}" height="${height}" fill="url(#g)"/>`;

const hsl = (hue: number, saturation: number, light: number) =>
  `hsl(${Math.round(hue) % 360} ${saturation}% ${light}%)`;

/** The sign that a name ends with. */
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
    `${background(200, 200, [hsl(wall, 60, 82), hsl(wall + 40, 60, 70)])}
    <path d="M36 200c0-40 28-58 64-58s64 18 64 58z" fill="${hsl(wall + 180, 45, 45)}"/>
    <path d="M86 120h28v30a14 14 0 0 1-28 0z" fill="${skin}"/><ellipse cx="100" cy="94" rx="34" ry="38" fill="${skin}"/>
    <path d="${oneOf(hairShape, chance())}" fill="${hair}"/>
    <circle cx="87" cy="96" r="3.5" fill="#2b2b33"/><circle cx="113" cy="96" r="3.5" fill="#2b2b33"/>
    <path d="M90 112q10 8 20 0" fill="none" stroke="#2b2b33" stroke-width="3" stroke-linecap="round"/>`,
  );
};

/** Deep colours that white signs stand out from. */
const inks = [
  ['#b5573c', '#7a2f2c'],
  ['#2f7d74', '#1b4d55'],
  ['#3c6fb0', '#263f7d'],
  ['#8658b0', '#50317a'],
  ['#c08036', '#874d20'],
  ['#4f8a4c', '#2a583b'],
  ['#bd4d72', '#7a2859'],
  ['#52627f', '#2a3348'],
];

const logo: Draw = (name) =>
  svg(
    200,
    200,
    `${background(200, 200, oneOf(inks, chancesOf(name)()))}
    <g color="#fff" transform="translate(10 10) scale(1.8)">${markOf(name)}</g>`,
  );

/** The face of a Token: a card with a large sign, and rings that fade into its corner. */
const token: Draw = (name) => {
  const rings = [150, 230, 310].map(
    (radius) =>
      `<circle cx="560" cy="60" r="${radius}" fill="none" stroke="#fff2" stroke-width="26"/>`,
  );
  return svg(
    640,
    400,
    `${background(640, 400, oneOf(inks, chancesOf(name)()))}${rings.join('')}
    <g color="#fff" transform="translate(50 120) scale(2.2)">${markOf(name)}</g>`,
  );
};

/** A shop front in the colours of its logo: awning, window and door, with the lights on. */
const shop: Draw = (name) => {
  const [front, wall] = oneOf(inks, chancesOf(name)());
  const awning = Array.from({ length: 12 }, (_, at) => {
    const colour = at % 2 === 0 ? front : '#fff';
    return `<path d="M${at * 100} 60h100v90a50 40 0 0 1-100 0z" fill="${colour}"/>`;
  });
  return svg(
    1200,
    480,
    `<rect width="1200" height="480" fill="${wall}"/><rect y="436" width="1200" height="44" fill="#8f8a85"/>
    <rect x="90" y="170" width="660" height="236" rx="8" fill="#fff1d0"/><path d="M310 170v236M530 170v236" stroke="${wall}" stroke-width="10"/>
    <rect x="860" y="170" width="180" height="266" rx="8" fill="#fff1d0"/><circle cx="1014" cy="316" r="9" fill="${wall}"/>
    <g color="${wall}" transform="translate(320 196) scale(2)">${markOf(name)}</g>${awning.join('')}`,
  );
};

/** Times of the day and the year: two colours of the sky, then the hills from far to near. */
const seasons = [
  { sky: ['#ffe6cc', '#f5b5a3'], hills: ['#93aaa2', '#5f8580', '#3a5c61'] },
  { sky: ['#dcf1ff', '#a4d4f0'], hills: ['#a8cd90', '#72a76a', '#457850'] },
  { sky: ['#f9cda3', '#b9a3d8'], hills: ['#8e7eb2', '#5f5a8f', '#3a3a62'] },
  { sky: ['#e6f6f4', '#bde1ee'], hills: ['#80c0ce', '#4995ae', '#2b6888'] },
  { sky: ['#fff1d8', '#ffd49c'], hills: ['#dba462', '#b87541', '#7d4930'] },
  { sky: ['#2b3866', '#63649a'], hills: ['#3d4c7b', '#2b3a63', '#1c2747'] },
];

/** Hills, one behind the other, under a low sun or moon. */
function landscape(name: string, width: number, height: number) {
  const chance = chancesOf(name);
  const { sky, hills } = oneOf(seasons, chance());
  const shapes = hills.map((colour, at) => {
    const top = height * (0.45 + at * 0.155);
    const wave = height * (0.1 + chance() * 0.12);
    const turn = width * (0.3 + chance() * 0.4);
    return `<path d="M0 ${top}Q${turn / 2} ${top - wave} ${turn} ${top}T${width} ${top - wave / 2}V${height}H0z" fill="${colour}"/>`;
  });
  return svg(
    width,
    height,
    `${background(width, height, sky)}
    <circle cx="${width * (0.2 + chance() * 0.6)}" cy="${height * 0.32}" r="${height * 0.1}" fill="#fffa"/>${shapes.join('')}`,
  );
}

/** Walls and the tables in front of them. */
const rooms = [
  ['#f6e7d3', '#c98f5f'],
  ['#dfe9e4', '#8a6d55'],
  ['#e9e1f0', '#b08a6a'],
  ['#f9dfd6', '#9a6b52'],
  ['#dde8f2', '#a98b6c'],
];

/** Something on a plate, on a table. */
const still: Draw = (name) => {
  const chance = chancesOf(name);
  const [wall, table] = oneOf(rooms, chance());
  const [ink] = oneOf(inks, chance());
  const x = 480 + chance() * 240;
  return svg(
    1200,
    900,
    `<rect width="1200" height="900" fill="${wall}"/><rect y="520" width="1200" height="380" fill="${table}"/>
    <ellipse cx="${x}" cy="700" rx="350" ry="92" fill="#0002"/><ellipse cx="${x}" cy="680" rx="340" ry="88" fill="#fff"/>
    <ellipse cx="${x}" cy="674" rx="250" ry="56" fill="#0001"/>
    <g color="${ink}" transform="translate(${x - 275} 240) scale(5.5)">${markOf(name)}</g>`,
  );
};

const kinds: Record<string, Draw> = {
  avatar,
  logo,
  token,
  shop,
  still,
  cover: (name) => landscape(name, 1200, 480),
  photo: (name) => landscape(name, 1200, 900),
  portrait: (name) => landscape(name, 900, 1200),
};

export function drawPicture(id: string): string | undefined {
  const [, kind = '', name = ''] = /^([a-z]+)-([a-z0-9-]+)\.svg$/.exec(id) ?? [];
  return kinds[kind]?.(name);
}
