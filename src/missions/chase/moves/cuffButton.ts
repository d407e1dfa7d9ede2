/** The career's other ending: a slow thief who is held close for four seconds is arrested (yakalama). */

import { vib } from '../../../audio/sfx/haptics';
import { _L } from '../../../i18n/text';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL, msnEv, msnGap } from '../helpers';
import { msnTone } from '../sound/cues';
import { MSN } from '../state';
import { msnCrashStart } from '../takedown/start';

export const MSN_YK = {
  /** The countdown, s. */
  sn: 4,
  /** He must be slower than this, m/s. */
  esA: 100 / KMH_PER_MS,
  /** He must be within so many metres and lanes. */
  yakin: 22,
  yan: 1.6,
};

const msnYkEsik = (): number => MSN.variant.cuffs?.below ?? MSN_YK.esA;

function msnYkYakin(): boolean {
  const { tr, variant } = MSN;
  if (!tr || Math.abs(msnGap()) > MSN_YK.yakin) return false;
  return variant.cuffs?.anyLane() || Math.abs(tr.lane - S.laneVis) <= MSN_YK.yan;
}

/** A countdown may start. */
export function msnYkUygun(): boolean {
  const { tr, variant } = MSN;
  if (!MSN.on || !MSN.sp || !tr || MSN.ph !== 'go' || variant.cuffs?.allowed() === false) return false;
  return tr.v < msnYkEsik() && msnYkYakin();
}

export const msnYkButonVar = (): boolean => !MSN.variant.cuffs && !MSN.yk && msnYkUygun();

function begin(): void {
  MSN.yk = { t: 0 };
  msnEv('yk_bas');
}

/** The button's press; true when it has started the countdown. */
export function msnYkBas(): boolean {
  if (!msnYkButonVar()) return false;
  begin();
  vib(20);
  msnTone(760, 0.07, 0.05, 'square');
  return true;
}

export function msnYkBitir(): void {
  const { cuffs } = MSN.variant;
  msnEv('yk_tamam');
  if (cuffs) {
    cuffs.caught();
    return;
  }
  MSN.pitHow = 'yk';
  showMsg(_L('KELEPÇE!'), CHASE_COL.caught, 2);
  msnCrashStart('kes', true);
}

export const secondsToCuff = (counted: number): number => Math.ceil(MSN_YK.sn - counted);

export function msnYkTick(dt: number): void {
  const { tr, yk } = MSN;
  const { cuffs } = MSN.variant;
  if (!yk || !tr) {
    if (cuffs && msnYkUygun()) begin();
    return;
  }
  if (tr.v > msnYkEsik() + (cuffs?.gain ?? 0) || !msnYkYakin() || cuffs?.allowed() === false) {
    MSN.yk = null;
    msnEv('yk_iptal');
    vib(8);
    return;
  }
  const before = secondsToCuff(yk.t);
  yk.t += dt;
  if (yk.t >= MSN_YK.sn) msnYkBitir();
  else if (secondsToCuff(yk.t) !== before) msnTone(880, 0.08, 0.05, 'square');
}
