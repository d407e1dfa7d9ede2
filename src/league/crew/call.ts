/** The crew's call ("çağrı") to the evening's league hour, and the frame around the ways there. */

import { wallNow } from '../../core/clock';
import type { Rect } from '../../core/geometry';
import { i18n } from '../../i18n/state';
import { _L } from '../../i18n/text';
import { DAY_MS, ZONE_MS } from '../../rules/day';
import { pulsingFrame } from '../../shell/draw/panels';
import { type ScreenName, shell } from '../../shell/state';
import { lsGet, lsSet } from '../../shell/storage';
import { showBoard } from '../boards/open';
import { CREW, type CrewPlace, LIG_V2_ON } from '../state';
import { crewSay } from './speech';

const HOUR_MS = 3_600_000;
const FIRST_HOUR = 20;
const LAST_HOUR = 21;

/** Where the crew can be seen. */
const PLACES: Partial<Record<ScreenName, CrewPlace>> = { menu: 'menu', garage: 'garage', mplobby: 'lobby' };

/** Whether the crew calls, which it does in two hours of the evening. */
function ligCagriAktif(): boolean {
  const hour = Math.floor(((wallNow() + ZONE_MS) % DAY_MS) / HOUR_MS);
  return LIG_V2_ON && hour >= FIRST_HOUR && hour <= LAST_HOUR;
}

/** Calls once an hour, and in Turkish only. */
export function ligCagriTick(): void {
  const place = PLACES[shell.SCREEN];
  if (!ligCagriAktif() || !place || CREW.on || i18n.LANG !== 'tr') return;
  const slot = String(Math.floor(wallNow() / HOUR_MS));
  if (lsGet('zq_ligcagri') === slot) return;
  lsSet('zq_ligcagri', slot);
  crewSay([_L('Lig saati geldi! Haftalık ligde yerini al.')], place, undefined, () => showBoard('week'));
}

export function ligCagriCerceve(r: Rect): void {
  if (ligCagriAktif()) pulsingFrame(r, 3, 0.3, 0.45, 260);
}
