/** The harpoon between the police car and the player's: in flight, attached, cut, or missed. */

import type { Point } from '../../../../core/geometry';
import { clamp, lerp } from '../../../../core/math';
import { between, chance, randomBelow } from '../../../../core/random';
import { guardDrawing } from '../../../../shell/draw/guardDrawing';
import { line } from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import {
  CABLE_PARTS,
  type Cable,
  glow,
  kuEgKablo,
  kuEgKabloCiz,
  kuEgKivilcim,
  kuEgYay,
  rich,
} from '../../../harpoon/cable';
import { kuEgDart, kuEgPad } from '../../../harpoon/dart';
import { KU_EMP } from '../../police.data';
import { KU } from '../../state';
import type { Harpoon } from '../../types';
import { kuEgRig } from './arm';
import { kuEmpYolcu } from './figure';
import { levelOf } from './launcher';
import { kuEgIpAdim, kuEgIpKur, ROPE_RATE, type Rope } from './rope';
import { type CarTarget, kuEgHd, kuEmpHedef } from './targets';

/** The dart sticks in the window; the cable ends at its tail, so much nearer to the launcher. */
const DART = 9;
/** The dart stays in the window for so long after the cut, s. */
const COMES_FREE = 0.12;

/** This frame's places: the muzzle, the dart's in the window, and the cable's end; and the angle from it to the muzzle. */
interface Line {
  muzzle: Point;
  dart: Point;
  end: Point;
  /**
   * Measured to the dart and not to the cable's end. A length of zero is stored as 1, because
   * kuEgKesPos divides by it.
   */
  length: number;
  angle: number;
  /**
   * The scale of the player's car, by which sizes in its drawing units become pixels.
   */
  k: number;
}

const sparks = (many: number, few: number): number => (rich() ? many : few);

/**
 * A cable is a flat list of x and y in turn; point 0 is at the muzzle and point CABLE_PARTS at the
 * far end.
 */
const pointOf = (cable: Cable, i: number): Point => ({ x: cable[2 * i], y: cable[2 * i + 1] });

/** The whole shot is an arc; one that misses glances off the car. */
function drawFlight({ u, hit }: Harpoon, { muzzle, dart, length, k }: Line): void {
  // The path's rise, 4 * height * u * (1 - u), reaches exactly this height half way. With k at 1,
  // a length of 100 gives 26 + 5 = 31, and one of 50 gives 14 + 5 = 19.
  const height = Math.min(26 * k, 0.28 * length) + 5 * k;
  const at = {
    x: lerp(muzzle.x, dart.x, u),
    y: lerp(muzzle.y, dart.y, u) - 4 * height * u * (1 - u),
  };
  const sag = 0.09 * Math.hypot(at.x - muzzle.x, at.y - muzzle.y) * (1 - 0.6 * u) + 2 * k;
  kuEgKabloCiz(kuEgKablo(muzzle, at, sag, 0, KU.t, k), k, 1, rich());
  // The dart points along the slope of its own path, the derivative of the position above by u;
  // half way that is the straight line to the window.
  kuEgDart(at, Math.atan2(dart.y - muzzle.y - 4 * height * (1 - 2 * u), dart.x - muzzle.x), k);
  if (!hit && u > 0.72) kuEgKivilcim(at, k, (u - 0.72) / 0.28, sparks(5, 2), 7, 18);
}

/** The jaws squeeze the cable. */
function shakeAtCut(cable: number[], at: number, k: number): void {
  for (let i = 0; i <= CABLE_PARTS; i++) {
    // The shake fades over 2.5 parts on either side: 1 at the cut, 0.6 one part away, 0.2 two
    // away. It changes the cable in place, so it must come before the cable is drawn.
    const near = 1 - Math.abs(i - at) / 2.5;
    if (near > 0) cable[2 * i + 1] += 1.2 * k * near * 0.4 * Math.sin(40 * KU.t);
  }
}

function drawOpenStrands({ look, cut }: Harpoon, k: number): void {
  const { arm } = look;
  // The strands open with the cut: none at 0, four at 0.5, seven at 1.
  const count = Math.round(7 * cut);
  if (!arm) return;
  for (let i = 0; i < count; i++) {
    const angle = (2 * Math.PI * i) / count + 0.4;
    // The remainder varies the lengths between 1.6 and 2.56 but depends on i alone, so the strands
    // don't flicker from frame to frame.
    const length = (1.6 + 1.2 * (((37 * i) % 5) / 5)) * k;
    const [x, y] = [arm.cx + Math.cos(angle) * length, arm.cy + Math.sin(angle) * length];
    line('rgba(214,170,120,0.95)', 0.7 * k, arm.cx, arm.cy, x, y);
  }
}

/** Charges run along the cable to the car. */
function drawPulses(cable: Cable, k: number, level: number): void {
  const count = sparks(2, 1) + level - 1;
  for (let j = 0; j < count; j++) {
    // The pulses are spaced evenly and wrap round at the end. The remainder stays below 1, so the
    // index stays below CABLE_PARTS.
    const { x, y } = pointOf(cable, Math.floor(CABLE_PARTS * ((S.time * (3.2 + level) + j / count) % 1)));
    glow('rgba(200,236,255,0.9)', x, y, 1.9 * k);
    if (rich()) glow('rgba(90,180,255,0.3)', x, y, 4 * k);
  }
}

const ARC_CHANCE = [0.4, 0.7, 0.95];

function drawCableArc(cable: Cable, k: number, level: number): void {
  if (!chance(rich() ? ARC_CHANCE[level - 1] : 0.25)) return;
  // The arc jumps two or three points along the cable, from one in its first 13 after the muzzle,
  // so it can reach as far as point 16.
  const a = 1 + randomBelow(13);
  kuEgYay(pointOf(cable, a), pointOf(cable, a + 2 + randomBelow(2)), k, 4, 2.4 + level, 1 + 0.35 * level);
}

function drawOvercharge({ dart, k }: Line, target: CarTarget, level: number): void {
  // Level 1 shows nothing here; level 2 has sparks, and level 3 adds arcs and a violet glow over
  // the car.
  if (!rich() || level === 1) return;
  if (chance(level === 3 ? 0.6 : 0.3))
    kuEgKivilcim(dart, k, between(0, 0.6), level === 3 ? 6 : 3, Math.floor(20 * S.time), 16);
  if (level !== 3) return;
  if (chance(0.55)) {
    const angle = between(-1, 1);
    const reach = between(10, 20) * k;
    const to = { x: dart.x + Math.cos(angle) * reach, y: dart.y + 0.7 * Math.sin(angle) * reach };
    kuEgYay(dart, to, k, 4, 3, 1.5);
  }
  glow('rgb(190,150,255)', target.cx, target.cy + 3 * k, 14 * k, between(0.07, 0.12));
}

function drawImpact({ t }: Harpoon, { dart, k }: Line): void {
  if (t >= 0.4) return;
  kuEgKivilcim(dart, k, t / 0.4, sparks(12, 5), 3, 34);
  if (rich()) glow('#ffffff', dart.x, dart.y, 9 * k * (1 - t / 0.4), 0.8 * (1 - t / 0.4));
}

function drawAttached(emp: Harpoon, at: Line, target: CarTarget): void {
  const { t, f, look, hold } = emp;
  const { muzzle, dart, end, length, angle, k } = at;
  const level = levelOf(emp);
  // The cable swings for the first 0.35 after the hit. With f at 1 the sag starts at 0.128 of the
  // length, is about -0.07 when t is 0.07, and settles at 0.018. It is kept in look, because
  // newRope rebuilds the cable from it at the cut.
  const twang = Math.max(0, 1 - t / 0.35) * Math.cos(45 * t);
  // A well-countered harpoon hangs slack and calm.
  look.sag = length * (0.018 + 0.09 * (1 - f) + 0.11 * twang);
  const cable = kuEgKablo(muzzle, end, look.sag, 0.4 + 1.6 * f, KU.t, k);
  // The rig gets the cable before the shake, and has to run before look.at and the passenger's arm
  // are read below.
  kuEgRig(target, emp, cable);
  if (hold && look.at !== null) shakeAtCut(cable, look.at, k);
  kuEgKabloCiz(cable, k, 1, rich(), level);
  drawOpenStrands(emp, k);
  guardDrawing(() => {
    kuEgPad(dart, angle + Math.PI, 1.5 * k, 0, level, 0.5 + 0.5 * Math.sin(18 * S.time));
    drawPulses(cable, k, level);
    drawCableArc(cable, k, level);
    drawOvercharge(at, target, level);
    drawImpact(emp, at);
  });
  // The passenger comes last, so that his hand and cutter lie over the cable.
  kuEmpYolcu(target, emp);
}

/** Where the cable parts if the passenger never was at it. */
const kuEgKesPos = ({ length, k }: Line): number => clamp(1 - (12 * k) / length, 0.3, 0.9);

function newRope({ look }: Harpoon, at: Line): Rope {
  const { muzzle, end, length, k } = at;
  // look.at counts cable parts and becomes a share of the length. The limits keep both halves long
  // enough to whip.
  const cutAt = look.at === null ? kuEgKesPos(at) : clamp(look.at / CABLE_PARTS, 0.2, 0.92);
  return kuEgIpKur(kuEgKablo(muzzle, end, look.sag ?? 0.03 * length, 0, 0, k), cutAt, k, KU.t);
}

function stepRope(rope: Rope, { t }: Harpoon, { muzzle, end, k }: Line, ground: number): void {
  // A long frame counts as 0.05 at most, which is five steps, so the rope can't leap after a
  // pause; a clock that went back counts as 0.
  const dt = clamp(KU.t - rope.t, 0, 0.05);
  rope.t = KU.t;
  const steps = Math.max(1, Math.round(ROPE_RATE * dt));
  // The rope's speeds are distances per step, so the step is fixed and only the number of steps
  // varies. The car's end is let go once t reaches COMES_FREE.
  for (let i = 0; i < steps; i++) kuEgIpAdim(rope, muzzle, t < COMES_FREE ? end : null, k, 1 / ROPE_RATE, ground);
}

/**
 * One buffer serves both halves in turn: drawHalf empties it, fills it and draws it before the
 * other half needs it.
 */
const half: number[] = [];

function drawHalf(nodes: Rope['a'], k: number, alpha: number): void {
  half.length = 0;
  for (const { x, y } of nodes) half.push(x, y);
  kuEgKabloCiz(half, k, alpha, false);
}

function drawCut(emp: Harpoon, at: Line, target: CarTarget): void {
  const { look, t } = emp;
  const { dart, k } = at;
  // Built in the first frame of the cut and kept, since each later frame only moves it on from
  // where it was.
  look.rope ??= newRope(emp, at);
  // The tow point is 20 units above the road, so this is the road under the car.
  stepRope(look.rope, emp, at, target.y + 20 * k);
  // The square keeps the halves visible for long: at half the time alpha is still 0.75.
  const alpha = Math.max(0, 1 - (t / KU_EMP.sonSn) ** 2);
  const { a, b } = look.rope;
  drawHalf(a, k, alpha);
  drawHalf(b, k, alpha);
  // The dart's pad follows the last piece of the cable. kuEgIpKur leaves at least two parts in
  // each half, so there is a node before the last.
  const last = b[b.length - 1];
  const before = b[b.length - 2];
  kuEgPad(last, Math.atan2(last.y - before.y, last.x - before.x), 1.5 * k, 1, 1, 0);
  if (t < 0.3) {
    kuEgKivilcim(dart, k, t / 0.3, sparks(8, 3), 23, 22);
    if (rich()) glow('#ffffff', dart.x, dart.y, 7 * k * (1 - t / 0.3), 0.8 * (1 - t / 0.3));
  }
  if (t < 0.35) kuEgKivilcim(b[0], k, t / 0.35, sparks(8, 3), 17, 26);
  kuEmpYolcu(target, emp);
}

/** The dart has fallen on the road, and is reeled in. */
function drawMiss({ t }: Harpoon, { muzzle, k }: Line, { x, y }: CarTarget): void {
  const share = Math.min(1, t / KU_EMP.iskaSn);
  const fallen = { x: x - 34 * k, y: y + 18 * k };
  // The square makes the reeling start slowly: 0.23 of the way at half time, and 0.92 at the end,
  // just short of the muzzle.
  const back = 0.92 * share * share;
  const at = { x: lerp(fallen.x, muzzle.x, back), y: lerp(fallen.y, muzzle.y, back) };
  const sag = 0.12 * Math.hypot(at.x - muzzle.x, at.y - muzzle.y) * (1 - share) + 3 * k;
  kuEgKabloCiz(kuEgKablo(muzzle, at, sag, 0, KU.t, k), k, 1 - 0.7 * share, false);
  kuEgDart(at, 0.93 * Math.PI + 0.5 * Math.sin(9 * share), k);
  if (share < 0.3) kuEgKivilcim(fallen, k, share / 0.3, sparks(7, 3), 5, 24);
}

function lineTo(muzzle: Point, target: CarTarget): Line {
  const dart = kuEgHd(target);
  const k = target.s;
  const angle = Math.atan2(muzzle.y - dart.y, muzzle.x - dart.x);
  // The angle leads from the dart to the muzzle, so the end lies on the straight line between
  // them, 9 units from the dart.
  const end = { x: dart.x + Math.cos(angle) * DART * k, y: dart.y + Math.sin(angle) * DART * k };
  return { muzzle, dart, end, angle, k, length: Math.hypot(muzzle.x - dart.x, muzzle.y - dart.y) || 1 };
}

export function kuEmpCiz(): void {
  const { emp } = KU;
  // The muzzle is stored by kuEmpPolis as it draws the police car, so that has to have run first.
  // Before the shot there is no cable to draw.
  if (!emp?.muz || emp.st === 'yaklas' || emp.st === 'tel') return;
  const target = kuEmpHedef();
  const at = lineTo(emp.muz, target);
  // The passenger's arm changes the line caps and joins without restoring them; this pair keeps
  // that from later drawing.
  shell.ctx.save();
  if (emp.st === 'uc') drawFlight(emp, at);
  else if (emp.st === 'bagli') drawAttached(emp, at, target);
  else if (emp.st === 'kes') drawCut(emp, at, target);
  else drawMiss(emp, at, target);
  shell.ctx.restore();
}
