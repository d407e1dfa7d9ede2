/** The crew member who leans out of a rear window. A unit is a 40th of his height; the window's sill is at (0, 0). */

import type { Point } from '../../../core/geometry';
import { TAU } from '../../../core/math';
import { box, disc, line, plate, standAt, strokePath, trace } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Figure, Throw } from '../types';
import { SLACK_ROPE } from './ropes';

/** A figure's hand in camera space, and its scale. */
export interface Hand extends Point {
  k: number;
}

const LEAN = 0.16;
const [COS, SIN] = [Math.cos(LEAN), Math.sin(LEAN)];
/** Inside the car it sits so much lower. */
const SUNK = 24;
const SHOULDER = { x: 1.5, y: -10 };
const HEAD = { x: 0.6, y: -16.2 };
/** Turns a second of the swung hook. */
const SWING_RATE = 1.6;
const REACH = 9.5;
const WEAR = { sleeve: '#22262e', farSleeve: '#1a1d24', cap: '#14171d', scarf: '#b3262b', glove: '#2b2f38' };
const SKIN = '#e8c39e';
const EYE = '#1d232e';
const FAR_ARM = [-1.5, -9, -4, -4, -2, -0.8];

type Pose = 'swing' | 'throw' | 'hold' | 'ready';

function poseOf(hook: Throw | null): Pose {
  if (MSN3.hook) return 'swing';
  if (!hook) return 'ready';
  return (hook.st === 'fly' || hook.st === 'miss') && hook.t < C.throwT ? 'throw' : 'hold';
}

/** The figure being drawn: its window, its scale, how far it has sunk, and where its hand is. */
const drawn = { x: 0, y: 0, k: 1, sunk: 0 };
const hand: Point = { x: 0, y: 0 };

const screenX = ({ x, y }: Point): number => drawn.x + (x * COS - (y + drawn.sunk) * SIN) * drawn.k;
const screenY = ({ x, y }: Point): number => drawn.y + (x * SIN + (y + drawn.sunk) * COS) * drawn.k;

function reach(x: number, y: number): void {
  hand.x = x;
  hand.y = y;
}

/** The arm points along the rope. */
function reachAlong(target: Point | null): void {
  const dx = target ? target.x - screenX(SHOULDER) : 1;
  const dy = target ? target.y - screenY(SHOULDER) : -0.35;
  const length = Math.hypot(dx, dy) || 1;
  reach(SHOULDER.x + (REACH * dx) / length, SHOULDER.y + REACH * Math.max(-0.9, dy / length));
}

function placeHand(pose: Pose, t: number, hook: Throw | null, target: Point | null): void {
  if (pose === 'swing') {
    const turn = t * TAU * SWING_RATE;
    reach(1 + 6.5 * Math.cos(turn), -22 + 3 * Math.sin(turn));
  } else if (pose === 'throw') {
    const done = (hook?.t ?? 0) / C.throwT;
    const eased = done * done * (3 - 2 * done);
    reach(-4 + 15 * eased, -21 + 8 * eased);
  } else if (pose === 'hold') reachAlong(hook?.st === 'stuck' ? target : null);
  else reach(-2, -21);
}

function drawHead(): void {
  const { ctx } = shell;
  disc(SKIN, HEAD.x, HEAD.y, 4.2);
  ctx.fillStyle = WEAR.cap;
  ctx.beginPath();
  ctx.arc(HEAD.x, HEAD.y - 0.6, 4.3, Math.PI, TAU);
  ctx.fill();
  box(WEAR.scarf, HEAD.x - 1.5, HEAD.y + 0.6, 5.9, 2.6);
  disc(EYE, 2.6, -16.9, 0.6);
}

/** Only what is above the sill shows. */
function drawBody(): void {
  const ctx = standAt(drawn.x, drawn.y, drawn.k);
  ctx.beginPath();
  ctx.rect(-90, -70, 180, 70);
  ctx.clip();
  ctx.rotate(LEAN);
  ctx.translate(0, drawn.sunk);
  ctx.lineCap = ctx.lineJoin = 'round';
  trace(FAR_ARM);
  strokePath(WEAR.farSleeve, 2.6);
  plate(WEAR.sleeve, -4.8, -12, 9.6, 13, 3.5);
  strokePath('rgba(0,0,0,0.3)', 1 / drawn.k);
  drawHead();
  ctx.beginPath();
  ctx.moveTo(SHOULDER.x, SHOULDER.y);
  ctx.lineTo((SHOULDER.x + hand.x) / 2 - 2.2, (SHOULDER.y + hand.y) / 2 + 1.6);
  ctx.lineTo(hand.x, hand.y);
  strokePath(WEAR.sleeve, 2.8);
  disc(WEAR.glove, hand.x, hand.y, 1.6);
  ctx.restore();
}

/** A grappling hook that points along `angle`. */
export function msn3HookGlyph(x: number, y: number, angle: number, k: number): void {
  const ctx = standAt(x, y, k);
  ctx.rotate(angle);
  ctx.lineCap = 'round';
  ctx.beginPath();
  ctx.arc(0, 0, 1.1, 0, TAU);
  ctx.moveTo(1.1, 0);
  ctx.lineTo(6.6, 0);
  for (const side of [-1, 1]) {
    ctx.moveTo(4.4, 0);
    ctx.quadraticCurveTo(6, 0.4 * side, 5.6, 2.4 * side);
  }
  strokePath('#c9ced6', 1.3);
  ctx.restore();
}

/** Before the throw it hangs from the hand, or is swung round. */
function drawDanglingHook({ x, y, k }: Hand, swings: boolean, t: number): void {
  const angle = swings ? t * TAU * SWING_RATE + 1.2 : 0.3 * Math.sin(3 * t) + Math.PI / 2;
  const hookX = x + 5 * k * Math.cos(angle);
  const hookY = y + Math.abs(Math.sin(angle)) * 5 * k + 2 * k;
  line(SLACK_ROPE, 1.2 * k, x, y, hookX, hookY);
  msn3HookGlyph(hookX, hookY, angle, k);
}

/** Draws a figure whose sill is at `sill`, with the end of its rope at `target`, and puts its hand into `out`. */
export function msn3CrewFig(
  figure: Figure,
  hook: Throw | null,
  sill: Point,
  k: number,
  target: Point | null,
  out: Hand,
): void {
  Object.assign(drawn, { x: sill.x, y: sill.y, k, sunk: (1 - figure.out) * SUNK });
  const pose = poseOf(hook);
  placeHand(pose, figure.t, hook, target);
  drawBody();
  out.x = screenX(hand);
  out.y = screenY(hand);
  out.k = k;
  if (!hook) drawDanglingHook(out, pose === 'swing', figure.t);
}
