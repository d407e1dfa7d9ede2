/** The cables of a suspension bridge ("köprü") as they are seen from its deck. */

import { box } from '../../shell/draw/shapes';
import { HORIZON, OWN_X, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { inView } from '../pictures/draw';
import { glow } from './brushes';
import type { Section } from './course';
import type { Posts } from './rows';
import { drawSolid, glowing, type Sprite, shine } from './sprites';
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
export function traceCable(cable: Cable, B: Span, lift = 0): void {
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

/** The ropes from the cable down to `foot` above the horizon. */
export function hangers(cable: Cable, every: number, foot: number, width: number, colour: () => string): Posts {
  const draw = (x: number, metre: number, B: Span) => {
    const top = Math.max(HORIZON - cable.ceiling, cableY(cable, metre, B));
    box(colour(), x - width / 2, top, width, HORIZON - foot - top);
    box('rgba(8,12,24,0.3)', x + width / 6, top, width / 3, HORIZON - foot - top);
  };
  return { every, clear: 4, shift: OWN_X, reach: width, draw };
}

function drawTower(tower: Sprite, floodlight: Sprite, x: number): void {
  if (!inView(x + tower.left, x + tower.left + tower.w)) return;
  drawSolid(tower, x);
  shine(floodlight, x);
}

export function drawTowers({ kule }: Cable, tower: Sprite, floodlight: Sprite, B: Span): void {
  drawTower(tower, floodlight, xOf(B.a + kule));
  drawTower(tower, floodlight, xOf(B.b - kule));
}

/** A small lamp on a cable or an arch: its colour in the picture, and its light. */
export interface Beacon {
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
