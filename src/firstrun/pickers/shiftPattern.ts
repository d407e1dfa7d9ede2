/** The choice between lever and paddles, and of the order of brake and lever. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { _L, _T } from '../../i18n/text';
import { setShiftMode, swapVFUygula, swapVFYazi } from '../../physics/controls/settings';
import { drawLever, paintGate } from '../../render/controls/drawLever';
import { drawPaddles, paintPaddleHousing } from '../../render/controls/drawPaddles';
import { GREEN, GREY, PALE, TEAL } from '../../render/hud/style';
import { R } from '../../shell/canvas';
import { standAt } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navReset } from '../../shell/navigation';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { menuButton } from '../../shell/widgets/buttons';
import { LEVER } from '../../vehicle/controlLayout';
import { vehicle } from '../../vehicle/state';
import { introStart } from '../film/script';
import { requestFilmPictures } from '../film/stage';
import { cardLine, drawPickerBackdrop, drawPickerCard, drawPickerTitle, drawTick } from './card';

/** The pattern, and the order (true: brake first); null until the player has touched them. */
export const SHSEL = { sel: null as 'h' | 'seq' | null, swap: null as boolean | null };

/** The button that confirms the choice of shift pattern. */
export const SHSEL_BTN = R(() => ({ x: shell.DW / 2 - 160, y: shell.DH - 62, w: 320, h: 44 }));

/**
 * Two cards with a gap of 30, centred. At a width of 900 each is 395 wide, at x 40 and 465; from
 * 950 on they stay at 420. Their bottom edge is at DH - 146, which leaves room for the heading,
 * the order cards and the button.
 */
export function shiftCard(index: number): Rect {
  const w = Math.min(420, (shell.DW - 110) / 2);
  return { x: shell.DW / 2 - w - 15 + index * (w + 30), y: 90, w, h: shell.DH - 236 };
}

/**
 * The step of 202 is the width of 190 plus a gap of 12, so the pair spans 196 to either side of
 * the middle.
 */
export function swapCard(index: number): Rect {
  return { x: shell.DW / 2 - 196 + index * 202, y: shell.DH - 124, w: 190, h: 34 };
}

function drawGate(): void {
  paintGate();
  drawLever();
}

function drawPaddlePair(): void {
  paintPaddleHousing();
  drawPaddles();
}

/**
 * The position in this list is also the card's index for drawing and for taps, and `mode` is what
 * `setShiftMode` is given in the end.
 */
const PATTERNS = [
  {
    mode: 'h',
    name: _T('H-KALIBI'),
    title: _T('H-KALIBI  (manuel kol)'),
    about: _T('Kolu yuvaya sürükle — gerçek şanzıman hissi'),
    draw: drawGate,
  },
  {
    mode: 'seq',
    name: _T('PADDLE ▲▼'),
    title: _T('PADDLE ▲▼  (sıralı)'),
    about: _T('İki buton: yukarı / aşağı — hızlı ve kolay'),
    draw: drawPaddlePair,
  },
] as const;

/** Opens the choice of shift pattern. */
export function openShiftSel(): void {
  // With `swap` back at null, the order cards show the setting in force, `vehicle.SWAP_VF`, until
  // one is tapped.
  SHSEL.sel = SHSEL.swap = null;
  navReset('shiftsel');
}

function drawPatternCard(index: number): void {
  const pattern = PATTERNS[index];
  const card = shiftCard(index);
  // The card is painted while the arguments are evaluated, before the title is written, so the
  // title lands on top of it and in the colour it returns.
  cardLine(card, _L(pattern.title), 26, boldFont(20), drawPickerCard(card, SHSEL.sel === pattern.mode));
  cardLine(card, _L(pattern.about), 51, font(14), PALE);
  if (SHSEL.sel === pattern.mode) drawTick(card);
  // The very control that the player will find in the car.
  const picture = { x: card.x + (card.w - LEVER.w) / 2, y: card.y + 76, w: LEVER.w, h: LEVER.h };
  uiSpr('pattern', picture, pattern.mode, () => {
    // The controls draw themselves at their place in the car, so the origin is moved by the
    // difference: with LEVER.x at 700 and the picture at 100, everything shifts left by 600. The
    // paddles are placed by the lever's rectangle too.
    const ctx = standAt(picture.x - LEVER.x, picture.y - LEVER.y);
    pattern.draw();
    ctx.restore();
  });
}

function drawOrderCard(index: number): void {
  const card = swapCard(index);
  // Card 1 stands for brake first; `shiftSelTap` relies on the same numbering.
  const brakeFirst = index === 1;
  const chosen = (SHSEL.swap ?? vehicle.SWAP_VF) === brakeFirst;
  drawPickerCard(card, chosen, 9, 2.5);
  cardLine(card, swapVFYazi(brakeFirst), card.h / 2, boldFont(14), chosen ? TEAL : PALE);
}

/** The choice of the shift pattern. */
export function drawShiftSel(): void {
  const { DW, DH } = shell;
  drawPickerBackdrop();
  drawPickerTitle(
    _L('🎚 VİTES KALIBINI SEÇ'),
    _L('Nasıl vites atmak istersin? Sonradan ⚙ AYARLAR ekranından değiştirebilirsin.'),
  );
  label(_L('KONTROL SIRASI — ekranda hangisi solda dursun?'), DW / 2, DH - 134, boldFont(12), PALE);
  for (let index = 0; index < 2; index++) {
    drawPatternCard(index);
    drawOrderCard(index);
  }
  // Until a pattern is chosen the button is only a grey hint, and `shiftSelTap` ignores taps on
  // it. The order needs no choice, as it has a current value.
  const chosen = PATTERNS.find(({ mode }) => mode === SHSEL.sel);
  if (chosen) menuButton(SHSEL_BTN, `✔ ${_L(chosen.name)}${_L(' — DEVAM')}`, GREEN, 15);
  else menuButton(SHSEL_BTN, _L('bir kalıba dokun'), GREY, 14);
}

/** A tap on the choice of the shift pattern. */
export function shiftSelTap(g: Point): void {
  // While the player chooses, the film's pictures arrive.
  requestFilmPictures(vehicle.CAR);
  const pattern = PATTERNS.find((_, index) => inRect(g, shiftCard(index)));
  if (pattern) SHSEL.sel = pattern.mode;
  else if (inRect(g, swapCard(0)) || inRect(g, swapCard(1))) {
    SHSEL.swap = inRect(g, swapCard(1));
    // The order takes effect at once, whereas the pattern is only noted in `SHSEL.sel` and applied
    // by the confirming button.
    swapVFUygula(SHSEL.swap);
  } else if (SHSEL.sel && inRect(g, SHSEL_BTN)) {
    // The mode is set before the film starts, which is where this screen hands over.
    setShiftMode(SHSEL.sel);
    introStart(vehicle.CAR);
  } else return;
  // Reached by every tap that did something; a miss has returned above without a sound.
  upgradeBlip();
}

export const shiftPatternScreen: Screen = { draw: drawShiftSel, tap: shiftSelTap };
