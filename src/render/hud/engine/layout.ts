/** Which engine the active car has. */

import { own } from '../../../core/json';
import { airCooled } from '../../../firstrun/hooks';
import { _L } from '../../../i18n/text';
import { vehicle } from '../../../vehicle/state';
import { engineLayoutOf } from '../../hooks';
import type { EngineLayout } from './layouts.data';
import { ENG_LAYOUT, ENG_SHELL, PLAIN_FOUR } from './layouts.data';

export const hasRotary = (): boolean => vehicle.CAR === 'rx7';

export const engLayout = (): EngineLayout => ENG_LAYOUT[vehicle.CAR] ?? PLAIN_FOUR;

engineLayoutOf.define(function engineLayoutOf(car: string): EngineLayout | undefined {
  return own(ENG_LAYOUT, car);
});

airCooled.define(function airCooled(): boolean {
  return ENG_SHELL[vehicle.CAR]?.f.endsWith('_air') ?? false;
});

export function engTitle(): string {
  const { label } = engLayout();
  if (hasRotary()) return _L('ROTARY KESİTİ');
  if (label) return _L(label) + _L(' KESİTİ');
  return ENG_SHELL[vehicle.CAR] ? _L('BOKSER KESİTİ') : _L('MOTOR KESİTİ');
}
