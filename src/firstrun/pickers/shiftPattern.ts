/** The choice between lever and paddles, and of the order of brake and lever. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { _L, _T } from '../../i18n/text';
import { keptGradient } from '../../render/bake';
import { DIM, GREEN, GREY, TEAL, TRACK, YELLOW } from '../../render/hud/style';
import { menuButton, screenBg } from '../../shell/buttons';
import { R } from '../../shell/canvas';
import { disc, line, plate, radialGradient, standAt, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navReset } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { setShiftMode, swapVFUygula, swapVFYazi } from '../../vehicle/controls/settings';
import { vehicle } from '../../vehicle/state';
import { introStart } from '../film/script';
import { requestFilmPictures } from '../film/stage';
import { cardLine, drawPickerCard } from './card';

/** The pattern, and the order (true: brake first); null until the player has touched them. */
export const SHSEL = { sel: null as 'h' | 'seq' | null, swap: null as boolean | null };

export const SHSEL_BTN = R(() => ({ x: shell.DW / 2 - 160, y: shell.DH - 62, w: 320, h: 44 }));

export function shiftCard(index: number): Rect {
  const w = Math.min(420, (shell.DW - 110) / 2);
  return { x: shell.DW / 2 - w - 15 + index * (w + 30), y: 90, w, h: shell.DH - 236 };
}

export function swapCard(index: number): Rect {
  return { x: shell.DW / 2 - 196 + index * 202, y: shell.DH - 124, w: 190, h: 34 };
}

/** From the middle of the gate to its outer slots and ends. */
const GATE = 60;
const GATE_GEARS = '12345R';
const knobPaint = keptGradient('pick:knob', () =>
  radialGradient(-GATE - 4, -GATE - 4, 1, 18, [
    [0, '#f4f6fa'],
    [1, DIM],
  ]),
);

function drawGate(): void {
  const { ctx } = shell;
  ctx.lineCap = 'round';
  ctx.beginPath();
  ctx.moveTo(-GATE, 0);
  ctx.lineTo(GATE, 0);
  for (let x = -GATE; x <= GATE; x += GATE) {
    ctx.moveTo(x, -GATE);
    ctx.lineTo(x, GATE);
  }
  strokePath('#0a0d13', 14);
  strokePath(TRACK, 8);
  for (let index = 0; index < GATE_GEARS.length; index++) {
    const x = GATE * ((index >> 1) - 1);
    const top = index % 2 === 0;
    const colour = index === 0 ? YELLOW : GREY;
    disc(colour, x, top ? -GATE : GATE, 4);
    label(GATE_GEARS[index], x, top ? -GATE - 23 : GATE + 20, boldFont(15), colour);
  }
  label('N', 22, -16, boldFont(15), GREY);
  line('#9aa5b1', 6, 0, 0, -GATE, -GATE);
  disc(knobPaint(), -GATE, -GATE, 13);
}

function drawPaddle(y: number, glyph: string, colour: string): void {
  plate('#0f141c', -70, y - 32, 140, 64, 14);
  strokePath(colour, 2.5);
  label(glyph, 0, y, boldFont(30), colour);
}

function drawPaddles(): void {
  drawPaddle(-46, '▲', GREEN);
  drawPaddle(46, '▼', '#ff8a80');
}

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
    draw: drawPaddles,
  },
] as const;

export function openShiftSel(): void {
  SHSEL.sel = SHSEL.swap = null;
  navReset('shiftsel');
}

function drawPatternCard(index: number): void {
  const pattern = PATTERNS[index];
  const card = shiftCard(index);
  cardLine(card, _L(pattern.title), 26, boldFont(16), drawPickerCard(card, SHSEL.sel === pattern.mode));
  cardLine(card, _L(pattern.about), 46, font(10), GREY);
  const ctx = standAt(card.x + card.w / 2, card.y + 0.58 * card.h, clamp((card.h - 80) / 220, 0.6, 1.4));
  pattern.draw();
  ctx.restore();
}

function drawOrderCard(index: number): void {
  const card = swapCard(index);
  const brakeFirst = index === 1;
  const chosen = (SHSEL.swap ?? vehicle.SWAP_VF) === brakeFirst;
  drawPickerCard(card, chosen, 9, 2.5);
  cardLine(card, swapVFYazi(brakeFirst), card.h / 2, boldFont(12), chosen ? TEAL : GREY);
}

/** The choice of the shift pattern. */
export function drawShiftSel(): void {
  const { DW, DH } = shell;
  screenBg();
  label(_L('🎚 VİTES KALIBINI SEÇ'), DW / 2, 32, boldFont(22), YELLOW);
  label(_L('Nasıl vites atmak istersin? Sonradan ⚙ AYARLAR ekranından değiştirebilirsin.'), DW / 2, 60, font(11), GREY);
  label(_L('KONTROL SIRASI — ekranda hangisi solda dursun?'), DW / 2, DH - 134, boldFont(10), GREY);
  for (let index = 0; index < 2; index++) {
    drawPatternCard(index);
    drawOrderCard(index);
  }
  const chosen = PATTERNS.find(({ mode }) => mode === SHSEL.sel);
  if (chosen) menuButton(SHSEL_BTN, `✔ ${_L(chosen.name)}${_L(' — DEVAM')}`, GREEN, 13);
  else menuButton(SHSEL_BTN, _L('bir kalıba dokun'), DIM, 13);
}

/** A tap on the choice of the shift pattern. */
export function shiftSelTap(g: Point): void {
  // While the player chooses, the film's pictures arrive.
  requestFilmPictures(vehicle.CAR);
  const pattern = PATTERNS.find((_, index) => inRect(g, shiftCard(index)));
  if (pattern) SHSEL.sel = pattern.mode;
  else if (inRect(g, swapCard(0)) || inRect(g, swapCard(1))) {
    SHSEL.swap = inRect(g, swapCard(1));
    swapVFUygula(SHSEL.swap);
  } else if (SHSEL.sel && inRect(g, SHSEL_BTN)) {
    setShiftMode(SHSEL.sel);
    introStart(vehicle.CAR);
  } else return;
  upgradeBlip();
}
