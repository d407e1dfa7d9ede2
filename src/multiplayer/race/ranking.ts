import { MPR } from '../../drive/netRace';
import { mpName } from '../../drive/racerName';
import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import type { ResultRow } from '../state';

/** Whether a racer has neither finished, nor is out, nor has left. */
export const isOnTheRoad = (uid: string): boolean => MPR.fins[uid] === undefined && !MPR.elims[uid] && !MPR.gone[uid];

/** The finishers by time; who arrived first in the record stays ahead of an equal. */
const finishers = (): [uid: string, time: number][] =>
  Object.entries(MPR.fins)
    .flatMap(([uid, time]): [string, number][] => (time === undefined ? [] : [[uid, time]]))
    .sort(([, a], [, b]) => a - b);

/** The eliminated, the last one out first. */
const eliminated = (): { uid: string; gi: number; ord: number }[] =>
  Object.entries(MPR.elims)
    .flatMap(([uid, out]) => (out ? [{ uid, ...out }] : []))
    .sort((a, b) => b.ord - a.ord);

/** The results: finishers, then those still racing, then the eliminated. */
export function mpRanking(): ResultRow[] {
  const name = (uid: string) => (uid === MP.you ? _L('SEN') : mpName(uid));
  return [
    ...finishers().map(([uid, t]) => ({ uid, name: name(uid), t })),
    ...MPR.racers.filter(isOnTheRoad).map((uid) => ({ uid, name: name(uid), t: null })),
    ...eliminated().map(({ uid, gi }) => ({ uid, name: name(uid), t: null, elim: gi })),
  ];
}

/** The winner: the first at the finish, or where nobody got there the one who came furthest. */
export function mpRaceWinner(): string | null {
  const [first] = finishers();
  if (first) return first[0];
  const [furthest] = eliminated().sort((a, b) => b.gi - a.gi || b.ord - a.ord);
  return furthest?.uid ?? null;
}
