/** The race camera while the player flies: wide and raised in the air, and close on the road. */

import { clamp, lerp, smoothstep } from '../../core/math';
import { kuHy } from '../../crash3d/view';
import { fovAX, fovTarget, fovZ } from '../../render/camera';
import { FOV } from '../../render/state';
import { OWN_X, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { DEG } from './flight/aero';
import { kuZcDX, kuZcDY, kuZcOn, kuZcZ } from './flight/final/tracks';
import { wreckHeight, wreckMiddle } from './flight/wreck';
import { KU, kuYkYk } from './state';
import { KU_CFG as C, KU_AI } from './tuning.data';
import type { Phase } from './types';

/** The world moves down once the plane is drawn higher than `from`, by at most `most` design units. */
const RISE = { from: 120, most: 330, rate: 4.5 };
const PAN_RATE = 3;
const LEAST_ZOOM = 0.3;
const ON_ROAD: readonly Phase[] = ['yukleme', 'cakilma', 'sonuc'];

/** The player flies: the plane leads the camera, and the cockpit's panel takes the place of the car's controls. */
export const kuCamOn = (): boolean => KU.on && KU.oto && shell.SCREEN === 'game';
export const kuPanelOn = kuCamOn;

/** The zoom that the mission wants, or null. */
export function kuCamZ(): number | null {
  const scene = KU.on ? kuYkYk()?.cin : null;
  if (scene) return (FOV.on ? fovTarget(FOV.vh) : 1) * scene.zoom;
  if (!kuCamOn() || !KU.P) return null;
  if (kuZcOn()) return kuZcZ();
  const height = wreckHeight() ?? (ON_ROAD.includes(KU.ph) ? 0 : KU.P.h);
  return lerp(C.camYol, C.camHava, smoothstep(height / C.camH));
}

/** Its shifts in design units. */
export const kuCamDX = (): number => KU.cdx + kuZcDX();
export const kuCamDY = (): number => (kuCamOn() && KU.P ? KU.cdy + kuZcDY() : 0);

const zoom = (): number => Math.max(LEAST_ZOOM, fovZ());

export const kuCamHedefDY = (): number =>
  KU.P ? clamp((kuHy(wreckHeight() ?? KU.P.h) - RISE.from) * zoom(), 0, RISE.most) : 0;

/** What the view looks at beside the car that drives itself: the plane as it rolls, or its wreck. */
function followed(): number | null {
  const { P, ph, car } = KU;
  if (!KU.oto || !P || car.st !== 'takip') return null;
  const rolls = P.gnd && (ph === 'inis' || ph === 'yukleme');
  return wreckMiddle() ?? (rolls ? P.x + C.plLen / 2 : null);
}

/** Moves it to the middle of the screen. */
export function kuCamTakipHedef(): number {
  const place = followed();
  if (place === null) return 0;
  const anchor = fovAX();
  const middle = OWN_X + (place - S.dist) * PXM + S.wOff;
  return Math.min(0, shell.DW / 2 - FOV.dx - anchor - zoom() * (middle - anchor));
}

export function kuCamTick(dt: number): void {
  if (!kuCamOn() || !KU.P) {
    KU.cdx = KU.cdy = 0;
    return;
  }
  KU.cdx += (kuCamTakipHedef() - KU.cdx) * Math.min(1, PAN_RATE * dt);
  // A crash close to the road is seen from there.
  KU.cdy = KU.wr && wreckHeight() === null ? 0 : lerp(KU.cdy, kuCamHedefDY(), Math.min(1, RISE.rate * dt));
}

/** Lets the artificial horizon follow the plane. */
export function kuAiTick(dt: number): void {
  const { P } = KU;
  if (!P) return;
  KU.ai ??= { roll: P.roll, pitch: P.th };
  const share = dt > 0 ? Math.min(1, dt / KU_AI.tau) : 1;
  KU.ai.roll += (clamp(P.roll, -KU_AI.rollMax, KU_AI.rollMax) - KU.ai.roll) * share;
  KU.ai.pitch += (clamp(P.th, -KU_AI.pitchMax, KU_AI.pitchMax) - KU.ai.pitch) * share;
}

/** The horizon's turn (radians) and drop in an instrument of this radius, and the two angles. */
export function kuUfukGeo(radius: number): { rot: number; py: number; roll: number; pitch: number } {
  const { roll, pitch } = KU.ai ?? { roll: 0, pitch: 0 };
  return { rot: roll * DEG, py: (pitch * radius) / 22, roll, pitch };
}
