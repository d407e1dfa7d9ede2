import { _T } from '../../i18n/text';
import { ELIM_DISTS, TOUR_DISTS } from '../../rules/netRaces';
import type { RaceMode } from '../../rules/wire/rooms';

// How the kinds of race are laid out. Distances in metres.

/** Every mode that this build can race in, with its name on the loading screen. */
export const RACE_MODES: Readonly<Record<RaceMode, string>> = {
  drag: _T('DRAG'),
  elim: _T('ELEME'),
  roll: _T('ROLL'),
  sokak: _T('SOKAK YARIŞI'),
};

/** A rolling start: the pace, the gear in it and its engine speed. */
export const ROLLING_STARTS = [
  { kmh: 60, gear: '3', rpm: 3200 },
  { kmh: 100, gear: '4', rpm: 3600 },
] as const;

/** Elimination races: each gate closes so many seconds after the first racer has passed it. */
export const ELIM_RACES = {
  short: { dist: ELIM_DISTS[0], allowances: [6, 5, 4, 3] },
  long: { dist: ELIM_DISTS[1], allowances: [6, 6, 5, 5, 4, 4, 3] },
};

export const TOUR_LEGS = [
  { dist: TOUR_DISTS[0], mode: 'drag', label: _T('SPRİNT 500 m') },
  { dist: TOUR_DISTS[1], mode: 'drag', label: _T('DRAG 1000 m') },
  { dist: TOUR_DISTS[2], mode: 'elim', label: _T('⚔ ELEME 5000 m') },
] as const;
