/** How a league race stands. Its racers ask about once a second. */

import { FINISH_DELAY, GREEN_AFTER } from '../../src/rules/netRaces';
import { type LeagueRaceReply, RaceQuery } from '../../src/rules/wire/leagues';
import { SECOND } from '../frame/clock';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import { type RaceRow, type ResultRow, resultsOf } from '../rooms/race/tables';
import { isVoid, judgedRows, outcomeOf } from './judgement';
import { pointsFor } from './scores';

/** Who has finished, once nobody can still be faster. */
function leaderOf({ started }: RaceRow, results: readonly ResultRow[], now: number): string | undefined {
  const driven = (now - started) / SECOND - GREEN_AFTER;
  const first = results.find(({ uid }) => outcomeOf(results, uid) === 'win');
  return first && driven > (first.time ?? 0) + FINISH_DELAY ? first.uid : undefined;
}

export const leagueRace = playerRoute({
  method: 'GET',
  path: 'mp/ligend',
  query: RaceQuery,
  async handle({ db, now, player: { uid }, query }): Promise<LeagueRaceReply> {
    const { code, rid } = query;
    const race = await db
      .selectFrom('races')
      .selectAll()
      .where('code', '=', code)
      .where('rid', '=', rid)
      .where('kind', 'in', ['league', 'unranked'])
      .executeTakeFirst();
    const results = race ? await resultsOf(db, race) : [];
    if (!race || !results.some((result) => result.uid === uid)) throw new Refusal(404, 'norace');
    const counted = race.kind === 'league' && !isVoid(results) ? 1 : 0;
    const common = { ok: 1, code, rid, rows: judgedRows(results), counted } as const;
    if (race.settled === null) {
      const provisionalWinner = leaderOf(race, results, now);
      return { ...common, state: 'racing', points: 0, provisional: 1, provisionalWinner };
    }
    const outcome = outcomeOf(results, uid);
    const own = results.find((result) => result.uid === uid);
    const points = counted && own ? pointsFor(outcome, own) : 0;
    return { ...common, state: 'final', outcome, points, provisional: 0 };
  },
});
