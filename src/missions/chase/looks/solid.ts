/** The cars of an arrest as 3D models, which `POLIS2_TUTUK` switches on. */

import { A3D } from '../../../crash3d/models';
import { REST_POSE } from '../../../crash3d/pose';
import type { Traffic } from '../../../drive/types/traffic';
import { tyreLine } from '../../../render/cars/parts';
import { standAt } from '../../../shell/draw/shapes';
import { ART_SCALE } from '../../../shell/raceLayout';
import type { Car } from '../../../vehicle/cars';
import { bodyMiddle } from '../crash/frame';
import { PATROL_MODEL } from '../crash/posed';
import { msnCopP } from '../partners/arrestCars';
import { MSN_CFG } from '../tuning';
import { msnPatDeco, turnBody } from './patrol';

export const POLIS2_TUTUK = { d3: 0 };

const pose = { ...REST_POSE };

export const msnCop3d = (entry: Traffic): boolean =>
  POLIS2_TUTUK.d3 === 1 && MSN_CFG.cop3dOn && msnCopP(entry) !== null && A3D.hazir(PATROL_MODEL);

/** In camera space; (x, y) is the origin of the picture that the model stands for. */
export function msnCopFx(entry: Traffic, x: number, y: number, scale: number, car: Car): void {
  const tr = msnCop3d(entry) && msnCopP(entry)?.tr;
  if (!tr) return;
  pose.rot = tr.rot;
  const place = { gx: x + bodyMiddle(car) * scale, gy: tyreLine(car, tr.lane), k: scale / ART_SCALE, tr };
  A3D.ciz3D(PATROL_MODEL, pose, place);
  const ctx = standAt(x, y);
  turnBody(tr.rot, scale, car);
  msnPatDeco(tr, scale, car);
  ctx.restore();
}
