/** The Rhine bridge from its deck: four steel arches ("kemer") with their piers, lamps and railing. */

import { box, plate, strokePath } from '../../shell/draw/shapes';
import { HORIZON, OWN_X, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { inView } from '../pictures/draw';
import { fading, glazeAcross, grain, ledge, pole, rail, varyStones } from '../routes/brushes';
import { railing } from '../routes/railing';
import { drawPosts, litPosts, seritCiz } from '../routes/rows';
import { drawSprite, standing } from '../routes/sprites';
import { ink, metreAt, type Span, stage, xOf } from '../routes/stage';
import { beacon, drawBeacon } from '../routes/suspension';
import { lampLight } from './roadside';

/** The arches begin so far inside the bridge's ends, m; there are so many, of this rise, with chords so far apart. */
const EU_RK_UC = 20;
const EU_RK_N = 4;
const EU_RK_H = 78;
const EU_RK_A = 14;
/** Where the arches spring from the deck. */
const DECK_Y = HORIZON - 18;
const SAMPLE = 6 / PXM;

const darkSteel = () => ink('#3f6462', '#26383a');
const lightSteel = () => ink('#5e8a86', '#34494a');
const thinSteel = () => ink('#4c7472', '#2b3e3f');

/** The arch that is being drawn: its ends, and the part of it in view, m. */
const arch = { a: 0, b: 0, from: 0, to: 0 };

/** The upper chord of an arch from `a` to `b`. */
function euKemerY(metre: number, a: number, b: number): number {
  const u = (metre - a) / (b - a);
  return DECK_Y - EU_RK_H * 4 * u * (1 - u);
}

const chordY = (metre: number): number => euKemerY(metre, arch.a, arch.b);

/** The first multiple of `step` in view that keeps `clear` of the arch's start, and the last metre for such a thing. */
const firstOf = (step: number, clear: number) => Math.ceil(Math.max(arch.a + clear, arch.from) / step) * step;
const lastFor = (clear: number) => Math.min(arch.b - clear, arch.to);

function drawHangers(): void {
  for (let metre = firstOf(8, 3); metre <= lastFor(3); metre += 8) {
    const top = chordY(metre) + EU_RK_A;
    if (top <= HORIZON - 22) box(thinSteel(), xOf(metre) - 1, top, 2, DECK_Y - top);
  }
}

function drawLattice(): void {
  const { ctx } = shell;
  const first = arch.a + 6 * Math.floor((arch.from - arch.a) / 6);
  ctx.beginPath();
  ctx.moveTo(xOf(first), chordY(first));
  for (let metre = first; metre < lastFor(0.1); metre += 6) {
    const next = Math.min(arch.b, metre + 6);
    ctx.lineTo(xOf(metre + 3), Math.min(DECK_Y, chordY(metre + 3) + EU_RK_A));
    ctx.lineTo(xOf(next), chordY(next));
  }
  strokePath(thinSteel(), 1.6);
}

function drawChord(drop: number, lift: number, colour: string, width: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (let along = arch.from; along < arch.to + SAMPLE; along += SAMPLE) {
    const metre = Math.min(arch.b, along);
    ctx.lineTo(xOf(metre), Math.min(HORIZON - 16, chordY(metre) + drop) - lift);
  }
  strokePath(colour, width);
}

const ARCH_LAMP = beacon('#fff2dc', 'rgba(255,236,200,0.30)', 'rgba(255,246,220,1)');

function drawArch(): void {
  drawHangers();
  drawLattice();
  drawChord(0, 0, darkSteel(), 7);
  drawChord(0, 1, lightSteel(), 3);
  drawChord(EU_RK_A, 0, darkSteel(), 5);
  drawChord(EU_RK_A, 1, lightSteel(), 2);
  if (!stage.night) return;
  for (let metre = firstOf(16, 6); metre <= lastFor(6); metre += 16) drawBeacon(ARCH_LAMP, xOf(metre), chordY(metre));
}

const PIER = standing('ayak', [-18, -38, 18, 0], () => {
  box(ink('#9a6a54', '#3a2e2a'), -14, -34, 28, 34);
  varyStones([-14, -34, 28, 34], 14, 8.5, 0.09, [0, 7]);
  glazeAcross(fading(0, 0.28), 0, -34, 14, 34);
  ledge(ink('#7e5442', '#2c2421'), -18, -38, 36, 6);
  grain('stone', 0.3);
});

const LAMP = standing('rkLamba', [-2, -81, 14, -18], () => {
  const steel = ink('#55605f', '#30383a');
  pole(steel, -1.5, -78, 3, 60);
  rail(steel, -1.5, -80, 12, 3);
  plate(ink('#dfe4e6', '#ffe6b0'), 6, -80, 7, 4, 1.4);
});
const LAMP_LIGHT = lampLight('rkLambaL', 9, -78);
const LAMPS = litPosts(LAMP, LAMP_LIGHT, { every: 48, clear: 12, shift: OWN_X });

const euRay = railing({
  balusters: 6,
  posts: 88,
  postW: 5,
  colours: () => ({ rails: darkSteel(), posts: lightSteel(), deck: ink('#6c7270', '#2e3433') }),
});

export function euKopruYol(B: Span): void {
  const length = (B.b - B.a - 2 * EU_RK_UC) / EU_RK_N;
  for (let n = 0; n < EU_RK_N; n++) {
    arch.a = B.a + EU_RK_UC + n * length;
    arch.b = arch.a + length;
    arch.from = Math.max(arch.a, metreAt(B.xa));
    arch.to = Math.min(arch.b, metreAt(B.xb));
    if (arch.to > arch.from) drawArch();
  }
  for (let joint = 1; joint < EU_RK_N; joint++) {
    const x = xOf(B.a + EU_RK_UC + joint * length);
    if (inView(x, x, 30)) drawSprite(PIER, x);
  }
  drawPosts(LAMPS, B);
  seritCiz(euRay, B);
}

export const BRIDGE_SPRITES = [euRay, PIER, LAMP, LAMP_LIGHT, ARCH_LAMP.light];
