/** The cards that end a career level. The career handles the taps, on the same rectangles. */

import { adCdEtiket } from '../../account/ads';
import { monoNow } from '../../core/clock';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { grown } from '../../core/geometry';
import { clamp01 } from '../../core/math';
import { CHAPTERS, LS } from '../../drive/level';
import type { LevelRef } from '../../drive/types/level';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { drawConfetti } from '../../render/fx/celebration';
import { RANK_COL } from '../../render/fx/state';
import { drawCardKey, drawCardPlate, drawRays, drawRibbon } from '../../render/hud/cardArt';
import { darker, lighter } from '../../render/hud/materials';
import { GREEN, LEGEND, LIGHT, PALE, PURPLE } from '../../render/hud/style';
import { fading, framed, veil } from '../../shell/draw/panels';
import { standAt } from '../../shell/draw/shapes';
import { fittedFont, label, widthOf } from '../../shell/draw/text';
import { wrapText } from '../../shell/draw/textBlocks';
import { boldFont, font } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { drawMessage } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { lvlPassGosterilsin, passLeft } from '../progress/progress';
import { claimWaitsForServer } from '../progress/replays';
import { SP_AD_MUL, x3Left, x5AlindiEt, x5DugmeEt, x5Durum, x5Sayac } from './adReward';
import { LVB_R1, LVB_R2, LVB_R3, lvlDoneBtns, lvlShownPay } from './cards';

const TEAL = '#4ecdc4';
const GOLD = '#ffd166';
const GREY = '#8593a8';
/** Seconds in which the reward counts up, the stamp settles, and the stamp appears. */
const COUNT_UP = 0.9;
const STAMP_SETTLE = 0.35;
const STAMP_APPEAR = 0.15;
const WAITING_DOTS = ['•  ', '•• ', '•••'];
const DOT_MS = 320;
/** A message stands this far above a card. */
const MESSAGE_RISE = 68;
/** The reward swells by this share when it has been counted, for so many seconds. */
const REWARD_POP = { size: 0.16, seconds: 0.3 };
/** The plate behind a lost level's texts and buttons; it is taller with the pass. */
const FAIL_PLATE = { top: 172, w: 560, h: 198, withPass: 264 };
/** A lost level's reason shrinks to this size, and then takes another line. */
const REASON = { least: 14, line: 19 };

const multiplier = () => LS.x3m || SP_AD_MUL;

function rewardText(seconds: number): string {
  if (LS.replayPending) return `+🪙 ${WAITING_DOTS[Math.floor(monoNow() / DOT_MS) % WAITING_DOTS.length]}`;
  const counted = Math.round(lvlShownPay() * clamp01(seconds / COUNT_UP));
  return `+🪙${fmtMoney(counted)}${LS.x3 ? `  ×${multiplier()}` : ''}`;
}

function rewardNote(): string {
  if (!LS.replay) return _L('ilk bitirme') + (LS.perfect ? _L('  ·  KUSURSUZ +🪙150') : '');
  if (LS.daily) return _L('📅 günlük görev: TAM ödül');
  if (LS.rxYok) return _L('tekrar ödülü yakında');
  return LS.replayLimit ? _L('günlük 3 tekrar ödülü kullanıldı') : _L('tekrar oynama: ödülün %40ı');
}

const rankColour = (): string => RANK_COL[LS.rank ?? 'A'] ?? GREY;
const STAMP = { x: -34, y: -34, w: 68, h: 68 };

function drawStamp(x: number, y: number, seconds: number): void {
  const colour = rankColour();
  const ctx = standAt(x, y, 1 + 0.7 * clamp01(1 - seconds / STAMP_SETTLE));
  ctx.rotate(-0.21);
  ctx.globalAlpha = clamp01(seconds / STAMP_APPEAR);
  framed(grown(STAMP, 5), 17, hexA(colour, 0.14));
  framed(STAMP, 13, fading(STAMP, lighter(colour, 0.6), darker(colour, 0.35)));
  framed(grown(STAMP, -4), 9.5, fading(STAMP, darker(colour, 0.68), '#090c11'));
  label(LS.rank ?? 'A', 0, 9, boldFont(44), lighter(colour, 0.25));
  label(_L('RÜTBE'), 0, -20, boldFont(10), colour, 'center', 50);
  ctx.restore();
}

function drawReward(x: number, y: number, room: number, seconds: number): void {
  if (claimWaitsForServer()) {
    label(_L('Ödül, sunucuya bağlanınca ödenir'), x, y, boldFont(17), GOLD, 'center', room);
    return;
  }
  const swell = Math.sin(Math.PI * clamp01((seconds - COUNT_UP) / REWARD_POP.seconds));
  const text = rewardText(seconds);
  const ctx = standAt(x, y, 1 + REWARD_POP.size * swell);
  label(text, 0, 0, boldFont(42), GOLD, 'center', room);
  ctx.restore();
}

function drawAdButton(rect: Rect): void {
  if (LS.x3) {
    drawCardKey(rect, x5AlindiEt(multiplier()), GREEN, 13, 'down');
    return;
  }
  const adsLeft = LS.replayLimit || LS.replayPending || LS.daily ? 0 : x3Left();
  const tier = adsLeft > 0 && !LS.replay ? x5Durum() : null;
  const drawDead = (text: string) => drawCardKey(rect, text, GOLD, 13, 'off');
  if (claimWaitsForServer()) drawDead(x5DugmeEt(SP_AD_MUL));
  else if (LS.replayPending) drawDead(_L('Yükleniyor…'));
  else if (adsLeft <= 0) drawDead(_L('yarın yenilenir'));
  else if (tier && !tier.hazir) drawDead(x5Sayac(tier.bekleMs));
  else drawCardKey(rect, adCdEtiket(x5DugmeEt(tier?.m ?? SP_AD_MUL)), GOLD, 14);
}

function drawCardMessage(cardTop: number): void {
  if (S.msg === LS.cardMsg) drawMessage(cardTop - MESSAGE_RISE);
}

export function drawDoneCard({ ch, idx }: LevelRef): void {
  const { box: card, share, menu, x3, next } = lvlDoneBtns();
  const middle = card.x + card.w / 2;
  const seconds = (monoNow() - LS.doneAt) / 1000;
  veil('rgba(5,7,10,0.78)');
  if (shell.EQN > 0) drawRays(middle, card.y + 70, rankColour(), seconds);
  drawConfetti();
  drawCardPlate(card, '#223044', '#566882');
  drawRibbon(middle, card.y, `${_L('BÖLÜM ')}${idx + 1}${_L(' TAMAM! 🏁')}`, TEAL, true);
  drawReward(middle, card.y + 56, card.w - 230, seconds);
  drawStamp(card.x + card.w - 66, card.y + 76, seconds);
  label(rewardNote(), middle, card.y + 88, font(13), PALE);
  drawCardKey(share, _L('📤 SONUCU PAYLAŞ'), '#4ea3cd', 12);
  drawCardKey(menu, _L('☰ MENÜ'), GREY, 14);
  drawAdButton(x3);
  drawCardKey(next, idx + 1 >= CHAPTERS[ch].levels.length ? _L('BÖLÜMLER ▶') : _L('SONRAKİ ▶'), TEAL, 17, 'lit');
  drawCardMessage(card.y);
}

function drawReason(x: number, y: number, room: number): void {
  const face = fittedFont(LS.reason, room, 19, REASON.least);
  const width = widthOf(LS.reason, boldFont(REASON.least));
  // Two lines of about the same length, and no last word by itself.
  const lines = wrapText(LS.reason, width > room ? Math.min(room, 0.65 * width) : room, REASON.least, boldFont);
  const first = y - (REASON.line * (lines.length - 1)) / 2;
  for (let i = 0; i < lines.length; i++) label(lines[i], x, first + REASON.line * i, face, LIGHT, 'center', room);
}

export function drawFailCard({ ch }: LevelRef): void {
  const middle = shell.DW / 2;
  const { top, w, h, withPass } = FAIL_PLATE;
  veil('rgba(10,5,5,0.78)');
  drawCardPlate({ x: middle - w / 2, y: top, w, h: lvlPassGosterilsin() ? withPass : h }, '#33191f', '#74393f');
  drawRibbon(middle, top, _L('BAŞARISIZ!'), '#d8382f', false);
  drawReason(middle, top + 66, w - 40);
  drawCardKey(LVB_R1, _L('TEKRAR'), TEAL, 19, 'lit');
  drawCardKey(LVB_R2, _L('BÖLÜMLER'), GREY, 16);
  drawCardMessage(top);
  if (!lvlPassGosterilsin()) return;
  drawCardKey(LVB_R3, `${_L('🎫 GEÇ (')}${passLeft(CHAPTERS[ch].key)})`, PURPLE, 14);
  // The note is wider than the button, so it stands under it.
  label(_L('tamamlanmış sayılmaz — yalnız yolu açar'), middle, LVB_R3.y + LVB_R3.h + 14, font(12), LEGEND);
}
