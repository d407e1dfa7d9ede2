/**
 * The league as its rules tell it to the players, worked out from results alone. It shares no code with the server, so
 * that a mistake there cannot hide here.
 */

interface Ride {
  uid: string;
  /** s; null for whoever has not arrived. */
  time: number | null;
}

export interface Duel {
  rides: Ride[];
  /** Points are given in the order in which races are decided, ms. */
  decided: number;
}

interface Tally {
  pts: number;
  wins: number;
  losses: number;
  draws: number;
  dnf: number;
  coins: number;
  /** When he came to his points, ms. */
  since: number;
}

const HOUR = 3_600_000;
const PRIZES = [50_000, 30_000, 20_000, 10_000, 10_000, 10_000, 5000, 5000, 5000, 5000];

/** When the week of that moment began: on Sunday at 21:00 UTC. */
export function weekOf(ms: number): number {
  let hour = ms - (ms % HOUR);
  while (new Date(hour).getUTCDay() !== 0 || new Date(hour).getUTCHours() !== 21) hour -= HOUR;
  return hour;
}

function enter(tally: Tally, own: number | null, rival: number | null, decided: number): void {
  const before = tally.pts;
  if (own === null) tally.dnf++;
  if (own !== null && (rival === null || own < rival)) {
    tally.wins++;
    tally.pts += 5;
    tally.coins += 750;
  } else {
    if (own !== null) tally.coins += 250;
    if (own !== null && own === rival) tally.draws++;
    else if (rival !== null) {
      tally.losses++;
      tally.pts = Math.max(0, tally.pts - 2);
    }
  }
  if (tally.pts > before || !tally.since) tally.since = decided;
}

/** What the duels of a week have brought each player. */
export function tallied(duels: readonly Duel[]): Map<string, Tally> {
  const tallies = new Map<string, Tally>();
  for (const { rides, decided } of [...duels].sort((a, b) => a.decided - b.decided)) {
    const [one, other] = rides;
    for (const [own, rival] of [
      [one, other],
      [other, one],
    ]) {
      const tally = tallies.get(own.uid) ?? { pts: 0, wins: 0, losses: 0, draws: 0, dnf: 0, coins: 0, since: 0 };
      tallies.set(own.uid, tally);
      enter(tally, own.time, rival.time, decided);
    }
  }
  return tallies;
}

/** The accounts in their order: most points first; of two with equal points, who had them first. */
export const ranked = (tallies: ReadonlyMap<string, Tally>): string[] =>
  [...tallies]
    .sort(([a, one], [b, other]) => other.pts - one.pts || one.since - other.since || (a < b ? -1 : 1))
    .map(([uid]) => uid);

/** The place that a player reads: behind the ten on the board, all with equal points share one. */
export function placeOf(tallies: ReadonlyMap<string, Tally>, uid: string): number {
  const place = ranked(tallies).indexOf(uid) + 1;
  if (place <= 10) return place;
  const own = tallies.get(uid)?.pts ?? 0;
  return Math.max(11, 1 + [...tallies.values()].filter(({ pts }) => pts > own).length);
}

/** The prizes of a week, by place. */
export const awarded = (tallies: ReadonlyMap<string, Tally>): { uid: string; amount: number }[] =>
  ranked(tallies)
    .filter((uid) => (tallies.get(uid)?.pts ?? 0) > 0)
    .slice(0, PRIZES.length)
    .map((uid, place) => ({ uid, amount: PRIZES[place] }));
