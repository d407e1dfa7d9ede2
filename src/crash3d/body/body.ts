/** A crashed car as a rigid box. Metres: x along the road, y up, z towards the viewer. Body axes: forward, up, across. */

import { clamp, lerp } from '../../core/math';
import { mulberry32 } from '../../core/random';
import { CFG } from './settings.data';
import { cross, toBody, toWorld, upright, type Vec, vec, wrapped } from './vectors';

export interface BodyOptions {
  m?: number;
  L?: number;
  H?: number;
  W?: number;
  comY?: number;
  /** Any finite number varies the crash; without one, equal hits give equal crashes. */
  seed?: number;
  x0?: number;
  z0?: number;
  v0?: number;
  /** The kerbs. */
  zMin?: number;
  zMax?: number;
  /** It only slides and turns, for a car that is drawn flat. */
  kilit2D?: boolean;
}

/** A hit: where (-1 to 1 from tail to nose, and from the far to the near side), and the other car's relative speed. */
export interface Hit {
  ox?: number;
  oz?: number;
  dvx?: number;
  dvz?: number;
  /** The other car's mass. */
  mS?: number;
  /** From the side. */
  yan?: boolean;
  /** How far the other car's nose wedges under this one, 0 to 1. */
  kama?: number;
}

/** Head-on, at the rear quarter, from behind, at the front quarter, into the doors. */
export type HitClass = 'kafa' | 'pit' | 'arka' | 'onceyrek' | 'tbone';

export const USUAL_WEDGE = 0.8;
/** The contact points: four lower corners, four upper ones, four tyres. */
export const FIRST_TOP = 4;
export const FIRST_TYRE = 8;
export const POINTS = 12;
const NO_KERB = 1e9;

class Motion {
  x = 0;
  y = 0;
  z = 0;
  vx = 0;
  vy = 0;
  vz = 0;
  readonly R = upright();
  /** Roll, yaw and pitch rate. */
  readonly w = vec();
  roll = 0;
  yaw = 0;
  pitch = 0;
  /** The heading, counted on through any number of turns. */
  psi = 0;
  /** The height of its lowest point. */
  hAlt = 0;
  /** Upright. */
  ustte = true;
}

export function copyMotion(to: Motion, from: Motion): void {
  to.x = from.x;
  to.y = from.y;
  to.z = from.z;
  to.vx = from.vx;
  to.vy = from.vy;
  to.vz = from.vz;
  to.R.set(from.R);
  to.w.set(from.w);
  to.roll = from.roll;
  to.yaw = from.yaw;
  to.pitch = from.pitch;
  to.psi = from.psi;
  to.hAlt = from.hAlt;
  to.ustte = from.ustte;
}

export const drawFrom = (rnd: () => number, range: readonly [number, number]): number =>
  lerp(range[0], range[1], rnd());

export class Body extends Motion {
  t = 0;
  /** Free, settling or finished. */
  faz: 'ucus' | 'otur' | 'bitti' = 'ucus';
  bitti = false;
  readonly rnd: (() => number) | null;
  readonly m: number;
  /** Half its length and width; the heights of its bottom and its middle over the centre of mass. */
  readonly hl: number;
  readonly hw: number;
  readonly hy0: number;
  readonly pivY: number;
  readonly I: Vec;
  readonly zMin: number;
  readonly zMax: number;
  readonly kilit2D: boolean;

  /** The contact points; their heights and summed impulses in this substep, and which touched in the last. */
  readonly nok: readonly Vec[];
  readonly cx = new Float64Array(POINTS);
  readonly jn = new Float64Array(POINTS);
  readonly tem = new Uint8Array(POINTS);
  temasN = 0;
  /** Landings: in all, in the last step, and the hardest of those in m/s. */
  readonly ev = { temas: 0, yeni: 0, sid: 0 };
  /** The tyres' slip speed. */
  kayma = 0;
  /** Seconds since the brakes came on, at rest, and of settling towards `Rt`. */
  kilitT = 0;
  uykuT = 0;
  oturK = 0;
  readonly Rt = upright();
  /** The last state in which every number was finite. */
  readonly iyi = new Motion();

  /** What the hit and the seed have made of it: tyres, impulse, snag, counter-steer, dive, brake, grip, wedge. */
  readonly vc: Record<'muYanS' | 'muYanK' | 'kilitT0' | 'tripV', number> = {
    muYanS: CFG.muYanS,
    muYanK: CFG.muYanK,
    kilitT0: CFG.kilitT0,
    tripV: CFG.tripV,
  };
  jK = 1;
  tak = 0;
  takVy = 0;
  geriT = -1;
  dalis = 0;
  dalisFren = 0;
  ekFren = 0;
  lastikK = 1;
  kama = USUAL_WEDGE;
  /** It must not roll backwards. */
  ileriKilit = false;
  sinif: HitClass | null = null;
  geo: Hit | null = null;

  /** Half turns over, and which way up it was last; hits on a kerb; the most it has tilted, dived and turned. */
  devir = 0;
  ustIsaret = 1;
  bordurN = 0;
  tiltTop = 0;
  noseDn = 0;
  psiTop = 0;
  /** The number of the wreck that it moves. */
  wid = 0;

  constructor(options: BodyOptions = {}) {
    super();
    const [L, H, W] = [options.L || CFG.L, options.H || CFG.H, options.W || CFG.W];
    const { seed = Number.NaN } = options;
    this.rnd = Number.isFinite(seed) ? mulberry32(seed >>> 0) : null;
    const comY = options.comY ?? CFG.comY + (this.rnd ? drawFrom(this.rnd, CFG.sapComY) : 0);
    this.m = options.m || CFG.m;
    this.hl = L / 2;
    this.hw = W / 2;
    this.hy0 = -comY;
    this.pivY = H / 2 - comY;
    this.I = vec(H * H + W * W, L * L + W * W, L * L + H * H).map((squares) => (this.m * squares) / 12);
    this.nok = Array.from({ length: POINTS }, (_, i) => {
      const [ahead, near] = [i & 1 ? 1 : -1, i & 2 ? 1 : -1];
      if (i >= FIRST_TYRE) return vec(ahead * CFG.aksX, -comY, near * CFG.izZ);
      return vec(ahead * this.hl, (i >= FIRST_TOP ? H : CFG.altPay) - comY, near * this.hw);
    });
    this.x = options.x0 ?? 0;
    this.y = comY;
    this.z = options.z0 ?? 0;
    this.vx = options.v0 ?? 0;
    this.zMin = options.zMin ?? -NO_KERB;
    this.zMax = options.zMax ?? NO_KERB;
    this.kilit2D = options.kilit2D ?? false;
    copyMotion(this.iyi, this);
  }
}

const turn = vec();
const velocity = vec();

const torqueOf = (body: Body, at: Vec, push: Vec): Vec => toBody(turn, body.R, cross(turn, at, push));

/** Gives an impulse of `size` along a unit direction, at a world offset from the centre of mass. */
export function push(body: Body, at: Vec, direction: Vec, size: number): void {
  body.vx += (direction[0] * size) / body.m;
  body.vy += (direction[1] * size) / body.m;
  body.vz += (direction[2] * size) / body.m;
  const torque = torqueOf(body, at, direction);
  for (let k = 0; k < 3; k++) body.w[k] += (torque[k] * size) / body.I[k];
}

/** The speed that a unit of such an impulse gives that point. */
export function inverseMass(body: Body, at: Vec, direction: Vec): number {
  const torque = torqueOf(body, at, direction);
  return 1 / body.m + torque[0] ** 2 / body.I[0] + torque[1] ** 2 / body.I[1] + torque[2] ** 2 / body.I[2];
}

/** Valid until the next call. */
export function velocityAt(body: Body, at: Vec): Vec {
  cross(velocity, toWorld(velocity, body.R, body.w), at);
  velocity[0] += body.vx;
  velocity[1] += body.vy;
  velocity[2] += body.vz;
  return velocity;
}

/** Keeps a body under the 2D lock on its wheels. */
export function flatten(body: Body): void {
  body.vy = body.w[0] = body.w[2] = 0;
  body.y = -body.hy0;
}

export function scaleSpin({ w }: Body, factor: number): void {
  for (let k = 0; k < 3; k++) w[k] *= factor;
}

const continued = (before: number, angle: number): number =>
  Number.isFinite(before) ? before + wrapped(angle - before) : angle;

/** Works the angles out from the orientation. */
export function euler(body: Body): Body {
  const { R } = body;
  body.yaw = Math.asin(clamp(-R[6], -1, 1));
  const gimbalFree = Math.abs(Math.cos(body.yaw)) > 0.0001;
  body.roll = continued(body.roll, gimbalFree ? Math.atan2(R[7], R[8]) : 0);
  body.pitch = continued(body.pitch, gimbalFree ? Math.atan2(R[3], R[0]) : Math.atan2(-R[1], R[4]));
  body.psi = continued(body.psi, Math.atan2(-R[6], R[0]));
  return body;
}
