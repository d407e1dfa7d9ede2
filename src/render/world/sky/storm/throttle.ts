/** A weak phone spends much of its frame on a 3D map's layers, so there the storm's clouds are repainted less often. */

import { monoNow } from '../../../../core/clock';
import { curMap } from '../../../../drive/maps/current';
import { gq4Ram } from '../../../../shell/device';
import { shell } from '../../../../shell/state';
import { lsGet } from '../../../../shell/storage';

const LONG_AGO = -1e9;

/** The lightening ("hafif") of the sky. */
export const HHF = {
  /** 0 forces ("zorla") it off, as does a stored "0", which is read into `ls` once. */
  zorla: -1,
  ls: null as string | null,
  /** The level last worked out. */
  son: 0,
  /** The least time between two repaints, and the time of the last, ms. */
  GOK_MS: 50,
  gt: LONG_AGO,
  /** Repaints allowed and skipped. */
  n: { gok: 0, gokAtla: 0 },
};

/** 0 off, 1 on the low tier, 2 on the middle tier of a device that is short of memory. */
export function hhfKip(): number {
  HHF.ls ??= lsGet('zq_hhf') ?? '';
  if (HHF.zorla === 0 || HHF.ls === '0') HHF.son = 0;
  else if (shell.GQN === 0) HHF.son = 1;
  else HHF.son = shell.GQN === 1 && gq4Ram() === 1 ? 2 : 0;
  return HHF.son;
}

/** The fjord is light enough to do without. */
function hhf3D(): boolean {
  const { jp3d, us3d, eu3d, bogaz3d } = curMap();
  return !!(jp3d || us3d || eu3d || bogaz3d);
}

/** Whether the clouds of this drive are repainted less often. */
export const isThrottled = (): boolean => hhfKip() === 2 && hhf3D();

/** When they shall count as painted: just now while they are fresh, long ago when they are due. */
export function throttledPaintTime(): number {
  const now = monoNow();
  const fresh = now >= HHF.gt && now - HHF.gt < HHF.GOK_MS;
  if (fresh) {
    HHF.n.gokAtla++;
    return now;
  }
  HHF.gt = now;
  HHF.n.gok++;
  return LONG_AGO;
}
