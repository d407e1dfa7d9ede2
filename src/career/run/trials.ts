/** Tests of one skill: the sprint to 100 km/h, clean upshifts, and the emergency stop. */

import { LS } from '../../drive/level';
import { TONE } from '../../drive/tone';
import type { Level } from '../../drive/types/level';
import { decimalText, labelled } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { spdK, spdN } from '../../i18n/units';
import { showMsg } from '../../vehicle/message';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { levelFail, lose } from './failure';

/** Seconds past its target after which a sprint is given up. */
const SPRINT_PATIENCE = 12;
/** A clean shift has the clutch back within this time, s. */
const CLEAN_SHIFT_T = 1.1;

/**
 * Time runs from the first frame above 1 km/h, kept in `LS.t0`. With a target of 8 s, 100 km/h
 * after 8 s or less wins, later loses, and after more than 20 s the run is given up.
 */
export function sprintTick(target: number): boolean {
  if (LS.t0 === null) {
    if (kmh() <= 1) return false;
    LS.t0 = LS.t;
  }
  const elapsed = LS.t - LS.t0;
  if (kmh() >= 100) {
    const result = `${decimalText(elapsed, 2)}${_L(' sn — hedef ')}${target}${_L(' sn altı')}`;
    return elapsed <= target || lose(labelled('0-100', result));
  }
  if (elapsed > target + SPRINT_PATIENCE) levelFail(_L('Çok yavaş kaldın — kalkışı ve vitesleri topla!'));
  return false;
}

/**
 * A gear that `Number` turns into NaN fails both comparisons, so changes into or out of it are
 * passed over.
 */
const isCounted = (gear: number) => gear >= 1 && gear <= 6;

/**
 * One gear up starts the timing that `judgeShift` ends; a downshift or a skipped gear clears the
 * row at once.
 */
function noteGearChange(from: number, to: number): void {
  if (from === to || !isCounted(from) || !isCounted(to)) return;
  if (to === from + 1) {
    LS.shiftT = LS.t;
    LS.shiftOk = true;
    return;
  }
  LS.good = 0;
  LS.shiftT = null;
  showMsg(_L('Sıralı geçiş yap (1→2→3...)! Seri sıfırlandı.'), TONE.warn, 1.6);
}

function judgeShift(seconds: number, need: number): void {
  const quick = seconds < CLEAN_SHIFT_T;
  // Closes the shift, so that it is judged only once.
  LS.shiftT = null;
  if (LS.shiftOk && quick && S.rpm > 1400 && S.running) {
    LS.good++;
    showMsg(`${_L('KUSURSUZ GEÇİŞ! ')}${LS.good}/${need}`, TONE.success, 1.4);
  } else {
    LS.good = 0;
    showMsg(
      _L('Kötü geçiş (') + (quick ? _L('sarsıntılı') : _L('çok yavaş')) + _L(') — seri sıfırlandı'),
      TONE.warn,
      1.6,
    );
  }
}

export function shiftTick(need: number): boolean {
  // On the first frame there is no last gear, and the current one stands in so that no change is
  // seen.
  noteGearChange(Number(LS.lastGear ?? S.gear), Number(S.gear));
  LS.lastGear = S.gear;
  if (LS.shiftT !== null) {
    // One rough moment spoils the shift for good; only the next upshift sets the flag again.
    if (S.grindFlash > 0 || S.shudder > 0.4) LS.shiftOk = false;
    if (S.clutch < 0.1) judgeShift(LS.t - LS.shiftT, need);
  }
  if (S.launchStalled) {
    // The flag is used up here, so one stall clears the row once.
    S.launchStalled = false;
    LS.good = 0;
  }
  return LS.good >= need;
}

/**
 * The phase in `LS.ph` moves at most one step a frame. With 60 km/h, falling below 45 without
 * braking starts the test over, but once the brake is past 0.4 there is no way back and the
 * distance runs until standstill.
 */
export function brakeTestTick({ v, d }: NonNullable<Level['brakeTest']>): boolean {
  if (LS.ph === 0) {
    if (kmh() < spdK(v)) return false;
    LS.ph = 1;
    showMsg(_L('HIZ TAMAM — ŞİMDİ FREN!'), TONE.info, 2);
  } else if (LS.ph === 1) {
    if (S.brake > 0.4) {
      LS.ph = 2;
      LS.d0 = S.dist;
    } else if (kmh() < spdK(v) - 15) {
      LS.ph = 0;
      showMsg(`${_L('Hız düştü — tekrar ')}${spdN(v)}${_L(' km/s yap')}`, TONE.warn, 1.6);
    }
  } else if (S.speed === 0) {
    // Measured from where the brake was pressed: 26 m passes a limit of 27, 28 m loses.
    const stop = S.dist - LS.d0;
    return stop <= d || lose(`${_L('Duruş mesafesi ')}${decimalText(stop, 1)}${_L(' m — hedef ')}${d}${_L(' m altı')}`);
  }
  return false;
}
