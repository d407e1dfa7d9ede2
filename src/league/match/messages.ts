/** What the room of a league match says while it loads, before the room itself hears any of it. */

import { monoNow } from '../../core/clock';
import { finite, own, textOf } from '../../core/json';
import { type LeagueLoad, ML } from '../../drive/loading';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost, plyByUid } from '../../drive/seats';
import { lookString } from '../../garage/lookString';
import { _T } from '../../i18n/text';
import { mlAddTask } from '../../loading/tasks';
import { ag3dOnYukle } from '../../maps/network';
import type { Heard, Message } from '../../multiplayer/matches';
import { playerFrom, playersFrom } from '../../multiplayer/messages/roster';
import { ownRaceEnded } from '../../multiplayer/race/pay';
import { LIG3ROOM } from '../../multiplayer/state';
import { NO_RATING_LIMIT } from '../../rules/rating';
import type { RoomEvent } from '../../rules/wire/rooms';
import { vehicle } from '../../vehicle/state';
import { ligDistanceRead } from '../texts';
import { ligEndActive } from './end';
import { ligEndLeave, ligMacBitir } from './leave';
import { GAME_TOO_OLD, LINK_LOST, mlLigCancel, mlLigExit, RACE_WAIT_MS, sayCancelled } from './loading';
import { isStartOf, mlLigValid } from './terms';

function hello(message: Heard<'hello'>, match: LeagueLoad): void {
  if (message.lb5 !== 1) {
    mlLigExit(GAME_TOO_OLD);
    return;
  }
  ligDistanceRead(message);
  const { you, players, rn, mt } = message;
  MP.you = textOf(you);
  const maxTier = finite(mt, NO_RATING_LIMIT);
  Object.assign(MPL, { players: playersFrom(players), roomName: textOf(rn), maxTier, err: '' });
  Object.assign(LIG3ROOM, { code: MP.code, until: 0 });
  if (match.cancel) sayCancelled(match);
}

function join(message: Heard<'join'>): void {
  const player = playerFrom(message);
  if (player && !plyByUid(player.uid)) MPL.players.push(player);
}

/** The server has set the terms. Hearing them again changes nothing. */
function prep(message: Message, match: LeagueLoad): void {
  if (!mlLigValid(message) || (match.prep && match.prep.prepId !== message.prepId)) {
    mlLigCancel();
    return;
  }
  if (match.prep) return;
  const { prepId, seed, nt, racers, mode, dist, mp } = message;
  match.prep = message;
  match.deadline = monoNow() + RACE_WAIT_MS;
  // In the league the seed alone chooses the map.
  ag3dOnYukle(-1, seed, nt, 1);
  MPL.players = playersFrom(racers);
  MPL.pendStart = mpIsHost() ? { t: 'start', rid: prepId } : null;
  MPL.pendStartBk = { mode, dist, mp };
  Object.assign(ML, { tasks: [], i: 0, done: 0, total: 0, ok: {} });
  MP.send({ t: 'prepok', prepId, phase: 'assets', c: vehicle.CAR, k: lookString() });
  if (match.cancel) sayCancelled(match);
}

/** A racer's car is known, or he has loaded everything. The own reports come back too. */
function prepok({ lb5, prepId, phase, uid, c, k }: Heard<'prepok'>, { prep: terms, assets }: LeagueLoad): void {
  const racer = terms?.racers.find((each) => each.uid === uid);
  if (!racer || lb5 !== 1 || prepId !== terms?.prepId) return;
  if (phase === 'ready') ML.ok[racer.uid] = 1;
  if (phase !== 'assets' || assets.has(racer.uid)) return;
  assets.add(racer.uid);
  ML.cars[racer.uid] = textOf(c);
  if (racer.uid !== MP.you) mlAddTask(racer.uid, textOf(c), textOf(k));
}

function prepx({ lb5, prepId }: Heard<'prepx'>, { prep: terms, cancel }: LeagueLoad): void {
  if (lb5 !== 1 || (terms && prepId !== terms.prepId)) return;
  mlLigExit(cancel ? _T('Eşleşme iptal edildi.') : _T('Rakip bağlanamadı — maç iptal edildi.'));
}

/** The race that was prepared goes on to the room, which sets it up. */
function start(message: Message, { prep: terms, readySent }: LeagueLoad): boolean {
  if (!terms || !readySent || !isStartOf(message, terms)) {
    mlLigExit(LINK_LOST);
    return true;
  }
  MPL.players = playersFrom(message.racers);
  return false;
}

const HANDLERS: { [T in RoomEvent['t']]?: (message: Message, match: LeagueLoad) => void } = {
  ...{ hello, join, prep, prepok, prepx },
  // The match can't go on.
  ...{ leave: mlLigCancel, noroom: mlLigCancel, badtier: mlLigCancel },
  ...{ badpass: mlLigCancel, full: mlLigCancel, kicked: mlLigCancel },
};

/** What a league match has no use for. */
const UNHEARD = ['cfg', 'rdy', 'zqrp', 'zqrv', 'zqrs', 'remreq', 'remlobi'];

/** True when a message has been dealt with. */
export function mlLigEvent(message: Message): boolean {
  const type = textOf(message.t);
  const match = ML.lig5;
  // The late start of a match that was given up.
  if (!match) return type === 'start' && message.lb5 === 1;
  if (MP.code !== match.code) return true;
  if (typeof message.host === 'string') MPL.host = message.host;
  if (type === 'start') return start(message, match);
  const handle = own(HANDLERS, type);
  handle?.(message, match);
  return handle !== undefined || UNHEARD.includes(type);
}

/** The race has been set up. One that the player has cancelled is left at once, and counts as not finished. */
export function mlLigStarted(message: Heard<'start'>): void {
  const match = ML.lig5;
  if (message.lb5 !== 1 || !match) return;
  ML.lig5 = null;
  if (!match.cancel) return;
  if (ligEndActive()) {
    ligEndLeave();
    return;
  }
  ownRaceEnded();
  ligMacBitir();
}
