/** The player's crash as a police wreck: lightly damaged, without fire or glass. */

import { clamp, TAU } from '../../../core/math';
import { kuFxCiz, kuFxTick, removeParticles } from '../../../crash3d/particles';
import { kuKazaTip, kuPlKaza } from '../../../crash3d/police/crash';
import { kuPlHazir, kuPlKk, patrolCar } from '../../../crash3d/police/renderer';
import { dropPartsOf, KU_PL, kuKazaDik, type Wreck } from '../../../crash3d/police/state';
import { kuPlTick } from '../../../crash3d/police/step';
import { kuPlSahne } from '../../../crash3d/police/wreckDrawing';
import type { Particle } from '../../../crash3d/state';
import { tyreLine } from '../../../render/cars/parts';
import { laneOwnS } from '../../../render/lanes';
import { ART_SCALE, PXM } from '../../../shell/raceLayout';
import { type Car, car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { leaveOwnScale } from './frame';
import { markModel } from './marks';
import { msnKzfBagla, POLIS2_KZF, playersRoad } from './simulation';
import type { HeadOn, PlayerCrash } from './types';

/** Whether this kind of crash is allowed, and the speeds at which a scripted wreck stays in view, m/s. */
export const POLIS2_KU = { on: true, vxMin: 9, vxMax: 17 };
/** A scripted wreck is watched for this long after its tumble, s. */
const AFTERMATH = 1.3;

const isGlassOrFire = ({ k }: Particle): boolean => k === 'cam' || k === 'ates';

class PlayerWreck implements PlayerCrash {
  readonly tip = 'ku';
  readonly vis = true;
  on = true;
  private t = 0;
  private readonly id: number;
  private readonly C = car();
  /** How far ahead of the car's position its middle was, m. */
  private readonly middle: number;

  constructor(readonly w: Wreck) {
    this.id = w.id;
    this.middle = w.x - S.dist;
  }

  step(dt: number): void {
    const { w } = this;
    this.t += dt;
    kuPlTick(dt);
    kuFxTick(dt);
    removeParticles(isGlassOrFire);
    this.on = w.on && w.id === this.id && (w.kzf ? !w.kzf.bitti : this.t < w.spinT + w.T + AFTERMATH);
    // The view follows the car, which therefore follows its wreck.
    if (this.on && w.kzf) S.speed = Math.max(0, w.kzf.vx);
  }

  draw(x: number, y: number, ground: number, scale: number): boolean {
    if (!kuPlHazir()) return false;
    const ctx = leaveOwnScale(ground, scale);
    kuPlSahne();
    kuFxCiz();
    ctx.restore();
    const { C, w } = this;
    const slid = ((w.x - S.dist - this.middle) * PXM) / scale;
    const drifted = (tyreLine(C, w.lane) - tyreLine(C, S.laneVis)) / scale;
    markModel(C, x + slid, y + drifted, w.rx, w.ry, w.rz);
    return true;
  }
}

/** Gives the wreck the size and the place of the player's car. The mesh turns about the middle of its wheelbase. */
function fitToOwnCar(w: Wreck, C: Car): void {
  const ts = ART_SCALE * laneOwnS(S.laneVis);
  w.kk = kuPlKk(C, ts, 1);
  w.x = S.dist + (((C.wheels[0][0] + C.wheels[1][0]) / 2 - C.ox) * ts) / PXM;
  w.vx = clamp(w.vx, POLIS2_KU.vxMin, POLIS2_KU.vxMax);
}

function keepWhole(w: Wreck): void {
  if (kuKazaDik(w.tip)) w.thz = -TAU * w.N;
  else w.th = w.sgn * TAU * w.N;
  w.camSes = true;
  w.patlaT = Number.POSITIVE_INFINITY;
  w.maske = 0;
  dropPartsOf(w);
  for (const fire of KU_PL.F) fire.on = false;
}

/** Null while wrecks cannot be drawn. */
export function msnKuKaza({ v0, geo }: HeadOn): PlayerCrash | null {
  const C = patrolCar();
  if (!POLIS2_KU.on || !C) return null;
  const drawn = kuKazaTip({});
  const speed = Math.max(7, v0);
  const tr = { lane: S.laneVis, v: speed };
  const w = kuPlKaza({ tr, i: 0, tip: drawn === 'burun' ? 'dik' : drawn, spin: drawn === 'spin' }, S.dist);
  if (!w) return null;
  fitToOwnCar(w, C);
  keepWhole(w);
  if (POLIS2_KZF.on) msnKzfBagla(w, geo, { ...playersRoad(), v0: speed });
  return new PlayerWreck(w);
}
