/** The rollover of the player's beaten car, which `KC_TK` switches on. Without it the car only slows down. */

import { A3D } from '../../../crash3d/models';
import { donusum2D } from '../../../crash3d/pose';
import { shakeStage } from '../../../crash3d/state';
import { taklaKur } from '../../../crash3d/timeline/choice';
import { wornSkin } from '../../../garage/variants';
import { drawCar } from '../../../render/cars/own/car';
import { shell } from '../../../shell/state';
import { car } from '../../../vehicle/cars';
import { vehicle } from '../../../vehicle/state';
import { carMetre, Frame, leaveOwnScale } from '../../chase/crash/frame';
import { drawFlash, msnPlDuman } from '../../chase/crash/marks';
import { kzs } from '../../chase/crash/sound';
import { KU } from '../state';
import type { FugitiveRun, PlayerRoll } from './types';

/** The models of the cars that have one, each in the livery of its own name. */
const MODELS = new Map([
  ['supra', 'kc_supra'],
  ['rx7', 'suclu'],
]);

const frame = new Frame();

const kuSpTaklaModel = (): string | null => (wornSkin() === vehicle.CAR && MODELS.get(vehicle.CAR)) || null;

export function kuSpTaklaBasla(run: FugitiveRun): void {
  const st = taklaKur('yan');
  run.tk = KU.pk = { on: true, t: 0, st, pz: st.poz(0), tem: st.temaslar(), ti: 0, ad: kuSpTaklaModel() };
}

export function kuSpTaklaTick(roll: PlayerRoll, dt: number): void {
  if (!roll.on) return;
  const { T1 } = roll.st.TK;
  const before = roll.t;
  roll.t += dt;
  roll.on = !roll.st.poz(roll.t).bitti;
  if (before < T1 && roll.t >= T1) kzs('cam', 0.5);
  for (; roll.t >= roll.tem[roll.ti]; roll.ti++) {
    kzs('takla', roll.ti ? 0.7 : 0.9);
    shakeStage(0, 0.5);
  }
}

/** False if the flat picture must stand in for the model. */
function drawModel({ ad, pz, t, st }: PlayerRoll): boolean {
  if (ad === null || t < st.TK.T1) return false;
  const ctx = leaveOwnScale(frame.ground, frame.scale);
  const drawn = A3D.ciz3D(ad, pz, frame.inCamera(frame.cx, frame.gy));
  ctx.restore();
  return drawn;
}

function drawFlat({ pz }: PlayerRoll, x: number, y: number): void {
  const { ctx } = shell;
  ctx.save();
  donusum2D(ctx, pz, frame.cx, frame.cy, carMetre(car()));
  drawCar(x, y);
  ctx.restore();
}

/** In place of the own car. */
export function kuPkCiz(x: number, y: number, ground: number, scale: number): void {
  const { pk: roll } = KU;
  if (!roll) return;
  Object.assign(frame, { ground, scale });
  frame.measure(car(), x, y, 0);
  if (!drawModel(roll)) drawFlat(roll, x, y);
  const { flash, duman } = roll.pz;
  drawFlash(frame.cx, frame.cy, 70 - 30 * flash, 0.7 * flash);
  msnPlDuman(frame.cx, frame.cy, roll.t, duman);
}

export function forgetRollover(): void {
  for (const name of MODELS.values()) A3D.birak(name);
  KU.pk = null;
}
