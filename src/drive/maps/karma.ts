import { lerpCol } from '../../core/color';
import { mod, smoothstep } from '../../core/math';
import { randomOf } from '../../core/random';
import { S } from '../../vehicle/state';
import { REGIONS, type Region } from './baseMaps.data';
import { type HillColours, maps, type SceneFlag, type SkyColours, type TreeKind } from './state';

/** Each region's length and start, and the length of the whole cycle, m. */
export const KARMA_LEN = REGIONS.map((region) => region.len);
export const KARMA_START = KARMA_LEN.map((_, index) => sum(KARMA_LEN.slice(0, index)));
export const KARMA_TOTAL = sum(KARMA_LEN);

function sum(lengths: number[]): number {
  return lengths.reduce((total, length) => total + length, 0);
}

/** A region fades into the next over its last metres, in this many steps. */
const FADE_LENGTH = 130;
const FADE_STEPS = 256;

/** The scenery at one place of the route: region `A`, faded by `bl` into region `B`. */
export interface KarmaBlend {
  A: Region;
  B: Region;
  bl: number;
  sky: SkyColours;
  hill: HillColours;
  /** Opacity of a layer. */
  alpha(flag: SceneFlag): number;
  tree: TreeKind;
  name: string;
}

/** The last blend, with its region and step: a frame builds a new one only when either changes. */
const KB_CACHE = { i: -1, q: -1, v: null as KarmaBlend | null };

/** Lets the run begin at the start of a random region. */
export function karmaRandomStart(): void {
  maps.KARMA_OFF = randomOf(KARMA_START);
}

/** Metres from the player to where the region begins to fade; negative once it has. */
export function karmaUntilFade(region: Region): number {
  const index = REGIONS.indexOf(region);
  return KARMA_START[index] + KARMA_LEN[index] - FADE_LENGTH - mod(S.dist + maps.KARMA_OFF, KARMA_TOTAL);
}

/** The scenery where the player is. */
export function karmaBlend(): KarmaBlend {
  const along = mod(S.dist + maps.KARMA_OFF, KARMA_TOTAL);
  let index = 0;
  while (index < REGIONS.length - 1 && KARMA_START[index] + KARMA_LEN[index] <= along) index++;

  const left = KARMA_START[index] + KARMA_LEN[index] - along;
  const fade = left < FADE_LENGTH ? 1 - left / FADE_LENGTH : 0;
  const step = Math.round(smoothstep(fade) * FADE_STEPS);
  if (!KB_CACHE.v || KB_CACHE.i !== index || KB_CACHE.q !== step) {
    KB_CACHE.i = index;
    KB_CACHE.q = step;
    KB_CACHE.v = blend(REGIONS[index], REGIONS[(index + 1) % REGIONS.length], step / FADE_STEPS);
  }
  return KB_CACHE.v;
}

function blend(A: Region, B: Region, bl: number): KarmaBlend {
  const sky = (stop: number) => lerpCol(A.sky[stop], B.sky[stop], bl);
  const hill = (band: number) => lerpCol(A.hill[band], B.hill[band], bl);
  const { tree, name } = bl > 0.5 ? B : A;
  return {
    A,
    B,
    bl,
    sky: [sky(0), sky(1), sky(2), sky(3)],
    hill: [hill(0), hill(1)],
    alpha: (flag) => (A[flag] ? 1 - bl : 0) + (B[flag] ? bl : 0),
    tree,
    name,
  };
}
