/** The square icons of offers. */

import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { TAU } from '../../core/math';
import { fading, framed, framedDisc, rule } from '../../shell/draw/panels';
import { polygon } from '../../shell/draw/shapes';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { btnScan } from '../../shell/widgets/buttons';
import { drawGem } from '../gemsDrawing';
import { gkRozet, gkSayac, nySayac } from './campaign';
import { campaignClockInk, LAST_MINUTES, OFFER_INK, pill, pillWidth } from './marks';
import { nyRozet } from './noAds';

/** From 0 to 1 and back in three seconds; at rest on the low tier. */
export const offerPulse = (t: number): number => (shell.GQUAL === 'lo' ? 0.5 : 0.5 + 0.5 * Math.sin((TAU * t) / 3));

function drawFrame(r: Rect, colour: string, t: number): void {
  const { ctx } = shell;
  const radius = Math.min(16, 0.32 * r.h);
  framed(r, radius, fading(r, '#1a2432', '#0a0f17'));
  framed(r, radius, hexA(colour, 0.08));
  btnScan(r, radius, 0.16);
  ctx.save();
  ctx.globalAlpha = 0.7 + 0.3 * offerPulse(t);
  ctx.shadowColor = colour;
  ctx.shadowBlur = shell.GQUAL === 'lo' ? 0 : 6;
  framed(r, radius, '', colour, 2);
  ctx.restore();
  rule(r.x + radius, r.y + 2.5, r.x + r.w - radius, r.y + 2.5, 'rgba(255,255,255,0.3)');
}

function drawTags({ x, y, w, h }: Rect, badge: string, clock: string, clockInk: string): void {
  const [badgeW, clockW] = [Math.min(48, w - 12), Math.max(80, pillWidth(clock, 13))];
  pill(badge, { x: x + (w - badgeW) / 2, y: y + h - 22, w: badgeW, h: 18 }, 14, INK.gold, OFFER_INK.onGold);
  pill(clock, { x: x + (w - clockW) / 2, y: y + h + 4, w: clockW, h: 20 }, 13, OFFER_INK.dark, clockInk);
}

/** The campaign's icon at the second `t`, with `left` ms to go. */
export function gemKampIkonCiz(r: Rect, t: number, left: number): void {
  drawFrame(r, INK.gem, t);
  drawGem(r.x + r.w / 2, r.y + 0.34 * r.h, 0.28 * Math.min(r.w, r.h));
  drawTags(r, gkRozet(), gkSayac(left), campaignClockInk(left));
}

/** The same for the no-ads offer, with a play symbol that is crossed out. The menu shows its wheel instead. */
export function nyIkonCiz(r: Rect, t: number, left: number): void {
  const [x, y, size] = [r.x + r.w / 2, r.y + 0.34 * r.h, 0.22 * Math.min(r.w, r.h)];
  drawFrame(r, INK.purple, t);
  polygon(INK.white, [x - 0.35 * size, y - 0.55 * size, x + 0.6 * size, y, x - 0.35 * size, y + 0.55 * size]);
  framedDisc(x, y, size, '', OFFER_INK.pink, 2);
  rule(x - 0.7 * size, y - 0.7 * size, x + 0.7 * size, y + 0.7 * size, OFFER_INK.pink, 2);
  drawTags(r, nyRozet(), nySayac(left), left <= LAST_MINUTES ? OFFER_INK.urgent : INK.teal);
}
