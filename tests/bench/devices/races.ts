/** A device that also settles the races which the server has arranged. They are driven elsewhere, and end here. */
import { CLOUD } from '../../../src/account/state';
import { fieldsOf } from '../../../src/core/json';
import { MPR, newRace } from '../../../src/drive/netRace';
import { MP } from '../../../src/drive/racers';
import { loadLeague, startLeague } from '../../../src/league';
import { ligEndStart } from '../../../src/league/match/finish';
import { prizeFinished, prizeStarted } from '../../../src/league/prizes/race';
import { ligEndQueue } from '../../../src/league/settlement/work';
import { league } from '../../../src/league/state';
import { startFrom } from '../../../src/multiplayer/messages/start';
import type { RoomEvent } from '../../../src/rules/wire/rooms';
import { start as startSaves } from './game';

export { PRIZE_JOBS } from '../../../src/league/prizes/jobs';
export { LIG_JOBS } from '../../../src/league/settlement/jobs';
export * from './game';

/** The player crosses the line of the race that this start has begun, after so many seconds. */
export function arrive(code: string, begun: object, time: number): void {
  const message = fieldsOf<Extract<RoomEvent, { t: 'start' }>>(begun);
  const race = startFrom(message);
  const { rid, dist, prize } = race;
  const racers = [CLOUD.uid, 'rival'];
  Object.assign(MP, { code, you: CLOUD.uid });
  Object.assign(MPR, newRace(), { on: true, green: true, serverStart: 1, people: 2, racers, rid, dist });
  Object.assign(MPR, { prize: prize === 1, fin: time, rawFin: time });
  if (prize) {
    prizeStarted(message);
    prizeFinished();
  } else {
    ligEndStart(race, message);
    if (!league.LIGE) throw new Error('The league does not take this race for its own.');
    league.LIGE.localTime = time;
    ligEndQueue(league.LIGE, time);
  }
}

export function start(): void {
  startSaves();
  loadLeague();
  startLeague();
}
