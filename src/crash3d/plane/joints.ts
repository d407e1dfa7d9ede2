/** Where the plane's moving parts stand. */

import { clamp01 } from '../../core/math';
import { kuMatCarp, kuMatMentese, kuMatRx, kuMatRy, kuMatRz, kuMatS, kuMatT, type Matrix } from '../gl/matrices';
import type { PlaneMesh, PlaneOptions } from './format';

const HINGES = { rampa: [0.212, -0.293, 0], elevator: [0.745, -0.075, 0], dumen: [0.78, 0, 0] } as const;
/** The gear's legs shorten about this point, and are gone when they are this far out or less. */
const GEAR = { root: [0, -0.31, 0], gone: 0.02 } as const;

export function kuGlMatris(options: PlaneOptions, mesh: PlaneMesh) {
  const { yaw = 0, roll = 0, ramp = 0, rampEk = 0, elev = 0, rud = 0 } = options;
  const govde = kuMatCarp(kuMatRy(yaw), kuMatRx(roll));
  const hinged = (part: keyof typeof HINGES, turn: Matrix) =>
    kuMatCarp(govde, kuMatMentese(mesh.mentese?.[part] ?? HINGES[part], turn));
  const gear = clamp01(options.gear ?? 1);
  const legs = kuMatMentese(GEAR.root, kuMatS(1, 0.55 + 0.45 * gear, 1));
  return {
    govde,
    rampa: hinged('rampa', kuMatRz(-(0.62 * ramp + rampEk))),
    elevator: hinged('elevator', kuMatRz((elev * Math.PI) / 180)),
    dumen: hinged('dumen', kuMatRy(0.35 * rud)),
    takim: gear > GEAR.gone ? kuMatCarp(govde, kuMatT(0, 0.14 * (1 - gear), 0), legs) : null,
    takimYuk: gear,
  };
}

export type Joints = ReturnType<typeof kuGlMatris>;

/** Null for a part that is not there just now. */
export function matrixOf(joints: Joints, part: string): Matrix | null {
  if (part === 'takim_ana' || part === 'takim_on') return joints.takim;
  return part === 'rampa' || part === 'elevator' || part === 'dumen' ? joints[part] : joints.govde;
}
