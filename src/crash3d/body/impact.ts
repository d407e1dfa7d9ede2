/** The one hit that a body takes. */

import { clamp, clamp01 } from '../../core/math';
import { type Body, drawFrom, flatten, type Hit, type HitClass, push, USUAL_WEDGE } from './body';
import { CFG } from './settings.data';
import { toWorld, vec } from './vectors';

type Blow = Required<Hit>;

/** Beyond these a hit is at a quarter of the car, and at its corner. */
const QUARTER = 0.35;
const CORNER = 0.3;
/** The sideways speed from which a wheel can snag, m/s. */
const SNAG_SPEED = 3.5;

/**
 * Both ends of the car are told apart first by ox: 0.5 from the side is a front quarter, -0.5 a
 * rear one, 0 the doors. Without yan, an oz of 0.3 either way already makes a hit from behind a
 * rear quarter.
 */
export function sinif({ ox = 0, oz = 0, yan = false }: Hit): HitClass {
  if (ox >= QUARTER) return yan ? 'onceyrek' : 'kafa';
  if (yan) return ox <= -QUARTER ? 'pit' : 'tbone';
  return Math.abs(oz) >= CORNER ? 'pit' : 'arka';
}

/** A wedge for a fresh hit. */
export const kama = (rnd: () => number = Math.random): number => 0.7 + 0.3 * clamp01(rnd());

/** The order of the draws is part of what a seed means. */
function vary(body: Body, blow: Blow, rnd: () => number): void {
  const about = (reach: number) => (2 * rnd() - 1) * reach;
  blow.ox = clamp(blow.ox + about(CFG.sapOx), -1, 1);
  blow.oz = clamp(blow.oz + about(CFG.sapOz), -1, 1);
  blow.dvx *= 1 + about(CFG.sapDv);
  blow.dvz *= 1 + about(CFG.sapDv);
  blow.kama = clamp01(blow.kama * drawFrom(rnd, CFG.sapKama));
  const grip = 1 + about(CFG.sapMu);
  body.vc.muYanS = CFG.muYanS * grip;
  body.vc.muYanK = CFG.muYanK * grip * (0.92 + 0.16 * rnd());
  body.vc.kilitT0 = CFG.kilitT0 * drawFrom(rnd, CFG.sapKilit);
  body.vc.tripV = CFG.tripV * (1 + about(CFG.sapTrip));
  body.jK = 1 + about(CFG.sapJ);
  body.tak = rnd() < CFG.pTak ? drawFrom(rnd, CFG.takW) : 0;
  body.takVy = drawFrom(rnd, CFG.takVy);
  // All five draws are taken even if neither effect comes about, so that the yaw draw in darbe
  // keeps its place in the sequence.
  const [steers, dives] = [rnd() < CFG.pGeri, rnd() < CFG.pDalis];
  const [steersAt, dive, brake] = [CFG.geriT0, CFG.dalisW, CFG.dalisFren].map((range) => drawFrom(rnd, range));
  if (steers) body.geriT = steersAt;
  if (dives && blow.ox > -QUARTER) Object.assign(body, { dalis: dive, dalisFren: brake });
}

/** Returns the size of the impulse. */
function strike(body: Body, { ox, oz, dvx, dvz, yan }: Blow, reducedMass: number): number {
  const at = toWorld(vec(), body.R, vec(ox * body.hl, body.hy0 + CFG.tamponY, oz * body.hw));
  // Without sideways speed the push leads away from the side that was hit: a near-side hit, oz
  // above 0, gives -1.
  const away = Math.sign(dvz) || (oz > 0 ? -1 : 1);
  const quarter = ox <= -QUARTER && (yan || Math.abs(oz) >= CORNER) ? CFG.pitK : 1;
  const across = reducedMass * (yan ? dvz + away * CFG.kYan * Math.abs(dvx) : dvz) * quarter;
  // From the side, the push along the car is friction and can't exceed its share of the push
  // across; other hits have no such limit.
  const most = yan ? CFG.muC * Math.abs(across) : Number.POSITIVE_INFINITY;
  const along = clamp(reducedMass * dvx, -most, most);
  // The vector carries the whole impulse rather than a unit direction; push is linear, so jK
  // merely scales it.
  push(body, at, vec(along, 0, across), body.jK);
  return Math.hypot(along, across) * body.jK;
}

function tripAndSnag(body: Body, { ox, dvx, yan, kama: wedge }: Blow, budget: number): void {
  const help = yan ? (Math.abs(ox) <= 0.5 ? CFG.kamaOrta : CFG.kamaCeyrek) : 0;
  // Uses the sideways speed that strike has just given, so it must run after it.
  const sideways = Math.abs(body.vz) + help * Math.abs(dvx);
  const sense = body.vz < 0 ? 1 : -1;
  const excess = sideways - body.vc.tripV;
  if (excess > 0 && wedge > 0) {
    const roll = wedge * Math.min(CFG.tripMax, CFG.tripK * excess);
    const lift = wedge * Math.min(CFG.liftMax, CFG.liftK * excess);
    // Energy grows with the square of speed: a kick that needs four times the budget has its roll
    // and lift both halved.
    const share = Math.min(1, Math.sqrt(budget / (0.5 * (body.I[0] * roll ** 2 + body.m * lift ** 2))));
    body.w[0] += sense * roll * share;
    body.vy += lift * share;
  }
  // Nothing up to 3.5 m/s, the full draw at 8.5, and at most 1.4 times it from 10.5 on. A tak of 0
  // means no snag.
  const snag = body.tak * clamp((sideways - SNAG_SPEED) / 5, 0, 1.4);
  body.w[0] += sense * snag;
  body.vy += body.takVy * clamp01(snag / 2);
}

/**
 * Positive pitch lifts the nose, so a dive is subtracted. The flip needs a hit in the foremost
 * quarter of the length, not from the side.
 */
function flipAndDive(body: Body, { ox, dvx, yan, kama: wedge }: Blow): void {
  const excess = Math.abs(dvx) - CFG.dikV;
  if (excess > 0 && ox >= 0.5 && !yan) {
    body.w[2] += Math.sign(dvx) * wedge * Math.min(CFG.dikMax, CFG.dikK * excess);
    body.vy += wedge * Math.min(CFG.dikLiftMax, CFG.dikLift * excess);
  }
  if (body.dalis > 0 && body.sinif !== 'kafa') {
    body.w[2] -= body.dalis;
    body.ekFren = Math.max(body.ekFren, body.dalisFren);
  }
}

const speedsOf = ({ vx, vy, vz, w }: Body): number[] => [vx, vy, vz, ...w];

/**
 * The first three speeds are linear and go with the mass, the other three are spins and go with
 * the moments of inertia.
 */
const energyOf = ({ m, I }: Body, speeds: readonly number[]): number =>
  speeds.reduce((sum, speed, i) => sum + 0.5 * (i < 3 ? m : I[i - 3]) * speed ** 2, 0);

/** Kinetic energy, J. */
export const enerji = (body: Body): number => energyOf(body, speedsOf(body));

/**
 * Limits the energy of the change in speed, not of the motion itself, so a car that was already
 * fast isn't slowed for it. A change with four times the allowed energy is halved in all six
 * speeds, which keeps its direction.
 */
function capEnergy(body: Body, before: readonly number[], most: number): void {
  const change = speedsOf(body).map((speed, i) => speed - before[i]);
  const gained = energyOf(body, change);
  if (gained <= most) return;
  const capped = change.map((by, i) => before[i] + by * Math.sqrt(most / gained));
  [body.vx, body.vy, body.vz] = capped;
  body.w.set(capped.slice(3));
}

export function darbe(body: Body, geo: Hit): Body {
  const { ox = 0, oz = 0, dvx = 0, dvz = 0, mS = body.m, yan = false, kama: wedge = USUAL_WEDGE } = geo;
  const blow = { ox: clamp(ox, -1, 1), oz: clamp(oz, -1, 1), dvx, dvz, mS, yan, kama: clamp01(wedge) };
  // Classed by the hit as given, before the seed moves it, so a variation never changes the class.
  body.sinif = sinif(geo);
  body.geo = geo;
  if (body.rnd) vary(body, blow, body.rnd);
  const headOn = body.sinif === 'kafa';
  body.ekFren = headOn ? CFG.kafaFren : 0;
  body.lastikK = headOn ? CFG.kafaLastik : 1;
  body.ileriKilit = headOn;
  body.kama = blow.kama;

  const striker = headOn ? mS * CFG.kafaM : mS;
  // Two equal cars give half the mass of one; a far heavier striker gives nearly the whole mass of
  // this body.
  const reducedMass = (striker * body.m) / (striker + body.m);
  const closing = Math.hypot(blow.dvx, blow.dvz);
  // Taken before the first push, because capEnergy measures everything that the hit adds from
  // here.
  const before = speedsOf(body);
  const yawRate = body.w[1];
  const impulse = strike(body, blow, reducedMass);
  // Slow hits still get 0.3 of the random yaw, as at 3.6 m/s; from 12 m/s on it is whole.
  if (body.rnd) body.w[1] += (2 * body.rnd() - 1) * CFG.sapYaw * clamp(closing / 12, 0.3, 1);
  if (headOn) {
    // Damps just the yaw that this hit added; what the car had before stays.
    body.w[1] = yawRate + (body.w[1] - yawRate) * CFG.kafaYawK;
    body.vx = Math.min(body.vx, CFG.kafaVmax);
  }
  if (body.kilit2D) flatten(body);
  else {
    tripAndSnag(body, blow, CFG.enerjiK * 0.5 * reducedMass * closing ** 2);
    flipAndDive(body, blow);
  }
  // Comes last, so that the cap covers the strike, the random yaw, the trip and the flip together.
  capEnergy(body, before, CFG.enerjiTop * 0.5 * striker * closing ** 2);
  body.ev.temas++;
  body.ev.yeni++;
  // Impulse over mass is a change of speed in m/s, the same unit as the landings that share this
  // field.
  body.ev.sid = Math.max(body.ev.sid, impulse / body.m);
  return body;
}
