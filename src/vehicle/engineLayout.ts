/** Which engine the active car has. */

import { own } from '../core/json';
import { _L } from '../i18n/text';
import type { EngineLayout } from './engineLayouts.data';
import { ENG_LAYOUT, ENG_SHELL, PLAIN_FOUR } from './engineLayouts.data';
import { vehicle } from './state';

export const hasRotary = (): boolean => vehicle.CAR === 'rx7';

export const engLayout = (): EngineLayout => ENG_LAYOUT[vehicle.CAR] ?? PLAIN_FOUR;

/** A car's row of `ENG_LAYOUT`: inline or V, its cylinders and its bank angle; undefined for a car without one. */
export function engineLayoutOf(car: string): EngineLayout | undefined {
  return own(ENG_LAYOUT, car);
}

export function engTitle(): string {
  const { label } = engLayout();
  if (hasRotary()) return _L('ROTARY KESİTİ');
  if (label) return _L(label) + _L(' KESİTİ');
  return ENG_SHELL[vehicle.CAR] ? _L('BOKSER KESİTİ') : _L('MOTOR KESİTİ');
}

/** Whether the active car's engine is cooled by air. */
export const airCooled = (): boolean => ENG_SHELL[vehicle.CAR]?.f.endsWith('_air') ?? false;
