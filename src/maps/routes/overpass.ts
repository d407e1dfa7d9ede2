/** The road bridge ("üst geçit") that crosses over ours and hides the seam between two regions. */

import type { Job } from '../../core/job';
import { hash } from '../../render/hash';
import { box, fillPath, line, polygon } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { every, fading, glaze, glazeDown, glow, grain, ledge, pole, rail, sheen, varyStones } from './brushes';
import { paintBoard } from './signs';
import { glowing, lettered, type Sprite, slowPanel } from './sprites';
import { ink, stage } from './stage';

const UW = 340;
const UH = 190;
const LAMPS = [60, 115, 170, 225, 280];

function paintUnderside(): void {
  box(ink('#7d7a72', '#2c2b27'), 0, 70, UW, 120);
  for (let k = 0; k < 5; k++) {
    box(k % 2 ? ink('#6c6a63', '#26251f') : ink('#605e58', '#22211c'), 0, 100 + 6 * k, UW, 6);
    glazeDown(fading(0.2, 0), 0, 100 + 6 * k, UW, 3);
  }
  box(ink('#8e8b82', '#34332e'), 0, 130, UW, 60);
  every(12, 4, UW, (x) => box(ink('#827f77', '#2e2d29'), x, 133, 5, 27));
  glazeDown(fading(0.42, 0), 0, 130, UW, 24);
  grain('stone', 0.2);
}

function paintEmbankment(): void {
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.moveTo(0, UH);
  ctx.lineTo(0, 160);
  ctx.quadraticCurveTo(170, 138, UW, 160);
  ctx.lineTo(UW, UH);
  fillPath(ink('#4f7a3c', '#18221a'));
  ctx.clip();
  grain('earth', 0.4);
  for (let blade = 0; blade < 900; blade++) {
    const [x, y] = [UW * hash(1.1 * blade), 150 + 42 * hash(2.9 * blade + 4)];
    const green = blade % 2 ? ink('#6f9a4c', '#202c20') : ink('#3a602e', '#101810');
    line(green, 0.6, x, y, x + 2 * hash(blade + 9) - 1, y - 2.6);
  }
  glazeDown(fading(0.42, 0), 0, 148, UW, 34);
  ctx.restore();
}

function paintColumn(x: number): void {
  box(ink('#c9c4b8', '#4a4843'), x, 100, 30, 90);
  box(ink('#aaa598', '#3b3935'), x + 21, 100, 9, 90);
  glaze(sheen(0.3), x, 100, 1, 90);
  glazeDown(fading(0.3, 0), x, 106, 30, 30);
  glazeDown(fading(0, 0.22), x, 166, 30, 24);
  ledge(ink('#d6d1c5', '#55534d'), x - 4, 100, 38, 6, 3);
}

function paintDeck(): void {
  box(ink('#c4bfb3', '#4a4843'), 0, 0, UW, 60);
  for (const y of [6, 15, 24, 33]) box(ink('#b0ab9f', '#403e39'), 0, y, UW, 1.5);
  box(ink('#d4cfc3', '#55534c'), 0, 56, UW, 44);
  varyStones([0, 59, UW, 33], 68, 33, 0.04);
  ledge(ink('#bdb8ac', '#46443e'), 0, 92, UW, 8, 9);
  ledge(ink('#e2ddd2', '#5f5d56'), 0, 56, UW, 3);
  ledge(ink('#a5a196', '#3e3c37'), 0, 44, UW, 12, 2);
  const steel = ink('#8f8b81', '#35332f');
  every(10, 0, UW, (x) => pole(steel, x, 34, 3, 10));
  rail(steel, 0, 32, UW, 3);
  grain('stone', 0.2);
}

export interface OverpassSign {
  /** By day and by night. */
  board: readonly [string, string];
  border: readonly [string, string];
  lettering: readonly [string, string];
  /** Paints its symbol and its words. */
  face(lettering: string): void;
}

function paintSign({ board, border, lettering, face }: OverpassSign): void {
  for (const x of [126, 210]) pole('#5a6066', x, 56, 4, 6);
  glaze('rgba(8,12,24,0.24)', 110.5, 63, 124, 34);
  paintBoard(ink(...board), ink(...border), [108, 60, 124, 34], 2, 1.4);
  polygon(ink(...lettering), [212, 66, 220, 75, 215, 75, 215, 90, 209, 90, 209, 75, 204, 75]);
  face(ink(...lettering));
}

/** `plant` may add to the embankment. */
export function overpass(key: string, sign: OverpassSign, plant?: () => void): Sprite {
  function* paint(): Job {
    paintUnderside();
    yield;
    paintEmbankment();
    plant?.();
    yield;
    paintColumn(10);
    paintColumn(300);
    paintDeck();
    yield;
    paintSign(sign);
    if (stage.night) for (const x of LAMPS) box('#ffd690', x - 4, 102, 8, 3);
  }
  return lettered(slowPanel(key, UW, UH, UW / 2, paint));
}

/** The lamps under its deck, and the light on its sign. */
export const overpassGlow = (signGlow: string): Sprite =>
  glowing('ustL', [-UW / 2, -144, UW / 2, -40], () => {
    glow('rgba(255,190,110,0.20)', -150, -88, 300, 30);
    for (const x of LAMPS) glow('rgba(255,214,150,0.85)', x - UW / 2 - 4, -88, 8, 3);
    glow(signGlow, -62, -130, 124, 34);
  });
