/** Where the plane's moving parts stand. The matrices are used again by the next picture. */

import { clamp01 } from '../../core/math';
import { IDENTITY, kuMat, kuPlM, type Matrix, multiply } from '../gl/matrices';
import type { PlaneMesh, PlaneOptions } from './format';

const HINGES = { rampa: [0.212, -0.293, 0], elevator: [0.745, -0.075, 0], dumen: [0.78, 0, 0] } as const;
/** The gear's legs shorten about this height, and are gone when they are this far out or less. */
const GEAR = { root: -0.31, gone: 0.02 };

const JOINTS = {
  govde: kuMat(),
  rampa: kuMat(),
  elevator: kuMat(),
  dumen: kuMat(),
  takim: kuMat(),
  /** How far the gear is out. */
  takimYuk: 1,
};
export type Joints = Readonly<typeof JOINTS>;

const local = kuMat();

function turnHinge(part: keyof typeof HINGES, mesh: PlaneMesh, yaw: number, pitch: number): void {
  const [x, y, z] = mesh.mentese?.[part] ?? HINGES[part];
  multiply(JOINTS[part], JOINTS.govde, kuPlM(local, x, y, z, 0, yaw, pitch, x, y, z));
}

function foldGear(gear: number): void {
  const length = 0.55 + 0.45 * gear;
  local.set(IDENTITY);
  local[5] = length;
  local[13] = 0.14 * (1 - gear) + GEAR.root * (1 - length);
  multiply(JOINTS.takim, JOINTS.govde, local);
}

export function kuGlMatris(options: PlaneOptions, mesh: PlaneMesh): Joints {
  const { yaw = 0, roll = 0, ramp = 0, rampEk = 0, elev = 0, rud = 0, gear = 1 } = options;
  kuPlM(JOINTS.govde, 0, 0, 0, roll, yaw, 0, 0, 0, 0);
  turnHinge('rampa', mesh, 0, -(0.62 * ramp + rampEk));
  turnHinge('elevator', mesh, 0, (elev * Math.PI) / 180);
  turnHinge('dumen', mesh, 0.35 * rud, 0);
  JOINTS.takimYuk = clamp01(gear);
  foldGear(JOINTS.takimYuk);
  return JOINTS;
}

/** Null for a part that is not there just now. */
export function matrixOf(joints: Joints, part: string): Matrix | null {
  if (part === 'takim_ana' || part === 'takim_on') return joints.takimYuk > GEAR.gone ? joints.takim : null;
  return part === 'rampa' || part === 'elevator' || part === 'dumen' ? joints[part] : joints.govde;
}
