import type { HitClass } from '../../../crash3d/body/body';
import type { CrashCause, CrashNote, SeriesPolice } from './types';

/** Counts of police crashes and contacts, for diagnosis. */
export const newCrashStatistics = () => ({
  kazaNeden: {} as Partial<Record<CrashCause, number>>,
  kazaLog: [] as CrashNote[],
  /** Wrecks that follow a simulated body, and their kinds of hit; crashes drawn flat, and those that are simulated. */
  kzf: 0,
  kzfSinif: {} as Partial<Record<HitClass, number>>,
  takla2d: 0,
  kzf2d: 0,
  /** Police cars pushed off civilians, and hits on the player's rear. */
  sivilAyir: 0,
  arkaTepki: 0,
});

/** What every police car begins with. */
export const newSeriesPolice = (): SeriesPolice => ({
  ...{ vPre: 0, arkaTms: false, arkaT: Number.NEGATIVE_INFINITY, kzfGeo: null, tk2: null },
  ...{ sdl: null, sdlN: 0, vur0: 0, fkil: false, fkT: 0 },
  ...{ ykHit: 0, ykK: null, ykPat: false, ykKay: null },
});
