/** The patrol car's front folds, and it slides on, throwing sparks; above 200 km/h it loses its front wheels. */

import { clamp, TAU } from '../../../core/math';
import { between, chance, spread } from '../../../core/random';
import { A3D, PATROL_UNIT } from '../../../crash3d/models';
import { donusum2D } from '../../../crash3d/pose';
import { drawSpark } from '../../../crash3d/sparks';
import { taklaKur } from '../../../crash3d/timeline/choice';
import { type Crush, EZ_TEKER_R, ezSec } from '../../../crash3d/timeline/crush';
import { ofMode } from '../../../drive/mode';
import { drawCar } from '../../../render/cars/own/car';
import { disc, line } from '../../../shell/draw/shapes';
import { ART_SCALE, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { shakeAtLeast } from '../../../vehicle/motion';
import { fall } from './debris';
import { bodyLength, leaveOwnScale } from './frame';
import { drawFlash, msnPlDuman } from './marks';
import { PATROL_MODEL, PosedCrash } from './posed';
import { kzs } from './sound';
import type { HeadOn, PlayerCrash } from './types';

const MOST = { shards: 6, sparks: 40 };
/** Metres from the body's middle to the front axle. */
const FRONT_AXLE = 1.594;
/** The scrape is heard above this strength of the sparks, and again after so many seconds. */
const SCRAPE = { from: 0.12, every: 0.85 };
/** Far enough to take in all of the car. */
const CLIP_REACH = 400;
/** A spark cools in the last of its life, s, and its streak shows so much of its flight, s. */
const SPARK = { cools: 0.55, trail: 0.07 };

export function msnEzilTeker2D(x: number, y: number, radius: number, spin: number): void {
  disc('#15171a', x, y, radius);
  disc('#9aa1ab', x, y, 0.6 * radius);
  for (let i = 0; i < 5; i++) {
    const angle = spin + (i * TAU) / 5;
    const length = 0.58 * radius;
    line('#2c3036', Math.max(1, 0.14 * radius), x, y, x + length * Math.cos(angle), y + length * Math.sin(angle));
  }
  disc('#4a4f57', x, y, 0.16 * radius);
}

/** Saves the context, and lets only what is left (-1) or right (1) of x through. */
function clipAt(x: number, y: number, side: number): CanvasRenderingContext2D {
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  // The halves overlap a little, or the road would show in their seam.
  ctx.rect(x - 0.5 * side, y - CLIP_REACH, side * CLIP_REACH, 2 * CLIP_REACH);
  ctx.clip();
  return ctx;
}

class CrushedCar extends PosedCrash<Crush> {
  readonly tip = 'ezil';
  /** Its whole slide. */
  readonly fMax: number;
  /** The sparks, each with its life left; those thrown so far, and those that are owed. */
  readonly spk = Array.from({ length: MOST.sparks }, () => ({ x: 0, y: 0, vx: 0, vy: 0, l: 0 }));
  private spN = 0;
  private spAcc = 0;
  private sesT = Number.NEGATIVE_INFINITY;

  constructor(crush: Crush, speed: number) {
    super(crush, MOST.shards);
    this.fMax = crush.V.slide * this.pxm * clamp(speed / 38, 0.7, 1.2);
  }

  /** From the body's middle. */
  private get nose(): number {
    return (0.95 - 0.355 * this.pz.ezil) * PATROL_UNIT * this.pxm;
  }

  protected begin(): void {
    shakeAtLeast(this.st.V.tekAyri ? 1 : 0.8);
    if (this.st.V.tekAyri) this.shards.fling(3, 0.7, this.fx, this.pz.h);
  }

  protected override land(): void {
    if (!this.st.V.tekAyri) return;
    kzs('takla', 0.5);
    shakeAtLeast(0.4);
  }

  protected move(dt: number): void {
    const { ileri, kivilcim } = this.pz;
    this.fx = this.fMax * ileri;
    if (kivilcim > SCRAPE.from && this.t - this.sesT >= SCRAPE.every) {
      this.sesT = this.t;
      kzs('surtme', 0.45 + 0.5 * kivilcim);
    }
    for (this.spAcc += 110 * kivilcim * dt; this.spAcc >= 1; this.spAcc--) this.throwSpark();
    for (const spark of this.spk) {
      spark.l -= dt;
      if (spark.l <= 0 || !fall(spark, dt)) continue;
      spark.vy *= -0.3;
      spark.vx *= 0.7;
    }
  }

  private throwSpark(): void {
    const spark = this.spk[this.spN++ % MOST.sparks];
    spark.x = this.fx + this.nose + spread(4);
    spark.y = -between(2, 5);
    spark.vx = between(20, 210) * (chance(0.2) ? -0.4 : 1);
    spark.vy = -between(50, 280);
    spark.l = between(0.28, 0.6);
  }

  protected paint(): void {
    const { h, flash, duman } = this.pz;
    const { cx, gy, cy } = this.frame;
    this.drawShadow(74);
    const solid = this.drawModel();
    if (!solid) this.drawFlat();
    this.drawWheel(0);
    this.drawWheel(1);
    drawFlash(cx + this.nose, solid ? gy - 30 : cy, 36 + 30 * (1 - flash), 0.7 * flash);
    msnPlDuman(cx + this.nose - 20, (solid ? gy - 40 : cy) - h * PXM, this.t, duman);
    this.drawSparks();
  }

  /** The picture is cut before the cabin. The cut stays where it is, and the front is squeezed and bent behind it. */
  private drawFlat(): void {
    const { ctx } = shell;
    const { C, pz } = this;
    const { x, y, cx, cy } = this.frame;
    const cut = cx + 0.125 * bodyLength(C) * ART_SCALE;
    const hinge = cy - (C.wr * ART_SCALE) / 2;
    ctx.save();
    donusum2D(ctx, pz, cx, cy, this.pxm);
    ofMode('ownCar')?.behind?.(x, y);
    clipAt(cut, y, -1);
    drawCar(x, y);
    ctx.restore();
    clipAt(cut, y, 1).translate(cut, hinge);
    ctx.rotate(-0.55 * pz.kaput);
    ctx.scale(1 - 0.35 * pz.ezil, 1 - 0.06 * pz.ezil);
    ctx.translate(-cut, -hinge);
    drawCar(x, y);
    const hub = C.wheels[1];
    const arch = 1.04 * (C.tireR || C.wr) * ART_SCALE;
    if (pz.tek) disc('#0b0c0e', x + (hub[0] - C.ox) * ART_SCALE, y + (hub[1] - C.oy) * ART_SCALE, arch);
    ctx.restore();
    ofMode('ownCar')?.over?.(x, y);
    ctx.restore();
  }

  private drawWheel(i: number): void {
    const { frame, pxm } = this;
    const wheel = this.st.ezTeker(this.t, i);
    if (!wheel.on) return;
    // It rolls away from the car, which still slides itself.
    const x = frame.cx + (FRONT_AXLE + wheel.x) * pxm;
    const spin = wheel.spin + (frame.cx - frame.cx0) / (EZ_TEKER_R * pxm);
    const y = frame.gy - (EZ_TEKER_R + wheel.y) * pxm;
    const ctx = leaveOwnScale(frame.ground, frame.scale);
    const place = frame.inCamera(x, y);
    if (!this.d3 || !A3D.M.get(this.st.ad)?.cizTeker(place, place.gx, place.gy, spin, i)) {
      msnEzilTeker2D(place.gx, place.gy, EZ_TEKER_R * pxm * place.k, spin);
    }
    ctx.restore();
  }

  private drawSparks(): void {
    const { ctx } = shell;
    ctx.save();
    ctx.translate(this.frame.cx0, this.frame.gy);
    ctx.globalCompositeOperation = 'lighter';
    ctx.lineCap = 'round';
    for (const { x, y, vx, vy, l } of this.spk) {
      if (l <= 0) continue;
      const age = 1 - Math.min(1, l / SPARK.cools);
      ctx.globalAlpha = 1 - age * age;
      drawSpark(x, y, x - SPARK.trail * vx, y - SPARK.trail * vy, age);
    }
    ctx.restore();
  }
}

export const msnEzilBasla = ({ v0 }: HeadOn): PlayerCrash =>
  new CrushedCar(taklaKur('ezil', { ad: PATROL_MODEL, vary: ezSec(v0) }), v0);
