/** The phone's permission for notifications, which is asked for once. */

import { attempt } from '../../core/guard';
import { isOneOf } from '../../core/json';
import { bridges } from '../../host/bridges';
import { lsGet, lsSet } from '../../shell/storage';

/** The permission's state ("durum"); 'yok' where the shell does not tell it. */
function pushDurum(): 'granted' | 'default' | 'na' | 'yok' {
  const status = attempt(() => bridges.ZQPUSH?.status?.(), null);
  return isOneOf(['granted', 'default', 'na'] as const, status) ? status : 'yok';
}

/** Whether the player should be asked ("sorulmalı"). Where no answer can be kept, he would be asked at every start. */
export const pushSorulmali = (): boolean =>
  pushDurum() === 'default' && attempt(() => localStorage.getItem('zq_push_sor') === null, false);

export function askPhone(): void {
  lsSet('zq_push_sor', 'izin');
  attempt(() => bridges.ZQPUSH?.request?.(), undefined);
}

export function leaveForLater(): void {
  lsSet('zq_push_sor', 'sonra');
}

/** The phone's answer ("sonuç"). */
export function zqPushSonuc(status: unknown): void {
  if (lsGet('zq_push_sor') === 'izin') lsSet('zq_push_sor', status === 'granted' ? 'izin_ok' : 'izin_ret');
}
