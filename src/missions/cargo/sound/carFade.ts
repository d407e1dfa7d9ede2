/** Once the plane is there, the player's car falls silent. */

import { guard } from '../../../core/guard';
import { clamp01 } from '../../../core/math';
import { shell } from '../../../shell/state';
import { lsGet } from '../../../shell/storage';
import { carGearOrder } from '../../../vehicle/gears';
import { S } from '../../../vehicle/state';
import { KU } from '../state';
import type { Phase } from '../types';

/** `fade` seconds of game time, since `t0`; null while the car is heard. */
export const KAS = { fade: 0.8, t0: null as number | null };

const KAS_FAZ: readonly Phase[] = ['yaklasma', 'inis', 'yukleme', 'kalkis', 'zafer', 'sonuc', 'cakilma'];
const IDLE_RPM = 900;

const kasAcik = (): boolean => lsGet('zq_kargo_ses') !== '0';

const kasUcakFaz = (): boolean =>
  KU.on && KU.P !== null && KAS_FAZ.includes(KU.ph) && shell.SCREEN === 'game' && kasAcik();

/** What is left of the car's sound, 1 to 0. */
export const kasK = (): number => (KAS.t0 === null ? 1 : clamp01(1 - (S.time - KAS.t0) / KAS.fade));

/** Neutral and off the pedals, so that neither the limiter nor full load can sound. */
export function kasNotr(): void {
  Object.assign(S, { gas: 0, clutch: 0, limCut: 0, misCut: 0, nosOn: false, rpm: Math.min(S.rpm, IDLE_RPM) });
  if (S.gear === 'N') return;
  S.gear = 'N';
  S.leverPos = carGearOrder().indexOf('N');
}

/** Before the car's sound of every frame. */
export function kasTick(): void {
  // The run is over, and the car drives on by itself.
  if (KU.on && KU.oto && KU.sp?.bitti) guard(kasNotr);
  KAS.t0 = kasUcakFaz() ? (KAS.t0 ?? S.time) : null;
}
