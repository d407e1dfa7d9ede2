import { monoNow } from '../core/clock';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';

// Taps act on the press, and buttons of two screens lie on each other: the second half of a double tap must not buy.

const DEAF_MS = 400;
/** More game time than a frame can take, s: a longer gap means that another screen was on show. */
const FRAME_GAP = 0.06;

const last = { screen: '', drawnAt: 0, arrivedAt: 0 };

const stillOnShow = (): boolean => last.screen === shell.SCREEN && Math.abs(S.time - last.drawnAt) < FRAME_GAP;

/** Every frame of a shop screen begins with this. */
export function noteShopFrame(): void {
  if (!stillOnShow()) last.arrivedAt = monoNow();
  last.screen = shell.SCREEN;
  last.drawnAt = S.time;
}

/** Whether the shop screen has only just appeared, and takes no tap yet. */
export const justArrived = (): boolean => !stillOnShow() || monoNow() - last.arrivedAt < DEAF_MS;
