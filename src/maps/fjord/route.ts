/** The fjord's loop: where its sections, tunnels and bridges lie, and what may stand beside the road. Metres. */

import { clamp01, mod, smoothstep } from '../../core/math';
import type { Route } from '../../drive/maps/route';
import { picksSign } from '../../render/scenery/roadside';
import { PXM } from '../../shell/raceLayout';
import { layerX } from '../pictures/draw';

type Stretch = readonly [from: number, to: number];

export const FJ_LOOP = 4800;
// biome-ignore format: a table
export const FJ_TUN: readonly Stretch[] = [[700, 1000], [3000, 3300]];
// biome-ignore format: a table
export const FJ_KOP: readonly Stretch[] = [[1800, 2300], [4000, 4500]];

/** The sections: coast, cape, tunnel, bay, bridge, forest, tunnel, waterfall, bridge, islands. */
// biome-ignore format: a table
export const FJ_SEC = [
  ['kiyi', 0, 450], ['burun', 450, 700], ['tunel', 700, 1000], ['koy', 1000, 1800], ['kopru', 1800, 2300],
  ['orman', 2300, 3000], ['tunel', 3000, 3300], ['selale', 3300, 4000], ['kopru', 4000, 4500], ['ada', 4500, 4800],
] as const;

export type FjordSection = (typeof FJ_SEC)[number][0];

/** The position within the loop. */
export const fjLocal = (d: number): number => (Number.isFinite(d) ? mod(d, FJ_LOOP) : 0);
/** The distance at which the loop that holds `vd` begins. */
export const fjLapBase = (vd: number): number => Math.floor(vd / FJ_LOOP) * FJ_LOOP;
/** The distance that the picture shows at a scroll. */
export const fjVd = (px: number): number => px / PXM;
/** Where a metre stands at a parallax. The road plane too is anchored in the car's middle on this map. */
export const fjX = layerX;

export const FJORD_ROUTE: Route = {
  period: FJ_LOOP,
  periodStart: fjLapBase,
  sections: FJ_SEC.map(([tip, a, b]) => ({ tip, a, b })),
};

export function fjordSec(d: number): FjordSection {
  const l = fjLocal(d);
  return FJ_SEC.find(([, from, to]) => l >= from && l < to)?.[0] ?? 'kiyi';
}

/** Whether a distance lies on a bridge, how far across it, and on which. */
export function fjordKopru(d: number): { on: 0 | 1; t: number; i: number } {
  const l = fjLocal(d);
  const i = FJ_KOP.findIndex(([from, to]) => l >= from && l < to);
  return i < 0 ? { on: 0, t: 0, i } : { on: 1, t: (l - FJ_KOP[i][0]) / (FJ_KOP[i][1] - FJ_KOP[i][0]), i };
}

/** A soft window: 1 from `a` to `b`, with edges `r` wide that are centred on both. */
export const fjW = (l: number, a: number, b: number, r: number): number =>
  smoothstep((l - a) / r + 0.5) * smoothstep((b - l) / r + 0.5);

/** The same for a window that may cross the loop's seam. */
export const fjWs = (l: number, a: number, b: number, r: number): number =>
  Math.max(fjW(l, a, b, r), fjW(l + FJ_LOOP, a, b, r), fjW(l - FJ_LOOP, a, b, r));

function windowOver(stretches: readonly Stretch[], l: number, inset: number, r: number): number {
  let weight = 0;
  for (const stretch of stretches) weight = Math.max(weight, fjW(l, stretch[0] + inset, stretch[1] - inset, r));
  return weight;
}

export const fjTunelW = (l: number, inset: number, r: number): number => windowOver(FJ_TUN, l, inset, r);
export const fjKopruW = (l: number, inset: number, r: number): number => windowOver(FJ_KOP, l, inset, r);

/** How strong the tunnel's echo should be. It begins as the car's nose passes the portal. */
export const fjordEkoHedef = (d: number): number => (Number.isFinite(d) ? fjTunelW(fjLocal(d + 2), 0, 14) : 0);

/** The density of the trees ("ağaç") and rocks by the road, 0..1. */
export function fjordAgacA(d: number): number {
  const l = fjLocal(d);
  const coast = 0.3 * fjWs(l, 4515, 5250, 40);
  const cape = 0.7 * fjW(l, 470, 690, 30);
  const bay = fjW(l, 1020, 1790, 30) * (0.45 - 0.15 * fjW(l, 1260, 1710, 40));
  const forest = fjW(l, 2310, 2980, 30);
  const heath = 0.12 * fjW(l, 3320, 3990, 30);
  const closed = Math.max(fjTunelW(l, -20, 20), fjKopruW(l, -8, 16));
  return clamp01(Math.max(coast, cape, bay, forest, heath)) * (1 - closed);
}

function within(stretches: readonly Stretch[], l: number, margin: number): boolean {
  for (const stretch of stretches) if (l > stretch[0] - margin && l < stretch[1] + margin) return true;
  return false;
}

/** Whether the roadside ("kenar") object of a pick may stand at a metre. Lamps stand only in the village. */
export function fjordKenarOk(m: number, pick: number): boolean {
  const l = fjLocal(m);
  if (pick <= 0.3 || within(FJ_TUN, l, 25) || within(FJ_KOP, l, 30)) return false;
  return picksSign(pick) || (l >= 1200 && l < 1720);
}

/** The stretch nearest ("yakın") to the view, in the metres of its nearest repetition. */
export function fjYakin(list: readonly Stretch[], px: number, out: [number, number] = [0, 0]): Stretch | null {
  let nearest = Infinity;
  for (const stretch of list) {
    const ahead = fjVd(px) - (stretch[0] + stretch[1]) / 2;
    const lap = FJ_LOOP * Math.round(ahead / FJ_LOOP);
    if (Math.abs(ahead - lap) >= nearest) continue;
    nearest = Math.abs(ahead - lap);
    out[0] = stretch[0] + lap;
    out[1] = stretch[1] + lap;
  }
  return nearest < Infinity ? out : null;
}

/** The x of the two ends of a tunnel or a bridge. */
interface Span {
  x0: number;
  x1: number;
}

const found: [number, number] = [0, 0];

function spanFinder(list: readonly Stretch[]): (px: number) => Readonly<Span> {
  const span = { x0: 0, x1: 0 };
  return (px) => {
    fjYakin(list, px, found);
    span.x0 = fjX(found[0], 1, px);
    span.x1 = fjX(found[1], 1, px);
    return span;
  };
}

/** The nearest tunnel and the nearest bridge in camera space. The next call overwrites the result. */
export const fjTunelX = spanFinder(FJ_TUN);
export const fjKopruX = spanFinder(FJ_KOP);
