/** A chase's start, and its complete undoing. */

import { pictureKeys } from '../../carart/peers/trafficVariants';
import { isitEkle, isitTrf } from '../../carart/peers/warmUp';
import { attempt, guard } from '../../core/guard';
import { own } from '../../core/json';
import { randomBelow, randomOf } from '../../core/random';
import { LNS } from '../../drive/lanes';
import { career, clearLevel } from '../../drive/level';
import type { Placement } from '../../drive/maps/state';
import type { Level } from '../../drive/types/level';
import { lendCar } from '../../garage/loan';
import { skinAvail } from '../../garage/skinOffer';
import { mlBegin } from '../../loading/flow';
import { go } from '../../shell/navigation';
import { CARS } from '../../vehicle/cars';
import { KMH_PER_MS } from '../../vehicle/constants';
import { carStats } from '../../vehicle/estimator';
import { PAINTS } from '../../vehicle/paints.data';
import { S } from '../../vehicle/state';
import { GYZ_BAS_L } from '../eventGates';
import { gorevMsnAyril, gorevMsnIzin } from '../report';
import { rollIn } from '../rollingStart';
import { START_LANE, setStage } from '../stage';
import { GOREV, missions } from '../state';
import { msnKamSifirla } from './arrest/camera';
import { newChaseCar } from './cars';
import { prepareCrashes, releaseCrashes } from './crash/models';
import { msnSevGeriAl, msnSevUygula, msnSpOver } from './difficulty';
import { msnLog, removeTraffic } from './helpers';
import { endHint } from './outcome';
import { msnNpcSpawn } from './partners/escort';
import { PATROL } from './patrolCar';
import { msnAnnCancel } from './sound/calls';
import { msnChatCancel } from './sound/chatter';
import { msnSirenStop, startSirensSoon } from './sound/siren';
import { freshChase, MSN } from './state';
import { msnThiefNew } from './thief/mind';
import { MSN_CFG as C, MSN_GT } from './tuning';
import type { CareerRun, ChaseCar } from './types';

const LANES = 3;
const GETAWAY_CARS = ['honda', 'supra', 'r34', 'rx7', 'hatch'];

/** The livery of a thief's car, if it has one that can be shown. Asking fetches its picture. */
export const msnSpSkin = (key: string): string | undefined =>
  own(CARS, key) && attempt(() => skinAvail(key), false) ? key : undefined;
/**
 * The `rx7` is the default thief, but only while its livery can be shown; otherwise the caller's
 * `other` drives.
 */
export const msnSucluSkin = (): string | undefined => msnSpSkin('rx7');
export const msnSucluCar = (other: string): string => msnSucluSkin() ?? other;

/** The patrol car's top speed, m/s. */
export function msnVL(): number {
  // Taken from the player's car: capped at `vLCap` km/h, but never below 30 m/s. A car without a
  // `vmax` counts as 190 km/h, about 52.8 m/s, which is close to the 53 used when the figures
  // cannot be had at all.
  const stats = guard(carStats, null);
  return stats ? Math.max(30, Math.min(stats.vmax || 190, C.vLCap) / KMH_PER_MS) : 53;
}

/** What the run's reset needs to know of a level. */
export function msnSpKopru({ takip, night, rain }: Level): Placement {
  // Later keys win, so the level's own night, rain and map replace those of the base, and `takip`
  // becomes a plain 1 in place of the level's object.
  return { ...GYZ_BAS_L, takip: 1, night: Boolean(night), rain: Boolean(rain), harita: takip?.harita };
}

/**
 * The career level's grade goes first, then that of a running `polis` mission, then -1. The
 * level's own overrides come after the grade, so that they have the last word.
 */
function applyTuning(level: CareerRun | null): void {
  const run = GOREV.oturum;
  msnSevUygula(level?.L.takip?.sev ?? (run?.gorev === 'polis' ? run.sev : -1));
  if (level?.L.takip) msnSpOver(level.L.takip.o);
}

function placeThief(level: CareerRun | null, speed: number): ChaseCar {
  const chosen = level?.L.takip?.suclu;
  const model = chosen ?? msnSucluCar(randomOf(GETAWAY_CARS.filter((key) => own(CARS, key))));
  // From a standing start he stands too. Otherwise he drives at a share of the patrol car's speed,
  // but no slower than `thMinV`.
  const v = speed > 0 ? Math.max(C.thMinV, C.thRelChase * speed) : 0;
  const thief = newChaseCar(model, randomBelow(PAINTS.length), S.dist + C.startGap + C.carLen, START_LANE, v);
  // Agrees with the model chosen above: without a set car, the livery exists exactly when the
  // `rx7` was taken, and a car drawn at random goes without one.
  thief.skin = chosen ? msnSpSkin(chosen) : msnSucluSkin();
  LNS.trf.push(thief);
  return thief;
}

/** The loading screen makes the pictures of the thief and the partners, who are in view from the first frames. */
function prepareCast(thief: ChaseCar): void {
  const [uid, look] = pictureKeys(thief);
  isitEkle(uid, thief.car, look, true);
  isitTrf(PATROL, 0);
}

/** Starts the career level that waits, or else the daily chase if the service has given permission. */
export function msnStart(): void {
  const level = missions.SP_POLIS_BEK;
  // Taken off the waiting place at once, so that the next start does not play the same level
  // again. Permission is asked only when no level was waiting.
  missions.SP_POLIS_BEK = null;
  if (!level && !gorevMsnIzin()) return;
  // Has to come before the car, the starting speed and the gap are read from `C`. If it fails, the
  // chase still starts.
  guard(applyTuning, level);
  msnSirenStop();
  clearLevel();
  career.LEVEL = level && { ch: level.ch, idx: level.idx };
  lendCar(C.car, C.gearTune ? MSN_GT : undefined);
  setStage(level ? msnSpKopru(level.L) : GYZ_BAS_L, LANES);
  // A `startKmh` of 0 or less gives a standing start, without the roll-in.
  const speed = Math.max(0, C.startKmh / KMH_PER_MS);
  if (speed) rollIn(speed, C.startRpmMin);
  // Made before the fresh state below, which takes him as `tr`. There `freshChase()` comes first
  // and the values after it win; `seq` still counts on from the last chase, since the arguments
  // are worked out before anything is written.
  const thief = placeThief(level, speed);

  // Silent, and done while `MSN` still holds the last chase's radio line, which could not be
  // stopped once its reference was gone.
  msnAnnCancel(true);
  guard(msnKamSifirla);
  endHint();
  // biome-ignore format: one concern a line
  Object.assign(MSN, freshChase(), {
    on: true, seq: MSN.seq + 1, sp: level, ph: 'radio', radioT: C.radioT, t0S: S.time,
    tr: thief, th: msnThiefNew(), vL: msnVL(), avg: speed, vPrev: speed,
  } satisfies Partial<typeof MSN>);
  guard(prepareCrashes);
  // Needs the fresh state: spawned earlier, the partners would be lost when it is written.
  msnNpcSpawn(thief);
  go('game');
  mlBegin('sp');
  prepareCast(thief);
  // Last of the preparations, because the sirens' start gives up while `MSN.on` is false and makes
  // the second voice only if there are partners.
  startSirensSoon();
  msnLog('radio');
}

/** Safe at any time, also when no chase runs. */
export function msnLeave(): void {
  guard(gorevMsnAyril);
  // Switched off first, so that a siren start still waiting for spare time finds no chase and
  // makes no voice.
  Object.assign(MSN, { on: false, ph: 'off', sp: null, spGoster: 0, sqHold: null, press: null });
  endHint();
  msnAnnCancel(true);
  msnSirenStop();
  // The chase's own cars are told from ordinary traffic by a `msn` other than 0. They leave the
  // road here, and the references to them are dropped below.
  removeTraffic((car) => car.msn !== 0);
  msnChatCancel();
  // biome-ignore format: one concern a line
  Object.assign(MSN, {
    emp: null, variant: {}, tr: null, npc: [], npcP2: null, p2: null, p3: null,
    pm: null, apb: null, spk: null, kaza: null, tk: null, pk: null,
  } satisfies Partial<typeof MSN>);
  // Each step has its own guard, so that one that fails does not keep the next from running.
  guard(releaseCrashes);
  guard(msnKamSifirla);
  guard(msnSevGeriAl);
}
