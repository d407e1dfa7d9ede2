/** What the crashes that follow a timeline share: the patrol car in a pose, as its model or as its picture. */

import { A3D } from '../../../crash3d/models';
import type { Pose } from '../../../crash3d/pose';
import type { Timeline } from '../../../crash3d/timeline/timeline';
import { oval } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { car } from '../../../vehicle/cars';
import { Shards } from './debris';
import { carMetre, Frame, leaveOwnScale } from './frame';
import type { PlayerCrash } from './types';

export const PATROL_MODEL = 'rs6';

export abstract class PosedCrash<T extends Timeline> implements PlayerCrash {
  abstract readonly tip: PlayerCrash['tip'];
  readonly vis = true;
  on = true;
  t = 0;
  /** How far it has slid ahead of the car's usual place. */
  fx = 0;
  /** It was last drawn in 3D. */
  d3 = false;
  readonly pz: Pose;
  readonly shards: Shards;
  protected readonly C = car();
  protected readonly pxm = carMetre(this.C);
  protected readonly frame = new Frame();
  private readonly tem: number[];
  private ti = 0;

  constructor(
    readonly st: T,
    mostShards: number,
  ) {
    this.pz = st.poz(0);
    this.tem = st.temaslar();
    this.shards = new Shards(mostShards);
  }

  /** Its first frame; each landing of the timeline, with its number; every frame. */
  protected abstract begin(): void;
  protected land(_time: number, _index: number): void {}
  protected abstract move(dt: number): void;
  protected abstract paint(): void;

  step(dt: number): void {
    const first = this.t === 0 && dt > 0;
    this.t += dt;
    this.on = !this.st.poz(this.t).bitti;
    if (first) this.begin();
    this.move(dt);
    for (; this.t >= this.tem[this.ti]; this.ti++) this.land(this.tem[this.ti], this.ti);
    this.shards.step(dt);
  }

  draw(x: number, y: number, ground: number, scale: number): boolean {
    const { frame } = this;
    frame.ground = ground;
    frame.scale = scale;
    frame.measure(this.C, x, y, this.fx);
    this.paint();
    this.shards.draw(frame.cx0, frame.gy);
    return true;
  }

  protected drawShadow(halfWidth: number): void {
    const { ctx } = shell;
    ctx.save();
    ctx.globalAlpha = 0.3 / (1 + 0.9 * this.pz.h);
    oval('#000', this.frame.cx, this.frame.gy + 1, halfWidth, 7);
    ctx.restore();
  }

  /** False if the picture must stand in for it. */
  protected drawModel(): boolean {
    const { frame, pz, st } = this;
    this.d3 = pz.faz !== 'yok' && this.t >= st.TK.T1 && Boolean(this.C.rs6);
    if (!this.d3) return false;
    const ctx = leaveOwnScale(frame.ground, frame.scale);
    this.d3 = A3D.ciz3D(st.ad, pz, frame.inCamera(frame.cx, frame.gy));
    ctx.restore();
    return this.d3;
  }
}
