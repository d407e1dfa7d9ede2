import { monoNow } from '../core/clock';

// Taps act on the press, and buttons of two screens lie on each other: the second half of a double tap must not buy.

const DEAF_MS = 400;

let arrivedAt = Number.NEGATIVE_INFINITY;

/** The `enter` of every screen on which something can be bought. */
export function noteShopEntry(): void {
  arrivedAt = monoNow();
}

/** Whether the shop screen has only just appeared, and takes no tap yet. */
export const justArrived = (): boolean => monoNow() - arrivedAt < DEAF_MS;
