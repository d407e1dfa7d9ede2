/** The seven days of the login reward, and its button. */

import { inRect, type Point, type Rect } from '../../core/geometry';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { DAILY_COIN, DAILY_GEM } from '../../rules/loginReward';
import { framed, panel } from '../../shell/draw/panels';
import { caption, label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navBack } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { setNeon } from '../../shell/widgets/neonButton';
import { drawGem } from '../../shop/gemsDrawing';
import { glowing } from '../layout';
import { drawPiles } from './coinPiles';
import { DAILY, dailyClaim, dailyFetch, dailyKalan, dailyKapiAcik, PREPARING } from './daily';
import { drawRewardPage, ERROR_INK, PALE } from './page';

/** `coins` is the opacity of the coins, which are gone once they are taken. */
const CARD_LOOKS = {
  taken: { tint: 'rgba(84,196,122,0.16)', border: INK.green, width: 1, day: INK.green, coins: 0 },
  today: { tint: 'rgba(255,209,102,0.18)', border: INK.gold, width: 2, day: INK.gold, coins: 1 },
  later: { tint: '', border: INK.line, width: 1, day: INK.grey, coins: 0.6 },
};

const HIGHEST_PILE = 3;

/**
 * Worked out anew at each call, since it depends on the width of the screen. At a width of 800 a
 * card is floor(660 / 7) - 8 = 86 wide; from 868 on it stays at 96.
 */
export function dailyRects() {
  const L = 60;
  return {
    L,
    top: 118,
    cw: Math.min(96, Math.floor((shell.DW - 140) / 7) - 8),
    back: { x: L, y: 14, w: 116, h: 36 },
    claim: { x: L, y: 294, w: Math.min(300, shell.DW - 120), h: 52 },
  };
}

/**
 * `DAILY.idx` counts the days claimed, so it is also the index of the next one. With 2 claimed,
 * days 0 and 1 are taken and day 2 is today's, or a later one while `DAILY.can` is false.
 */
function lookOf(day: number) {
  if (day < DAILY.idx) return CARD_LOOKS.taken;
  return day === DAILY.idx && DAILY.can ? CARD_LOOKS.today : CARD_LOOKS.later;
}

/** A day's coins, a thousand in each, at the foot of its card. */
function drawCoins(day: number, r: Rect, opacity: number): void {
  const coins = Math.round(DAILY_COIN[day] / 1000);
  const piles = Math.ceil(coins / HIGHEST_PILE);
  // Spreads the coins evenly, with the higher piles first: 7 coins make ceil(7 / 3) = 3 piles, of
  // 3, 2 and 2.
  const heights = Array.from({ length: piles }, (_, i) => Math.ceil((coins - i) / piles));
  shell.ctx.globalAlpha = opacity;
  uiSpr('dailyCoins', r, String(coins), () => drawPiles(heights, r.x + r.w / 2, r.y + r.h - 7, 12));
  shell.ctx.globalAlpha = 1;
}

/** The week's whole reward, beside the button. */
function drawTreasure(ground: Rect): void {
  const r = { x: ground.x + ground.w - 264, y: ground.y + ground.h - 134, w: 240, h: 116 };
  const x = r.x + r.w / 2;
  uiSpr('dailyTreasure', r, '', () => {
    // The rear row is drawn first and stands 14 higher, so the front row overlaps it. Five piles
    // against four at the same spacing put the front ones in the gaps.
    drawPiles([2, 4, 3, 5, 2], x, r.y + r.h - 14, 20);
    drawPiles([1, 2, 1, 1], x, r.y + r.h, 20);
    glowing(INK.gem, 14, () => drawGem(x - 2, r.y + 30, 24));
  });
}

function drawDay(day: number, r: Rect): void {
  const look = lookOf(day);
  const isLast = day === DAILY_COIN.length - 1;
  const line = (text: string, down: number, size: number, colour: string) =>
    label(text, r.x + r.w / 2, r.y + down, boldFont(size), colour, 'center', r.w - 8);
  // The dark ground comes first, because the tint over it is nearly transparent, or empty for a
  // later day.
  framed(r, 10, 'rgba(13,18,27,0.92)');
  framed(r, 10, look.tint, look.border, look.width);
  // An opacity of 0 means the day is taken; its coins are left out, and the tick further down
  // stands in their place.
  if (look.coins) drawCoins(day, r, look.coins);
  line(_L('GÜN ') + (day + 1), 22, 12, look.day);
  line(`🪙${fmtMoney(DAILY_COIN[day])}`, 56, 15, isLast ? INK.orange : INK.white);
  if (isLast) line(`💎${DAILY_GEM}`, 78, 14, INK.gem);
  if (day < DAILY.idx) line('✓', 102, 16, INK.green);
}

function drawClaimButton(r: Rect): void {
  // An index past the last day has no coins listed, and counts as 0.
  const reward = _L('ÖDÜLÜ AL · +🪙') + fmtMoney(DAILY_COIN[DAILY.idx] ?? 0);
  // Until the server has answered, nothing is known to be claimed.
  const claimed = !DAILY.can && DAILY.next > 0;
  // A reward that can be claimed still shows the grey waiting label until the gate opens, because
  // `claimed` is false then. During a claim the green button stays, with an hourglass for its
  // text.
  if (DAILY.can && dailyKapiAcik()) setNeon(r, DAILY.busy ? '⏳ …' : reward, INK.green, 16);
  else setNeon(r, claimed ? _L('BUGÜN ALINDI ✓') : _L(PREPARING), INK.grey, 16, { off: true });
}

/**
 * An error goes before everything else. The waiting notice is kept in `DAILY.err` too, but is
 * shown pale, as nothing has failed. The countdown appears when there is nothing to claim, with a
 * dash once `dailyKalan` is empty.
 */
function statusLine(): [text: string, colour: string] {
  if (DAILY.err) return [DAILY.err, DAILY.err === _L(PREPARING) ? PALE : ERROR_INK];
  if (DAILY.can) return [_L('Gün sınırı 00:00 (UTC) — telefon saatinden bağımsız.'), PALE];
  return [_L('Sıradaki ödül: ') + (dailyKalan() || '—') + _L(' sonra'), PALE];
}

function drawDaily(): void {
  const { L, top, cw, back, claim } = dailyRects();
  // Leaves 16 on both sides of the cards: the 24 added at the end make up for the 16 on the left
  // and, less the last card's gap of 8, the 16 on the right.
  const ground = { x: L - 16, y: 104, w: DAILY_COIN.length * (cw + 8) + 24, h: 306 };
  drawRewardPage(back, L + 128, _L('🎁 GÜNLÜK GİRİŞ ÖDÜLÜ'), _L('7 GÜN ÜST ÜSTE GİR — TOPLAM 🪙30.000 + 💎5'));
  caption(_L('Bir gün kaçırırsan döngü baştan başlar.'), L, 96, font(12), PALE, 'left');
  panel(ground, INK.gold);
  drawTreasure(ground);
  for (const day of DAILY_COIN.keys()) drawDay(day, { x: L + day * (cw + 8), y: top, w: cw, h: 116 });
  drawClaimButton(claim);
  const [status, colour] = statusLine();
  caption(status, L, claim.y + claim.h + 22, font(12), colour, 'left');
  if (DAILY.msgT > 0) caption(DAILY.msg, L, claim.y + claim.h + 50, boldFont(18), INK.green, 'left');
}

function dailyTap(g: Point): void {
  const { back, claim } = dailyRects();
  if (inRect(g, back)) navBack();
  else if (inRect(g, claim)) void dailyClaim();
}

export const dailyRewardScreen: Screen = {
  step(dt) {
    // Called in every step; `dailyFetch` itself returns early while the state is known, a request
    // is running or the back-off lasts.
    dailyFetch();
    // A tap before the gate opened left this notice, and nobody would clear it without a new tap.
    // Other errors stay.
    if (DAILY.err === _L(PREPARING) && dailyKapiAcik()) DAILY.err = '';
    DAILY.msgT = Math.max(0, DAILY.msgT - dt);
  },
  draw: drawDaily,
  tap: dailyTap,
};
