import './prizeEntry';
import { guard } from '../core/guard';
import { setMatches } from '../multiplayer/matches';
import { leagueMatch, prizeRace } from './arranged';
import { ligEndTick } from './match/leave';
import { mlLigCancel } from './match/loading';
import { readPrizeJobs } from './prizes/jobs';
import { prizeTimer } from './prizes/race';
import { lig3BgTick } from './search/background';
import { ligOnayTick } from './search/confirm';
import { ligEndReadJobs } from './settlement/jobs';
import { hurryJobs } from './settlement/work';
import { loadLeagueTop } from './strip/cache';

export function loadLeague(): void {
  loadLeagueTop();
  ligEndReadJobs();
  readPrizeJobs();
  setMatches([leagueMatch, prizeRace]);
}

/** The timers run on while the race stands still. */
export function startLeague(): void {
  setInterval(() => guard(ligEndTick), 250);
  setInterval(() => guard(prizeTimer), 250);
  setInterval(() => guard(ligOnayTick), 200);
  setInterval(() => guard(lig3BgTick), 300);
  addEventListener('online', hurryJobs);
  document.addEventListener('visibilitychange', () => {
    // No frame comes in the background, and the opponent shall not wait for one.
    if (document.hidden) mlLigCancel();
    else guard(ligEndTick);
  });
}
