/** What a photo of the player's car is put together from. It takes some frames to make, and the last stays meanwhile. */
import { drawRestingCaliper } from '../../../carart/calipers/drawing';
import { jnt8GarajSP } from '../../../carart/calipers/sharpRims';
import { rimPictures } from '../../../carart/look';
import { composeAhead, composedLook, wheelGeo } from '../../../carart/ownCar';
import { cutSprites } from '../../../carart/sprites';
import { carart, type Disc, type WheelGeo } from '../../../carart/state';
import { monoNow } from '../../../core/clock';
import { type Job, WAITS } from '../../../core/job';
import { garage } from '../../../garage/state';
import { askLarge } from '../../../shell/ask';
import { onRelease } from '../../../shell/cache';
import { decodedAhead } from '../../../shell/decoded';
import { withStops } from '../../../shell/draw/shapes';
import { rehearse } from '../../../shell/rehearse';
import { Jobs } from '../../../shell/spareTime';
import { shell } from '../../../shell/state';
import { freeSoon, newSurface } from '../../../shell/surface';
import { CARS, type Car, tireBottom } from '../../../vehicle/cars';
import { vehicle } from '../../../vehicle/state';

/** The polished floor mirrors this much of the car, base pixels, and this strongly at the tyres. */
export const MIRROR = { depth: 200, opacity: 0.26 };

/** Pieces that were drawn less than this long ago are still before the player's eyes, ms. */
const STILL_ON_SHOW = 400;

export interface Pieces {
  C: Car;
  /** Design units for each base pixel. */
  scale: number;
  /** As measured on the composition that this was made of. */
  wheels: readonly WheelGeo[];
  body: HTMLCanvasElement;
  mirror: HTMLCanvasElement;
  /** None for a skin that has wheels of its own. */
  rims: readonly (Disc | null)[];
}

function bakeReflection(body: HTMLCanvasElement, C: Car): HTMLCanvasElement {
  const scale = body.height / C.H;
  const depth = Math.ceil(MIRROR.depth * scale);
  const g = newSurface(body.width, depth);
  g.fillStyle = withStops(g.createLinearGradient(0, 0, 0, depth), [
    [0, `rgba(0,0,0,${MIRROR.opacity})`],
    [0.5, `rgba(0,0,0,${0.6 * MIRROR.opacity})`],
    [1, 'rgba(0,0,0,0)'],
  ]);
  g.fillRect(0, 0, body.width, depth);
  g.globalCompositeOperation = 'source-in';
  g.scale(1, -1);
  g.drawImage(body, 0, -tireBottom(C) * scale);
  return g.canvas;
}

function* makePieces(C: Car, scale: number): Job<Pieces> {
  const wheels = wheelGeo();
  const standing = wheels.map((wheel) => ({ ...wheel, rT: 0 }));
  const sprites = yield* cutSprites(carart.RCOMP, C.W, C.H, standing, Math.min(1, scale * shell.RSD));
  yield;
  const mirror = bakeReflection(sprites.body, C);
  yield;
  const rims = wheels.some(({ kal }) => kal) ? [] : (jnt8GarajSP(scale) ?? sprites.rims);
  yield;
  yield* rehearse(() => {
    for (const [wheel, rim] of rims.entries()) drawRestingCaliper(vehicle.CAR, C, wheel, rim, wheels[wheel].rT, scale);
  });
  return { C, scale, wheels, body: sprites.body, mirror, rims };
}

/** The sharp rims' memory may have been given back since. */
const isWhole = ({ rims }: Pieces): boolean => rims.every((rim) => rim?.cv.width !== 0);

/** The pieces of the photo at one place. */
export class PhotoPieces {
  private made: Pieces | null = null;
  private shownAt = Number.NEGATIVE_INFINITY;
  private readonly jobs = new Jobs();

  constructor() {
    onRelease('menus', () => {
      this.jobs.clear();
      this.replace(null);
    });
  }

  private replace(made: Pieces | null): void {
    if (this.made) for (const picture of [this.made.body, this.made.mirror]) freeSoon(picture);
    this.made = made;
  }

  /** Whether any are being made. */
  get areComing(): boolean {
    return this.jobs.size > 0;
  }

  /** Whether they show the car as it is composed now. */
  areCurrent(scale: number): boolean {
    return this.made?.wheels === wheelGeo() && this.made.scale === scale && isWhole(this.made);
  }

  private *composeAndMake(C: Car, scale: number): Job {
    yield* composeAhead();
    while (!decodedAhead(rimPictures(composedLook()))) yield WAITS;
    // Without its pictures there is no car.
    if (garage.COMP_KEY && CARS[composedLook().car] === C) this.replace(yield* makePieces(C, scale));
  }

  /** Has those that are missing made between frames, and the car before them. */
  prepare(C: Car, scale: number): void {
    if (!this.areCurrent(scale)) this.jobs.add('pieces', this.composeAndMake(C, scale));
  }

  /** The pieces to draw. Until they have been made, there are those that were on show a moment ago, or null. */
  take(C: Car, scale: number): Pieces | null {
    if (!this.areCurrent(scale)) askLarge(this.jobs, 'pieces', () => this.composeAndMake(C, scale), null);
    const now = monoNow();
    const stillOnShow = now - this.shownAt < STILL_ON_SHOW && this.made?.C === C && isWhole(this.made);
    if (!stillOnShow && !this.areCurrent(scale)) return null;
    this.shownAt = now;
    return this.made;
  }
}
