/** Doors, wheels and panels that are torn off a wreck, fly, bounce and lie on the road. */

import { between, chance, randomBelow, randomOf, spread } from '../../core/random';
import { PXM } from '../../shell/raceLayout';
import { kuMat, kuMatUygula, kuPlM, type Matrix } from '../gl/matrices';
import { type CarMesh, PART, PART_NAMES, type Triple } from '../gl/meshFormat';
import { kuParc, within } from '../particles';
import { patrol } from '../patrolMesh';
import { fewEffects } from '../view';
import { KU_KAZA, KU_PL_CFG, PART_GRAVITY } from './settings.data';
import { KU_PL, type LoosePart, type Wreck } from './state';

/**
 * Lowest and highest number of parts, both of which can be drawn; `parcaLo` applies with the
 * fewest effects.
 */
type Counts = Record<'parcaHi' | 'parcaLo', readonly [number, number]>;

const KU_PL_M = kuMat();
const isWheel = (part: number): boolean => PART_NAMES[part].startsWith('tek_');

/** Where a wreck's body stands, as seen from the road under its middle; the matrix is used again by the next call. */
export const bodyMatrix = ({ y, rx, ry, rz }: Wreck): Matrix =>
  kuPlM(KU_PL_M, 0, y, 0, rx, ry, rz, 0, KU_PL_CFG.pivY, 0);

/**
 * The first key of `mat` that begins the name wins, so the order of the keys matters where one
 * begins another. A name that matches none gets the bar's radius.
 */
export function kuPlRad(name: string): number {
  return Object.entries(KU_PL_CFG.mat).find(([kind]) => name.startsWith(kind))?.[1] ?? KU_PL_CFG.mat.bar;
}

/**
 * A wheel turns about its axle's hub but keeps its own side of the car, so x and y come from the
 * hub and z from its centre.
 */
function pivotOf({ merkez, arac }: CarMesh, part: number): Triple {
  const centre = merkez[PART_NAMES[part]];
  if (!centre) return [0, 0, 0];
  const hub = part < PART.rearWheels[0] ? arac.tekerOn : arac.tekerAr;
  const [x, y] = isWheel(part) ? hub : centre;
  return [-(x + KU_PL_CFG.X0), y + KU_PL_CFG.Y0, -centre[2]];
}

function launch(part: LoosePart, w: Wreck, pid: number, pivot: Triple, force: number): void {
  const [px, py, pz] = pivot;
  const [x, y, z] = kuMatUygula(bodyMatrix(w), pivot);
  const rad = kuPlRad(PART_NAMES[pid]);
  Object.assign(part, {
    ...{ on: true, w, pid, tek: isWheel(pid), rad, px, py, pz, rx: w.rx, ry: w.ry, rz: w.rz },
    ...{ x: w.x + (x * w.kk) / PXM, y: Math.max(rad, y), z, t: 0, omur: within(KU_PL_CFG.omur) },
    vx: w.vx * between(0.35, 0.75) + (spread(7) + (px < 0 ? -3 : 3)) * force,
    vy: between(1.4, 3.6) * force,
    vz: 0,
    wx: spread(9) * force,
    wy: spread(5) * force,
    wz: spread(11) * force,
  } satisfies LoosePart);
}

/** Tears off those of the parts that are still on, as long as the pool has room, and returns them. */
export function kuPlParcaKopar(w: Wreck, parts: readonly number[], force: number): LoosePart[] {
  const torn: LoosePart[] = [];
  for (const pid of parts) {
    const free = KU_PL.D.find(({ on }) => !on);
    // A full pool ends the loop before the mask changes, so the parts that found no room stay on
    // the car.
    if (!free || !patrol.mesh) break;
    if (w.maske & (1 << pid)) continue;
    launch(free, w, pid, pivotOf(patrol.mesh, pid), force);
    // The bit prevents a second tearing, and `kuPlYar` then leaves the part out when it looks for
    // the car's lowest point.
    w.maske |= 1 << pid;
    torn.push(free);
  }
  return torn;
}

/** Some of a car's parts: first those given, then others by chance. */
export function chooseParts(first: readonly number[], counts: Counts): number[] {
  const [fewest, most] = fewEffects() ? counts.parcaLo : counts.parcaHi;
  const count = fewest + randomBelow(most - fewest + 1);
  const others = [...PART_NAMES.keys()].filter((part) => part !== PART.body && !first.includes(part));
  const chosen = first.slice(0, count);
  // Each pick is removed from `others`, so no part is chosen twice, and an empty list ends the
  // loop.
  while (chosen.length < count && others.length) chosen.push(...others.splice(randomBelow(others.length), 1));
  return chosen;
}

/** What the fireball tears off. */
export const kuPlParcala = (w: Wreck): LoosePart[] =>
  kuPlParcaKopar(w, chooseParts([PART.bonnet, randomOf(PART.wheels), randomOf(PART.doors)], KU_KAZA), 1);

function bounce(part: LoosePart, { lane }: Wreck): void {
  // A fall at 3 rebounds at 0.84 for a wheel and 0.6 for another part.
  part.vy *= part.tek ? -0.28 : -0.2;
  part.vx *= 0.82;
  part.wx *= 0.7;
  part.wy *= 0.7;
  part.wz *= 0.8;
  if (chance(0.5)) kuParc(part.x, 0.2, 'kivilcim', lane);
}

function touchRoad(part: LoosePart, w: Wreck, dt: number): void {
  part.y = part.rad;
  if (part.vy < -0.1) bounce(part, w);
  else part.vy = 0;
  // Friction stops at zero, so a part moving backwards loses that speed at its first contact.
  part.vx = Math.max(0, part.vx - 0.7 * KU_PL_CFG.mu * dt);
  const kept = part.tek ? 0.96 : 0.93;
  part.wx *= kept;
  part.wy *= kept;
  // A wheel on the road rolls without slipping: its speed in mesh units, divided by its radius,
  // replaces whatever spin the bounce left.
  part.wz = part.tek ? -(part.vx * PXM) / w.kk / part.rad : part.wz * kept;
}

export function stepLoosePart(part: LoosePart, dt: number): void {
  part.t += dt;
  // Once its time is up, the record is free for `kuPlParcaKopar` to use again.
  part.on = part.t < part.omur;
  if (!part.on || !part.w) return;
  part.vy -= PART_GRAVITY * dt;
  part.x += part.vx * dt;
  part.y += part.vy * dt;
  part.z += part.vz * dt;
  part.rx += part.wx * dt;
  part.ry += part.wy * dt;
  part.rz += part.wz * dt;
  if (part.y < part.rad) touchRoad(part, part.w, dt);
  // The small margin includes parts resting at `rad`. From a step of 0.2 s the factor is held at
  // zero, or the sideways speed would reverse.
  if (part.y <= part.rad + 0.001) part.vz *= Math.max(0, 1 - 5 * dt);
}
