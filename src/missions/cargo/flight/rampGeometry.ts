/** Where the ramp is: its hinge, and its tip that lies on the road. */

import { clamp } from '../../../core/math';
import { KU_RAMPA_GLU, PLANE_POINTS, type Spot } from '../planeModel/model.data';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { Plane } from '../types';
import { DEG } from './aero';

/** A plane that is pitched further than this, or a ramp that would have to turn further, keeps the modelled angle. */
const MOST = { pitch: 0.35, turn: 0.45 };
const STEPS = 4;
/** The ramp's thickness fades in over this length, m. */
const FADE = 0.6;

/** Hinge and open tip as they are modelled or drawn, in the plane's own metres. */
export const kuRampaSabit = (in3D: boolean): { H: Spot; U: Spot } => ({
  H: PLANE_POINTS.rampaMentese,
  U: in3D ? KU_RAMPA_GLU : PLANE_POINTS.rampaUc,
});

const pitchOf = ({ th, salTh }: Pick<Plane, 'th' | 'salTh'>): number => (th + salTh) * DEG;

/** The angle at which the tip meets the road while the plane rests on its main gear. */
function angleOnRoad([hx, hy]: Spot, length: number, modelled: number, pitch: number): number {
  let angle = modelled;
  for (let i = 0; i < STEPS; i++) {
    const fromPivot = hx - C.plGearX + length * Math.cos(angle);
    const height = -fromPivot * Math.tan(pitch);
    angle = -Math.PI - Math.asin(clamp((height - hy) / length, -0.98, 0.98));
  }
  return clamp(angle, modelled - MOST.turn, modelled + MOST.turn);
}

/** The open ramp in the plane's own metres: `a0` its modelled angle, `a` the real one, `dl` the difference. */
export function kuRampaGeo(P: Pick<Plane, 'th' | 'salTh' | 'gnd'>, in3D: boolean) {
  const { H, U } = kuRampaSabit(in3D);
  const [dx, dy] = [U[0] - H[0], U[1] - H[1]];
  const L = Math.hypot(dx, dy);
  const a0 = Math.atan2(dy, dx);
  const th = pitchOf(P);
  const a = P.gnd && Math.abs(th) < MOST.pitch ? angleOnRoad(H, L, a0, th) : a0;
  const tip: Spot = [H[0] + L * Math.cos(a), H[1] + L * Math.sin(a)];
  return { H, L, a0, a, dl: a - a0, U: tip, th, gx: C.plGearX };
}

/** How much further than modelled the 3D ramp hangs, radians. */
export const kuRampaEk = (P: Plane): number => (P.gnd ? kuRampaGeo(P, true).dl : 0);

/** The ramp in the world: metres from the plane's tail, and above the road. */
export function kuRampa(P: Plane): { H: Spot; U: Spot } {
  const { H, U, th, gx } = kuRampaGeo(P, true);
  const [sin, cos] = [Math.sin(th), Math.cos(th)];
  const turned = ([x, y]: Spot): Spot => [gx + (x - gx) * cos - y * sin, y * cos + (x - gx) * sin];
  return { H: turned(H), U: turned(U) };
}

/** Where the tip lies on the road, m. */
export const rampTip = (P: Plane): number => P.x + kuRampa(P).U[0];

/** The height of the open ramp's surface at a place on the road, m. */
export function kuRampaY(place: number): number {
  if (!KU.P) return 0;
  const { H, U } = kuRampa(KU.P);
  const half = C.rampaKalin / 2;
  const fromTip = place - KU.P.x - U[0];
  const length = H[0] - U[0];
  if (fromTip <= 0) return 0;
  if (fromTip >= length) return H[1] + half;
  return U[1] + ((H[1] - U[1]) * fromTip) / length + half * Math.min(1, fromTip / FADE);
}
