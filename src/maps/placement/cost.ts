import { randomOf } from '../../core/random';
import { profGradeAt } from '../../drive/grade';
import { maps, type Placement } from '../../drive/maps/state';
import { KOPRU, kopruW, tunnelsBetween, YSK, YSK_L, yasakListe, yasakVar } from '../../drive/maps/zones';
import { haritaKod3D } from '../modules';
import { onMap } from '../registry';
import { EU, US } from '../state';
import { kopruIstHesap, NO_GOAL } from './stations';

/** A level fits a map while its cost ("maliyet") there stays below this. */
export const MISFIT = 1_000_000;
const MOVED_STATION_COST = 1000;
const FULL_COVERAGE_COST = 100_000;
const GRADE_STEP = 10;

/** Keeping events out of no-go zones; metres unless said. */
export const GYZ = {
  /** Margin around a level's event point. */
  pay: 20,
  /** Road that must be free behind and ahead of the place where a mission's event ends. */
  arka: 30,
  on: 20,
  /** The longest that an event is held back, and the mission time left below which none is, s. */
  tavan: 20,
  sonT: 30,
  /** A mission's opening stretch. */
  bas: 600,
  /** The share of the container's window that zones may cover. */
  m3Esik: 0.55,
  /** By event: the game time at which it was first held back, and that of the last query. */
  bek: {} as Record<string, number | undefined>,
  son: {} as Record<string, number | undefined>,
};

type Interval = [lo: number, hi: number];

/** The stretches of a level at which something happens. */
export function gyzNoktalar(level: Placement): Interval[] {
  const point = (x = Number.NaN): Interval => [x, x];
  const intervals: Interval[] = [
    ...(level.taxi?.fares ?? []).flatMap((fare) => [point(fare.pick), point(fare.drop)]),
    ...[...(level.lights ?? []), ...(level.peds ?? [])].map(({ d }) => point(d)),
    ...(level.radar ?? []).map(({ a, b }): Interval => [Math.min(a, b), Math.max(a, b)]),
  ];
  if (level.gyBas && level.gyBas > 0) intervals.push([0, level.gyBas]);
  intervals.push(point(level.goalDist));
  return intervals.filter((interval) => interval.every(Number.isFinite));
}

/** Whether a level has any point (nokta) at which something happens. */
export const gyzNoktaVar = (level: Placement): boolean => gyzNoktalar(level).length > 0;

/** The share of [from, to] that no-go zones and their margins cover. */
export function gyzKapsama(from: number, to: number): number {
  if (!(to > from)) return 0;
  const count = yasakListe(from - YSK.cik, to + YSK.gir);
  const zones = Array.from({ length: count }, (_, i): Interval => [YSK_L[2 * i] - YSK.gir, YSK_L[2 * i + 1] + YSK.cik]);
  let covered = 0;
  let reached = from;
  for (const [lo, hi] of zones.sort((a, b) => a[0] - b[0])) {
    const end = Math.min(hi, to);
    covered += Math.max(0, end - Math.max(lo, reached));
    reached = Math.max(reached, end);
  }
  return covered / (to - from);
}

/** What a level's event points cost on the current map. */
export function gyzNoktaMaliyet(level: Placement): number {
  const blocked = gyzNoktalar(level).filter(([lo, hi]) => yasakVar(lo - GYZ.pay, hi + GYZ.pay));
  const coverage = level.gyAra ? gyzKapsama(...level.gyAra) : 0;
  return blocked.length * MISFIT + (coverage > GYZ.m3Esik ? MISFIT : coverage * FULL_COVERAGE_COST);
}

function stationCost(level: Placement): number {
  const authored = level._st0 ?? level.stations ?? [];
  let cost = 0;
  kopruIstHesap(authored, level.goalDist || NO_GOAL).forEach((x, i) => {
    if (x !== authored[i]) cost += Math.abs(x - authored[i]) > KOPRU.istKay ? MISFIT : MOVED_STATION_COST;
    // It could not be moved out of a tunnel without making a leg too long.
    if (tunnelsBetween(x, x).length > 0) cost += MISFIT;
  });
  return cost;
}

const hasGrade = (level: Placement): boolean => Boolean(level.grade || level.profile);

/** The climb, in metres, that bridges would flatten away. */
function gradeCost(level: Placement): number {
  if (!hasGrade(level)) return 0;
  let cost = 0;
  for (let dist = -KOPRU.gir; dist <= (level.goalDist || 120); dist += GRADE_STEP) {
    cost += Math.abs(profGradeAt(level, dist)) * kopruW(dist) * GRADE_STEP;
  }
  return cost;
}

/** How badly a level fits the current map. */
export const kopruMaliyet = (level: Placement): number =>
  stationCost(level) + gradeCost(level) + gyzNoktaMaliyet(level);

/** The maps with a seeded start: 1 the USA, 2 Europe. */
type SeededMap = 1 | 2;
const seededState = (map: SeededMap) => (map === 1 ? US : EU);

/** A level's cost when the route starts at a slot ("yuva"). That map must be current. */
export function kopruYuvaMaliyet(map: SeededMap, level: Placement, slot: number): number {
  const state = seededState(map);
  const { bas } = state;
  state.bas = state.route?.starts?.slots[slot] ?? bas;
  try {
    return kopruMaliyet(level);
  } finally {
    state.bas = bas;
  }
}

function slotCosts(map: SeededMap, level: Placement): number[] {
  const slots = seededState(map).route?.starts?.slots ?? [];
  return slots.map((_, slot) => kopruYuvaMaliyet(map, level, slot));
}

/** A level's cost on any map; where the route can start at several places, at the best of them. */
export function kopruHaritaMaliyet(index: number, level: Placement): number {
  const id = haritaKod3D(index);
  return onMap(index, () => {
    const costs = id === 'us' || id === 'eu' ? slotCosts(id === 'us' ? 1 : 2, level) : [];
    return costs.length > 0 ? Math.min(...costs) : kopruMaliyet(level);
  });
}

const SEED_STRIDE = 0x9e3779b1;
const MAX_SEED_TRIES = 4000;

/** A seed ("tohum"), `seed` itself if possible, whose start slot suits the coming level best. */
export function kopruTohum(map: SeededMap, seed: number): number {
  const level = maps.KOPRU_SONRAKI;
  const starts = seededState(map).route?.starts;
  if (!level || !starts || starts.slots.length < 2) return seed;
  if (!level.stations?.length && !hasGrade(level) && !gyzNoktaVar(level)) return seed;

  const costs = slotCosts(map, level);
  const lowest = Math.min(...costs);
  const slotOf = (candidate: number) => starts.hash32(candidate) % costs.length;
  if (costs[slotOf(seed)] === lowest) return seed;

  const target = randomOf([...costs.keys()].filter((slot) => costs[slot] === lowest));
  for (let step = 1; step < MAX_SEED_TRIES; step++) {
    const candidate = (seed + step * SEED_STRIDE) % 2 ** 32;
    if (slotOf(candidate) === target) return candidate;
  }
  return seed;
}
