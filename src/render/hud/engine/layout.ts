/** Which engine the active car has. */

import { own } from '../../../core/json';
import { _L } from '../../../i18n/text';
import { vehicle } from '../../../vehicle/state';
import type { EngineLayout } from './layouts.data';
import { ENG_LAYOUT, ENG_SHELL, PLAIN_FOUR } from './layouts.data';

export const hasRotary = (): boolean => vehicle.CAR === 'rx7';

export const engLayout = (): EngineLayout => ENG_LAYOUT[vehicle.CAR] ?? PLAIN_FOUR;

/** A car's row of `ENG_LAYOUT`: inline or V, its cylinders and its bank angle; undefined for a car without one. */
export function engineLayoutOf(car: string): EngineLayout | undefined {
  return own(ENG_LAYOUT, car);
}

/** Whether the active car's engine is cooled by air. */
export function airCooled(): boolean {
  return ENG_SHELL[vehicle.CAR]?.f.endsWith('_air') ?? false;
}

export function engTitle(): string {
  const { label } = engLayout();
  if (hasRotary()) return _L('ROTARY KESİTİ');
  if (label) return _L(label) + _L(' KESİTİ');
  return ENG_SHELL[vehicle.CAR] ? _L('BOKSER KESİTİ') : _L('MOTOR KESİTİ');
}
