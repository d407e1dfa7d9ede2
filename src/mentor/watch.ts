/** The mentor watches a drive, and tells where an overheated engine's heat comes from. */

import { career } from '../drive/level';
import { _L } from '../i18n/text';
import { topRun } from '../physics/step';
import { shell } from '../shell/state';
import { HEAT_HI_X, UPG_MAX } from '../vehicle/constants';
import { wgHeat } from '../vehicle/factors';
import { RTOP } from '../vehicle/revs';
import { carMix, carWg } from '../vehicle/setup';
import { S, UPG } from '../vehicle/state';
import type { Saying } from './speech';
import { ageBubble, ustaDismiss, ustaQuiet, ustaSay, ustaUp } from './speech';
import { MENTOR } from './state';

/** Seconds over which the sums fade. */
const MENTOR_TAU = 12;
const TOO_HOT = { celsius: 108, seconds: 3 };
const LONG_AGO = -99;

/** The mentor's advice on an engine that runs hot. */
export function ustaHeatAdvise(saying?: Saying): boolean {
  const say = (key: string, text: string) => ustaSay(key, text, saying);
  const window = Math.max(0.5, MENTOR.winAcc);
  const fromBoost = MENTOR.boostAcc / Math.max(0.01, MENTOR.boostAcc + MENTOR.gasAcc + MENTOR.otherAcc) >= 0.4;
  const radiator = ustaUp('radiator', _L(' RADYATÖR soğutmayı artırır.'));
  if (S.fHeat)
    return say('heat_fault', _L('Radyatörün tıkalı (arıza bölümü). Gaz yükünü azalt; uygun yerde gazı bırakıp süzül.'));
  if (MENTOR.hiAcc / window >= 0.35) {
    return say('heat_hirev', _L('Devri kesiciye dayıyorsun, ısı oradan geliyor. Yeşil bandda vites at.') + radiator);
  }
  if (fromBoost && MENTOR.wgAcc / window >= 0.4) {
    return say('heat_wg', _L("Wastegate %100 üstünde, turbo ısıyı katlıyor. Teknik ayardan %100'e indir."));
  }
  if (fromBoost && UPG.inter < UPG_MAX) {
    return say('heat_boost', _L('Turbo ısıyı artırıyor. Turbo ısınmasını azaltmak için garajdan İNTERCOOLER yükselt.'));
  }
  if (carMix() < 0) return say('heat_mix', _L('Karışım zayıf, yanma sıcak. Teknik ayarda karışımı varsayılana getir.'));
  return say('heat_gen', _L('Isı birikiyor. Uygun yerde gazı bırak, süzülerek soğut.') + radiator);
}

function ustaHeatWatch(dt: number): void {
  const kept = Math.exp(-dt / MENTOR_TAU);
  const revs = S.rpm / RTOP();
  MENTOR.boostAcc = MENTOR.boostAcc * kept + S.boost * 0.45 * (1 - 0.25 * UPG.inter) * wgHeat() * dt;
  MENTOR.gasAcc = MENTOR.gasAcc * kept + S.gas * (0.35 + 0.9 * revs) * dt;
  MENTOR.otherAcc = MENTOR.otherAcc * kept + (0.3 * S.spin + 0.12) * dt;
  MENTOR.hiAcc = MENTOR.hiAcc * kept + (revs > HEAT_HI_X && !topRun() ? dt : 0);
  MENTOR.wgAcc = MENTOR.wgAcc * kept + (carWg() > 1 && S.boost > 0.2 ? dt : 0);
  MENTOR.winAcc = MENTOR.winAcc * kept + dt;
  MENTOR.heatT = Math.max(0, MENTOR.heatT + (S.waterT > TOO_HOT.celsius ? dt : -dt / 2));
  if (MENTOR.heatT <= TOO_HOT.seconds || MENTOR.heatSaid) return;
  MENTOR.heatSaid = true;
  ustaHeatAdvise();
}

/** The mentor's ("usta") timer and his watch on the engine's heat. */
export function ustaTick(dt: number): void {
  if (MENTOR.on) ageBubble(dt);
  if (shell.SCREEN !== 'game' || ustaQuiet()) return;
  // His advice has been overtaken, and would lie across the won card's buttons.
  if (MENTOR.on && career.LEVEL && career.lvlDoneT > 0) ustaDismiss();
  if (S.brake > 0.3) MENTOR.lastBrakeT = S.time;
  if (S.running) ustaHeatWatch(dt);
}

/** A new drive begins: the mentor (usta) may give tips again. */
export function ustaResetRun(): void {
  Object.assign(MENTOR, { on: false, runN: 0, closedAt: LONG_AGO, lastBrakeT: LONG_AGO, heatT: 0, heatSaid: false });
  Object.assign(MENTOR, { boostAcc: 0, gasAcc: 0, otherAcc: 0, hiAcc: 0, wgAcc: 0, winAcc: 0 });
}
