/** The one rule through which every gear change goes, whether from lever, paddles, keys or an autopilot. */

import { blowOff } from '../../audio/sfx/blowOff';
import { grind } from '../../audio/sfx/chimes';
import { vib } from '../../audio/sfx/haptics';
import { guard } from '../../core/guard';
import { clamp } from '../../core/math';
import { modeHas, ofMode } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { ordinal } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { CLUTCH_DOWN, MSG } from '../../vehicle/constants';
import { carGearOrder, forwardGears, gearNumber } from '../../vehicle/gears';
import { showMsg } from '../../vehicle/message';
import { SHIFT, type ShiftGrade, shiftColor, shiftSample } from '../../vehicle/shiftGrade';
import { type Gear, S } from '../../vehicle/state';

/** Perfect upshifts running that earn a burst of nitro in an elimination race, and its seconds. */
const CHAIN_LENGTH = 3;
const MINI_NITRO = 2;

/** The box would grind: the engine runs and the clutch isn't down. */
export function gearboxLoaded(): boolean {
  return S.running && S.clutch < CLUTCH_DOWN;
}

function refuse(reason: string): void {
  S.grindFlash = 1;
  grind();
  showMsg(reason, MSG.warn, 1.6);
}

/** Puts the lever into a gear with no questions asked, and says so. */
export function engageGear(gear: Gear): void {
  S.leverPos = carGearOrder().indexOf(gear);
  S.gear = gear;
  if (gear === 'N') showMsg(_L('Boş vites (N)'), MSG.plain, 1);
  else if (gear === 'R') showMsg(_L('R. vites takıldı (geri)'), MSG.info, 1.2);
  else showMsg(_L('{n}. vites takıldı').replace('{n}', ordinal(gear)), MSG.info, 1.2);
}

/** Counts a perfect shift towards the elimination race's chain; what to tell the driver. */
function perfectShiftText(): string {
  const text = 'PERFECT SHIFT ⚡';
  if (!MPR.on || MPR.mode !== 'elim' || MPR.elim || MPR.fin !== null) return text;
  MPR.psN++;
  if (MPR.psN < CHAIN_LENGTH) return text + _L(' zincir ×') + MPR.psN;
  MPR.psN = 0;
  S.nosOn = 1;
  S.nosT = MINI_NITRO;
  S.nosDelay = 0;
  guard(blowOff);
  return _L('PERFECT ZİNCİR ×3 → MİNİ NİTRO! ⚡');
}

function rewardUpshift(grade: ShiftGrade): void {
  const colour = shiftColor(grade) ?? MSG.plain;
  if (grade === 'perfect') {
    S.psT = SHIFT.perfectT;
    S.psMul = SHIFT.perfectMul;
    showMsg(perfectShiftText(), colour, 1.3);
    return;
  }
  MPR.psN = 0;
  if (grade === 'good') {
    S.psT = SHIFT.goodT;
    S.psMul = SHIFT.goodMul;
    showMsg('GOOD SHIFT', colour, 1.1);
  } else if (!modeHas('lesson')) {
    // A beginner changes up when he is told to.
    showMsg(grade === 'late' ? _L('GEÇ VİTES') : _L('ERKEN VİTES'), colour, 1.1);
  }
}

function changeTo(target: Gear): void {
  const from = gearNumber(S.gear);
  const to = gearNumber(target);
  engageGear(target);
  // Neutral keeps the clutch press's sample, so that 2 → N → 3 is judged as one shift.
  if (target === 'N') return;
  vib(Math.abs(to - from) === 1 ? 12 : 18);

  const sampled = S.psLockT > 0;
  const source = from || (sampled ? S.psLockG : 0);
  S.psT = 0;
  S.psMul = 1;
  S.psLockT = 0;
  if (S.running && source >= 1 && to === source + 1 && S.speed > 3) rewardUpshift(shiftSample(sampled).grade);
}

function select(target: Gear): void {
  if (target === S.gear || !carGearOrder().includes(target)) return;
  if (gearboxLoaded()) refuse(_L('Vites geçmiyor — DEBRİYAJA tam bas!'));
  else if (target === 'R' && S.speed > 1) refuse(_L('Geri vites için önce DUR!'));
  else changeTo(target);
}

/** The one way to change gear. A refusal leaves `S.gear` as it is and raises `S.grindFlash`. */
export function trySetGear(target: Gear): void {
  const around = ofMode('gearChange');
  if (around) around(() => select(target));
  else select(target);
}

/** Selects by place in `carGearOrder()`, top gear first. */
export function trySetLever(slot: number): void {
  const order = carGearOrder();
  trySetGear(order[clamp(slot, 0, order.length - 1)]);
}

/** The paddles' gears from the bottom up. */
export function seqList(): Gear[] {
  return ['R', 'N', ...forwardGears()];
}

/** One pull of a paddle: +1 up, −1 down. */
export function seqShift(dir: number): void {
  const gears = seqList();
  const place = gears.indexOf(gears.includes(S.gear) ? S.gear : 'N');
  const target = gears[clamp(place + dir, 0, gears.length - 1)];
  if (target !== S.gear) trySetGear(target);
}
