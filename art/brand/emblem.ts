/** The daily mission's emblem: a calendar leaf with a target on it. Few and thick shapes, since it is shown 30 high. */

const DEFINITIONS = `
  <linearGradient id="leaf" x2="0" y2="1"><stop stop-color="#ffffff"/><stop offset="1" stop-color="#c6d1e0"/></linearGradient>
  <linearGradient id="head" x2="0" y2="1"><stop stop-color="#ffb05c"/><stop offset="1" stop-color="#f2621a"/></linearGradient>
  <linearGradient id="ring"><stop stop-color="#f4f8ff"/><stop offset="1" stop-color="#8593a8"/></linearGradient>`;
const INK = '#141a26';

/**
 * The bar is 13 wide, so x is its centre line and the corner radius of 6.5 rounds both ends into
 * half circles. At 36 and 89 the two rings stand 26.5 to either side of 62.5, the middle of the
 * leaf.
 */
const ring = (x: number) =>
  `<rect x="${x - 6.5}" y="3" width="13" height="27" rx="6.5" fill="url(#ring)" stroke="${INK}" stroke-width="3.5"/>`;

/**
 * The leaf's border is drawn again after the orange head, because the head would otherwise cover
 * its inner half. The head's path repeats the leaf's radius of 19, so the two must change
 * together.
 */
export const emblem = (): Buffer =>
  Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="125" height="128"><defs>${DEFINITIONS}</defs>
    <rect x="5" y="14" width="115" height="110" rx="19" fill="url(#leaf)"/>
    <path d="M5 43V33a19 19 0 0 1 19-19h77a19 19 0 0 1 19 19v10Z" fill="url(#head)"/>
    <rect x="5" y="43" width="115" height="4" fill="${INK}" opacity="0.2"/>
    <rect x="5" y="14" width="115" height="110" rx="19" fill="none" stroke="${INK}" stroke-width="4"/>
    ${ring(36)}${ring(89)}
    <g transform="translate(62.5 83)" fill="none" stroke="${INK}" stroke-width="8" stroke-linecap="round">
      <circle r="24"/><path d="M0-31V-19M0 19V31M-33 0H-19M19 0H33"/><circle r="10" fill="#f2451a" stroke="none"/>
    </g></svg>`);
