/** What the main menu's cars sound like: each plays a recorded run, placed and pitched by where it is. */

import type { Seconds } from '../audio/nodes';
import { audio } from '../audio/state';
import { report } from '../core/guard';
import { clamp } from '../core/math';
import { PXM } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { MEET_CARS, meetDragV } from './cars.data';
import { FAR_LANE, NEAR_LANE, ramp } from './dragRace';
import { meetCarGeo, meetGeo } from './geometry';
import { menuLiteOn } from './lightMode';
import type { PassingCar } from './state';
import { MEET, MLITE, RUN } from './state';
import type { VoiceId } from './voices';
import { MSES, msesHazir, msesKlipAd, msesSes, msesSesDur, msesSesTick } from './voices';

/** The moment of the launch ("kalkış") in a drag clip, and how much of the run after it is used. */
export const MSES_KALKIS: Seconds = 3.2;
const RUN_LENGTH: Seconds = 2.85;
const PASSING_FROM: Seconds = MSES_KALKIS + 0.5;
/** The clips' levels ("seviye"). */
export const MSES_SEV = { drag: 0.22, rev: 0.4 };
const LANE_WEIGHT = { far: 0.62, near: 1, passing: 0.9 };
const SPEED_OF_SOUND = 343;
const WIDEST_PAN = 0.75;

/** What is being voiced. `t0` is the launch on the game clock; a voice starts at most once. */
const heard = {
  race: null as { i1: number; i2: number; t0: number; started: Set<VoiceId>; over: boolean } | null,
  passing: null as { car: PassingCar; started: boolean } | null,
  rev: null as { clip: string; pan: number; att: number; started: boolean } | null,
};

const PLACE = { att: 0, pan: 0, doppler: 1 };

/** How a car at `cx` that moves right at `v` reaches a listener in front of the screen's middle; always one record. */
export function msesYer(cx: number, v: number, weight: number): typeof PLACE {
  const { DW } = shell;
  const dx = cx - 0.5 * DW;
  const inEarshot = (1 - ramp(DW + 40, DW + 300, cx)) * (1 - ramp(-180, -420, cx));
  const receding = (v * dx) / Math.hypot(dx, 0.3 * DW) / PXM;
  PLACE.att = (weight / (1 + (dx / (0.55 * DW)) ** 2)) * inEarshot;
  PLACE.pan = WIDEST_PAN * clamp(dx / (0.5 * DW), -1, 1);
  PLACE.doppler = clamp(SPEED_OF_SOUND / (SPEED_OF_SOUND + receding), 0.93, 1.07);
  return PLACE;
}

const dragClip = (i: number): string => msesKlipAd(meetDragV(i).k, 'drag');

function steer(id: VoiceId, { att, pan, doppler }: typeof PLACE): void {
  msesSesTick(id, MSES_SEV.drag * att, pan, doppler);
}

/** Ends ("bit") the racers' voices. */
function msesDragBit(): void {
  msesSesDur('d1');
  msesSesDur('d2');
}

function forgetRace(): void {
  msesDragBit();
  heard.race = null;
}

function forgetPassing(): void {
  msesSesDur('gec');
  heard.passing = null;
}

function msesDrag(): void {
  const D = MEET.drag;
  if (D.ph !== RUN || heard.race?.i1 !== D.i1 || heard.race.i2 !== D.i2) forgetRace();
  if (D.ph !== RUN) return;
  heard.race ??= { i1: D.i1, i2: D.i2, t0: S.time - D.pt, started: new Set(), over: false };
  const { race } = heard;
  const sinceLaunch = Math.max(0, S.time - race.t0);
  race.over ||= Math.min(D.x1, D.x2) > shell.DW || sinceLaunch > RUN_LENGTH;
  if (race.over) {
    msesDragBit();
    return;
  }
  // A voice that starts late still lines up with the launch.
  if (!race.started.has('d1') && msesSes('d1', dragClip(D.i1), MSES_KALKIS + sinceLaunch)) race.started.add('d1');
  if (!race.started.has('d2') && msesSes('d2', dragClip(D.i2), MSES_KALKIS + sinceLaunch)) race.started.add('d2');
  steer('d1', msesYer(D.x1 + FAR_LANE.w / 2, D.v1, LANE_WEIGHT.far));
  steer('d2', msesYer(D.x2 + NEAR_LANE.w / 2, D.v2, LANE_WEIGHT.near));
}

/** Only the first of the light menu's passing cars is heard. */
function msesLite(): void {
  const car = MLITE.gec.at(0);
  if (heard.passing?.car !== car) forgetPassing();
  if (!car) return;
  heard.passing ??= { car, started: false };
  const place = msesYer(car.x + car.w / 2, car.dir * car.v, LANE_WEIGHT.passing);
  heard.passing.started ||= msesSes('gec', dragClip(car.i), PASSING_FROM, place.doppler);
  steer('gec', place);
}

/** Arms the voice of the revving car. Not in use until there are rev clips. */
export function msesRevBasla(): void {
  if (MEET.revI < 0) return;
  const { x, w } = meetCarGeo(MEET.revI, meetGeo());
  const { pan, att } = msesYer(x + w / 2, 0, 1);
  msesSesDur('rev');
  heard.rev = { clip: msesKlipAd(MEET_CARS[MEET.revI].k, 'rev'), pan, att: Math.max(0.35, att), started: false };
}

function msesRev(): void {
  const { rev } = heard;
  if (!rev) return;
  rev.started ||= msesSes('rev', rev.clip, 0);
  if (rev.started && !MSES.lv.has('rev')) heard.rev = null;
  else msesSesTick('rev', MSES_SEV.rev * rev.att, rev.pan);
}

/** Silences the scene. */
export function msesDur(): void {
  forgetRace();
  forgetPassing();
  msesSesDur('rev');
  heard.rev = null;
}

function playScene(): void {
  if (menuLiteOn()) {
    forgetRace();
    msesLite();
  } else {
    forgetPassing();
    msesDrag();
  }
  msesRev();
}

/** The engine sounds of the menu's car park. */
export function msesTick(): void {
  const ac = audio.AC;
  const audible = shell.SCREEN === 'menu' && !S.muted && ac?.state === 'running';
  if (!audible || ac !== MSES.ac) msesDur();
  try {
    if (audible && msesHazir(ac)) playScene();
  } catch (error) {
    report(error);
    msesDur();
  }
}
