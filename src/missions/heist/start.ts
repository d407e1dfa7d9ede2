/** A heist's start, and its complete undoing. */

import { isitTrf } from '../../carart/peers/warmUp';
import { guard } from '../../core/guard';
import { TAU } from '../../core/math';
import { LNS } from '../../drive/lanes';
import { clearLevel } from '../../drive/level';
import type { Traffic } from '../../drive/types/traffic';
import { _T } from '../../i18n/text';
import { mlBegin } from '../../loading/flow';
import { go } from '../../shell/navigation';
import { Jobs } from '../../shell/spareTime';
import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';
import { removeTraffic } from '../chase/helpers';
import { PATROL } from '../chase/patrolCar';
import { gyzM3L } from '../eventGates';
import { gorevMsn3Ayril, gorevMsnIzin } from '../report';
import { rollIn } from '../rollingStart';
import { setStage } from '../stage';
import { msn3CopMake, newHeistCar } from './cars';
import { msn3LoadImgs } from './convoy/pictures';
import { sallanmaDurum } from './convoy/sway';
import { msn3Ropes } from './crew';
import { msn3CrashWarm } from './drawing/crashWarmUp';
import { msn3LoanOn } from './loan';
import { msn3Log, msn3Pm } from './log';
import { SWAY_LANE } from './lorry';
import { msn3Kv, msn3VL, msn3ZqrS } from './rating';
import { silence } from './sound';
import { msn3SesInit } from './sound/clips';
import { msn3CrashBuf } from './sound/crash';
import { prepareMusic } from './sound/music/director';
import { freshHeist, MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { Bot, Convoy, Member } from './types';

const CONVOY_LANE = 1;
/** m/s */
const SLOWEST_CONVOY = 10;
/** The second police car follows the first by this, m. */
const COP_SPACING = 14;

/** They go on behind the loading screen. */
const PREPARATIONS = new Jobs();

/**
 * Reads MSN3.vT, so that must be set first: with vT still 0 the lorry would get the slowest speed.
 */
function newConvoy(): Convoy {
  const lane = CONVOY_LANE;
  const pos = S.dist + msn3Kv('konvoyAhead');
  // The lower of the lorry's own limit and a share of the crew's top speed, but at least 10 m/s. A
  // limit of 25 m/s and a share of 22 give 22; a share of 8 gives 10.
  const v = Math.max(SLOWEST_CONVOY, Math.min(msn3Kv('tirMaxKmh') / KMH_PER_MS, C.tirK * MSN3.vT));
  const at = { lane, position: pos, v };
  const { swayMax: aciMax, swayK: kDeg, swayStep: kademe } = C;
  // biome-ignore format: one concern a line
  return {
    attached: true, v, tirV: v, pos, tirPos: pos, lane, dLane: lane, dLaneVis: lane, laneQ: [], latV: 0,
    sway: sallanmaDurum(lane * SWAY_LANE, { laneW: SWAY_LANE, aciMax, kDeg, kademe }),
    kont: 0, spin: 0, spinOn: 0, rot: 0, h: 0, hit: 0, load: false, free: false, drop: null, horn: 0, lockFx: 0,
    ropes: msn3Ropes(0),
    yaw: 0, yawW: 0, yawSg: 0, yawR: 1, yawN: 0, yawPh: Math.random() * TAU, yawTf: null, yawKq: null,
    lcP: null, lcV: 0, yf: null, yb: null, acc: 0, vPrev: null, relT: 0, freeV0: 0,
    dorse: newHeistCar('dorse', 'hatch', 0, at),
    tir: newHeistCar('tir', 'hatch', 0, at),
  };
}

/**
 * Bots beyond the end of a settings list take the fallbacks. As ?? replaces only missing values, a
 * lane or paint of 0 in a list is kept.
 */
function newBot(i: number, v: number): Bot {
  // Without a setting the first bot takes the highest lane, 3 of four, and the others lane 0.
  const lane = C.botLanes[i] ?? (i === 0 ? LNS.lanes - 1 : 0);
  const yOff = C.botYetisOff[i] ?? 15;
  const ad = C.botNames[i] ?? _T('ÇEKİCİ');
  // biome-ignore format: one concern a line
  return {
    tr: newHeistCar('bot', C.car, C.botPaints[i] ?? 7, { lane, position: S.dist + yOff, v }),
    i, ad, tgt: lane, base: lane, lcCd: 0, stumble: 0,
    bias: (C.botBias[i] ?? 0.9) * (MSN3.zqrS?.s ?? 1), off: C.botOff[i] ?? 4, yOff,
    v0: v, vT: v, zoneYield: false, hurried: null,
  };
}

function gatherCrew(v: number): void {
  const player: Member = { rol: 'oyuncu', ad: _T('SEN'), bot: null };
  // ekipN counts the player too, so a crew of 4 has 3 bots. The members below hold the same Bot
  // objects as MSN3.bots, so a change to one shows in both.
  MSN3.bots = Array.from({ length: C.ekipN - 1 }, (_, i) => newBot(i, v));
  MSN3.ekip = [player, ...MSN3.bots.map((bot): Member => ({ rol: 'bot', ad: bot.ad, bot }))];
}

function sendPolice(v: number): void {
  const behind = S.dist - msn3Kv('polBehind');
  msn3CopMake(1, behind, v);
  msn3CopMake(2, behind - COP_SPACING, v);
  // Counts the whole list, which is right only because freshHeist() has emptied it before the cars
  // are made.
  MSN3.copMade = MSN3.copMax = MSN3.cops.length;
}

/** Starts only with the service's permission. */
export function msn3Start(): void {
  // Comes before any change, so a refused start leaves the running game as it was.
  if (!gorevMsnIzin()) return;
  // Siren voices and the drag sound outlast freshHeist(), so those of an earlier heist have to be
  // stopped here.
  guard(silence);
  // A simulated run has no page to load pictures for.
  if (globalThis.document) msn3LoadImgs();
  clearLevel();
  msn3LoanOn();
  setStage(gyzM3L(), C.lanes);
  S.nos = 0;
  // The scaling isn't part of freshHeist() and so survives the reset below; vT and the bots' bias
  // are worked out from it.
  MSN3.zqrS = msn3ZqrS();
  // The crew and the police get this same speed, so nobody starts with a lead in pace. At 0 the
  // player isn't rolled in and all of them begin at a standstill.
  const speed = Math.max(0, msn3Kv('startKmh') / KMH_PER_MS);
  if (speed) rollIn(speed, C.startRpmMin);

  // The reset comes first in the assignment, so the values after it win. The convoy, crew and
  // police must follow it, or it would wipe them again.
  Object.assign(MSN3, freshHeist(), { on: true, ph: 'radio', radioT: C.radioT, vL: msn3VL() });
  MSN3.vT = MSN3.vL * MSN3.zqrS.vk;
  MSN3.K = newConvoy();
  gatherCrew(speed);
  sendPolice(speed);

  go('game');
  mlBegin('sp');
  isitTrf(PATROL, 0);
  // Only the first bot's paint is prepared; a crew without bots falls back to paint 0.
  isitTrf(C.car, MSN3.bots[0]?.tr.paint ?? 0);
  // A simulated run has no page to draw on.
  if (C.crashWarm && globalThis.document) PREPARATIONS.add('crash', msn3CrashWarm());
  if (C.sndCache) guard(msn3CrashBuf);
  guard(msn3SesInit);
  guard(prepareMusic);
  msn3Pm(_T('📻 TELSİZ: Konvoy 400 m ileride. Kanca sende, biz çekeriz.'), undefined, 3.2);
  msn3Log('radio');
}

function isOurs(car: Traffic): boolean {
  // A car's mark of 0 means that it doesn't belong to the heist.
  return car.msn3 !== 0;
}

/** Safe at any time, also after a start that has failed half-way. */
export function msn3Leave(): void {
  guard(gorevMsn3Ayril);
  PREPARATIONS.clear();
  // From here on msn3Tick() returns at once, so no frame works on the half-cleared state.
  MSN3.on = false;
  // Finds the cars by their mark in the traffic rather than through K, bots and cops, which a
  // failed start may have left incomplete. Hence it doesn't matter that those are emptied only
  // afterwards.
  removeTraffic(isOurs);
  guard(silence);
  // biome-ignore format: one concern a line
  Object.assign(MSN3, {
    ph: 'off', press: null, hook: null, K: null, bots: [], ekip: [], cops: [], wrecks: [], pm: null, fren: null,
    winCine: null, rel: null, cam: 0, camApplied: 0, camV: 0, wBase: null, camMaxF: null, dq: [],
  } satisfies Partial<typeof MSN3>);
}
