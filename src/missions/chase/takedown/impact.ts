/** What is seen, heard and felt at the moment of a takedown. */

import { audibleContext, sfxOut } from '../../../audio/buses';
import { chain, filter, noise, play, type Seconds, swell } from '../../../audio/nodes';
import { thunk } from '../../../audio/sfx/chimes';
import { vib } from '../../../audio/sfx/haptics';
import { crashSnd } from '../../../audio/sfx/impacts';
import { guard } from '../../../core/guard';
import { between, spread } from '../../../core/random';
import { trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { SKIDS } from '../../../render/fx/state';
import { CAR_UNIT } from '../../../vehicle/cars';
import { showMsg } from '../../../vehicle/message';
import { shakeAtLeast } from '../../../vehicle/motion';
import { PAINTS } from '../../../vehicle/paints.data';
import { S } from '../../../vehicle/state';
import { modelOf } from '../cars';
import { fling, msnSparks } from '../effects';
import { CHASE_COL } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG } from '../tuning';
import type { ChaseCar, Takedown } from '../types';

/** A car's wheels from its middle, design units. */
export function msnWheelX(car: ChaseCar): number[] {
  // Wheel positions in the model count from one edge of the car, so half its width W is taken off
  // first: at W = 100 a wheel at 20 ends up 30 left of the middle, before CAR_UNIT scales it.
  const { wheels, W } = modelOf(car);
  return wheels.map(([x]) => (x - W / 2) * CAR_UNIT);
}

/**
 * The delay counts from the audio clock's present. A burst plays for 0.16 s, so two that start
 * 0.09 s apart overlap and are heard as a double bang.
 */
function burst(ac: AudioContext, delay: Seconds): void {
  const t = ac.currentTime + delay;
  const source = noise(ac, true);
  chain(source, filter(ac, 'lowpass', 1300, 0.7), swell(ac, t, 0.3, 0.004, 0.001, 0.14, 'exponential'), sfxOut());
  play(source, t, t + 0.16);
}

/**
 * With no audible context nothing is scheduled, and the takedown goes on in silence.
 */
export function msnTirePop(delay: Seconds): void {
  const ac = audibleContext();
  if (ac) guard(burst, ac, delay);
}

/**
 * The camera's shake is overwritten here, not raised, and msnCrashTick then takes 1.4 a second off
 * it: 0.9 is gone after some 0.64 s.
 */
function jolt(camera: number, sound: number, car: number): void {
  MSN.shk = camera;
  crashSnd(sound);
  shakeAtLeast(car);
}

/**
 * The mark is closed from the start, so its length is fixed here. The lane is rounded because the
 * thief may be hit between two lanes, while the mark lies in a whole one.
 */
function skid(thief: ChaseCar, length: number, k: number): void {
  const at = trfPos(thief);
  SKIDS.push({ a: at - 2, b: at + length, open: false, drv: false, ln: Math.round(thief.lane), k, awd: false });
}

function tyresBurst(thief: ChaseCar): void {
  jolt(0.9, 0.55, 0.7);
  msnTirePop(0);
  msnTirePop(0.09);
  vib([60, 30, 60]);
  const wheels = msnWheelX(thief);
  for (const x of wheels) msnSparks(7, x, -4);
  // The index deals the eight scraps out to the wheels in turn, four each with two wheels, and
  // every third one (0, 3 and 6) gets the lighter grey.
  for (let i = 0; i < 8; i++) {
    const place = { x: wheels[i % wheels.length] + spread(5), y: between(-14, -6) };
    const flight = { vx: between(-102, 68), vy: between(-310, -140), vr: spread(9) };
    fling({ ...place, ...flight, w: between(5, 12), h: between(2, 4.5), col: i % 3 ? '#151618' : '#3a3d42' });
  }
  skid(thief, 20, 1);
  showMsg(_L('💥 LASTİKLER PATLADI!'), CHASE_COL.caution, 2);
}

export const takedownText = (mode: 'pit' | 'sq'): string =>
  mode === 'pit' ? _L('🔄 PIT! Şüpheli kayıyor…') : _L('🗜 SIKIŞTIRILDI!');

function spunOut(thief: ChaseCar): void {
  jolt(1.3, 1, 1);
  thunk();
  // The blow costs the player speed too, by a factor and not a fixed amount, so a fast car loses
  // more.
  S.speed *= MSN_CFG.pitPlayerK;
  msnSparks(12, -60, -6);
  // Half of the debris has the colour of the thief's own paint; a paint that the table does not
  // hold falls back to grey.
  const paint = PAINTS[thief.paint]?.c[1] ?? '#888';
  for (let i = 0; i < 6; i++) {
    const place = { x: between(-50, -10), y: between(-34, -20) };
    const flight = { vx: between(-48, 112), vy: between(-280, -120), vr: spread(7) };
    fling({ ...place, ...flight, w: between(4, 10), h: between(2, 5), col: i < 3 ? paint : '#5c6570' });
  }
  skid(thief, 14, 0.9);
  showMsg(takedownText('pit'), CHASE_COL.caught, 2);
}

/**
 * The Record type demands an entry for each kind of takedown. msnCrashStart calls it after
 * loseControl has put a fresh MSN.fx in place and before a spike's rollover begins.
 */
export const IMPACTS: Record<Takedown, (thief: ChaseCar) => void> = {
  spike: tyresBurst,
  pit: spunOut,
  sq() {
    jolt(0.8, 0.5, 0.8);
    thunk();
    S.speed *= MSN_CFG.sqPlayerK;
    showMsg(takedownText('sq'), CHASE_COL.caught, 2);
  },
  // The lightest blow: the player keeps his speed, and no message is shown.
  kes() {
    jolt(0.5, 0.35, 0.5);
    thunk();
  },
};
