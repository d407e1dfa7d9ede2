/** Another car, of the traffic or an opponent: where it stands in this frame, and what both kinds draw alike. */

import type { Disc, PeerComposite } from '../../../carart/state';
import { curModule, jumpHeight } from '../../../drive/maps/current';
import { weather, YAG } from '../../../drive/weather/state';
import { ART_SCALE, lanePeerS, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { CARS } from '../../../vehicle/cars';
import { WHEEL_R } from '../../../vehicle/constants';
import { suParcaIzin } from '../../fx/particles';
import type { Particle } from '../../fx/state';
import { laneGroundY, laneOwnS } from '../../lanes';
import { haleCiz } from '../../lights/halos';
import { carShadow, mirrorInRoad, roadMirrors } from '../../shadow';
import { scene } from '../../state';
import { roadX } from '../../world/scene';
import { drawHeadlamp } from '../headlamps';
import { drawKeptBody } from '../keptBody';
import type { LampView } from '../lampViews';
import { addParticle, drawTurned, happens, originY, shadowReach, tyreLine, vary } from '../parts';
import { copySpinning, spins } from '../spinningRim';

/** Shown for a car that the catalogue doesn't know. */
export const UNKNOWN_CAR = 'hatch';
/** Modes of the tail lamp's halo. */
const HALO_BRIGHT = 0;
const HALO_DIM = 2;
/** Tail lamps brighten when the viewer closes in faster than this (m/s) from within that (m). */
const CLOSING = { speed: 4, range: 70 };
/** Tyres throw spray from this speed on, m/s. */
export const SPRAY_SPEED = 6;

export class Placed {
  C: Car = CARS[UNKNOWN_CAR];
  /** Its rear end's distance (m), its speed (m/s) and its lane. */
  position = 0;
  speed = 0;
  lane = 0;
  /** Its origin and its lane's ground line, in camera space. */
  x = 0;
  y = 0;
  ground = 0;
  /** Design units to a pixel of its picture, and to one of its car units. */
  scale = ART_SCALE;
  k = 1;

  /** Stands the car on the road. `size` is a factor on its scale, `height` a jump's in metres. */
  place(C: Car, position: number, speed: number, lane: number, size: number, height: number): void {
    const depth = laneOwnS(lane);
    this.C = C;
    this.position = position;
    this.speed = speed;
    this.lane = lane;
    this.scale = lanePeerS(lane) * size * C.art;
    this.k = this.scale / ART_SCALE;
    this.ground = laneGroundY(lane);
    this.x = roadX(position);
    this.y = originY(C, this.scale, lane) - height * PXM * depth - jumpHeight(position, speed, depth);
  }

  get middleX(): number {
    return this.x + (this.C.W / 2 - this.C.ox) * this.scale;
  }

  /** Its speed across the screen, design units a second. */
  get relative(): number {
    return (this.speed - scene.viewSpeed) * PXM;
  }

  /** A hub, measured from the origin. */
  hubX(wheel: number): number {
    return (this.C.wheels[wheel][0] - this.C.ox) * this.scale;
  }

  hubY(wheel: number): number {
    return (this.C.wheels[wheel][1] - this.C.oy) * this.scale;
  }

  /** Lets the map throw sparks if the car has just landed; `record` remembers its flight. */
  checkLanding(record: object): void {
    const { position, speed, middleX, ground, lane, relative } = this;
    curModule().jump?.checkLanding(record, position, speed, middleX, ground, laneOwnS(lane), 0.3 * relative);
  }

  drawShadow(): void {
    const { C, scale, lane } = this;
    carShadow(this.x + (this.hubX(0) + this.hubX(1)) / 2, tyreLine(C, lane), shadowReach(C) * scale, lane);
  }

  /** Draws the body's mirror image in a wet road, from the origin. */
  drawMirrored(body: HTMLCanvasElement): void {
    if (!roadMirrors()) return;
    const { ctx } = shell;
    ctx.save();
    mirrorInRoad(tyreLine(this.C, this.lane) - this.y, this.lane);
    drawKeptBody(body, this.C, this.scale);
    ctx.restore();
  }

  /** Draws a wheel's rim, or a holed copy of it, from the origin. */
  drawRim(wheel: number, rim: Disc, picture = rim.cv, place?: DOMMatrix): void {
    const x = this.hubX(wheel);
    const y = this.hubY(wheel);
    const radius = rim.r * this.scale;
    const angle = this.position / WHEEL_R;
    // A holed copy is painted anew in every frame.
    const copied = picture === rim.cv && spins(this.speed) && copySpinning(rim.cv, x, y, radius, angle, place);
    if (!copied) drawTurned(picture, x, y, radius, angle);
  }

  /** Adds a particle in the car's lane. Sizes count in car units; it keeps the car's speed but for the share `lag`. */
  emit(
    x: number,
    y: number,
    vx: number,
    vy: number,
    lag: number,
    life: number,
    radius: number,
    colour: string,
  ): Particle {
    const { k } = this;
    const particle = addParticle(
      x,
      y,
      vx * k + this.relative - lag * this.speed * PXM,
      vy * k,
      life,
      radius * k,
      colour,
    );
    particle.ln = this.lane;
    return particle;
  }

  /** With this chance in a frame of rain, throws a drop of spray back from behind `x`. */
  spray(chance: number, x: number, throwBack: number, throwSpread: number): void {
    if (!weather.RAINY || !happens(chance * YAG.w) || !suParcaIzin()) return;
    const vx = -vary(throwBack, throwSpread);
    this.emit(
      x + 6 * this.k,
      this.ground - 2,
      vx,
      vary(-4, -12),
      0.3,
      vary(0.3, 0.25),
      vary(2.5, 3),
      '190,208,228',
    ).wt = 1;
  }
}

/** Whether the viewer is closing in on a vehicle ahead. */
export function closingIn(position: number, speed: number): boolean {
  const gap = position - scene.viewDist;
  return scene.viewSpeed - speed > CLOSING.speed && gap > 0 && gap < CLOSING.range;
}

/** Another car's tail lamp, from its origin. */
export function peerTail({ C, k }: Placed, lamps: LampView, bright: boolean, picture: PeerComposite): void {
  haleCiz(picture.spriteKey, picture.cv, C, lamps.tailP, bright ? HALO_BRIGHT : HALO_DIM, k);
}

/** Draws another car's headlamp, which burns at night, in rain and on high beam. */
export function peerHead({ k }: Placed, lamps: LampView, highBeam: boolean): void {
  if (!scene.nightNow && !highBeam) return;
  shell.ctx.scale(k, k);
  drawHeadlamp(lamps, highBeam, false);
  shell.ctx.scale(1 / k, 1 / k);
}
