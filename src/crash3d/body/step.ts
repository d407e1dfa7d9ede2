/** Moves a body through one frame. */

import { clamp, clamp01 } from '../../core/math';
import { type Body, copyMotion, euler, flatten, scaleSpin } from './body';
import { slideFlat, slipOf, touchRoad } from './contacts';
import { CFG } from './settings.data';
import { beginSettling, finish, halt, settle } from './settle';
import { cross, fromAngles, setVec, spinFor, vec, wrapped } from './vectors';

/** A longer frame moves a body by this much only, s. */
export const LONGEST_STEP = 0.1;

const gyro = vec();

const groundSpeed = ({ vx, vz }: Body): number => Math.sqrt(vx * vx + vz * vz);

function meetKerb(body: Body): void {
  const side = body.z > body.zMax ? 1 : body.z < body.zMin ? -1 : 0;
  body.z = clamp(body.z, body.zMin, body.zMax);
  const outwards = side * body.vz;
  // Also leaves when `side` is 0 or the speed is not a number. A body already moving back inwards
  // is clamped but not bounced again.
  if (!(outwards > 0)) return;
  body.vz *= -CFG.bordurE;
  body.bordurN++;
  // With a `tripV` of 7 the kick needs more than 4.2 m/s. At 10 m/s it is 5 rad/s of roll and 1.5
  // m/s of lift, each times `kama`.
  if (body.kilit2D || outwards <= 0.6 * body.vc.tripV) return;
  body.w[0] -= side * body.kama * Math.min(CFG.tripMax, CFG.bordurK * outwards);
  body.vy += body.kama * Math.min(CFG.liftMax, 0.15 * outwards);
}

function fly(body: Body, h: number): void {
  const { w, I, R } = body;
  body.vy -= CFG.g * h;
  if (body.kilit2D) flatten(body);
  // The torque-free turning of a rigid body in its own axes: w loses (w × Iw) / I. `gyro` may be
  // both input and output, as `cross` computes all three numbers before it writes one.
  cross(gyro, w, setVec(gyro, I[0] * w[0], I[1] * w[1], I[2] * w[2]));
  for (let k = 0; k < 3; k++) w[k] -= (gyro[k] / I[k]) * h;
  body.x += body.vx * h;
  body.y += body.vy * h;
  body.z += body.vz * h;
  meetKerb(body);
  spinFor(R, w, h);
  // Rebuilds the rotation from the heading alone, so no roll or pitch can build up under the lock.
  if (body.kilit2D) fromAngles(R, 0, euler(body).psi, 0);
  const wayUp = R[4] < 0 ? -1 : 1;
  // Counts each passage of the up axis through the horizontal, so a full roll adds two.
  if (wayUp !== body.ustIsaret) body.devir++;
  body.ustIsaret = wayUp;
  body.ustte = R[4] > CFG.ustEsik;
  body.kilitT += h;
}

function counterSteer(body: Body, h: number): void {
  const speed = groundSpeed(body);
  if (body.geriT < 0 || body.t < body.geriT || body.temasN < 3 || !body.ustte || speed <= 3) return;
  // Direction of travel minus direction of the nose. Wrapping picks the short way round: 170° −
  // (−170°) = 340° becomes −20°.
  const error = wrapped(Math.atan2(-body.vz, body.vx) - Math.atan2(-body.R[6], body.R[0]));
  // An error of 0.3 rad without yaw asks for 16 · 0.3 = 4.8 rad/s². Below 12 m/s this fades in
  // proportion to the speed.
  body.w[1] += clamp(CFG.geriKp * error - CFG.geriKd * body.w[1], -CFG.geriMax, CFG.geriMax) * h * clamp01(speed / 12);
}

/** Only an upright car is braked and kept from going backwards: either would hold up one that is tipping over. */
function brake(body: Body, h: number): void {
  const speed = groundSpeed(body);
  if (body.ustte && speed > 0.001) {
    // Scaling both parts keeps the direction. The floor of 0 stops a slow car instead of reversing
    // it: 8 m/s² over 1/120 s takes 0.067 m/s, more than a car at 0.05 m/s has.
    const kept = Math.max(0, 1 - (body.ekFren * h) / speed);
    body.vx *= kept;
    body.vz *= kept;
  }
  if (!body.ileriKilit) return;
  body.vx = Math.min(body.vx, CFG.kafaVmax);
  if (body.ustte && body.vx < 0) body.vx = 0;
}

function isStill({ vx, vy, vz, w, temasN }: Body): boolean {
  const slow = vx * vx + vy * vy + vz * vz < CFG.durV ** 2;
  return slow && w[0] ** 2 + w[1] ** 2 + w[2] ** 2 < CFG.durW ** 2 && temasN >= CFG.durN;
}

function substep(body: Body, h: number): void {
  fly(body, h);
  counterSteer(body, h);
  // Read before the road contact acts, so `kayma` tells the slip with which the car met the road
  // in this substep.
  const slip = slipOf(body);
  if (body.kilit2D) slideFlat(body, h);
  else touchRoad(body, h);
  scaleSpin(body, Math.max(0, 1 - (body.temasN ? CFG.wSonTemas : CFG.wSonHava) * h));
  if (body.temasN) brake(body, h);
  body.kayma = body.ustte && body.temasN >= 3 ? slip : 0;
  // Rest must be unbroken: one livelier substep starts the count again.
  body.uykuT = isStill(body) ? body.uykuT + h : 0;
  if (body.uykuT >= CFG.durT) beginSettling(body, false);
}

function isSound({ x, y, z, vx, vy, vz, w, R, hAlt, psi, roll, pitch }: Body): boolean {
  // One sum tests them all, since a NaN or an infinity in any term leaves the total not finite.
  return Number.isFinite(
    x + y + z + vx + vy + vz + w[0] + w[1] + w[2] + R[0] + R[4] + R[8] + hAlt + psi + roll + pitch,
  );
}

/** The picture must always get finite numbers. */
function endAtLastGoodState(body: Body): Body {
  copyMotion(body, body.iyi);
  // Has to follow the copy, which brings the old speeds back.
  halt(body);
  finish(body);
  body.ev.yeni = body.ev.sid = 0;
  return euler(body);
}

export function adim(body: Body, dt: number): Body {
  if (body.bitti || !Number.isFinite(dt) || dt <= 0) return body;
  const time = Math.min(dt, LONGEST_STEP);
  // A frame of 1/60 s makes two substeps of 1/120 s. One of 0.1 s would need twelve, but gets four
  // of 25 ms.
  const count = clamp(Math.ceil(time / CFG.altDt), 1, CFG.altMax);
  body.ev.yeni = body.ev.sid = 0;
  for (let i = 0; i < count && !body.bitti; i++) {
    // Chosen anew for each substep, because the one before may have begun the settling.
    (body.faz === 'otur' ? settle : substep)(body, time / count);
    body.t += time / count;
  }
  if (!isSound(body)) return endAtLastGoodState(body);
  // Saved after the check above, so `iyi` never takes over a state that failed it.
  copyMotion(body.iyi, euler(body));
  body.psiTop = Math.max(body.psiTop, Math.abs(body.psi));
  // Rounding can push the entry slightly past 1, where `acos` gives NaN; hence the clamp.
  body.tiltTop = Math.max(body.tiltTop, Math.acos(clamp(body.R[4], -1, 1)));
  body.noseDn = Math.max(body.noseDn, -Math.asin(clamp(body.R[3], -1, 1)));
  // The phase is tested so that a body already settling isn't started over.
  if (body.faz === 'ucus' && body.t >= CFG.tavanT) beginSettling(body, true);
  return body;
}
