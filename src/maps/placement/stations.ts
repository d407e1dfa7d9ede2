import type { Placement } from '../../drive/maps/state';
import { KOPRU, KOPRU_L, kopruListe, YSK_L, yasakListe } from '../../drive/maps/zones';

/** Stands for the goal of a level that has none. */
export const NO_GOAL = 1e9;
const MAX_SHIFTS = 8;
/** Keeping out of tunnels too may make the longest leg this much longer than it was authored. */
const LEG_TOLERANCE = 1.12;

/** The zones that a station at `x` would touch: bridges, and tunnels as well when `strict`. */
function zonesAt(x: number, strict: boolean): readonly number[] {
  const list = strict ? yasakListe : kopruListe;
  list(x - KOPRU.istOn - KOPRU.ist, x + KOPRU.istArka + KOPRU.ist);
  return strict ? YSK_L : KOPRU_L;
}

/** Whether a fuel station ("istasyon") may stand at `x`. */
export const kopruIstUygun = (x: number, strict = false): boolean => zonesAt(x, strict).length === 0;

/** The nearest free place before (`direction` < 0) or after the zones at `x`; null when they never end. */
export function kopruIstAday(x: number, direction: number, strict = false): number | null {
  let place = x;
  for (let shift = 0; shift < MAX_SHIFTS; shift++) {
    const zones = zonesAt(place, strict);
    if (zones.length === 0) return place;
    place =
      direction < 0
        ? Math.floor(Math.min(...zones) - KOPRU.ist - KOPRU.istArka - 1)
        : Math.ceil(Math.max(...zones) + KOPRU.ist + KOPRU.istOn + 1);
  }
  return null;
}

/** The authored stations, each moved off the zones. */
export function kopruIstHesap0(authored: readonly number[], goal: number, strict = false): number[] {
  let previous = -NO_GOAL;
  return authored.map((station, i) => {
    const latest = i + 1 < authored.length ? authored[i + 1] - KOPRU.istAra : goal - KOPRU.istSon;
    previous = kopruIstUygun(station, strict) ? station : moved(station, previous, latest, goal, strict);
    return previous;
  });
}

function moved(station: number, previous: number, latest: number, goal: number, strict: boolean): number {
  const earliest = Math.max(KOPRU.istMin, previous + KOPRU.istAra);
  const before = kopruIstAday(station, -1, strict);
  const after = kopruIstAday(station, 1, strict);
  const beforeFits = before !== null && before >= earliest && before <= latest;
  const afterFits = after !== null && after >= earliest && after <= latest;
  if (beforeFits && afterFits) return station - before <= after - station ? before : after;
  if (beforeFits) return before;
  if (afterFits) return after;
  // Neither keeps the spacing. Refuelling early is the lesser evil.
  if (before !== null && before >= KOPRU.istMin && before > previous) return before;
  return after !== null && after < goal ? after : station;
}

/** The longest leg ("bacak") from the start through the stations to the goal. */
export function gyzBacak(stations: readonly number[], goal = NO_GOAL): number {
  const stops = goal < NO_GOAL ? [...stations, goal] : stations;
  return stops.reduce((longest, stop, i) => Math.max(longest, stop - (i > 0 ? stops[i - 1] : 0)), 0);
}

/** The stations for the current map: out of tunnels too, unless that would make a leg too long for the tank. */
export function kopruIstHesap(authored: readonly number[], goal: number): number[] {
  const offAllZones = kopruIstHesap0(authored, goal, true);
  const offBridges = kopruIstHesap0(authored, goal);
  const allowedLeg = Math.max(gyzBacak(offBridges, goal), LEG_TOLERANCE * gyzBacak(authored, goal)) + 1e-9;
  const acceptable = offAllZones.every((x) => kopruIstUygun(x)) && gyzBacak(offAllZones, goal) <= allowedLeg;
  return acceptable ? offAllZones : offBridges;
}

/** Moves a level's stations for this run's map, always starting from the authored ones. Returns how many moved. */
export function kopruIstAyar(level: Placement): number {
  if (!level.stations?.length) return 0;
  level._st0 ??= [...level.stations];
  const authored = level._st0;
  level.stations = kopruIstHesap(authored, level.goalDist || NO_GOAL);
  return level.stations.filter((x, i) => x !== authored[i]).length;
}
