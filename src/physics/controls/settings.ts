/** The player's choices about the controls: lever or paddles, the assist, and the order of brake and lever. */
import { _L } from '../../i18n/text';
import { relayout } from '../../shell/canvas';
import { pointerMap } from '../../shell/state';
import { lsGet, lsSet } from '../../shell/storage';
import { S, vehicle } from '../../vehicle/state';

export function loadControlSettings(): void {
  vehicle.SHIFT_MODE = lsGet('zq_shift') === 'seq' ? 'seq' : 'h';
  vehicle.H_ASSIST = lsGet('zq_hassist') !== '0';
  vehicle.SWAP_VF = lsGet('zq_swapvf') !== '0';
  relayout();
}

export function saveShiftMode(): void {
  lsSet('zq_shift', vehicle.SHIFT_MODE);
  // The mentor suggests the paddles only to those who have never tried them.
  if (vehicle.SHIFT_MODE === 'seq') lsSet('zq_seqtry', '1');
}

export function hAssistSet(on: boolean): void {
  vehicle.H_ASSIST = on;
  lsSet('zq_hassist', on ? '1' : '0');
}

/** Chooses lever or paddles. The lever always comes with its assist switched on. */
export function setShiftMode(mode: typeof vehicle.SHIFT_MODE): void {
  vehicle.SHIFT_MODE = mode;
  if (mode === 'h') hAssistSet(true);
  saveShiftMode();
  relayout();
}

/** Stores whether lever ("vites") and brake ("fren") have changed places. */
export function saveSwapVF(): void {
  lsSet('zq_swapvf', vehicle.SWAP_VF ? '1' : '0');
}

/** "Apply" an order of brake and lever; false when it is in force already. */
export function swapVFUygula(brakeFirst: boolean): boolean {
  if (vehicle.SWAP_VF === brakeFirst) return false;
  // No finger may keep hold of a control that moves away under it.
  pointerMap.clear();
  vehicle.LEVER_DRAG = null;
  vehicle.LEVER_ARMED = false;
  S.brake = S.gas = S.clutch = 0;

  vehicle.SWAP_VF = brakeFirst;
  saveSwapVF();
  relayout();
  return true;
}

/** The "text" of an order. */
export function swapVFYazi(brakeFirst: boolean): string {
  return brakeFirst ? _L('FREN · VİTES') : _L('VİTES · FREN');
}
