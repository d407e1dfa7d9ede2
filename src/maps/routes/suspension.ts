/** The cables of a suspension bridge ("köprü") as they are seen from its deck. */

import { box, strokePath } from '../../shell/draw/shapes';
import { HORIZON, OWN_X, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { glow } from './brushes';
import { type Built, drawBuilt } from './built';
import { newSection, type Section } from './course';
import type { Posts } from './rows';
import { glowing, type Sprite, shine } from './sprites';
import { metreAt, type Span, xOf } from './stage';

export interface Cable {
  /** The towers ("kule") stand so far inside the bridge's ends, m. */
  kule: number;
  /** Its height over the deck at the towers, at mid-span and at the ends, m; and the power of the side spans' curve. */
  peak: number;
  sag: number;
  end: number;
  curve: number;
  /** The deck, and the highest that anything of the bridge is drawn, above the horizon. */
  deck: number;
  ceiling: number;
}

const SAMPLE = 8;

/** The cable's ("kablo") height over the deck, m. */
export function kabloH({ kule, peak, sag, end, curve }: Cable, metre: number, { a, b }: Section): number {
  const fromEnd = Math.max(0, Math.min(metre - a, b - metre));
  if (fromEnd < kule) return end + (peak - end) * (fromEnd / kule) ** curve;
  return sag + (peak - sag) * ((2 * metre - a - b) / (b - a - 2 * kule)) ** 2;
}

export const cableY = (cable: Cable, metre: number, B: Section): number =>
  HORIZON - cable.deck - PXM * kabloH(cable, metre, B);

/** Makes what shows of the cable the current path, `lift` higher than it hangs. */
function traceCable(cable: Cable, B: Span, lift: number): void {
  const { ctx } = shell;
  let joined = false;
  ctx.beginPath();
  for (let x = B.xa; x <= B.xb + SAMPLE; x += SAMPLE) {
    const y = cableY(cable, metreAt(x), B);
    const shows = y >= HORIZON - cable.ceiling;
    if (shows && joined) ctx.lineTo(x, y - lift);
    else if (shows) ctx.moveTo(x, y - lift);
    joined = shows;
  }
}

/** The length of the paths in which the low tier keeps a cable, units. */
const KYP_CW = 1024;

/** The last bridge's cable, from where the bridge begins: a path for each stretch of `KYP_CW` that has been in view. */
const kept = { cable: null as Cable | null, length: 0, paths: [] as Path2D[] };

/** The cable's path between two points of a bridge of that length. */
function pathBetween(cable: Cable, length: number, from: number, to: number): Path2D {
  const bridge = { ...newSection(), b: length };
  // The curve breaks at the towers.
  const points = [cable.kule, length - cable.kule].map((metre) => PXM * metre).filter((x) => from < x && x < to);
  for (let x = from; x <= to; x += SAMPLE) points.push(x);
  points.sort((one, other) => one - other);

  const path = new Path2D();
  let joined = false;
  for (const x of points) {
    const y = cableY(cable, x / PXM, bridge);
    const shows = y >= HORIZON - cable.ceiling;
    if (shows && joined) path.lineTo(x, y);
    else if (shows) path.moveTo(x, y);
    joined = shows;
  }
  return path;
}

function pathOf(cable: Cable, length: number, stretch: number): Path2D {
  if (kept.cable !== cable || kept.length !== length) Object.assign(kept, { cable, length, paths: [] });
  const from = stretch * KYP_CW;
  kept.paths[stretch] ??= pathBetween(cable, length, from, Math.min(from + KYP_CW, PXM * length + SAMPLE));
  return kept.paths[stretch];
}

/** Strokes what shows of the cable, `lift` higher than it hangs. */
export function strokeCable(cable: Cable, B: Span, colour: string, width: number, lift = 0): void {
  const { ctx, GQUAL } = shell;
  if (GQUAL !== 'lo' || typeof Path2D !== 'function') {
    traceCable(cable, B, lift);
    strokePath(colour, width);
    return;
  }
  const length = B.b - B.a;
  const start = xOf(B.a);
  const last = Math.floor((B.xb - start) / KYP_CW);
  ctx.strokeStyle = colour;
  ctx.lineWidth = width;
  ctx.translate(start, -lift);
  for (let i = Math.max(0, Math.floor((B.xa - start) / KYP_CW)); i <= last; i++) ctx.stroke(pathOf(cable, length, i));
  ctx.translate(-start, lift);
}

/** The ropes from the cable down to `foot` above the horizon. */
export function hangers(cable: Cable, every: number, foot: number, width: number, colour: () => string): Posts {
  const draw = (x: number, metre: number, B: Span) => {
    const top = Math.max(HORIZON - cable.ceiling, cableY(cable, metre, B));
    box(colour(), x - width / 2, top, width, HORIZON - foot - top);
    box('rgba(8,12,24,0.3)', x + width / 6, top, width / 3, HORIZON - foot - top);
  };
  return { every, clear: 4, shift: OWN_X, reach: width, draw };
}

/** Only the far leg of each tower: the near one would hide the cars. */
export function drawTowers({ kule }: Cable, tower: Built, B: Span): void {
  drawBuilt(tower, xOf(B.a + kule));
  drawBuilt(tower, xOf(B.b - kule));
}

/** A small lamp on a cable or an arch: its colour in the picture, and its light. */
interface Beacon {
  colour: string;
  light: Sprite;
}

export function beacon(colour: string, halo: string, core: string): Beacon {
  const light = glowing(`fener${colour}`, [-12, -12, 12, 12], () => {
    glow(halo, -5, -5, 10, 10);
    box(core, -1.5, -1.5, 3, 3);
  });
  return { colour, light };
}

export function drawBeacon({ colour, light }: Beacon, x: number, y: number): void {
  box(colour, x - 1.5, y - 1.5, 3, 3);
  shine(light, x, y);
}
