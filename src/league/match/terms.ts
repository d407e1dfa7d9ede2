/** The terms of a league match, which the server sets: whatever differs from what it may set is no race for us. */

import { CLOUD } from '../../account/state';
import { isOneOf, isRecord, listOf } from '../../core/json';
import { MAPS } from '../../drive/maps/current';
import type { Message } from '../../multiplayer/matches';
import type { LeagueTerms, RoomMember } from '../../rules/wire/rooms';
import { LIG_UI } from '../texts';

const PREP_ID = /^[a-z0-9]{4,16}$/;

/** What the start must repeat of the preparation, beside the racers. */
const REPEATED = ['prepId', 'dist', 'mode', 'seed', 'lns', 'mp', 'mapKey', 'wx', 'tf', 'ln', 'jp', 'nt'] as const;

function racersFit(racers: unknown): boolean {
  const uids = listOf(racers).map((racer) =>
    isRecord<RoomMember & { bot: boolean }>(racer) && !racer.bot ? racer.uid : null,
  );
  const known = uids.every((uid) => typeof uid === 'string' && uid !== '' && uid !== 'ghost');
  return known && uids.length === 2 && uids[0] !== uids[1] && uids.includes(CLOUD.uid);
}

function roadFits({ mp, mapKey, lns, wx, tf, nt, ln, jp, seed }: Message): boolean {
  const map = typeof mp === 'number' ? MAPS[mp] : undefined;
  const either = [wx, tf, nt].every((flag) => isOneOf([0, 1], flag));
  return (
    map !== undefined && map.key === mapKey && either && lns === 4 && ln === 1 && jp === 0 && Number.isInteger(seed)
  );
}

/** Whether a preparation or a start is one of a league match. */
export function mlLigValid(message: Message): message is Message & LeagueTerms {
  const { lb5, mode, dist, rem, bo3, tour, prize, prepId, racers } = message;
  if (lb5 !== 1 || mode !== 'drag' || dist !== LIG_UI.dist || rem || bo3 || tour || prize) return false;
  return typeof prepId === 'string' && PREP_ID.test(prepId) && roadFits(message) && racersFit(racers);
}

function sameRacer(a: unknown, b: unknown): boolean {
  if (!isRecord(a) || !isRecord(b)) return false;
  const fields = Object.keys(a);
  return fields.length === Object.keys(b).length && fields.every((field) => a[field] === b[field]);
}

/** Whether a start is that of the race which was prepared: the same racers in the same order, and the same road. */
export function isStartOf(start: Message, prepared: LeagueTerms): boolean {
  if (!mlLigValid(start) || REPEATED.some((field) => start[field] !== prepared[field])) return false;
  return prepared.racers.every((racer, seat) => sameRacer(racer, start.racers[seat]));
}
