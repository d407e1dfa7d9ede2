/** The room of a league match. Nobody sees it: the server chooses the race, and each failure ends the match for both. */

import { isKnownCar } from '../../src/rules/carTables';
import type { LeagueTerms, RoomMessage } from '../../src/rules/wire/rooms';
import { SECOND } from '../frame/clock';
import { Refusal } from '../frame/refusal';
import { newId } from '../frame/secrets';
import type { Work } from '../frame/service';
import { encoded } from '../frame/sockets';
import { logFailure } from '../frame/work';
import { storedRating } from '../rooms/members';
import { SETTLED_AFTER } from '../rooms/race/deadlines';
import { launch } from '../rooms/race/launch';
import type { Match } from '../rooms/record';
import { signed } from '../rooms/relay';
import { type Arrangement, present, type Room, tell, tellOne } from '../rooms/room';
import { FRIENDS, type Words } from '../rooms/words';
import { declinerOf } from './declining';
import { Awaited, noteArrival, noteFailure } from './failures';
import { haveMetEnough } from './pairs';
import { apart } from './waiting';

/** Metres. */
export const LEAGUE_DIST = 2000;
/** The maps by their numbers. */
const MAP_KEYS = ['karma', 'jp', 'bogaz'];
/** So long one of the two waits for the other; and, once both have loaded, for the host's game to start. */
const LONGEST_WAIT = 20 * SECOND;
const START_WAIT = 3 * SECOND;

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
    prepx: (room, uid) => this.breakOff(room, uid),
    start: (room, uid, { rid }) => (uid === room.host && rid === this.terms?.prepId ? this.start(room) : undefined),
  };
  private stage: 'waiting' | 'loading' | 'starting' | 'started' | 'off';
  private terms: LeagueTerms | null = null;
  private readonly awaited = new Awaited();
  /** Those whose cars have made them unequal since they were brought together. */
  private changed: string[] = [];

  constructor(match: Match, reopened: boolean) {
    this.match = match;
    this.stage = reopened ? 'off' : 'waiting';
  }

  async seated(room: Room, uid: string): Promise<void> {
    const { server, code } = room;
    const { clock } = server;
    const { awaited, match } = this;
    if (room.seats.size === 1) awaited.expect(match.uids, clock.now());
    awaited.arrived(uid);
    clock.after(LONGEST_WAIT, () => {
      if (this.stage === 'waiting') this.callOff(room, awaited.failed(clock.now()));
    });
    if (this.stage === 'off') return this.tellOff(room, uid);
    await noteArrival(server, code, uid);
    const decliner = await declinerOf(server, code);
    if (decliner) this.callOff(room, [decliner]);
    else if (this.stage === 'waiting' && present(room).length === match.uids.length) {
      this.stage = 'loading';
      awaited.expect(match.uids, clock.now());
      this.terms = termsFor(room);
      tell(room, { ...this.terms, lb5: 1, host: room.host });
    }
  }

  left(room: Room, uid: string): boolean {
    this.breakOff(room, uid);
    return this.stage === 'off';
  }

  declined(room: Room, uid: string): void {
    this.callOff(room, [uid]);
  }

  private breakOff(room: Room, uid: string): void {
    this.callOff(room, this.awaited.failed(room.server.clock.now(), uid));
  }

  /** Ends a match that has not started. Any other word would read to a player as if he himself had cancelled. */
  private callOff(room: Room, failed: readonly string[] = []): void {
    if (this.stage === 'started' || this.stage === 'off') return;
    this.stage = 'off';
    const { server, code } = room;
    void logFailure(server, 'noting a failed match', () => noteFailure(server, code, this.match, failed));
    for (const { member } of present(room)) this.tellOff(room, member.uid);
  }

  private tellOff(room: Room, uid: string): void {
    tellOne(room, uid, { t: 'prepx', lb5: 1, prepId: this.terms?.prepId });
  }

  private hasLoaded(room: Room, uid: string, message: RoomMessage<'prepok'>): void {
    if (this.stage !== 'loading' || message.prepId !== this.terms?.prepId) return;
    const c = message.c && isKnownCar(message.c) ? message.c : undefined;
    if (message.phase === 'ready') this.isReady(room, uid);
    tell(room, encoded({ ...signed(uid, message), c, lb5: 1 }));
  }

  /** The host's game starts at once. One that keeps silent holds up nobody. */
  private isReady(room: Room, uid: string): void {
    const { server } = room;
    this.awaited.arrived(uid);
    if (this.awaited.areThere)
      server.clock.after(START_WAIT, () => void logFailure(server, 'starting a match', () => this.start(room)));
  }

  private async checkRatings({ db }: Work): Promise<void> {
    const { uids, reach, ratings } = this.match;
    const now = [await storedRating(db, uids[0]), await storedRating(db, uids[1])];
    if (apart(now[0], now[1]) <= reach) return;
    this.changed = uids.filter((_, n) => now[n] !== ratings?.[n]);
    throw new Refusal(409, 'rating');
  }

  private async start(room: Room): Promise<void> {
    const { terms, stage, awaited } = this;
    if (!terms || stage !== 'loading' || !awaited.areThere) return;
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
    const also = (work: Work) => this.checkRatings(work);
    const hasBegun = await launch(room, { kind, uids, more, start, also });
    if (hasBegun) this.stage = 'started';
    else this.callOff(room, this.changed);
  }
}

export const leagueRoom = (match: Match, reopened: boolean): Arrangement => new LeagueRoom(match, reopened);
