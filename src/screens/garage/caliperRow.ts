/*
 * Draws the row of caliper colours and handles taps on it. Both take the swatches' places from the
 * same function, so what is drawn is what can be hit. The choice belongs to the current car and is
 * read anew at each drawing. While the car's look brings its own caliper, the row is dimmed and
 * taps change nothing.
 */
import { equipSound } from '../../audio/sfx/chimes';
import { KALIPER, kaliperIdx, kaliperSec } from '../../carart/calipers/choice';
import { gomuluTeker } from '../../carart/look';
import type { Point } from '../../core/geometry';
import { garageFx } from '../../garage/feedback';
import { _L } from '../../i18n/text';
import { framedDisc, rule } from '../../shell/draw/panels';
import { write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { UI } from '../../shell/palette';
import { shell } from '../../shell/state';
import { car } from '../../vehicle/cars';
import { vehicle } from '../../vehicle/state';
import { YG } from './layout';

const ROW = { margin: 14, ruleY: 400, labelY: 422 };
/** A tap counts a little outside the swatch too. */
const TAP_RADIUS = 16;

/** The swatch of a caliper's colour. */
export const kaliperSw = (colour: number): Point & { r: number } => ({ x: YG.px + 28 + 34 * colour, y: 454, r: 12 });

/** The caliper row ("satır") of the garage's paint tab. */
export function kaliperSatirCiz(): void {
  const left = YG.px + ROW.margin;
  const right = YG.px + YG.pw - ROW.margin;
  const locked = gomuluTeker(car()) !== null;
  rule(left, ROW.ruleY, right, ROW.ruleY, UI.border);
  write(_L('KALİPER'), left, ROW.labelY, boldFont(14), UI.text);
  write(
    locked ? _L('kaplamanın kendi kaliperi var') : _L('ücretsiz · renge dokun'),
    right,
    ROW.labelY,
    font(10),
    UI.muted,
    'right',
  );

  shell.ctx.save();
  if (locked) shell.ctx.globalAlpha = 0.28;
  KALIPER.renk.forEach((fill, colour) => {
    const { x, y, r } = kaliperSw(colour);
    // No swatch is marked while locked, since the chosen colour is not the one on the car.
    const chosen = !locked && colour === kaliperIdx(vehicle.CAR);
    framedDisc(x, y, r, fill, chosen ? UI.primary : UI.border, chosen ? 3 : 1.5);
  });
  shell.ctx.restore();
}

/** A tap on the paint tab; true when it was on one of the row's swatches. */
export function kaliperTap(tap: Point): boolean {
  // The swatches stand 34 apart and two radii make 32, so a tap can match one swatch at most.
  const colour = KALIPER.renk.findIndex(
    (_, k) => Math.hypot(tap.x - kaliperSw(k).x, tap.y - kaliperSw(k).y) <= TAP_RADIUS,
  );
  if (colour < 0) return false;
  // `kaliperSec` runs last, so a locked row or the colour already chosen never reaches it, and
  // sound and notice follow only when it reports success.
  if (!gomuluTeker(car()) && colour !== kaliperIdx(vehicle.CAR) && kaliperSec(vehicle.CAR, colour)) {
    equipSound();
    garageFx(0, _L('KALİPER BOYANDI'), UI.primary);
  }
  // The tap is used up even if nothing changed.
  return true;
}
