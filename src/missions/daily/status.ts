/** Today's status (durum). It is fetched once, and again when it is stale or the player looks at it. */

import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import type { Unchecked } from '../../core/json';
import type { MissionStatusReply } from '../../rules/wire/missions';
import { GOREV } from '../state';
import { gorevSimdi, mayAskServer } from './gates';
import { gorevIstek, gorevReklamHak, gorevSayi, type Left, skewIn, statusIn } from './replies';

const RETRY_MS = { first: 60_000, most: 1_800_000 };

const isFresh = (): boolean => GOREV.d !== null && gorevSimdi() < GOREV.d.yenilenme;

function gorevDurumUygula(j: Unchecked<MissionStatusReply>): boolean {
  const status = statusIn(j);
  if (!status) return false;
  GOREV.d = status;
  GOREV.skew = skewIn(j, GOREV.skew);
  return true;
}

async function fetchStatus(): Promise<boolean> {
  const { uid } = CLOUD;
  const { st, j } = await gorevIstek('/gorevdurum');
  GOREV.dP = null;
  if (CLOUD.uid !== uid) return false;
  const taken = st === 200 && gorevDurumUygula(j);
  GOREV.dN = taken ? 0 : GOREV.dN + 1;
  // A status that is stale on arrival waits like a first failure, or the menu would ask in every frame.
  const wait = Math.min(RETRY_MS.most, RETRY_MS.first * 2 ** Math.max(0, GOREV.dN - 1));
  GOREV.dSonraki = taken && isFresh() ? 0 : wallNow() + wait;
  return taken;
}

export function gorevDurumCek(): Promise<boolean> {
  if (!GOREV.dP && mayAskServer()) GOREV.dP = fetchStatus();
  return GOREV.dP ?? Promise.resolve(false);
}

/** For every frame of the menu. */
export function gorevDurumOto(): void {
  if (!GOREV.dP && !isFresh() && wallNow() >= GOREV.dSonraki && mayAskServer()) void gorevDurumCek();
}

/** Takes into the status what another reply says is left today. */
export function noteAllowance(j: Left): void {
  if (!GOREV.d) return;
  GOREV.d.hak_kalan = gorevSayi(j.hak_kalan, 99) ?? GOREV.d.hak_kalan;
  GOREV.d.tekrar_kalan = gorevSayi(j.tekrar_kalan, 999) ?? GOREV.d.tekrar_kalan;
  GOREV.d.reklam_kalan = gorevReklamHak(j);
}
