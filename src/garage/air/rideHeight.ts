import { _L } from '../../i18n/text';
import { vehicle } from '../../vehicle/state';
import { AIRK } from '../state';
import { airkModOk } from './modes';
import { airkOwned } from './ownership';

/** Body drop of each level in art pixels: about 0, 5 and 10 cm. */
export const AIRK_DY = [0, 16, 32] as const;
/** The lowest ride level. */
export const GROUND_LEVEL = 2;
/** Design units per art pixel. */
const CAR_SCALE = 0.115;

export const rideLevel = (): number => AIRK.lvl[vehicle.CAR] ?? 0;

/** A ride level's name. */
export function airkLvlName(level: number): string {
  if (level >= GROUND_LEVEL) return _L('YERDE');
  return level === 1 ? _L('ALÇAK') : _L('NORMAL');
}

/** How far the own car's body is drawn lowered, in design units. */
export function airkOfs(): number {
  return AIRK.cur > 0 && airkOwned() && airkModOk() ? AIRK.cur * CAR_SCALE : 0;
}
