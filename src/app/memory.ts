/** Gives memory back when the device asks for it. */

import { ev } from '../account/events';
import { wallNow } from '../core/clock';
import { MPR } from '../drive/netRace';
import { MP } from '../drive/racers';
import { zqMemYarista } from '../graphics/hooks';
import { LIG_ONAY, LIG3Q, PRIZE } from '../league/state';
import { gorevGecis } from '../missions/daily/gates';
import { MEMORY_CRITICAL, MEMORY_LOW, releaseRegistered, releaseScopes, releaseSpare, SCOPES } from '../shell/cache';
import type { ScreenName } from '../shell/state';
import { shell, ZQ_MEM } from '../shell/state';
import { lsGet } from '../shell/storage';

const SAME_SIGNAL_MS = 30_000;
const NEAR_A_RACE: readonly ScreenName[] = ['game', 'ghost', 'mproom', 'mplobby'];

zqMemYarista.define(function zqMemYarista(): boolean {
  const online = MP.active || MP.searching || MPR.on || PRIZE.active || LIG3Q.on || LIG_ONAY.on;
  return NEAR_A_RACE.includes(shell.SCREEN) || online || gorevGecis();
});

/** The native shell's signal that memory is low (10) or critical (15). */
export function zqMemLow(level: unknown): { n: number } {
  if ((level !== MEMORY_LOW && level !== MEMORY_CRITICAL) || lsGet('zq_memlow_kapali') === '1') return { n: 0 };
  if (Math.abs(wallNow() - (ZQ_MEM.son[level] ?? 0)) < SAME_SIGNAL_MS) return { n: 0 };
  ZQ_MEM.son[level] = wallNow();
  ZQ_MEM.n++;
  const racing = zqMemYarista();
  ev(level === MEMORY_CRITICAL ? 'mem_kritik' : 'mem_dusuk');
  if (racing && level === MEMORY_LOW) {
    ev('mem_yaris_atla');
    return { n: 0 };
  }
  const n = (racing ? releaseSpare() : releaseScopes(...SCOPES)) + releaseRegistered(level, racing);
  ev(racing ? 'mem_bosalt_yaris' : 'mem_bosalt');
  return { n };
}

/** A browser that refuses the game a canvas has no memory left for pictures, which no other signal tells. */
export function memoryTick(): void {
  if (!ZQ_MEM.refused) return;
  ZQ_MEM.refused = false;
  zqMemLow(MEMORY_CRITICAL);
}
