/** The wheels meet the road: what that costs, shows and sounds like. */

import { clamp, roundTo } from '../../../core/math';
import { kuSesDarbe, kuSesLastik } from '../../../crash3d/sound/synthetic';
import { kuEv } from '../../../crash3d/state';
import { _L } from '../../../i18n/text';
import { CARGO_COL, kuMsg } from '../messages';
import { KU_PUAN } from '../police.data';
import { KU, kuUcakHasar } from '../state';
import { KU_CFG as C } from '../tuning.data';
import { kuCakil } from './crash';
import type { Contact } from './physics';
import { kuLastikTemas } from './tyreSmoke';

/** The nose wheel: so long after the main gear, so far from the tail. */
const NOSE_WHEEL = { delay: 0.35, x: 26.5, smoke: 0.7 };
const MARK_EVERY = 0.05;

/** True when the contact has destroyed the plane. */
export function crashesOn({ sonuc, stall }: Contact): boolean {
  if (sonuc !== 'cakilma' && sonuc !== 'govde') return false;
  kuCakil(sonuc === 'govde' ? 'govde' : stall ? 'stall' : 'sert');
  return true;
}

function hardLanding(): void {
  KU.st.hasar = 1;
  KU.shk = 1.4;
  kuUcakHasar('sert', KU_PUAN.sert);
  kuMsg(_L('Sert iniş! Uçak hasar aldı.'), CARGO_COL.bad, 2.2);
  kuSesDarbe(1);
}

function softLanding(sink: number): void {
  if (sink > C.vySoft) kuUcakHasar('hafif', KU_PUAN.hafif);
  KU.shk = 0.35;
  kuMsg(_L('Yumuşak iniş'), CARGO_COL.good, 1.6);
  kuSesDarbe(0.35);
}

/** The landing's end of the flight; true when the plane has not survived it. */
export function touchedDown(contact: Contact): boolean {
  const sink = roundTo(-contact.vy, 2);
  KU.st.inisVy = sink;
  KU.st.inisSonuc = contact.sonuc;
  kuEv(`temas:${contact.sonuc}`);
  if (crashesOn(contact)) return true;
  if (contact.sonuc === 'sert') hardLanding();
  else softLanding(sink);

  const s = Math.max(0, sink);
  const k = clamp(0.8 + s / 2.5, 0.8, 3);
  kuLastikTemas(C.plGearX, 1.5 * k);
  kuSesLastik(Math.min(2.4, 0.6 + s / 2));
  Object.assign(KU, { dumanBurun: NOSE_WHEEL.delay, izT: 0.6 + 0.35 * k, izAc: 0, izK: k });
  return false;
}

/** The tyres' marks after the touchdown. */
export function stepMarks(dt: number): void {
  if (KU.izT <= 0) return;
  KU.izT -= dt;
  KU.izAc -= dt;
  if (KU.izAc > 0 || !KU.P?.gnd) return;
  KU.izAc = MARK_EVERY;
  kuLastikTemas(C.plGearX, 0.3 * KU.izK);
}

/** The nose wheel touches the road a little later, with a puff of its own. */
export function stepNoseWheel(dt: number): void {
  if (KU.dumanBurun <= 0) return;
  KU.dumanBurun -= dt;
  if (KU.dumanBurun <= 0) kuLastikTemas(NOSE_WHEEL.x, NOSE_WHEEL.smoke);
}
