/** The cards that end a career level. The career handles the taps, on the same rectangles. */

import { lvlPassGosterilsin, passLeft } from '../career/progress/progress';
import { claimWaitsForServer } from '../career/progress/replays';
import { SP_AD_MUL, x3Left, x5AlindiEt, x5DugmeEt, x5Durum, x5Sayac } from '../career/result/adReward';
import { LVB_R1, LVB_R2, LVB_R3, lvlDoneBtns, lvlShownPay } from '../career/result/cards';
import { CHAPTERS, LS } from '../career/state';
import type { LevelRef } from '../career/types/level';
import { monoNow } from '../core/clock';
import type { Rect } from '../core/geometry';
import { clamp01 } from '../core/math';
import { fmtMoney } from '../garage/format';
import { _L } from '../i18n/text';
import { menuButton } from '../shell/buttons';
import { roundRect } from '../shell/canvas';
import { box, plate, standAt, strokePath } from '../shell/draw/shapes';
import { label } from '../shell/draw/text';
import { boldFont, font } from '../shell/fonts';
import { drawMessage } from '../shell/message';
import { shell } from '../shell/state';
import { adCdEtiket } from '../shop/hooks';
import { S } from '../vehicle/state';
import { drawConfetti } from './fx/celebration';
import { RANK_COL } from './fx/state';

const TEAL = '#4ecdc4';
const GOLD = '#ffd166';
const GREY = '#8593a8';
/** Seconds in which the reward counts up, the stamp settles, and the stamp appears. */
const COUNT_UP = 0.9;
const STAMP_SETTLE = 0.35;
const STAMP_APPEAR = 0.15;
const WAITING_DOTS = ['•  ', '•• ', '•••'];
const DOT_MS = 320;
/** A message stands this far above the won card. */
const MESSAGE_RISE = 48;
/** The plate behind a lost level's texts and buttons; it is taller with the pass. */
const FAIL_PLATE = { top: 132, w: 560, h: 238, withPass: 304 };

/**
 * The edge is stroked on the path that `plate` has just filled, so nothing may begin another path
 * between the two calls. The stroke is centred on the outline, so one unit of its width falls
 * outside the rectangle.
 */
function outlined({ x, y, w, h }: Rect, radius: number, fill: string, edge: string): void {
  plate(fill, x, y, w, h, radius);
  strokePath(edge, 2);
}

/**
 * An `LS.x3m` that is unset or 0 falls back to `SP_AD_MUL`.
 */
const multiplier = () => LS.x3m || SP_AD_MUL;

/**
 * A pending replay shows dots picked by the clock, because there is no sum to count yet. Otherwise
 * the sum grows linearly and `clamp01` holds it at the full pay: for a pay of 1000, 0.45 s gives
 * 500, and from 0.9 s on it stays 1000.
 */
function rewardText(seconds: number): string {
  if (LS.replayPending) return `+🪙 ${WAITING_DOTS[Math.floor(monoNow() / DOT_MS) % WAITING_DOTS.length]}`;
  const counted = Math.round(lvlShownPay() * clamp01(seconds / COUNT_UP));
  return `+🪙${fmtMoney(counted)}${LS.x3 ? `  ×${multiplier()}` : ''}`;
}

/**
 * The first match wins: a first finish hides the replay notes, and a daily task comes before both
 * limits.
 */
function rewardNote(): string {
  if (!LS.replay) return _L('ilk bitirme') + (LS.perfect ? _L('  ·  KUSURSUZ +🪙150') : '');
  if (LS.daily) return _L('📅 günlük görev: TAM ödül');
  if (LS.rxYok) return _L('tekrar ödülü yakında');
  return LS.replayLimit ? _L('günlük 3 tekrar ödülü kullanıldı') : _L('tekrar oynama: ödülün %40ı');
}

/**
 * The stamp shrinks from 1.7 times its size to 1 while it fades in: at 0.175 s it is 1.35 times as
 * large and already opaque. The final `restore` undoes the move, scale, turn and alpha together.
 */
function drawStamp(x: number, y: number, seconds: number): void {
  const rank = LS.rank ?? 'A';
  const colour = RANK_COL[rank] ?? GREY;
  const ctx = standAt(x, y, 1 + 0.7 * clamp01(1 - seconds / STAMP_SETTLE));
  ctx.rotate(-0.21);
  ctx.globalAlpha = clamp01(seconds / STAMP_APPEAR);
  roundRect(-27, -27, 54, 54, 10);
  strokePath(colour, 3);
  label(rank, 0, 5, boldFont(30), colour);
  label(_L('RÜTBE'), 0, -17, boldFont(8), colour, 'center', 46);
  ctx.restore();
}

function drawAdButton(rect: Rect): void {
  if (LS.x3) {
    outlined(rect, 12, '#12332e', '#54c47a');
    label(
      x5AlindiEt(multiplier()),
      rect.x + rect.w / 2,
      rect.y + rect.h / 2,
      boldFont(13),
      '#54c47a',
      'center',
      rect.w - 14,
    );
    return;
  }
  // The daily task, a pending replay and a used-up replay limit count as no ads left. Only a first
  // finish asks for a tier, so replays offer `SP_AD_MUL`.
  const adsLeft = LS.replayLimit || LS.replayPending || LS.daily ? 0 : x3Left();
  const tier = adsLeft > 0 && !LS.replay ? x5Durum() : null;
  const off = '#39465c';
  // The order matters: a pending replay also has `adsLeft` at 0, so testing that first would show
  // "yarın yenilenir" instead of the loading text.
  if (claimWaitsForServer()) menuButton(rect, x5DugmeEt(SP_AD_MUL), off, 13);
  else if (LS.replayPending) menuButton(rect, _L('Yükleniyor…'), off, 13);
  else if (adsLeft <= 0) menuButton(rect, _L('yarın yenilenir'), off, 13);
  else if (tier && !tier.hazir) menuButton(rect, x5Sayac(tier.bekleMs), off, 13);
  else menuButton(rect, adCdEtiket(x5DugmeEt(tier?.m ?? SP_AD_MUL)), GOLD, 13);
}

export function drawDoneCard({ ch, idx }: LevelRef): void {
  const { DW, DH } = shell;
  // `box` is renamed because the imported drawing function of that name is called below.
  const { box: card, share, menu, x3, next } = lvlDoneBtns();
  const middle = card.x + card.w / 2;
  // Both times are in milliseconds, and `LS.doneAt` must come from the same clock as `monoNow`.
  const seconds = (monoNow() - LS.doneAt) / 1000;
  box('rgba(5,7,10,0.78)', 0, 0, DW, DH);
  drawConfetti();
  outlined(card, 16, 'rgba(14,18,26,0.97)', '#2c3648');
  // Taking 190 off the width ends the centred title 95 short of the card's right edge. The
  // settled, tilted stamp reaches about 88 in from that edge, so they don't touch.
  label(
    `${_L('BÖLÜM ')}${idx + 1}${_L(' TAMAM! 🏁')}`,
    middle,
    card.y + 26,
    boldFont(20),
    TEAL,
    'center',
    card.w - 190,
  );
  if (claimWaitsForServer())
    label(_L('Ödül, sunucuya bağlanınca ödenir'), middle, card.y + 60, boldFont(15), GOLD, 'center', card.w - 190);
  else label(rewardText(seconds), middle, card.y + 60, boldFont(26), GOLD);
  drawStamp(card.x + card.w - 56, card.y + 54, seconds);
  label(rewardNote(), middle, card.y + 84, font(11), GREY);
  menuButton(share, _L('📤 SONUCU PAYLAŞ'), '#9ad0ff', 12);
  menuButton(menu, _L('☰ MENÜ'), GREY, 13);
  drawAdButton(x3);
  // `idx` counts from 0: in a chapter of 10 levels, index 9 is the last and leads to the chapters.
  menuButton(next, idx + 1 >= CHAPTERS[ch].levels.length ? _L('BÖLÜMLER ▶') : _L('SONRAKİ ▶'), TEAL, 13);
  if (S.msg === LS.cardMsg) drawMessage(card.y - MESSAGE_RISE);
}

function failButton(rect: Rect, text: string, size: number, fill: string, colour: string): void {
  outlined(rect, 12, fill, colour);
  label(text, rect.x + rect.w / 2, rect.y + rect.h / 2, boldFont(size), colour, 'center', rect.w - 16);
}

export function drawFailCard({ ch }: LevelRef): void {
  const { DW, DH } = shell;
  box('rgba(10,5,5,0.78)', 0, 0, DW, DH);
  const { top, w, h, withPass } = FAIL_PLATE;
  // The height follows the same test as the pass button below: the plate ends at y 436 with it and
  // at 370 without. Change both together.
  plate('rgba(22,14,17,0.97)', (DW - w) / 2, top, w, lvlPassGosterilsin() ? withPass : h, 16);
  strokePath('#4a2a2e', 2);
  label(_L('BAŞARISIZ!'), DW / 2, 170, boldFont(26), '#ff6b6b');
  label(LS.reason, DW / 2, 214, boldFont(14), '#c8d2e0', 'center', w - 32);
  box('#4a2a2e', LVB_R1.x, 256, LVB_R2.x + LVB_R2.w - LVB_R1.x, 1);
  failButton(LVB_R1, _L('TEKRAR'), 15, '#1d3a35', TEAL);
  failButton(LVB_R2, _L('BÖLÜMLER'), 15, '#161c27', GREY);
  if (!lvlPassGosterilsin()) return;
  failButton(LVB_R3, `${_L('🎫 GEÇ (')}${passLeft(CHAPTERS[ch].key)})`, 14, '#2a2333', '#c86bd8');
  // The note is wider than the button, so it stands under it.
  label(
    _L('tamamlanmış sayılmaz — yalnız yolu açar'),
    DW / 2,
    LVB_R3.y + LVB_R3.h + 12,
    font(10),
    'rgba(133,147,168,0.85)',
  );
}
