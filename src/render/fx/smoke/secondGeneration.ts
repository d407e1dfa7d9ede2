/** Smoke version 2: few large puffs within a budget of painted area. Only a developer's override makes it emit. */

import { clamp, lerp, TAU } from '../../../core/math';
import { between, randomBelow, spread } from '../../../core/random';
import { weather } from '../../../drive/weather/state';
import type { Drive } from '../../../rules/carSpecs.data';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { fovVL, fovVW } from '../../camera';
import { ownFx } from '../../lanes';
import { render } from '../../state';
import { TSM } from '../state';
import { LOBED_VARIANTS, tsmokeBake } from './lobedTextures';
import { beyond, DRAG_FROM, frontSmokes, retire, SPIN_FROM, smkYon, smokeTone, USUAL_WHEEL_X } from './version';

/** By effects level. */
const TSM_CFG = {
  cap: [22, 44, 72],
  /** Puffs per second at full wheelspin, and at once when it begins. */
  rate: [14, 27, 42],
  burst: [2, 4, 6],
  /** In device pixels: the largest diagonal, and the area that a frame may paint. */
  maxPx: [70, 90, 90],
  areaPx: [30000, 65000, 110000],
};

const CURL_RATE = 3.2;
const STEEPEST = 0.34;

function newPuff() {
  return {
    /** Position, the ground line at birth, scale and velocity. */
    x: 0,
    y: 0,
    gy: 0,
    s: 1,
    vx: 0,
    vy: 0,
    age: 0,
    life: 1,
    /** Diameter at birth, at the end and now. */
    d0: 1,
    d1: 1,
    d: 1,
    alpha: 1,
    /** Where it is on the small ellipse that it curls along, and that ellipse's size. */
    phase: 0,
    curl: 0,
    angle: 0,
    turn: 0,
    flat: 1,
    layer: 1,
    ground: false,
    tex: 0,
  };
}

const oldSmoke = {
  pool: Array.from({ length: Math.max(...TSM_CFG.cap) }, newPuff),
  n: 0,
  spinAcc: 0,
  dragAcc: 0,
  /** Hard wheelspin may burst, once `cooldown` seconds are over. */
  hardArmed: true,
  cooldown: 0,
  /** Counts the strong puffs: every fourth lays a mat of smoke on the ground. */
  matEvery: 0,
};

// biome-ignore format: a table
const KINDS = {
  spin: { life: [0.9, 1.32], rise: [12, 25], d0: [12, 5], d1: [60, 77], alpha: 0.62, curl: [5, 10] },
  drag: { life: [0.38, 0.6], rise: [7, 13], d0: [8, 0], d1: [35, 35], alpha: 0.25, curl: [2, 2] },
  ground: { life: [0.62, 0.9], rise: [0, 0], d0: [17, 0], d1: [66, 66], alpha: 0.43, curl: [0, 0] },
} as const;
type Kind = keyof typeof KINDS;

function tsmokeSpawn(x: number, y: number, s: number, power: number, kind: Kind): void {
  if (oldSmoke.n >= TSM_CFG.cap[shell.EQN]) return;
  const { life, rise, d0, d1, alpha, curl } = KINDS[kind];
  const p = oldSmoke.pool[oldSmoke.n++];
  p.ground = kind === 'ground';
  const behind = !p.ground && shell.EQN > 0 && Math.random() < 0.42;
  const size = s * (behind ? 0.79 : 1);
  p.layer = behind ? 0 : 1;
  p.tex = smokeTone() * LOBED_VARIANTS + randomBelow(LOBED_VARIANTS);
  p.s = s;
  p.x = x + spread(4) * s;
  p.gy = y;
  p.y = y - (p.ground ? 2 : between(4, 7)) * s;
  p.age = 0;
  p.life = between(life[0], life[1]) * (weather.RAINY ? 0.68 : 1);
  p.vx = -(between(22, 44) + 2.35 * Math.min(100, Math.abs(S.speed))) * s * smkYon();
  p.vy = -between(rise[0], rise[1]) * s;
  p.d = p.d0 = (d0[0] + d0[1] * power) * size;
  p.d1 = between(d1[0], d1[1]) * size;
  p.flat = p.ground ? 0.24 : between(0.82, 0.95);
  p.alpha = (behind && kind === 'spin' ? 0.36 : alpha) * (0.55 + 0.45 * power) * (weather.RAINY ? 0.75 : 1);
  p.phase = between(0, TAU);
  p.curl = between(curl[0], curl[1]) * s;
  p.turn = between(0.12, 0.27) * (Math.random() < 0.5 ? -1 : 1);
  p.angle = spread(0.08);
}

function tsmokeWheelBirth(drive: Drive, power: number, kind: Kind): void {
  const { x, y, s } = ownFx(frontSmokes(drive, TSM) ? USUAL_WHEEL_X.front : USUAL_WHEEL_X.rear, ROAD_Y + 228);
  const strength = Math.min(1, power);
  tsmokeSpawn(x, y, s, strength, kind);
  if (kind === 'spin' && strength > 0.72 && shell.EQN > 0 && ++oldSmoke.matEvery % 4 === 0)
    tsmokeSpawn(x - 5 * s * smkYon(), y, s, strength, 'ground');
}

/** Makes this frame's puffs of the older tyre smoke. */
export function tsmokeStepEmit(dt: number, drive: Drive): void {
  const { spinVis, dragVis } = S;
  const rate = TSM_CFG.rate[shell.EQN];
  oldSmoke.cooldown = Math.max(0, oldSmoke.cooldown - dt);
  if (spinVis < 0.45) oldSmoke.hardArmed = true;
  if (spinVis > 0.78 && oldSmoke.hardArmed && oldSmoke.cooldown === 0) {
    oldSmoke.hardArmed = false;
    oldSmoke.cooldown = 0.65;
    for (let i = 0; i < TSM_CFG.burst[shell.EQN]; i++) tsmokeWheelBirth(drive, spinVis, 'spin');
  }
  const spinning = spinVis > SPIN_FROM;
  oldSmoke.spinAcc = spinning ? oldSmoke.spinAcc + rate * beyond(spinVis, SPIN_FROM) * dt : 0;
  for (; oldSmoke.spinAcc >= 1; oldSmoke.spinAcc--) tsmokeWheelBirth(drive, spinVis, 'spin');
  const dragRate = rate * 0.38 * beyond(dragVis, DRAG_FROM) * (spinning ? 0.35 : 1);
  oldSmoke.dragAcc = dragVis > DRAG_FROM ? oldSmoke.dragAcc + dragRate * dt : 0;
  for (; oldSmoke.dragAcc >= 1; oldSmoke.dragAcc--) tsmokeWheelBirth(drive, dragVis, 'drag');
}

/** Moves and ages the older tyre smoke. */
export function tsmokeUpdate(dt: number): void {
  oldSmoke.n = Math.min(oldSmoke.n, TSM_CFG.cap[shell.EQN]);
  for (let i = oldSmoke.n - 1; i >= 0; i--) {
    const p = oldSmoke.pool[i];
    p.age += dt;
    if (p.age >= p.life || p.x < -120 - render.FOVL) {
      retire(oldSmoke, i);
      continue;
    }
    p.d = lerp(p.d0, p.d1, 1 - (1 - p.age / p.life) ** 2);
    p.phase += CURL_RATE * dt;
    p.x += (p.vx + p.curl * Math.cos(p.phase)) * dt;
    p.y += (p.vy + 0.38 * p.curl * Math.sin(p.phase)) * dt;
    if (!p.ground) p.vy -= 13 * p.s * dt;
    p.angle = clamp(p.angle + p.turn * dt, -STEEPEST, STEEPEST);
  }
}

/** Draws a puff if it is in view and fits into `budget`; gives the device pixels spent. */
function drawPuff(c: CanvasRenderingContext2D, p: ReturnType<typeof newPuff>, alpha: number, budget: number): number {
  const w = Math.min(p.d, TSM_CFG.maxPx[shell.EQN] / shell.RS / Math.hypot(1, p.flat));
  const h = w * p.flat;
  const angle = p.ground ? 0 : p.angle;
  const y = p.ground ? p.gy - 0.3 * h : p.y;
  const cos = Math.cos(angle);
  const sin = Math.abs(Math.sin(angle));
  const boxW = w * cos + h * sin;
  const boxH = w * sin + h * cos;
  const area = boxW * boxH * shell.RS ** 2;
  const outside =
    p.x + boxW / 2 < fovVL() ||
    p.x - boxW / 2 > fovVL() + fovVW() ||
    y + boxH / 2 < ROAD_Y ||
    y - boxH / 2 > ROAD_Y + ROAD_H;
  if (outside || area > budget) return 0;
  c.save();
  c.translate(p.x, y);
  c.rotate(angle);
  c.globalAlpha *= alpha;
  c.drawImage(tsmokeBake()[p.tex], -w / 2, -h / 2, w, h);
  c.restore();
  return area;
}

/** Draws one pass of the older tyre smoke. */
export function tsmokeDraw(c: CanvasRenderingContext2D, pass: 0 | 1): void {
  const onePass = shell.EQN === 0;
  if (oldSmoke.n === 0 || (onePass && pass === 0)) return;
  let budget = TSM_CFG.areaPx[shell.EQN] * (onePass ? 1 : pass === 0 ? 0.35 : 0.65);
  c.save();
  c.beginPath();
  c.rect(fovVL(), ROAD_Y, fovVW(), ROAD_H);
  c.clip();
  for (let i = 0; i < oldSmoke.n; i++) {
    const p = oldSmoke.pool[i];
    const age = p.age / p.life;
    const alpha = p.alpha * (1 - age) * (1 - 0.45 * age);
    if (alpha < 0.015 || (p.layer !== pass && !onePass)) continue;
    budget -= drawPuff(c, p, pass === 1 && !p.ground && age > 0.2 ? 0.76 * alpha : alpha, budget);
  }
  c.restore();
}

/** Clears the older tyre smoke. */
export function tsmokeReset(): void {
  oldSmoke.n = oldSmoke.spinAcc = oldSmoke.dragAcc = oldSmoke.cooldown = oldSmoke.matEvery = TSM.wheel = 0;
  oldSmoke.hardArmed = true;
}
