/*
 * Draws the garage's paint tab and answers taps on it. Drawing and tapping take their places from
 * the same layout helpers, ygPaintSw, neonDot and ygNeonRects, so a tap lands on what is shown.
 * Both read the chosen paint from UPG and the underglow from NEON; a tap that changes either one
 * saves it and plays a sound. The caliper row is drawn and tapped through its own module.
 */
import { gemUcusta } from '../../account/gems';
import { equipSound } from '../../audio/sfx/chimes';
import { inRect, type Point } from '../../core/geometry';
import { garageFx, gemUcustaUyar } from '../../garage/feedback';
import { NEON_COLS, neonStatus } from '../../garage/neon';
import { saveNeon, saveUpg } from '../../garage/saves';
import { garage, NEON, UOWN } from '../../garage/state';
import { boyaKilitli } from '../../garage/variants';
import { _L } from '../../i18n/text';
import { NEON_PRICE } from '../../rules/prices';
import { framedDisc, rule } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { shell } from '../../shell/state';
import { storeTogether } from '../../shell/storage';
import { askBuy } from '../../shop/buy/dialog';
import { buyNeon } from '../../shop/buy/parts';
import { drawPaintSwatch } from '../../vehicle/paints';
import { PAINTS } from '../../vehicle/paints.data';
import { UPG, vehicle } from '../../vehicle/state';
import { buyButtonTap, ROLE, ygActBtn, ygBuyBtn } from './buttons';
import { kaliperSatirCiz, kaliperTap } from './caliperRow';
import { drawPanelHeader } from './carousel';
import { YG, ygNeonRects, ygPaintSw } from './layout';

const PAINT_REACH = 22;
const DOT_RADIUS = 12;
/**
 * Half of the 34 between neighbouring dots, so two reaches touch but do not overlap.
 */
const DOT_REACH = 17;

/**
 * Dot 2 stands at YG.px + 28 + 68, which is YG.px + 96.
 */
const neonDot = (k: number): Point => ({ x: YG.px + 28 + k * 34, y: ygNeonRects().dotY });
const within = (g: Point, centre: Point, reach: number): boolean => Math.hypot(g.x - centre.x, g.y - centre.y) <= reach;

function paintCaption(): string {
  const { name, met, lansman } = PAINTS[UPG.paint];
  return _L(name) + (met ? _L('  ·  METALİK') : '') + (lansman === vehicle.CAR ? _L('  ·  LANSMAN RENGİ') : '');
}

function drawPaints(): void {
  const locked = boyaKilitli();
  const middle = YG.px + YG.pw / 2;
  const room = YG.pw - 28;
  drawPanelHeader(_L('BOYA'), locked ? _L('kaplama takılı') : _L('ücretsiz · S orijinal · M metalik'));
  shell.ctx.globalAlpha = locked ? 0.28 : 1;
  PAINTS.forEach((paint, k) => {
    const { x, y, r } = ygPaintSw(k);
    drawPaintSwatch(paint, x, y, r, !locked && k === UPG.paint);
  });
  // Full opacity has to be back before the text, or the notice about the wrap would be as faint as
  // the locked swatches.
  shell.ctx.globalAlpha = 1;
  if (locked) {
    writeFitted(_L('🎨 Kaplama boyanamaz'), middle, 262, 13, INK.orange, 'center', room);
    writeFitted(_L('Boyayı açmak için kaplamayı çıkar.'), middle, 280, 10, UI.muted, 'center', room, font);
  } else writeFitted(paintCaption(), middle, 270, 15, UI.text, 'center', room);
}

function drawNeonRow(): void {
  const { act } = ygNeonRects();
  const left = YG.px + 14;
  const hint = NEON.own ? neonStatus() + _L(' — renge dokun') : _L('Bir kez montaj — sonra renk seçilir');
  rule(left, 296, YG.px + YG.pw - 14, 296, UI.border);
  write(_L('NEON'), left, 318, boldFont(14), UI.text);
  writeFitted(hint, left, 340, 11, UI.muted, 'left', act.x - left - 8, font);
  // Until the kit is mounted the dots stay undrawn, and the button shows the price instead of the
  // on and off switch.
  if (!NEON.own) {
    ygBuyBtn(act, _L('MONTAJ'), NEON_PRICE, ...ROLE.primary);
    return;
  }
  NEON_COLS.forEach(({ c }, k) => {
    const { x, y } = neonDot(k);
    if (NEON.on && k === NEON.col) framedDisc(x, y, DOT_RADIUS, c, UI.primary, 3);
    else framedDisc(x, y, DOT_RADIUS, c, UI.border, 1.5);
  });
  ygActBtn(act, NEON.on ? _L('KAPAT') : _L('AÇ'), null, ...ROLE.primary);
}

/** Draws the garage's paint tab. */
export function drawYPaint(): void {
  drawPaints();
  drawNeonRow();
  kaliperSatirCiz();
}

function choosePaint(k: number): void {
  if (boyaKilitli()) garageFx(0, _L('🎨 Kaplama boyanamaz — önce kaplamayı çıkar'), INK.orange);
  else if (k !== UPG.paint) {
    UPG.paint = k;
    // Keeps the highest paint index chosen so far: after paint 5 and then paint 2, UPG.paint is 2
    // while this stays 5.
    UOWN.paint = Math.max(UOWN.paint, k);
    saveUpg();
    equipSound();
    garageFx(0, _L('BOYANDI: ') + _L(PAINTS[k].name), UI.gold);
  }
}

/** With enough coins the underglow is bought at once; only gems need the dialog. */
function wantNeon(): void {
  if (gemUcusta()) gemUcustaUyar();
  else if (garage.MONEY >= NEON_PRICE) storeTogether(buyNeon);
  else askBuy(buyNeon, NEON_PRICE, _L('NEON MONTAJ'), { kind: 'neon' });
}

/**
 * Switching off passes the present colour back in, so the next switching on shows the same one.
 */
function setNeon(on: number, colour: number): void {
  NEON.on = on;
  NEON.col = colour;
  saveNeon();
  equipSound();
}

export function paintTap(g: Point): void {
  // The caliper row has the first say, and a tap it takes goes no further.
  if (kaliperTap(g)) return;
  const { act } = ygNeonRects();
  const paint = PAINTS.findIndex((_, k) => within(g, ygPaintSw(k), PAINT_REACH));
  const dot = NEON_COLS.findIndex((_, k) => within(g, neonDot(k), DOT_REACH));
  // The order matters. Paints come before the neon row, and until the kit is owned a tap that hit
  // no paint goes to the buy button, even where a dot would be. Afterwards a dot also turns the
  // light on, while the button only toggles it.
  if (paint >= 0) choosePaint(paint);
  else if (!NEON.own) buyButtonTap(g, act, NEON_PRICE, wantNeon);
  else if (dot >= 0) setNeon(1, dot);
  else if (inRect(g, act)) setNeon(NEON.on ? 0 : 1, NEON.col);
}
