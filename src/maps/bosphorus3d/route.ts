/** The Bosphorus route: shore roads, joined by two kinds of bridge and an undersea tunnel. Metres. */

import { clamp01, lerp, smoothstep } from '../../core/math';
import type { BridgeState } from '../../drive/maps/module';
import type { Route } from '../../drive/maps/route';
import { BOGAZ_TOWERS } from '../state';

/** Land, bridge, tunnel. */
type SectionKind = 'kara' | 'kopru' | 'tunel';
export type Shore = 'avrupa' | 'asya';

export interface Section {
  tip: SectionKind;
  a: number;
  b: number;
  /** Which of the two bridges it is; -1 for land and tunnel. */
  k: number;
  /** On land, the shore that is driven on. */
  yaka?: Shore;
  i: number;
}

/** The pattern ("desen"). It has three shores, so only a second pass brings the car back to the side where it began. */
// biome-ignore format: a table
const B3_DESEN: readonly [kind: SectionKind, length: number, bridge?: number][] = [
  ['kara', 1500], ['kopru', 900, 0], ['kara', 1500], ['kopru', 900, 1], ['kara', 1500], ['tunel', 2165],
];
/** A run starts this far into the first shore. */
const B3_OFS = 1100;

function layOut(): Section[] {
  let end = -B3_OFS;
  let shores = 0;
  return [...B3_DESEN, ...B3_DESEN].map(([tip, length, k = -1], i) => {
    end += length;
    const section: Section = { tip, a: end - length, b: end, k, i };
    if (tip === 'kara') section.yaka = shores++ % 2 ? 'asya' : 'avrupa';
    return section;
  });
}

/** The sections ("bölüm") of one period, and its length. */
export const B3_BOL: readonly Section[] = layOut();
export const B3_PER = B3_BOL[B3_BOL.length - 1].b + B3_OFS;

/** What is to be added to the table's metres in the period that holds `d`. */
export const b3Per = (d: number): number => Math.floor((d + B3_OFS) / B3_PER) * B3_PER;

export const BOSPHORUS_ROUTE: Route = { period: B3_PER, periodStart: b3Per, sections: B3_BOL };

/** The section that holds a distance. */
export function b3Bolum(distance: number): Section {
  const d = Number.isFinite(distance) ? distance : 0;
  const base = b3Per(d);
  const section = B3_BOL.find(({ a, b }) => d >= base + a && d < base + b) ?? B3_BOL[0];
  return { ...section, a: base + section.a, b: base + section.b };
}

export function bogaz3dSec(d: number): Shore | SectionKind {
  const { yaka, tip } = b3Bolum(d);
  return yaka ?? tip;
}

/** Where the period's start must lie for a section's middle to be nearest to `d`. */
export const nearestBase = ({ a, b }: Section, d: number): number =>
  B3_PER * Math.ceil((d - (a + b) / 2) / B3_PER - 0.5);

const B3_YS = { a: 0, b: 0, k: -1, i: 0 };

/** The section of a kind whose middle is nearest ("yakın"). The next call overwrites the result. */
export function b3Yakin(d: number, tip: SectionKind): Readonly<typeof B3_YS> {
  let nearest = Infinity;
  for (const section of B3_BOL) {
    if (section.tip !== tip) continue;
    const base = nearestBase(section, d);
    const away = Math.abs(base + (section.a + section.b) / 2 - d);
    if (!(away < nearest)) continue;
    nearest = away;
    B3_YS.a = base + section.a;
    B3_YS.b = base + section.b;
    B3_YS.k = section.k;
    B3_YS.i = section.i;
  }
  return B3_YS;
}

const B3_BA = { d: 0, r: null as BridgeState | null };

/** Where a distance lies with respect to the nearest bridge. */
export function nearestBridge(distance: number): BridgeState {
  const d = Number.isFinite(distance) ? distance : 0;
  if (B3_BA.r && B3_BA.d === d) return B3_BA.r;
  const { a, b, k, i } = b3Yakin(d, 'kopru');
  B3_BA.d = d;
  B3_BA.r = {
    on: d >= a && d < b ? 1 : 0,
    t: clamp01((d - a) / (b - a)),
    local: d - b3Per(d),
    cycle: Math.floor(a / B3_PER),
    startM: a,
    endM: b,
    towerT: BOGAZ_TOWERS,
    towerM: [lerp(a, b, BOGAZ_TOWERS[0]), lerp(a, b, BOGAZ_TOWERS[1])],
    b3: 1,
    i,
    k,
  };
  return B3_BA.r;
}

/** The tunnel's steepest grade, and the length of its descent ("iniş"). */
const B3_TUN_G = 0.11;
export const B3_INIS = 600;
/** The exit ("çıkış") ramp begins `L` before the mouth, is fully steep after `r`, and levels out over `son` beyond it. */
export const B3_CIK = { L: 390, r: 180, son: 24 };
/** The soft edge of the undersea floor ("dip"). */
const B3_DIP_G = 30;
/** The toll sign stands this far before the tunnel. */
export const B3_HGS_M = 70;

/** The grade ("eğim") at which the road is drawn. Physics knows nothing of it. */
export function b3Egim(d: number): number {
  if (!Number.isFinite(d)) return 0;
  const { a, b } = b3Yakin(d, 'tunel');
  if (d >= b) return B3_TUN_G * (1 - smoothstep((d - b) / B3_CIK.son));
  if (d <= a) return 0;
  if (d - a < B3_INIS) return -B3_TUN_G * Math.sin((Math.PI * (d - a)) / B3_INIS) ** 2;
  return B3_TUN_G * Math.sin((Math.PI / 2) * clamp01((B3_CIK.L - (b - d)) / B3_CIK.r)) ** 2;
}

/** How deep ("derinlik") below the tunnel's entrance the drawn road lies. */
export function b3Derinlik(d: number): number {
  const { a, b } = b3Yakin(d, 'tunel');
  const step = d > a && d < b ? (d - a) / 64 : 0;
  let depth = 0;
  for (let sample = 0; sample < 64; sample++) depth -= b3Egim(a + (sample + 0.5) * step) * step;
  return depth;
}

/** The weight of the blue undersea floor, `along` metres into a tunnel of that `length`. */
export const b3DipW = (along: number, length: number): number =>
  clamp01(Math.min(along - B3_INIS, length - B3_CIK.L - along) / B3_DIP_G);

/** The position within the nearest tunnel, 0..1; -1 outside. */
export function b3TunelU(d: number): number {
  const { a, b } = b3Yakin(d, 'tunel');
  return d >= a && d < b ? (d - a) / (b - a) : -1;
}

/** Whether a plain roadside ("kenar") prop may stand at a metre. */
export function b3KenarOk(m: number): boolean {
  const { a, b } = b3Yakin(m, 'tunel');
  return !(m > a - 12 && m < b + 12) && Math.abs(m - (a - B3_HGS_M)) >= 8;
}
