/** Everybody loads, and the race begins. */

import { finite, isOneOf, textOf, wholeFrom } from '../../core/json';
import { ML } from '../../drive/loading';
import { MPL, MPR, type RaceStart } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost } from '../../drive/seats';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { mlBegin, mlEnd } from '../../loading/flow';
import { mlAddTask } from '../../loading/tasks';
import { ag3dOnYukle } from '../../maps/network';
import type { RaceMode } from '../../rules/wire/rooms';
import { showMsg } from '../../vehicle/message';
import { ownState } from '../link/ownState';
import { type Heard, MATCHES } from '../matches';
import { RACE_MODES } from '../race/modes.data';
import { mpRaceStart } from '../race/start';
import { LIG3ROOM, REM } from '../state';
import { mpApplyStartRoster } from './roster';

const MODES = Object.keys(RACE_MODES) as RaceMode[];

const flag = (value: unknown): 0 | 1 => (value ? 1 : 0);
const optional = (value: unknown): number | undefined => (typeof value === 'number' ? wholeFrom(value) : undefined);

/** Reads a start, or the little that a preparation tells of one. */
export function startFrom(message: Partial<Heard<'start'>>): RaceStart {
  const { mode, rid, bo3, tour, rem, ln, jp, wx, nt, prize, lb5 } = message;
  return {
    t: 'start',
    mode: isOneOf(MODES, mode) ? mode : 'drag',
    dist: wholeFrom(message.dist),
    seed: wholeFrom(message.seed),
    rid: textOf(rid),
    mp: optional(message.mp),
    leg: wholeFrom(message.leg),
    rv: optional(message.rv),
    tf: wholeFrom(message.tf),
    lns: wholeFrom(message.lns),
    bo3: flag(bo3),
    tour: flag(tour),
    rem: flag(rem),
    ln: flag(ln),
    jp: flag(jp),
    wx: flag(wx),
    nt: flag(nt),
    prize: flag(prize),
    lb5: flag(lb5),
  };
}

/** The host has asked everybody to load. */
export function prep(message: Heard<'prep'>): void {
  const { mode, dist, mp } = startFrom(message);
  // The host knows the whole start already.
  if (!mpIsHost() || !MPL.pendStart) MPL.pendStartBk = { mode, dist, mp };
  mlBegin('mp');
  ag3dOnYukle(message.mp, message.sd, message.nt);
}

export function prepok({ c, k }: Heard<'prepok'>, from: string): void {
  ML.ok[from] = 1;
  if (ML.on && from !== MP.you) mlAddTask(from, textOf(c), textOf(k));
}

/** The race is off before it has begun. */
export function prepx(): void {
  mlEnd();
  MPL.pendStart = null;
  MPL.err = _L('Rakip bağlanamadı — maç iptal edildi.');
  if (!REM.kilit || !MPR.on) return;
  // It would have been the rematch: the results are still on show, and can be voted on again.
  Object.assign(REM, { kilit: false, oy: {} });
  showMsg(MPL.err, TONE.warn, 3);
}

export function start(message: Heard<'start'>): void {
  const race = startFrom(message);
  mpApplyStartRoster(message.racers);
  mpRaceStart(race);
  LIG3ROOM.until = 0;
  MPR.prize = race.prize === 1;
  MPR.serverStart = finite(message.serverStart);
  MPR.league = message.lig === 1;
  MPR.leagueReason = textOf(message.ligReason);
  for (const match of MATCHES) match.started?.(race, message);
  // Only after a state does the server take a word from the room to mean that he has left the race, and he may leave it
  // before the first frame.
  MP.send(ownState());
}
