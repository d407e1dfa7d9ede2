import { fmtMoney } from '../i18n/figures';
import { INK } from '../shell/palette';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';

/** The garage's feedback: rising coin pops and one toast, each with the game time at which it came. */
export const GFX = {
  pops: [] as { txt: string; t: number }[],
  toast: null as { msg: string; t: number; col: string } | null,
};

/** Shows coins leaving, when there are any, and a toast, when there is a text. */
export function garageFx(amount: number, message: string, colour: string = INK.teal): void {
  if (amount > 0) GFX.pops.push({ txt: `−🪙${fmtMoney(amount)}`, t: S.time });
  if (message) GFX.toast = { msg: message, t: S.time, col: colour };
}

/** Tells ("uyar") the player to wait for the gem request that is in flight. */
export function gemUcustaUyar(): void {
  if (shell.SCREEN === 'cars') tellCarShop('⏳ …', 1.2);
  else garageFx(0, '⏳ …');
}

/** Shows a line in the car shop. */
export function tellCarShop(message: string, seconds: number, colour: string = INK.orange): void {
  CARSHOP_MSG.col = colour;
  CARSHOP_MSG.t = message;
  CARSHOP_MSG.ttl = seconds;
}

/** The car shop's message line, and the seconds it has left. */
export const CARSHOP_MSG = { t: '', ttl: 0, col: '#ff9f43' };
