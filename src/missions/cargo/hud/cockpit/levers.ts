/** The levers of ramp, gear and flaps: heavy metal that snaps into its notches. */

import { TAU } from '../../../../core/math';
import { _L, _T } from '../../../../i18n/text';
import { across, evenly } from '../../../../render/hud/materials';
import {
  disc,
  fillPath,
  line,
  oval,
  plate,
  polygon,
  radialGradient,
  strokePath,
  trace,
} from '../../../../shell/draw/shapes';
import { fittedFont, label } from '../../../../shell/draw/text';
import { boldFont } from '../../../../shell/fonts';
import { keptPicture } from '../../../../shell/keptPicture';
import { shell } from '../../../../shell/state';
import { blink } from '../../../chase/view';
import { KU } from '../../state';
import type { Lever, Plane } from '../../types';
import { KU_RENK as INK, kuSwGeo } from './layout';
import { LEVERS } from './places';
import { gearTravels } from './warning';

/** Seconds from notch to notch. */
const SNAP = 0.11;
const FIRST_FRAME = 0.016;
const DULL = '#8f9886';
const EDGE = '#1b1e21';
const FLAP_NOTCHES = ['UP', 'T.O.', 'LAND'];
/** What the upper and the lower notch mean. */
const MEANINGS = {
  kapak: [_T('RAMPA KAPALI'), _T('RAMPA AÇIK')],
  takim: [_T('TOPLU'), _T('İNİK')],
} as const;

/** Shoots a little past its goal, and springs back. */
function sprung(t: number): number {
  const left = t - 1;
  return 1 + 2.4 * left ** 3 + 1.4 * left ** 2;
}

/** Moves a lever on towards its notch, from 0 at the top to 1; gives its place. */
export function stepLever(id: Lever, goal: number): number {
  KU.swGor[id] ??= { v: goal, a: goal, t: 1, cur: goal };
  const lever = KU.swGor[id];
  if (Math.abs(goal - lever.v) > 1e-6) Object.assign(lever, { a: lever.cur, v: goal, t: 0 });
  lever.t = Math.min(1, lever.t + (shell.FDT || FIRST_FRAME) / SNAP);
  lever.cur = lever.a + (lever.v - lever.a) * sprung(lever.t);
  return lever.cur;
}

function paintSlot(x: number, top: number, bottom: number): void {
  plate('rgba(0,0,0,0.5)', x - 11, top - 17, 22, bottom - top + 34, 11);
  strokePath('#4a5143', 1.5);
  plate('#0a0d09', x - 8, top - 14, 16, bottom - top + 28, 8);
}

function paintNotch(x: number, y: number, lit: boolean): void {
  const colour = lit ? INK.cam : '#7d8573';
  for (const side of [-1, 1]) line(colour, lit ? 2.4 : 1.6, x + 12 * side, y, x + 20 * side, y);
  disc(lit ? INK.cam : '#5c6453', x - 23, y, 1.8);
}

function paintMeanings(id: 'kapak' | 'takim', goal: number): void {
  const { x, y, w, h } = LEVERS[id];
  const heights = [y + 36, y + h - 34];
  for (const [notch, meaning] of MEANINGS[id].entries()) {
    const text = _L(meaning);
    const named = Math.abs(goal - notch) < 0.25;
    label(text, x + w / 2, heights[notch], fittedFont(text, w - 8, 10, 6), named ? INK.yazi : DULL);
  }
}

/** Seen from above its hinge: a lever that points down comes nearer. */
function paintArm(x: number, hinge: number, knob: number, near: number): void {
  const root = 7.5 * (1 + 0.1 * near);
  const tip = 5.75 * (1 + 0.2 * near);
  polygon('rgba(0,0,0,0.4)', [x + 4 - root, hinge + 4, x + 4 + root, hinge + 4, x + 5 + tip, knob + 6, x + 5 - tip, knob + 6]); // biome-ignore format: one shape
  trace([x - root, hinge, x + root, hinge, x + tip, knob, x - tip, knob]);
  const gloss = `rgba(255,255,255,${0.75 - 0.25 * Math.abs(near)})`;
  fillPath(across({ x: x - root, y: 0, w: 2 * root, h: 0 }, [[0, '#454b52'], [0.3, '#cdd2d7'], [0.5, gloss], [0.75, '#8e959c'], [1, '#394046']])); // biome-ignore format: one metal
  shell.ctx.closePath();
  strokePath('rgba(0,0,0,0.5)', 1);
}

function paintHinge(x: number, y: number): void {
  disc(radialGradient(x - 4, y - 4, 0, 18, evenly('#e6eaee', '#8d949b', '#2f3338')), x, y, 14);
  strokePath(EDGE, 2);
  for (let bolt = 0; bolt < 6; bolt++) {
    const angle = (bolt * TAU) / 6;
    disc('#20242a', x + 9.5 * Math.cos(angle), y + 9.5 * Math.sin(angle), 1.7);
  }
}

function paintKnob(x: number, y: number, near: number): void {
  const size = 1 + 0.2 * near;
  const radius = 15 * size;
  const flat = radius * (1 - 0.42 * Math.abs(near));
  const thick = 6 * size * (1 - 0.35 * Math.abs(near));
  oval('rgba(0,0,0,0.38)', x + 4, y + thick + 6, radius, flat);
  oval('#2f353b', x, y + thick, radius, flat);
  plate('#2f353b', x - radius, y, 2 * radius, thick, 0);
  const lit = radialGradient(x - 0.35 * radius, y - 0.4 * flat + 2 * near, 0, 1.15 * radius, evenly('#f7f9fb', '#a9b0b7', '#4a5157')); // biome-ignore format: one metal
  oval(lit, x, y, radius, flat);
  strokePath(EDGE, 1.6);
  oval('rgba(255,255,255,0.55)', x - 0.4 * radius, y - 0.45 * flat, 0.26 * radius, 0.16 * flat, -0.4);
}

function paintFlapNotches(x: number, heights: readonly number[], goal: number): void {
  for (const [notch, text] of FLAP_NOTCHES.entries())
    label(text, x + 23, heights[notch], fittedFont(text, 19, 9, 6), goal * 2 === notch ? INK.yazi : DULL, 'left');
}

function paintLever(id: Lever): void {
  const { v: goal, cur } = KU.swGor[id] ?? { v: 0, cur: 0 };
  const { x: left, w } = LEVERS[id];
  const { top, bot, n } = kuSwGeo(id);
  const x = left + w / 2;
  const heights = Array.from({ length: n }, (_, notch) => top + ((bot - top) * notch) / (n - 1));
  paintSlot(x, top, bot);
  for (const [notch, y] of heights.entries()) paintNotch(x, y, Math.abs(goal - notch / (n - 1)) < 0.01);
  if (id === 'flap') paintFlapNotches(x, heights, goal);
  else paintMeanings(id, goal);

  const knob = top + (bot - top) * cur;
  const hinge = (top + bot) / 2;
  const near = 2 * (cur - 0.5);
  paintArm(x, hinge, knob, near);
  paintHinge(x, hinge);
  paintKnob(x, knob, near);
}

const PICTURES = {
  kapak: keptPicture(LEVERS.kapak, () => paintLever('kapak')),
  takim: keptPicture(LEVERS.takim, () => paintLever('takim')),
  flap: keptPicture(LEVERS.flap, () => paintLever('flap')),
};

/** A lever with its light. */
function drawLever(id: Lever, goal: number, light: string): void {
  const { ctx } = shell;
  PICTURES[id](stepLever(id, goal), goal);
  const { x: left, y: top, w, h } = LEVERS[id];
  const [x, y] = [left + w / 2, top + h - 16];
  ctx.globalAlpha = 0.35;
  disc(light, x, y, 12);
  ctx.globalAlpha = 1;
  disc(light, x, y, 7);
  oval('rgba(255,255,255,0.45)', x - 1.8, y - 3, 3, 1.8, -0.5);
}

function gearLight(P: Plane): string {
  if (gearTravels(P)) return blink(12) ? INK.cam : '#2a2e26';
  return P.gearPos >= 0.999 ? INK.yesil : INK.kirmizi;
}

export function drawLevers(P: Plane): void {
  drawLever('kapak', P.rampCmd, P.ramp <= 0.001 ? INK.yesil : INK.kirmizi);
  drawLever('takim', P.gear, gearLight(P));
  drawLever('flap', P.flap / 2, P.flap ? INK.cam : INK.yesil);
  if (P.ramp <= 0.001 || P.ramp >= 0.999) return;
  const { x, y, w, h } = LEVERS.kapak;
  label('…', x + w / 2, y + h - 16, boldFont(10), INK.yazi);
}
