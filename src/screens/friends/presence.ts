import { hexA } from '../../core/color';
import { framedDisc } from '../../shell/draw/panels';
import { INK } from '../../shell/palette';
import { S } from '../../vehicle/state';

/** The dot beside a player's picture: green with a pulsing halo while he is online. */
export function drawPresence(x: number, y: number, radius: number, online: boolean): void {
  if (online) framedDisc(x, y, radius * (1.5 + 0.35 * Math.sin(4 * S.time)), hexA(INK.green, 0.28));
  framedDisc(x, y, radius, online ? INK.green : INK.dim, '#0f1622', 1.5);
}
