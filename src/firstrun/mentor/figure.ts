/** The mentor himself: a mechanic some 31 units tall, facing right, with his feet on the origin. */

import { TAU } from '../../core/math';
import { arc, box, disc, fillPath, line, oval, plate, standAt } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { MENTOR } from '../state';

const OVERALLS = '#2f62a8';
const OVERALLS_DARK = '#234a82';
const CAP = '#f08a24';
const CAP_DARK = '#c9690f';
const SKIN_TONE = '#eab98f';
const SKIN_SHADE = '#d49a70';
const HAIR = '#5a3a22';
const STEEL = '#b9c3d1';

/**
 * Drawn before the sway is applied in `drawUstaMan`, so the feet stay planted while the body
 * moves.
 */
function drawLegs(): void {
  oval('rgba(0,0,0,0.3)', 0, 0.4, 7.5, 1.9);
  for (let side = -1; side <= 1; side += 2) {
    line(OVERALLS_DARK, 3.8, side * 2.2, -9, side * 2.5, -2);
    oval('#1a1d24', side * 2.5 + 0.7, -0.6, 2.8, 1.3);
  }
}

function drawTorso(): void {
  plate(OVERALLS, -5.4, -20.5, 10.8, 12.5, 3);
  plate(CAP, -5.4, -20.5, 10.8, 3.2, 1.6);
  box(OVERALLS_DARK, -5.3, -10.9, 10.6, 1.1);
  plate('#8fb4e6', -2, -15.6, 4, 3.2, 0.7);
  for (let side = -1; side <= 1; side += 2) {
    box(OVERALLS, side * 2.9 - 0.7, -20.5, 1.4, 3.4);
    disc('#ffd166', side * 2.9, -16.7, 0.55);
  }
}

/**
 * `gesture` stays within 2.3 either way, the sum of the three wave weights. The hand moves further
 * than the elbow, and 0 is the arm at rest. The torso is painted afterwards and covers the
 * shoulder.
 */
function drawFreeArm(gesture: number): void {
  const elbowY = -13.5 + 0.4 * gesture;
  const handX = -7.2 + 0.6 * gesture;
  const handY = -9.5 + 1.4 * gesture;
  line(OVERALLS_DARK, 2.9, -5.2, -18.5, -8.4, elbowY);
  line(OVERALLS_DARK, 2.7, -8.4, elbowY, handX, handY);
  disc(SKIN_TONE, handX, handY, 1.6);
}

function drawWrenchArm(swing: number): void {
  const ctx = standAt(5.2, -18.5);
  // The origin is now the shoulder, so the whole arm turns about it; at a swing of 0 it points
  // forward and down.
  ctx.rotate(swing - 0.9);
  line(OVERALLS, 2.9, 0, 0, 0, 7.4);
  ctx.translate(0, 8.5);
  ctx.rotate(-0.35);
  line(STEEL, 1.5, -2, 0, 5, 0);
  // Square ends for the jaw, whose gap of 1.2 radians faces away from the hand. The restore below
  // brings the round caps back.
  ctx.lineCap = 'butt';
  arc(STEEL, 1.5, 7, 0, 1.85, 0.6, TAU - 0.6);
  disc(SKIN_TONE, 0, 0, 1.7);
  ctx.restore();
}

function drawHead(brow: number, mouth: number): void {
  const { ctx } = shell;
  disc(HAIR, -0.7, -25.4, 4.5);
  disc(SKIN_TONE, 0.2, -25.2, 4.7);
  oval(SKIN_SHADE, -2.2, -24.6, 0.9, 1.2);
  // `mouth` is the half height of the opening, from 0.25 at rest to 1.6 wide open. The centre
  // sinks a little with it, and the hair-coloured oval painted next overlaps its upper edge.
  oval('#5c1a1a', 2.6, -21.9 + 0.3 * mouth, 1.2, mouth);
  oval(HAIR, 2.3, -23.2, 2.1, 0.75);
  disc(SKIN_SHADE, 4.4, -24.2, 0.95);
  disc('#1a1d24', 2.2, -24.9, 0.52);
  line(HAIR, 0.45, 1.3, -25.7 - brow, 3.1, -25.85 - brow);
  ctx.beginPath();
  ctx.arc(0, -26.4, 4.9, Math.PI, 0);
  fillPath(CAP);
  plate(CAP_DARK, -4.9, -27.2, 12.6, 1, 0.5);
}

/** `seconds` is his own clock, and `mouth` how far it is open while he talks, 0..1. */
export function drawUstaMan(
  x: number,
  y: number,
  scale: number,
  talking: boolean,
  seconds: number,
  mouth: number,
): void {
  // Sums of waves with unrelated rates do not visibly repeat. `gseed` shifts their phase, so
  // another seed gives other gestures; a shift of 0 ignores it.
  const wave = (rate: number, shift: number) => Math.sin(rate * seconds + shift * MENTOR.gseed);
  const ctx = standAt(x, y, scale);
  ctx.lineCap = 'round';
  drawLegs();
  ctx.translate(0.18 * wave(2.1, 0), 0);
  drawFreeArm(talking ? wave(6.3, 1) + 0.7 * wave(9.7, 2.1) + 0.6 * wave(2.9, 0.7) : 0);
  drawTorso();
  drawWrenchArm(talking ? 0.4 * wave(5.2, 1) + 0.25 * wave(8.3, 1.7) + 0.15 * wave(1.9, 0) : 0.12 * wave(1.6, 0));
  drawHead(talking ? 0.15 * wave(11, 1) : 0, talking ? 0.35 + 1.25 * mouth : 0.25);
  ctx.restore();
}
