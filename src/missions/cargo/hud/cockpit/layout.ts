/** The cockpit's panel, which takes the strip under the road: its measures, its colours, and where its controls are. */

import type { Point, Rect } from '../../../../core/geometry';
import { clamp01, TAU } from '../../../../core/math';
import { ROAD_H, ROAD_Y } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import type { Lever } from '../../types';

/** Widths of throttle, stick and levers, gaps and margins; height and largest radius of the large and small dials. */
// biome-ignore format: one line a group
export const KU_DUZEN = {
  gazW: 132, pitchW: 122, swW: 92,
  bosluk: 8, ust: 8, alt: 8,
  kadranY: 64, kadranR: 52, kucukY: 160, kucukR: 17,
};

// biome-ignore format: one line a group
export const KU_RENK = {
  zemin: '#1c1f1a', plaka: '#4a5242', plaka2: '#3d4437', kenar: '#272b23', vida: '#7d8577',
  /** Dial faces, scales, numerals; all well, warning; rails. */
  yuz: '#0d0f0c', yazi: '#f2f5fa', cam: '#7fd1ff', yesil: '#54c47a', kirmizi: '#ff4d3f', ray: '#15170f',
};

export const PANEL_Y = ROAD_Y + ROAD_H;

const LEVERS: readonly Lever[] = ['kapak', 'takim', 'flap'];

/** Throttle, stick, the dials between them and the levers, a lever, and the result card's button. */
type Control = 'gaz' | 'pitch' | 'merkez' | 'kart' | Lever;

export function kuBtn(id: Control): Rect {
  const { DW, DH } = shell;
  const { gazW, pitchW, swW, bosluk, ust, alt } = KU_DUZEN;
  if (id === 'kart') return { x: DW / 2 - 170, y: ROAD_Y + 228, w: 340, h: 44 };

  const column = { y: PANEL_Y + ust, h: DH - PANEL_Y - ust - alt };
  const stick = DW - bosluk - pitchW;
  const levers = stick - bosluk - LEVERS.length * swW;
  const middle = bosluk + gazW + bosluk;
  if (id === 'gaz') return { x: bosluk, w: gazW, ...column };
  if (id === 'pitch') return { x: stick, w: pitchW, ...column };
  if (id === 'merkez') return { x: middle, w: levers - bosluk - middle, ...column };
  return { x: levers + LEVERS.indexOf(id) * swW, w: swW - 4, ...column };
}

/** The throttle for a finger on its plate: idle at the lower stop, full at the upper one. */
export function kuGazY(g: Pick<Point, 'y'>): number {
  const { y, h } = kuBtn('gaz');
  const [full, idle] = [y + 40, y + h - 14];
  return clamp01((idle - g.y) / Math.max(1, idle - full));
}

/** A screw's head. */
export function kuVidaCiz(c: CanvasRenderingContext2D, x: number, y: number): void {
  c.fillStyle = KU_RENK.vida;
  c.beginPath();
  c.arc(x, y, 3, 0, TAU);
  c.fill();
  c.fillStyle = '#2b2f27';
  c.fillRect(x - 2, y - 0.5, 4, 1);
}

/** A chevron that points up (1) or down (−1). */
export function kuOkCiz(
  c: CanvasRenderingContext2D,
  x: number,
  y: number,
  w: number,
  way: 1 | -1,
  alpha: number,
): void {
  c.fillStyle = `rgba(242,245,250,${alpha})`;
  c.beginPath();
  c.moveTo(x - w, y + 9 * way);
  c.lineTo(x, y - 3 * way);
  c.lineTo(x + w, y + 9 * way);
  c.lineTo(x + w, y + 15 * way);
  c.lineTo(x, y + 3 * way);
  c.lineTo(x - w, y + 15 * way);
  c.fill();
}

/** A lever's slot begins and ends so far inside its plate. */
const INSET = 62;

/** Top and bottom of a lever's slot, and its notches. */
export function kuSwGeo(id: Lever): { top: number; bot: number; n: 2 | 3 } {
  const { y, h } = kuBtn(id);
  return { top: y + INSET, bot: y + h - INSET, n: id === 'flap' ? 3 : 2 };
}

export function kuSwIdx(id: Lever, y: number): number {
  const { top, bot, n } = kuSwGeo(id);
  return Math.round(clamp01((y - top) / Math.max(1, bot - top)) * (n - 1));
}
