// The brand as SVG: the name, the mark (a T in a rev counter) and the bar of shift lights. Everything is drawn from
// outlines, so no font is involved.

/** Width and outline of each capital, upright and 100 high. */
const LETTERS: Record<string, readonly [number, string]> = {
  T: [112, 'M0 0H112V22H69V100H43V22H0Z'],
  O: [
    116,
    'M30 0H86Q116 0 116 30V70Q116 100 86 100H30Q0 100 0 70V30Q0 0 30 0ZM37 22Q26 22 26 33V67Q26 78 37 78H79Q90 78 90 67V33Q90 22 79 22Z',
  ],
  R: [118, 'M0 0H84Q114 0 114 30V36Q114 61 89 65L118 100H85L40 45H78Q88 45 88 36V31Q88 22 78 22H26V100H0Z'],
  V: [124, 'M0 0H29L62 70L95 0H124L76 100H48Z'],
  E: [102, 'M0 0H102V22H0ZM0 39H92V61H26V78H102V100H0Z'],
  S: [
    112,
    'M108 0H32Q0 0 0 30Q0 61 32 61H76Q86 61 86 69.5Q86 78 76 78H2V100H80Q112 100 112 70Q112 39 80 39H36Q26 39 26 30.5Q26 22 36 22H108Z',
  ],
  A: [124, 'M0 100L48 0H76L124 100H95L62 30L29 100ZM62 66L78 100H46Z'],
};
const NAME = 'TORVESSA';
/** The gap after each letter of the name. */
const GAPS = [5, 11, -6, 7, 9, 9, 1, 0];
const SLANT = 'skewX(-13)';
const OUTLINE = '#070a10';

export const NAME_WIDTH = [...NAME].reduce((sum, letter, i) => sum + LETTERS[letter][0] + GAPS[i], 0);

const gradient = (id: string, stops: Record<number, string>) =>
  `<linearGradient id="${id}" x2="0" y2="1">${Object.entries(stops)
    .map(([percent, colour]) => `<stop offset="${percent}%" stop-color="${colour}"/>`)
    .join('')}</linearGradient>`;

const DEFINITIONS = `
  ${gradient('steel', { 0: '#ffffff', 44: '#dfe7f1', 52: '#a3b1c4', 74: '#c9d4e2', 100: '#f4f8fc' })}
  ${gradient('flame', { 0: '#ffd166', 46: '#ff9426', 54: '#f8641a', 100: '#e8321e' })}
  <radialGradient id="dial" cy=".3" r=".8"><stop stop-color="#263247"/><stop offset="1" stop-color="#090c13"/></radialGradient>
  <radialGradient id="heat"><stop stop-color="#ff6a1e" stop-opacity=".26"/><stop offset=".5" stop-color="#c2301a" stop-opacity=".08"/><stop offset="1" stop-opacity="0"/></radialGradient>
  <filter id="glow" x="-30%" y="-200%" width="160%" height="500%"><feGaussianBlur stdDeviation="6"/></filter>`;

/** An outline as a plate of metal: dark flanks, a bright edge, then the face. */
function plate(outline: string, face: string, depth: number): string {
  const path = `d="${outline}" fill-rule="evenodd" stroke-linejoin="round"`;
  const flanks = Array.from({ length: depth + 1 }, (_, i) => `<path ${path} transform="translate(${i * 0.6} ${i})"/>`);
  return `<g fill="${OUTLINE}" stroke="${OUTLINE}" stroke-width="6">${flanks.join('')}</g>
    <path ${path} fill="#46536a" transform="translate(1.6 2.8)"/>
    <path ${path} fill="url(#${face})" stroke="#fff" stroke-opacity=".55" stroke-width=".8"/>`;
}

/** The name, centred on the origin. Its V burns like a needle in the red. */
export function name(): string {
  let x = 0;
  const letters = [...NAME].map((letter, i) => {
    const [width, outline] = LETTERS[letter];
    const placed = `<g transform="translate(${x})">${plate(outline, letter === 'V' ? 'flame' : 'steel', 6)}</g>`;
    x += width + GAPS[i];
    return placed;
  });
  return `<g transform="${SLANT} translate(${-NAME_WIDTH / 2} -50)">${letters.join('')}</g>`;
}

/** From idle, at 0, to the limiter, at 1. */
const revColour = (revs: number) =>
  revs < 0.5 ? '#e6edf6' : revs < 0.66 ? '#ffd166' : revs < 0.82 ? '#ff8a24' : '#f4361f';

const glowing = (shapes: string) => `<g filter="url(#glow)" opacity=".55">${shapes}</g>${shapes}`;

/** Shift lights as wide as the name, hanging from the origin's row and growing to the right. */
export function shiftLights(height: number): string {
  const COUNT = 24;
  const pitch = (NAME_WIDTH + 6) / COUNT;
  const lights = Array.from({ length: COUNT }, (_, i) => {
    const revs = i / (COUNT - 1);
    const size = `width="${pitch - 6}" height="${height * (0.22 + 0.78 * revs ** 2)}"`;
    return `<rect x="${i * pitch}" ${size} fill="${revColour(revs)}" opacity="${Math.min(1, 0.45 + revs)}"/>`;
  });
  return `<g transform="${SLANT} translate(${-NAME_WIDTH / 2 - 16})">${glowing(lights.join(''))}</g>`;
}

/** The mark, 100 in radius round the origin. */
export function mark(): string {
  const COUNT = 11;
  const SWEEP = 280;
  const at = (degrees: number, radius: number) => {
    const angle = ((degrees - SWEEP / 2) * Math.PI) / 180;
    return `${(radius * Math.sin(angle)).toFixed(2)} ${(-radius * Math.cos(angle)).toFixed(2)}`;
  };
  const inner = (degrees: number) => 84 - (11 * degrees) / SWEEP;
  const segments = Array.from({ length: COUNT }, (_, i) => {
    const from = (i * SWEEP) / COUNT + 1.5;
    const to = ((i + 1) * SWEEP) / COUNT - 1.5;
    const outline = `M${at(from, 91)}A91 91 0 0 1 ${at(to, 91)}L${at(to, inner(to))}A78 78 0 0 0 ${at(from, inner(from))}Z`;
    return `<path d="${outline}" fill="${revColour(i / (COUNT - 1))}"/>`;
  });
  const stem = 'M-16 -13H16V50L-16 72Z';
  return `<circle r="99" fill="url(#dial)" stroke="#39465c" stroke-width="1.5"/>${glowing(segments.join(''))}
    <g transform="translate(0 -2) ${SLANT} translate(1)">${plate(stem, 'flame', 3)}${plate('M-54 -43H48V-30L36 -18H-54Z', 'steel', 3)}</g>`;
}

/** A warm glow behind things. */
export const heat = (rx: number, ry: number): string => `<ellipse rx="${rx}" ry="${ry}" fill="url(#heat)"/>`;

export const place = (x: number, y: number, scale: number, content: string): string =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${content}</g>`;

export const svg = (width: number, height: number, ...content: string[]): Buffer =>
  Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><defs>${DEFINITIONS}</defs>${content.join('')}</svg>`,
  );
