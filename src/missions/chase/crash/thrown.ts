/** The patrol car is thrown about: by the simulator, or in a scripted flip. */

import { clamp } from '../../../core/math';
import { KZF } from '../../../crash3d/body/simulator';
import { A3D } from '../../../crash3d/models';
import { donusum2D } from '../../../crash3d/pose';
import { dikHafif, taklaKur } from '../../../crash3d/timeline/choice';
import type { Flip } from '../../../crash3d/timeline/flip';
import type { Simulated } from '../../../crash3d/timeline/simulated';
import type { Timeline } from '../../../crash3d/timeline/timeline';
import { ofMode } from '../../../drive/mode';
import { drawCar } from '../../../render/cars/own/car';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { car } from '../../../vehicle/cars';
import { shakeAtLeast } from '../../../vehicle/motion';
import { S } from '../../../vehicle/state';
import { drawFlash, markModel, msnPlDuman, msnPlKivilcim } from './marks';
import { PATROL_MODEL, PosedCrash } from './posed';
import { playersRoad } from './simulation';
import { kzs, msnKzfKaymaSes } from './sound';
import type { HeadOn, PlayerCrash } from './types';

const MOST_SHARDS = 8;
/** Sparks fly for so long after a landing, s. */
const SPARK_TIME = 0.3;

/**
 * The base class's `step` advances the time and the pose, then calls `begin` once, `move`, and
 * `land` for each landing passed; `draw` calls `paint`. Subclasses supply the motion and set `tc`,
 * from which the sparks are timed.
 */
abstract class Thrown<T extends Timeline> extends PosedCrash<T> {
  /** The time of its last landing. */
  protected tc = Number.NEGATIVE_INFINITY;

  protected begin(): void {
    kzs('carpma', 0.9);
    shakeAtLeast(1);
    this.shards.fling(2, 0.6, this.fx, this.pz.h);
    // The impact itself counts as a landing at time 0, so sparks fly from the first frame.
    this.tc = 0;
  }

  protected paint(): void {
    const { h, flash, duman, roll, yaw, rot } = this.pz;
    const { x, y, cx, gy, cy } = this.frame;
    // The shadow goes down first, so that the car covers it. It narrows with height: 74 on the
    // ground, about 55 at `h` 1.
    this.drawShadow(74 / (1 + 0.35 * h));
    const solid = this.drawModel();
    if (solid) markModel(this.C, x, y - h * PXM, roll, yaw, rot);
    else this.drawFlat();
    // The flash and the smoke need a middle that suits what was drawn: a fixed 30 above the ground
    // for the model, the frame's own for the picture.
    const middle = solid ? gy - 30 : cy;
    drawFlash(cx, middle, 40 + (solid ? 36 : 30) * (1 - flash), 0.7 * flash);
    msnPlDuman(cx, middle - h * PXM, this.t, duman);
    // The strength runs from 1 at the landing through 0.5 after 0.15 s to 0 at 0.3 s, and is
    // negative from then on.
    msnPlKivilcim(cx, gy, 1 - (this.t - this.tc) / SPARK_TIME);
  }

  private drawFlat(): void {
    const { ctx } = shell;
    const { x, y, cx, cy } = this.frame;
    ctx.save();
    // What the mode draws behind and over the car shares this transform, so it turns with the car.
    donusum2D(ctx, this.pz, cx, cy, this.pxm);
    ofMode('ownCar')?.behind?.(x, y);
    drawCar(x, y);
    ofMode('ownCar')?.over?.(x, y);
    ctx.restore();
  }
}

class ScriptedFlip extends Thrown<Flip> {
  readonly tip = 'dik';

  /** `fMax` is its whole slide. */
  constructor(
    flip: Flip,
    private readonly fMax: number,
  ) {
    super(flip, MOST_SHARDS);
  }

  protected move(dt: number): void {
    const { T1 } = this.st.TK;
    this.fx = this.fMax * this.pz.ileri;
    // True only in the step that crosses `T1`, so the shake comes once.
    if (this.t >= T1 && this.t - dt < T1) shakeAtLeast(0.9);
  }

  protected override land(time: number, index: number): void {
    // The landing's own time, not the frame's, so a late frame does not prolong the sparks.
    this.tc = time;
    kzs('takla', index ? 0.6 : 0.8);
    shakeAtLeast(0.5);
  }
}

/**
 * It leaves `land` empty, since its landings come from the pose's `temas` in `move`. It hands
 * itself to `msnKzfKaymaSes`, which reads `t` and `x` and writes `skSesT`.
 */
class SimulatedCrash extends Thrown<Simulated> {
  readonly tip = 'fizik';
  /** Its place on the road (m), and when it may squeal again. */
  x = S.dist;
  skSesT = 0;
  private readonly dist0 = S.dist;

  protected move(): void {
    const { ileriM, temas, sid, kayma, bitti } = this.pz;
    // The view follows the car, which therefore follows the body.
    if (!bitti) S.speed = Math.max(0, this.st.B.vx);
    this.x = this.dist0 + ileriM;
    // Only the lead over the view counts: if the body has gone 12 m and `S.dist` has grown by 10,
    // the car is drawn 2 m ahead.
    this.fx = (this.x - S.dist) * this.pxm;
    // Contacts in the first 0.2 s are passed over, because `begin` has already sounded the impact.
    if (temas && !bitti && this.t > 0.2) {
      this.tc = this.t;
      kzs('takla', sid > 4 ? 0.8 : 0.5);
      shakeAtLeast(Math.min(0.9, 0.3 + 0.1 * sid));
    }
    if (kayma > KZF.CFG.kaymaEsik) msnKzfKaymaSes(this, kayma);
  }
}

export function scriptedFlip({ v0 }: HeadOn): PlayerCrash {
  const hafif = dikHafif(v0);
  const flip = taklaKur('dik', { ad: PATROL_MODEL, hafif, n: hafif ? 1 : undefined });
  // The slide grows with the speed, taken as at least 8, but stays between 150 and 520.
  return new ScriptedFlip(flip, clamp(1.1 * Math.max(8, v0) * PXM, 150, 520));
}

/** Without its model the car only slides and turns. */
export function msnFizikBasla({ v0, geo }: HeadOn): PlayerCrash {
  // Whether the model is ready is asked once, as the crash starts, and `kilit2D` keeps that
  // answer.
  const options = { ...playersRoad(), ad: PATROL_MODEL, geo, v0, m: car().mass, kilit2D: !A3D.hazir(PATROL_MODEL) };
  return new SimulatedCrash(taklaKur('fizik', options), MOST_SHARDS);
}
