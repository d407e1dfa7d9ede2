/** The frame of a networked race. Each client drives, times and judges its own car; the others are heard of. */

import { dragBeep } from '../../audio/sfx/chimes';
import { nosSfxStop } from '../../audio/sfx/nitroHiss';
import { guard } from '../../core/guard';
import { clamp, roundTo } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { decimalText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { dragLaneTick, sokakTick } from '../../physics/lanes/netRaces';
import { cheerStart } from '../../render/fx/celebration';
import { FOUL_METRES, FOUL_SECONDS } from '../../rules/netRaces';
import { KMH_PER_MS } from '../../vehicle/constants';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { mpBotTick } from '../bots/driving';
import { mpGhostUpload, sayGhostBeaten } from '../ghosts/bests';
import { recordTrace } from '../ghosts/recording';
import { GHOST_UID, replayGhost } from '../ghosts/replay';
import { anyMatch, MATCHES } from '../matches';
import { MPS, MPT, REM } from '../state';
import { remCoz } from '../votes/rematch';
import { elimTick } from './elimination';
import { mpPayout, ownRaceEnded } from './pay';
import { isOnTheRoad } from './ranking';
import { overtakingStep } from './rivals';
import { mpSeriesScore, mpTourScore } from './series';
import { slipstreamNitroStep, slipstreamStep } from './slipstream';
import { watchLeader } from './watching';

const GREEN = 4;
/** The first yellow lamp, and the time between two, s. */
const FIRST_LAMP = 1.2;
const LAMP_EVERY = 0.7;
/** How hard the car brakes by itself past the line. */
const MPR_FIN_BRAKE = 0.2;

function startLamps(elapsed: number): void {
  const yellow = clamp(Math.floor((elapsed - FIRST_LAMP) / LAMP_EVERY) + 1, 0, GREEN - 1);
  const lit = elapsed >= MPR.goT ? GREEN : yellow;
  if (lit > MPR.lit) dragBeep(lit === GREEN);
  MPR.lit = lit;
}

/** Until green: a rolling start is held at its pace, and a car on the line must stay there. */
function awaitGreen(elapsed: number, dt: number): void {
  if (MPR.mode === 'roll') {
    S.speed = MPR.rollV / KMH_PER_MS;
    S.dist = 0;
    S.running = true;
    MPR.rollVis += S.speed * dt;
  }
  if (elapsed >= MPR.goT) {
    MPR.green = true;
    showMsg(_L('YEŞİL! BAS BAS BAS!'), TONE.go, 1.4);
  } else if (S.dist > FOUL_METRES && !MPR.foul) {
    MPR.foul = true;
    showMsg(_L('ERKEN ÇIKIŞ — +3 sn ceza!'), TONE.danger, 2.6);
  }
}

const isRacing = (): boolean => MPR.green && MPR.fin === null && !MPR.elim;

function finish(elapsed: number): void {
  MPR.rawFin = roundTo(elapsed - MPR.goT, 3);
  MPR.fin = roundTo(MPR.rawFin + (MPR.foul ? FOUL_SECONDS : 0), 3);
  MPR.fins[MP.you] = MPR.fin;
  const settled = anyMatch('settles');
  // An arranged match cheers once it is won.
  if (!settled) guard(cheerStart);
  MP.send({ t: 'finish', time: MPR.fin, u: MPR.foul ? 1 : 0 });
  const penalty = MPR.foul ? _L(' (+3 sn erken kalkış cezası dahil)') : '';
  showMsg(`${_L('BİTİŞ! ')}${decimalText(MPR.fin, 2)}${_L(' sn')}${penalty}`, MPR.foul ? TONE.warn : TONE.success, 3);
  mpGhostUpload();
  if (!settled) ownRaceEnded();
  for (const match of MATCHES) match.finished?.();
}

function laneStep(dt: number): void {
  if (MPR.mode === 'elim') elimTick(dt, isRacing());
  else if (MPR.mode === 'sokak') sokakTick(dt);
  else if (MPR.laneOk) dragLaneTick(dt);
}

/** Whoever has left the race is not waited for, and who has come to the room since then was never in it. */
function everybodyDone(): boolean {
  for (const uid of MPR.racers) if (isOnTheRoad(uid)) return false;
  return true;
}

/** Once a race. The scores come before the pay, which tells of a series won. */
function raceOver(): void {
  MPR.over = true;
  if (!MPR.scored && MPT.on) mpTourScore();
  else if (!MPR.scored && MPS.on) mpSeriesScore();
  MPR.scored = true;
  mpPayout();
  const ghostTime = MPR.fins[GHOST_UID] ?? Number.POSITIVE_INFINITY;
  if (GHOST.on && GHOST.data && MPR.fin !== null && MPR.fin < ghostTime) sayGhostBeaten();
}

/** The networked race's step, last in the physics step. */
export function mprTick(dt: number): void {
  const elapsed = S.time - MPR.t0;
  startLamps(elapsed);
  if (!MPR.green) awaitGreen(elapsed, dt);
  const inAir = isRacing() && !GHOST.on;
  slipstreamNitroStep(dt, inAir);
  slipstreamStep(dt, inAir);
  recordTrace();
  replayGhost();

  for (const match of MATCHES) if (match.step?.(dt)) return;
  if (isRacing() && S.dist >= MPR.dist && !anyMatch('judgesFinish')) finish(elapsed);
  mpBotTick(dt);
  laneStep(dt);
  if (isRacing()) overtakingStep();
  watchLeader(dt);
  if (anyMatch('settles')) return;

  if (!MPR.over && everybodyDone()) raceOver();
  if (MPR.fin !== null || MPR.elim) MPR.resT += dt;
  if (!MPR.over) return;
  REM.t += dt;
  remCoz();
}

/** Lets the car roll out after the player's finish. */
export function mprFinCoast(): void {
  S.gas = 0;
  S.clutch = 1;
  S.brake = MPR_FIN_BRAKE;
  if (!S.nosOn) return;
  S.nosOn = S.nosT = S.nosDelay = 0;
  nosSfxStop();
}
