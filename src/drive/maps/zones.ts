import { smoothstep } from '../../core/math';
import { gradeAt } from '../grade';
import { curModule } from './current';
import type { Route, RouteKind } from './route';

/** Distances kept around bridges ("köprü"), m. */
export const KOPRU = {
  /** The road is flat this far before and after a bridge, and eases back to its grade over `rampa`. */
  gir: 60,
  cik: 40,
  rampa: 90,
  /** A fuel station's length, and the clear road before and after it. */
  ist: 80,
  istOn: 40,
  istArka: 25,
  /** The earliest station, the least spacing, and the least distance from the goal. */
  istMin: 120,
  istAra: 250,
  istSon: 150,
  /** A map that moves a station further than this does not fit the level. */
  istKay: 150,
} as const;

/** Margins before and after a no-go ("yasak") zone: a bridge or a tunnel. */
export const YSK = { gir: 60, cik: 40 } as const;

/** Results of the last bridge and no-go lookups, as flat pairs of start and end. Each lookup overwrites its list. */
export const KOPRU_L: number[] = [];
export const YSK_L: number[] = [];

const MAX_PERIODS = 64;

/** The current map's route; null when it has neither bridges nor tunnels. */
export const currentRoute = (): Route | null => curModule().state.route;

const NO_SECTIONS: RouteKind = { tip: 0, bridges: [], tunnels: [] };
const currentKind = (): RouteKind => curModule().routeKind ?? NO_SECTIONS;

/** The kind of the current route: 1 to 5 the 3D maps in network order, 6 the base Bosphorus. */
export const kopruTip = (): number | null => (currentRoute() ? currentKind().tip : null);

function collect(list: number[], kinds: readonly string[], from: number, to: number): void {
  const route = currentRoute();
  if (!route || !(route.period > 0) || !(to >= from)) return;
  const first = route.periodStart(from);
  if (!Number.isFinite(first)) return;
  // One period early, for a long bridge that began before `from`.
  for (let i = -1; i < MAX_PERIODS; i++) {
    const start = first + i * route.period;
    if (start > to) return;
    for (const { tip, a, b } of route.sections) {
      if (start + b >= from && start + a <= to && kinds.includes(tip)) list.push(start + a, start + b);
    }
  }
}

/** Lists the bridges that touch [from, to] in `KOPRU_L` and counts them. */
export function kopruListe(from: number, to: number): number {
  KOPRU_L.length = 0;
  collect(KOPRU_L, currentKind().bridges, from, to);
  return KOPRU_L.length / 2;
}

/** Lists the bridges, then the tunnels, that touch [from, to] in `YSK_L` and counts them. */
export function yasakListe(from: number, to: number): number {
  const { bridges, tunnels } = currentKind();
  YSK_L.length = 0;
  collect(YSK_L, bridges, from, to);
  collect(YSK_L, tunnels, from, to);
  return YSK_L.length / 2;
}

/** Looks a kind of section up. Each lookup overwrites the list that the one before has given. */
function lookupOf(kind: string): (from: number, to: number) => readonly number[] {
  const kinds = [kind];
  const list: number[] = [];
  return (from, to) => {
    list.length = 0;
    collect(list, kinds, from, to);
    return list;
  };
}

/** The tunnels, and the overpasses, that touch [from, to], as flat pairs of start and end. */
export const tunnelsBetween = lookupOf('tunel');
export const overpassesBetween = lookupOf('ust');

/** Whether [lo, hi] touches a no-go zone or its margins. */
export function yasakVar(lo: number, hi: number): boolean {
  return Number.isFinite(lo) && Number.isFinite(hi) && hi >= lo && yasakListe(lo - YSK.cik, hi + YSK.gir) > 0;
}

/** How much of the level's grade the bridges flatten at a distance, 0..1. */
export function kopruW(dist: number): number {
  const { gir, cik, rampa } = KOPRU;
  if (!Number.isFinite(dist)) return 0;
  kopruListe(dist - cik - rampa - 1, dist + gir + rampa + 1);
  let gap: number = rampa;
  for (let i = 0; i < KOPRU_L.length; i += 2) {
    gap = Math.min(gap, Math.max(0, KOPRU_L[i] - gir - dist, dist - KOPRU_L[i + 1] - cik));
  }
  return smoothstep(1 - gap / rampa);
}

/** The road's grade at a distance: the level's, flattened on bridges. */
function kopruGrade(dist: number): number {
  const grade = gradeAt(dist);
  return grade ? grade * (1 - kopruW(dist)) : 0;
}

export { kopruGrade as roadGrade };
