/** The room of a league match. Nobody sees it: the server chooses the race, and each failure ends the match for both. */

import { isKnownCar } from '../../src/rules/carTables';
import type { LeagueTerms, RoomMessage } from '../../src/rules/wire/rooms';
import { SECOND } from '../frame/clock';
import type { Db } from '../frame/database/tables';
import { Refusal } from '../frame/refusal';
import { newId } from '../frame/secrets';
import type { Work } from '../frame/service';
import { encoded } from '../frame/sockets';
import { storedRating } from '../rooms/members';
import { SETTLED_AFTER } from '../rooms/race/deadlines';
import { launch } from '../rooms/race/launch';
import type { Match } from '../rooms/record';
import { signed } from '../rooms/relay';
import { type Arrangement, present, type Room, tell, tellOne } from '../rooms/room';
import { FRIENDS, type Words } from '../rooms/words';
import { isDeclined } from './declining';
import { haveMetEnough } from './pairs';
import { apart } from './waiting';

/** Metres. */
export const LEAGUE_DIST = 2000;
/** The maps by their numbers. */
const MAP_KEYS = ['karma', 'jp', 'bogaz'];
/** So long one of the two waits for the other. */
const LONGEST_WAIT = 20 * SECOND;

function termsFor(room: Room): LeagueTerms {
  const { draw } = room.server;
  const eitherWay = (): 0 | 1 => (draw(2) ? 1 : 0);
  const mp = draw(MAP_KEYS.length);
  return {
    ...{ t: 'prep', prepId: newId(draw, 12), mode: 'drag', dist: LEAGUE_DIST, seed: draw(1_000_000_000) },
    ...{ mp, mapKey: MAP_KEYS[mp], wx: eitherWay(), tf: eitherWay(), nt: eitherWay(), ln: 1, jp: 0, lns: 4 },
    // Copies: the start must name the same ratings, whatever is saved meanwhile.
    racers: present(room).map(({ member }) => ({ ...member })),
  };
}

/** Whoever has changed his car since they were brought together may no longer be the other's equal. */
async function checkRatings(db: Db, { uids, reach }: Match): Promise<void> {
  const one = await storedRating(db, uids[0]);
  if (apart(one, await storedRating(db, uids[1])) > reach) throw new Refusal(409, 'rating');
}

const ignored = (): void => {};

class LeagueRoom implements Arrangement {
  readonly greeting = { lb5: 1, ligDist: LEAGUE_DIST } as const;
  readonly keepsSeats = false;
  readonly match: Match;
  readonly words: Words = {
    ...FRIENDS,
    ...{ cfg: ignored, rdy: ignored, zqr: ignored, zqrp: ignored, zqrv: ignored, zqrs: ignored },
    ...{ prep: ignored, remreq: ignored, remlobi: ignored },
    kick: (room, uid) => tellOne(room, uid, { t: 'kickRed', sebep: 'lig' }),
    prepok: (room, uid, message) => this.hasLoaded(room, uid, message),
    prepx: (room) => this.callOff(room),
    start: (room, uid, { rid }) => (uid === room.host && rid === this.terms?.prepId ? this.start(room) : undefined),
  };
  private stage: 'waiting' | 'loading' | 'starting' | 'started' | 'off';
  private terms: LeagueTerms | null = null;
  private readonly ready = new Set<string>();

  constructor(match: Match, reopened: boolean) {
    this.match = match;
    this.stage = reopened ? 'off' : 'waiting';
  }

  async seated(room: Room, uid: string): Promise<void> {
    const { server, code } = room;
    server.clock.after(LONGEST_WAIT, () => {
      if (this.stage === 'waiting') this.callOff(room);
    });
    if (this.stage === 'off') this.tellOff(room, uid);
    else if (await isDeclined(server, code)) this.callOff(room);
    else if (this.stage === 'waiting' && present(room).length === this.match.uids.length) {
      this.stage = 'loading';
      this.terms = termsFor(room);
      tell(room, { ...this.terms, lb5: 1, host: room.host });
    }
  }

  left(room: Room): boolean {
    this.callOff(room);
    return this.stage === 'off';
  }

  declined(room: Room): void {
    this.callOff(room);
  }

  /** Ends a match that has not started. Any other word would read to a player as if he himself had cancelled. */
  private callOff(room: Room): void {
    if (this.stage === 'started' || this.stage === 'off') return;
    this.stage = 'off';
    for (const { member } of present(room)) this.tellOff(room, member.uid);
  }

  private tellOff(room: Room, uid: string): void {
    tellOne(room, uid, { t: 'prepx', lb5: 1, prepId: this.terms?.prepId });
  }

  private hasLoaded(room: Room, uid: string, message: RoomMessage<'prepok'>): void {
    if (this.stage !== 'loading' || message.prepId !== this.terms?.prepId) return;
    const c = message.c && isKnownCar(message.c) ? message.c : undefined;
    if (message.phase === 'ready') this.ready.add(uid);
    tell(room, encoded({ ...signed(uid, message), c, lb5: 1 }));
  }

  private async start(room: Room): Promise<void> {
    const { terms, stage, ready } = this;
    if (!terms || stage !== 'loading' || ready.size < terms.racers.length) return;
    if (room.server.stopping) return this.callOff(room);
    this.stage = 'starting';
    const { t: _, prepId, mapKey, racers, ...conditions } = terms;
    const { database, clock } = room.server;
    const uids = racers.map(({ uid }) => uid);
    const isRanked = !(await haveMetEnough(database, 'league', uids, clock.now()));
    // One of them may have left meanwhile.
    if (this.stage !== 'starting') return;
    const kind = isRanked ? 'league' : 'unranked';
    const points = isRanked ? { lig: 1 } : { lig: 0, ligReason: 'pair_limit' };
    const resultDeadline = clock.now() + SETTLED_AFTER[kind];
    const more = { lb5: 1, prepId, mapKey, racers, resultDeadline, ...points };
    const start = { t: 'start', rid: prepId, ...conditions } as const;
    const also = ({ db }: Work) => checkRatings(db, this.match);
    const hasBegun = await launch(room, { kind, uids, more, start, also });
    if (hasBegun) this.stage = 'started';
    else this.callOff(room);
  }
}

export const leagueRoom = (match: Match, reopened: boolean): Arrangement => new LeagueRoom(match, reopened);
