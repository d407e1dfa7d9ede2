/** The passenger, who leans out of the player's car with a bolt cutter. */

import { clamp01, lerp, TAU } from '../../../../core/math';
import { between, chance } from '../../../../core/random';
import {
  arc,
  box,
  disc,
  fillPath,
  line,
  polygon,
  standAt,
  strokePath,
  traceRounded,
} from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { glow, kuEgKivilcim, rich } from '../../../harpoon/cable';
import { kuEgMakas } from '../../../harpoon/cutter';
import { FEEDBACK } from '../../harpoon/cut';
import { KU } from '../../state';
import type { Harpoon } from '../../types';
import { KU_EG_KOL, kuEgIK, kuEgSh } from './arm';
import { levelOf } from './launcher';
import { type CarTarget, SILL } from './targets';

/** His lean, at rest and for a full one; head, neck and the head's tilt; and the neck's base on his back. */
const KU_EG_FIG = { egim0: 0.3, egim: 0.4, R: 3.3, boyun: 1, bas: 0.3, nU: 3.6, nV: -2 };
const JACKET = { plain: '#2f4a6b', edge: '#18263a', light: '#4f729c' };
const SKIN = { plain: '#e8c39e', shade: '#d6ad87', edge: '#3a2a1e', line: '#b98f6c' };
const GLOVE = '#1c2230';
/** Where the cutter points at rest. */
const DOWN = 0.62 * Math.PI;
/**
 * In the harpoon's t, which restarts at the cut: the arm is back at rest once it reaches 0.3.
 */
const WITHDRAWS = 0.3;
/** The body goes on below the sill, which hides it. */
const BELOW_SILL = 8;

/** Both in the figure's own units, about its shoulder. */
function drawTorso(lean: number, angle: number, hidden: number, shoulder: { x: number; y: number }): void {
  // Here u runs along the back and v across it, about the shoulder; canvas y grows downwards,
  // hence the minus. At the resting angle of 0.3, back(10, 0) is about (9.55, -2.96).
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const back = (u: number, v: number): [x: number, y: number] => [u * cos + v * sin, -u * sin + v * cos];
  // The sill is known in the car's units, so the shoulder's place is taken off. Fully out, the
  // foot lies 8 below the sill; fully hidden, 28.
  const foot = SILL + 20 * hidden + BELOW_SILL - shoulder.y;
  const middle = -(2 + 1.5 * lean) - shoulder.x;
  // biome-ignore format: the outline, point by point
  traceRounded([
    middle - 7.5, foot, ...back(-1, 0.6), ...back(-0.6, -1), ...back(1.2, -1.9), ...back(6.05, -2),
    ...back(10.4, -1), ...back(11.6, 2.2), middle + 9, foot,
  ]);
  fillPath(JACKET.plain);
  strokePath(JACKET.edge, 0.8);
  const { ctx } = shell;
  ctx.save();
  // The clip takes the path that traceRounded left, which filling and stroking keep. Starting
  // another path before this line would let the shade spill over the jacket's outline.
  ctx.clip();
  // Inside the car he is in the shade.
  polygon('rgba(10,13,19,0.4)', [...back(7, -4), ...back(14, -4), middle + 12, foot, middle + 3, foot]);
  ctx.restore();
  line(JACKET.light, 0.7, ...back(0.4, -1.2), ...back(4.95, -1.5));
}

/** In units of its radius, facing left. */
function drawHead(): void {
  disc(SKIN.plain, 0, 0, 1);
  arc(SKIN.edge, 0.16, 0, 0, 1, 0, TAU);
  polygon(SKIN.plain, [-0.85, -0.15, -1.28, 0.12, -0.88, 0.32]);
  polygon(SKIN.plain, [-0.6, 0.62, -0.78, 0.95, -0.1, 1.02, 0.1, 0.7]);
  const { ctx } = shell;
  ctx.beginPath();
  // Starting from the centre turns the arc into a wedge, the hair at the back of the head; ear and
  // cap come later and cover its edges.
  ctx.moveTo(0, 0);
  ctx.arc(0, 0, 1.02, -0.42 * Math.PI, 0.38 * Math.PI);
  fillPath('#2a1d14');
  disc('#d6a57f', 0.12, 0.1, 0.26);
  disc('#1b1f27', -0.5, -0.12, 0.14);
  ctx.beginPath();
  ctx.arc(0.05, -0.15, 1.06, 1.02 * Math.PI, 2.02 * Math.PI);
  fillPath('#12161c');
  polygon('#12161c', [-0.7, -0.3, -1.75, -0.18, -1.65, 0, -0.6, -0.08]);
}

/** The jacket's collar covers the neck's foot. */
function drawUpperBody(angle: number, drawJacket: () => void): void {
  const { R, boyun, bas, nU, nV } = KU_EG_FIG;
  // The same turn as back() in drawTorso, so that the neck stays on the jacket as he leans. At an
  // angle of 0.3 its base is about (2.85, -2.97).
  const x = nU * Math.cos(angle) + nV * Math.sin(angle);
  const y = -nU * Math.sin(angle) + nV * Math.cos(angle);
  const [dx, dy] = [-Math.sin(angle + bas), -Math.cos(angle + bas)];
  // The head begins 1 along the neck and has its centre at 4.3; a neck of 2.815 ends inside it, so
  // no gap shows.
  const neck = boyun + 0.55 * R;
  line(JACKET.edge, 3.4, x, y, x + dx * neck, y + dy * neck);
  line(SKIN.shade, 2.5, x, y, x + dx * neck, y + dy * neck);
  drawJacket();
  const ctx = standAt(x + dx * (boyun + R), y + dy * (boyun + R), R);
  ctx.rotate(-0.6 * (angle + bas));
  drawHead();
  ctx.restore();
}

/** Nothing of him shows below the sill. */
function drawBody(target: CarTarget, emp: Harpoon, out: number): void {
  const { cx, cy, s } = target;
  const shoulder = kuEgSh(target, emp);
  const ctx = standAt(cx, cy, s);
  box('rgba(10,13,19,0.55)', -10, 2, 23, SILL - 2);
  ctx.beginPath();
  // The lower edge comes to 36 + SILL - 36, which is the sill itself. The clip lasts until the
  // outer restore.
  ctx.rect(-18, -36, 33, 36 + SILL);
  ctx.clip();
  const angle = KU_EG_FIG.egim0 + KU_EG_FIG.egim * emp.look.lean;
  // kuEgSh answers in screen pixels; the canvas is already moved and scaled to the car, so the
  // shoulder must be brought into its units.
  const at = { x: (shoulder.x - cx) / s, y: (shoulder.y - cy) / s };
  standAt(at.x, at.y);
  ctx.lineCap = ctx.lineJoin = 'round';
  drawUpperBody(angle, () => drawTorso(emp.look.lean, angle, 1 - out, at));
  ctx.restore();
  ctx.restore();
}

function drawFist(x: number, y: number, angle: number, k: number): void {
  const ctx = standAt(x, y, 1.2 * k);
  ctx.rotate(angle);
  disc(GLOVE, -1.2, 0, 2);
  disc(SKIN.plain, 0.6, 0, 2.3);
  for (const knuckle of [-1.1, 0, 1.1]) line(SKIN.line, 0.55, 0.9, knuckle, 1.9, knuckle);
  ctx.restore();
}

/** How far the arm has come from its rest to the cable. */
function armShare({ st, t, look }: Harpoon, out: number): number {
  if (!look.arm) return 0;
  // After the cut the share shrinks from out to nothing: fully out and with t at 0.15, the arm is
  // half way back.
  return st === 'kes' ? out * Math.max(0, 1 - t / WITHDRAWS) : out;
}

function drawArm(target: CarTarget, emp: Harpoon, out: number): void {
  const k = target.s;
  const { arm } = emp.look;
  const share = armShare(emp, out);
  const { x, y } = kuEgSh(target, emp);
  const [restX, restY] = [x - 3 * k, y + 9 * k];
  // With no arm target both ends of the blend are the resting place, so the hand stays there.
  const toX = lerp(restX, arm?.hx ?? restX, share);
  const toY = lerp(restY, arm?.hy ?? restY, share);
  const { ex, ey, hx, hy } = kuEgIK(x, y, toX, toY, KU_EG_KOL.ust * k, KU_EG_KOL.alt * k);
  const pointing = arm ? Math.atan2(arm.ty - arm.hy, arm.tx - arm.hx) : 0.85 * Math.PI;
  // A negative angle gets a full turn added, so that the blend takes the short way. From DOWN,
  // about 1.95, to -3 it turns 1.33 up to 3.28, not 4.95 backwards.
  const angle = lerp(DOWN, pointing < 0 ? pointing + TAU : pointing, share);
  const reach = KU_EG_KOL.makas * k;
  const open = emp.st === 'kes' ? 0.5 : (arm?.open ?? 0.5);
  // The cutter goes first, so that sleeves and fist lie over its handles.
  kuEgMakas(hx, hy, hx + Math.cos(angle) * reach, hy + Math.sin(angle) * reach, open, k);
  shell.ctx.lineCap = shell.ctx.lineJoin = 'round';
  line(JACKET.plain, 4.2 * k, x, y, ex, ey);
  line(JACKET.plain, 3.6 * k, ex, ey, hx, hy);
  line(JACKET.light, k, x, y, ex, ey);
  line(JACKET.light, k, ex, ey, hx, hy);
  drawFist(hx, hy, Math.atan2(hy - ey, hx - ex), k);
}

/** Sparks where the jaws bite; a flash for a good release, a red glow for a poor one. */
function drawBite(emp: Harpoon, k: number): void {
  const { look, kesFx, hold } = emp;
  if (!look.arm || emp.st === 'kes') return;
  const tip = { x: look.arm.tx, y: look.arm.ty };
  const level = levelOf(emp);
  // The chance is drawn anew at each call: 0.5, 0.7 or 0.9 for levels 1 to 3.
  if (hold && rich() && chance(0.3 + 0.2 * level))
    kuEgKivilcim(tip, k, between(0, 0.5), 2 + level, Math.floor(30 * KU.t), 14);
  // A positive kesFx is a good release and a negative one a poor one. The flash waits until run is
  // 0.3; at 0.65 its life is 0.5 and the glow has half its radius and strength.
  const run = 1 - kesFx / FEEDBACK;
  if (kesFx > 0 && run >= 0.3) {
    const life = (run - 0.3) / 0.7;
    kuEgKivilcim(tip, k, life, rich() ? 9 : 4, 11, 26);
    if (rich()) glow('#ffffff', tip.x, tip.y, 7 * k * (1 - life), 0.8 * (1 - life));
  }
  const miss = -kesFx / FEEDBACK;
  if (miss > 0) glow('rgb(255,70,60)', tip.x, tip.y, 5 * k * miss + 1, 0.7 * miss);
}

function drawProgress({ cx, cy, s }: CarTarget, { cut, st }: Harpoon): void {
  const [x, y, w, h] = [cx - 19 * s, cy - 40 * s, 30 * s, 2.2 * s];
  box('rgba(10,14,22,0.7)', x - 1, y - 1, w + 2, h + 2);
  // The clamp keeps the bar within its frame even if cut leaves the range from 0 to 1.
  box(st === 'kes' ? '#54ff7a' : '#7fd1ff', x, y, w * clamp01(cut), h);
}

export function kuEmpYolcu(target: CarTarget, emp: Harpoon): void {
  // Above 1 the arm would overshoot the cable and the torso's hidden share would turn negative.
  const out = Math.min(1, emp.out);
  drawBody(target, emp, out);
  // The arm is drawn after the body and outside its clip, so it can reach out of the window.
  drawArm(target, emp, out);
  drawBite(emp, target.s);
  drawProgress(target, emp);
}
