/** Hands wrecks to the crash simulator. */

import { own } from '../../../core/json';
import { clamp } from '../../../core/math';
import type { Body, Hit } from '../../../crash3d/body/body';
import { KZF, kerbsOf, skidOf } from '../../../crash3d/body/simulator';
import { LONGEST_STEP } from '../../../crash3d/body/step';
import { kuParc } from '../../../crash3d/particles';
import { kuPlTemasSes, scatter, thinned } from '../../../crash3d/police/effects';
import { restingHeight } from '../../../crash3d/police/ground';
import { patrolCar } from '../../../crash3d/police/renderer';
import { KU_KAZA, KU_PL_CFG } from '../../../crash3d/police/settings.data';
import { kuKazaSerit, type Wreck } from '../../../crash3d/police/state';
import { shakeStage } from '../../../crash3d/state';
import { randomSeed, type Simulation } from '../../../crash3d/timeline/simulated';
import { fewEffects } from '../../../crash3d/view';
import { LNS } from '../../../drive/lanes';
import type { Traffic } from '../../../drive/types/traffic';
import { CARS } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { msnKzfKaymaSes } from './sound';

/** Whether crashes may be simulated; otherwise they follow scripts. */
export const POLIS2_KZF = { on: true };
/** Cars whose lanes differ by more than this only swipe each other. */
export const BUMPER_WIDTH = 0.35;
const USUAL_MASS = 1400;

/** The hit of running into a car at the closing speed `dv`. */
export function msnKzfGeoKafa(tr: Traffic | null, dv: number): Hit {
  const offset = tr ? (S.laneVis - tr.lane) / BUMPER_WIDTH : 0;
  const mS = own(CARS, tr?.car)?.mass ?? USUAL_MASS;
  return { ox: 1, oz: 0.6 * clamp(offset, -1, 1), dvx: -Math.max(0, dv), dvz: 0, mS, yan: false, kama: KZF.kama() };
}

/** The player's lane, and how far a wreck may leave the road's. */
export const playersRoad = (): Simulation => ({
  lane0: S.laneVis,
  laneMin: KU_PL_CFG.lnMin,
  laneMax: LNS.lanes ? LNS.lanes - 0.6 : KU_PL_CFG.lnMax,
});

/** Whether a wreck follows a body. */
export const msnKzfAktif = (w: Wreck): boolean => w.kzf?.wid === w.id;

function land(w: Wreck, severity: number): void {
  w.temas++;
  scatter(w, 'kivilcim', thinned(4), 0.8, 0.15);
  if (severity > 3) scatter(w, 'toz', 1, 0, 0.1);
  kuPlTemasSes(w, severity > 4 ? 2 : 1);
  shakeStage(0.35 * KU_KAZA.shk);
}

/** The smoke comes from the two axles in turn. */
function skid(w: Wreck, body: Body, dt: number): void {
  const slip = skidOf(body);
  if (slip <= KZF.CFG.kaymaEsik) return;
  w.dumanT -= dt;
  if (w.dumanT <= 0) {
    w.dumanT = (fewEffects() ? 0.16 : 0.06) / clamp(slip / 14, 0.5, 1.4);
    const axle = w.dumanN++ % 2 ? 1.3 : -1.3;
    kuParc(w.x + axle * Math.cos(body.psi) + 0.3 * Math.random(), 0.15, 'lastik', w.lane);
  }
  msnKzfKaymaSes(w, slip);
}

function msnKzfTick(w: Wreck, frameTime: number): void {
  const { kzf: body } = w;
  const dt = Math.min(frameTime, LONGEST_STEP);
  w.t += dt;
  if (!body || body.bitti) return;
  KZF.adim(body, dt);
  w.rx = body.roll;
  w.ry = body.yaw;
  w.rz = body.pitch;
  w.x = body.x;
  w.vx = body.vx;
  w.lane = kuKazaSerit(KZF.lane(body, w.lane0));
  w.y = restingHeight(w) + body.hAlt / KU_PL_CFG.ort;
  if (body.ev.yeni && w.t > 0.05) land(w, body.ev.sid);
  skid(w, body, dt);
}

/** Takes a fresh wreck out of its tumble: it follows a body that has taken this hit, and neither burns nor shatters. */
export function msnKzfBagla(w: Wreck, geo: Hit, options: Simulation = {}): Body {
  const { lane0 = w.lane0, laneMin = KU_PL_CFG.lnMin, laneMax = KU_PL_CFG.lnMax } = options;
  const { seed = randomSeed(), m = patrolCar()?.mass, v0 = w.vx } = options;
  const body = KZF.darbe(KZF.kur({ seed, m, v0, x0: w.x, ...kerbsOf(lane0, laneMin, laneMax) }), geo);
  body.wid = w.id;
  Object.assign(w, { kzf: body, drive: msnKzfTick, lane0, camSes: true } satisfies Partial<Wreck>);
  return body;
}
