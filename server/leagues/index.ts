/** The weekly league: finding an opponent, its matches, and the boards. */

import type { Service } from '../frame/service';
import { endWeek, payAward } from './awards';
import { global, strongest } from './career';
import { decline, listenForDeclined } from './declining';
import { listenForMatches, queue, queueStat } from './queue';
import { leagueRace } from './race';
import { createLeagues, forgetOldWeeks } from './tables';
import { weekly } from './week';

export const leagues: Service = {
  name: 'leagues',
  migrations: [createLeagues],
  routes: [queue, queueStat, decline, leagueRace, weekly, global, strongest],
  jobs: [endWeek, payAward, forgetOldWeeks],
  async start(server) {
    await listenForMatches(server);
    await listenForDeclined(server);
  },
};
