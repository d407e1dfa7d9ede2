/** The map of a run, and the place on it from which the car starts. */

import { attempt } from '../../../core/guard';
import { randomOf } from '../../../core/random';
import { MAPS } from '../../../drive/maps/current';
import { kopruTip } from '../../../drive/maps/zones';
import { EU_COURSE, euRotaKur } from '../../../maps/europe/route';
import { haritaHavuz3D, onMap } from '../../../maps/registry';
import type { Leg } from '../../../maps/routes/course';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import { isCorridor, kuKoridorBul } from './corridor';
import { kuKapsama } from './obstacles';

/** Where the search for a start slot looks, m: ends of the escape, and the lead-ins to them. */
const SLOTS = { from: 400, to: 30_000, step: 10, leadMost: 1600, leadStep: 20, clear: 60 };
/** A slot's corridor begins within this, m. */
const LEAD_MOST = 1700;
const MEASURED = 40_000;

/** The length of the real corridor that the car finds when its escape ends at `place`, or 0. */
function corridorAt(place: number): number {
  const found = kuKoridorBul(place - C.yakArka, 0);
  return isCorridor(found) && !found.sanal ? found.E - found.bas : 0;
}

const isClear = (place: number): boolean => kuKapsama(place - SLOTS.clear, place + SLOTS.clear).length === 0;

/** The shortest lead-in to a place whose start lies on free road; null if there is none. */
function leadInTo(place: number): number | null {
  for (let lead = C.yuvaOn; lead <= SLOTS.leadMost && place >= lead; lead += SLOTS.leadStep) {
    if (isClear(place - lead)) return lead;
  }
  return null;
}

/** The start from which the longest corridor lies just ahead; null where there are no real ones. */
export function kuYuvaSec(): number | null {
  if (KU.duzluk || kopruTip() === null) return null;
  let best: { start: number; lead: number; length: number } | null = null;
  let usable = false;
  for (let place = SLOTS.from; place <= SLOTS.to; place += SLOTS.step) {
    const length = corridorAt(place);
    const begins = length > 0 && !usable;
    usable = length > 0;
    const lead = begins ? leadInTo(place) : null;
    if (lead === null) continue;
    const longer = best ? length - best.length : Number.POSITIVE_INFINITY;
    if (!best || longer > 1 || (longer >= -1 && lead < best.lead)) best = { start: place - lead, lead, length };
  }
  return best?.start ?? null;
}

/** How far it is from a start to the first place with a real corridor, m. */
export function kuYuvaX(start: number): number {
  for (let lead = 0; lead < LEAD_MOST; lead += SLOTS.step) if (corridorAt(start + lead) > 0) return lead;
  return Number.POSITIVE_INFINITY;
}

/** The largest gap between a map's obstacles, m; infinite on one without any, 0 on one that cannot be measured. */
export function kuHaritaBosluk(index: number): number {
  return attempt(
    () =>
      onMap(index, () => {
        if (kopruTip() === null) return Number.POSITIVE_INFINITY;
        const obstacles = kuKapsama(0, MEASURED);
        return obstacles.reduce((gap, [start], i) => (i ? Math.max(gap, start - obstacles[i - 1][1]) : 0), 0);
      }),
    0,
  );
}

/** The car reaches a corridor soon after the start. */
function isQuick(index: number): boolean {
  return attempt(
    () =>
      onMap(index, () => {
        const start = kuYuvaSec();
        return start !== null && kuYuvaX(start) <= C.yuvaHizli;
      }),
    false,
  );
}

/** The Europe map, whose road can be laid flat; null if it is not there. */
export const kuDuzIdx = (): number | null => haritaHavuz3D().find((index) => MAPS[index].eu3d) ?? null;

/** The map for a run; null leaves the usual choice. */
export function kuHaritaSec(): number | null {
  const flat = kuDuzIdx();
  if (flat !== null) return flat;
  const free = [...MAPS.keys()].filter((index) => kuHaritaBosluk(index) === Number.POSITIVE_INFINITY);
  if (free.length) return randomOf(free);
  const wide = haritaHavuz3D().filter((index) => kuHaritaBosluk(index) >= C.korHarita);
  const quick = wide.filter(isQuick);
  if (quick.length) return randomOf(quick);
  return wide.length ? randomOf(wide) : null;
}

/** Nothing but open polder. */
export const KU_DUZ_ROTA: readonly Leg[] = Array.from({ length: 9 }, () => ['pld', 1300]);

/** Lays the flat loop in place of Europe's route. */
export function kuDuzAc(): void {
  if (EU_COURSE.ROTA !== KU_DUZ_ROTA) euRotaKur(KU_DUZ_ROTA);
  KU.duzluk = true;
}

export function kuDuzKapat(): void {
  if (EU_COURSE.ROTA === KU_DUZ_ROTA) euRotaKur();
  KU.duzluk = false;
}
