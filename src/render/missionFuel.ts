import { KU, MSN } from '../missions/state';

// The police chase and the cargo plane lend the player a car, whose fuel (yakıt) is not the player's worry.
/** Whether a mission hides the fuel gauge and its warnings. */
export function polisYakitGizli(): boolean {
  return MSN.on || KU.on;
}
