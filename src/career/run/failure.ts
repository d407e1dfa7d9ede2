/** The rules by which a level is lost. Mentor and telemetry recognise a failure by its text: keep the wording. */

import { spAdSampSay } from '../../ads/cadence';
import { thunk } from '../../audio/sfx/chimes';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { career, curChapterKey, LS } from '../../drive/level';
import { lightRed, pedUnsafe } from '../../drive/signals';
import type { Level } from '../../drive/types/level';
import { _L } from '../../i18n/text';
import { spdK, spdN, spdU } from '../../i18n/units';
import { ustaOnFail } from '../../mentor/coaching';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { lvEvFail } from './telemetry';

/** Driving this far ahead loses a level whose pocket lies behind the start, m. */
const WRONG_WAY = 20;

/** Puts the fail card up, without a sound or the mentor's advice. */
export function markFailed(reason: string, why?: string): void {
  career.lvlFailT = 1;
  LS.reason = reason;
  LS.cardMsg = '';
  LS.doneAt = monoNow();
  guard(lvEvFail, reason, why);
  const key = curChapterKey();
  if (key && !LS.adSay) {
    LS.adSay = true;
    guard(spAdSampSay, key);
  }
  S.gas = 0;
}

export function levelFail(reason: string): void {
  markFailed(reason);
  thunk();
  guard(ustaOnFail, reason);
}

/** For a mode's tick: loses the level and answers "not won". */
export function lose(reason: string): false {
  levelFail(reason);
  return false;
}

function ranOut(): string | null {
  if (LS.tlim > 0 && LS.t > LS.tlim + LS.bonusT) return _L('Süre doldu!');
  if (S.fuel === null || S.fuel > 0) return null;
  return S.fuelLegacy
    ? _L('Yakıt bitti!')
    : _L('YAKIT BİTTİ! Depon bu ayarı taşımadı — boostu kıs veya karışımı zayıflat.');
}

function wentAstray({ park, rollLim }: Level): string | null {
  if (park && park.c < 0) {
    if (S.dist > WRONG_WAY) {
      career.PARK_HINT_LEVEL = career.LEVEL && { ...career.LEVEL };
      return _L('Park yeri arkanda! Geri vitese tak ve geri geri git.');
    }
    return rollLim !== undefined && S.dist < park.c - rollLim ? _L('Cebi kaçırdın — çok geri kaydın!') : null;
  }
  return rollLim !== undefined && S.dist < Math.max(0, LS.maxD ?? 0) - rollLim ? _L('Çok geri kaydın!') : null;
}

function brokeLimit({ spdLim, brkLim, chainMax, taxi, oilLim }: Level): string | null {
  if (S.cargo && S.cargo.hp <= 0) return _L('Yolcu dayanamadı — aracı terk etti!');
  if (spdLim && kmh() > spdK(spdLim)) return `${_L('Hız limitini aştın! (maks ')}${spdN(spdLim)} ${spdU()})`;
  if (brkLim && S.brakeT > brkLim) return _L('Frenler yandı!');
  if (chainMax && S.chain && kmh() > spdK(chainMax)) return _L('Zincirle çok hızlı gittin!');
  if (taxi?.minQ && LS.phase === 'ride' && LS.q < taxi.minQ) return _L('Müşteri dehşet içinde kaçtı!');
  if (oilLim && S.oilT > oilLim) return _L('Yağ aşırı ısındı! Mola verip motoru dinlendirmeliydin.');
  return null;
}

function ranSignal({ lights, peds }: Level, from: number): string | null {
  if (lights) {
    for (const light of lights) {
      if (from < light.d && light.d <= S.dist && lightRed(light)) return _L('Kırmızı ışıkta geçtin!');
    }
  }
  for (let i = 0; peds && i < peds.length; i++) {
    if (from < peds[i].d && peds[i].d <= S.dist && pedUnsafe(LS.ped[i])) return _L('Yayaya yol vermedin!');
  }
  return null;
}

/** The first shared rule that the car breaks, or null. It notes where the car is: call it once a frame. */
export function commonFail(level: Level): string | null {
  const from = LS.pd;
  const reason = ranOut() ?? wentAstray(level) ?? brokeLimit(level) ?? ranSignal(level, from);
  LS.pd = S.dist;
  LS.maxD = Math.max(LS.maxD ?? S.dist, S.dist);
  return reason;
}
