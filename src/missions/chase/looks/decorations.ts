/** What the chase adds to a car of the traffic, in that car's own frame: its turn, tag, signals and damage. */

import { clamp } from '../../../core/math';
import type { Traffic } from '../../../drive/types/traffic';
import { _L } from '../../../i18n/text';
import { slab } from '../../../shell/draw/panels';
import { box, disc, polygon, standAt } from '../../../shell/draw/shapes';
import { caption, label, lettered, widthOf } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ART_SCALE } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { isChaseCar } from '../cars';
import { msnTaklaXf } from '../crash/thief';
import { CHASE_COL, msnTaklaSurer } from '../helpers';
import { MSN } from '../state';
import type { ChaseCar, Phase } from '../types';
import { blink } from '../view';
import { lampGlow, msnPatDeco, msnPatXf, turnBody } from './patrol';
import { msnCop3d } from './solid';
import { msnFlatTires } from './strip';

/**
 * `takenDown` means being in one of these phases; it switches the thief to `MSN.rot`, hides the
 * tag and the turn arrow, and brings on the dent. 'result' is not among them, so the tag tests for
 * it separately.
 */
const TAKEDOWN: readonly Phase[] = ['crash', 'sqstop', 'cuff', 'hands', 'cine'];
const AMBER = '#ffb020';
/** The dent, as points from the tail lamp. */
const DENT = [2, -8, 18, -12, 16, 4, 1, 2];

const takenDown = (): boolean => TAKEDOWN.includes(MSN.ph);

/**
 * The takedown's own rotation comes first. Before that, `swayRot` counts only while he sways or a
 * strip is laid; otherwise the 0 makes `turnBody` return without touching the canvas.
 */
function thiefAngle(): number {
  if (takenDown()) return MSN.rot;
  return MSN.sway || MSN.spk?.st === 'laid' ? MSN.swayRot : 0;
}

/** Before the body is drawn. */
export function msnTrfXf(entry: Traffic, scale: number, car: Car): void {
  if (!isChaseCar(entry)) return;
  // Nothing drawn under a zero scale shows, so the flat picture gives way to the model that
  // `msnCopFx` draws.
  if (msnCop3d(entry)) shell.ctx.scale(0, 0);
  else if (entry.msn === 2) msnPatXf(entry, scale, car);
  else if (!msnTaklaXf(entry, scale, car)) turnBody(thiefAngle(), scale, car);
}

function drawTag(middle: number, k: number): void {
  // The tag follows the car's size only within limits: at k = 0.5 the size is held at 0.8, which
  // gives a 9-pixel face and a plate 12.8 high.
  const size = clamp(k, 0.8, 1.6);
  const [text, face] = [_L('ŞÜPHELİ'), boldFont(Math.round(11 * size))];
  const w = widthOf(text, face) + 14 * size;
  const border = blink(8) ? CHASE_COL.alarm : CHASE_COL.warn;
  shell.ctx.save();
  shell.ctx.globalAlpha = 1;
  slab(middle - w / 2, -24 * size, w, 16 * size, 5 * size, 'rgba(10,13,19,0.8)', border, 1.5);
  label(text, middle, -15.5 * size, face, '#ffc58a');
  shell.ctx.restore();
}

/** A feint looks exactly like a real signal. */
function drawSignals({ sig, sigDir }: ChaseCar, middle: number, k: number, { tailP, hoodP }: Car): void {
  const signalling = sig > 0 && !takenDown();
  // Once he is taken down both lamps blink together whatever `sig` holds; before that they blink
  // only while a signal runs.
  if (takenDown() ? blink(6) : signalling && blink(14)) {
    disc(AMBER, tailP[0] * k, tailP[1] * k, 2.4 * k);
    disc(AMBER, (hoodP[0] + 6) * k, (hoodP[1] + 8) * k, 2.4 * k);
  }
  if (!signalling) return;
  // Canvas y grows downwards, so the smaller value is the higher lamp; the arrow stands 22 units
  // above it.
  const y = (Math.min(tailP[1], hoodP[1]) - 22) * k;
  const face = boldFont(Math.round(Math.max(8, 14 * k)));
  lettered(() => caption(sigDir > 0 ? '▲' : '▼', middle, y, face, AMBER));
}

/** About the tail lamp, in car units. */
function drawBrakeLight(): void {
  lampGlow('#ff281e', -2, 0, 20);
  box('#ff2a1f', -3, -3.2, 10, 6.4);
  box('#ffd9d2', -1, -1.2, 5, 2.4);
}

/** After the body. */
export function msnTrfDeco(entry: Traffic, scale: number, car: Car): void {
  if (!isChaseCar(entry)) return;
  if (entry.msn === 2) {
    msnPatDeco(entry, scale, car);
    return;
  }
  // `scale` turns picture units such as `W` and `ox` into pixels, while `k` does so for `tailP`
  // and `hoodP`.
  const k = scale / ART_SCALE;
  const middle = (car.W / 2 - car.ox) * scale;
  if (entry === MSN.tr && !takenDown() && MSN.ph !== 'result' && !msnTaklaSurer()) drawTag(middle, k);
  drawSignals(entry, middle, k, car);
  if (takenDown() && MSN.mode === 'spike') msnFlatTires(entry, scale, car);
  // The origin now sits at the tail lamp with `k` applied, which is why `drawBrakeLight` and
  // `DENT` use plain car units.
  const ctx = standAt(car.tailP[0] * k, car.tailP[1] * k, k);
  if (entry.brk) drawBrakeLight();
  if (takenDown()) polygon('rgba(8,10,14,0.45)', DENT);
  ctx.restore();
}
