/** The film's screen. */

import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { GREY, LIGHT, throb } from '../../render/hud/style';
import { R } from '../../shell/canvas';
import { plate } from '../../shell/draw/shapes';
import { label, widthOf } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { UIM } from '../../shell/margins';
import { navReset } from '../../shell/navigation';
import { type Screen, taking } from '../../shell/screen';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { drawFilmedCar } from './car';
import { drawManOutside } from './man';
import { INTRO, PHASE } from './reel';
import { introEnd, introTick } from './script';
import { drawSeafront } from './seafront';
import { drawSmoke } from './smoke';
import { drawRisingLogo } from './splash';
import { filmedCar, introGeo } from './stage';

export const INTRO_SKIP = R(() => ({ x: shell.DW - 112 - UIM, y: 8, w: 98, h: 30 }));

/** A line that stays readable over the bright sky. */
function subtitle(text: string, y: number, size: number, alpha: number): void {
  const { ctx, DW } = shell;
  // 14 on each side of the text, the same as the plate's corner radius.
  const width = widthOf(text, boldFont(size)) + 28;
  ctx.globalAlpha = alpha;
  plate('rgba(10,13,19,0.55)', (DW - width) / 2, y - 14, width, 28, 14);
  label(text, DW / 2, y, boldFont(size), LIGHT);
  ctx.globalAlpha = 1;
}

/** The film of the new car. */
export function drawIntro(): void {
  drawSeafront();
  if (INTRO.ph >= PHASE.rise) drawRisingLogo();
  // From `rise` on the car is no longer drawn. The result keeps the man from appearing twice: when
  // he is already in the doorway, `drawManOutside` is not called. After `shut` that call draws
  // nothing.
  const manDrawn = INTRO.ph < PHASE.rise && drawFilmedCar();
  drawSmoke();
  if (!manDrawn) drawManOutside();
  if (INTRO.ph <= PHASE.shut) subtitle(filmedCar().label + _L(' · ilk sürüş'), 24, 14, 0.85);
  if (INTRO.ph === PHASE.float) subtitle(_L('dokun → devam'), shell.DH - 30, 13, throb(4));
  menuButton(INTRO_SKIP, _L('⏭ ATLA'), GREY, 11);
}

/**
 * The end of the film is noticed here: once `INTRO.on` is false, the next step goes to the menu
 * without advancing the film.
 */
function stepFilm(dt: number): void {
  if (!INTRO.on) {
    navReset('menu');
    return;
  }
  introGeo();
  introTick(dt);
}

/** A tap on the film. */
export function introTap(g: Point): void {
  // Until the logo rises only the skip button ends the film; from then on a tap anywhere does,
  // even before the line that invites it appears in `float`.
  if (INTRO.ph >= PHASE.rise || inRect(g, INTRO_SKIP)) introEnd();
}

/**
 * Escape and back end the film in any phase, through the same `introEnd` as a tap.
 */
export const filmScreen: Screen = {
  step: stepFilm,
  draw: drawIntro,
  tap: introTap,
  keys: { escape: introEnd },
  back: taking(introEnd),
};
