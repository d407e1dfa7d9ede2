/** The lobby's panel for prize races: what they cost and bring, whom the day admits, and the way in. */

import { hexA } from '../../core/color';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { finite, isRecord } from '../../core/json';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { NITRO_MAX } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { crewDismiss, crewSay } from '../../league/crew/speech';
import { prizeCancel, prizeSyncCancel } from '../../league/prizes/cancel';
import { prizeStart } from '../../league/prizes/entry';
import { noInfoText, prizeCheck, prizeInfoFetch, prizeWhyText, scopesOf } from '../../league/prizes/info';
import { PRIZE_DIST, PRIZE_RULES, prizeLocalScope } from '../../league/prizes/terms';
import { PRIZE, PRIZE_FEE, PRIZE_WIN, type PrizeTerms } from '../../league/state';
import { ligDistanceText } from '../../league/texts';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { fittedFont, widthOf, write, writeFitted } from '../../shell/draw/text';
import { wrapText } from '../../shell/draw/textBlocks';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { setNeon } from '../../shell/widgets/neonButton';
import { C_LABEL } from '../../vehicle/cars';
import { myZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';
import { MP_RPX } from '../hub/layout';
import { mplRoomsClose } from './layout';

/**
 * Shows the prize race in the lobby and starts or cancels the search for an opponent. Each drawing
 * asks for the day's terms and paints from whatever PRIZE holds at that moment: the terms, an
 * error or a message. Whether the main button searches or cancels is derived from PRIZE.active and
 * MP.searching, both when it is drawn and when it is tapped, so its text and its effect follow the
 * same state. Closing the panel also calls off what was begun from it.
 */
const RULES_SECONDS = 14;
/**
 * This and the next figure are passed to finite beside the server's own limits, for terms that
 * lack them.
 */
const MOST_A_DAY = 20;
const MOST_WITH_ONE = 3;

/**
 * The two lower buttons share one line inside margins of 24: the first ends 174 before the panel's
 * right edge and the second begins at 164, a gap of 10.
 */
export const prizeRects = R(() => {
  const y = shell.DH - 88;
  const w = shell.MP_RPW;
  return {
    panel: { x: MP_RPX, y: 96, w, h: shell.DH - 118 },
    go: { x: MP_RPX + 24, y, w: w - 198, h: 50 },
    rules: { x: MP_RPX + w - 164, y, w: 140, h: 50 },
  };
});

/**
 * Both flags are needed, since MP.searching is not the prize race's own and is also consulted by
 * the league's damage question.
 */
const isSearching = (): boolean => PRIZE.active && MP.searching;

/** One of two tiles side by side. */
function tile(index: number, y: number, h: number): Rect {
  // Leaves 24 at each side and 12 between the tiles. With a panel 460 wide each tile is 200, at
  // offsets 24 and 236, and the second ends at 436.
  const { x, w } = prizeRects.panel;
  const half = (w - 48 - 12) / 2;
  return { x: x + 24 + index * (half + 12), y, w: half, h };
}

function drawStake(index: number, name: string, coins: number, colour: string): void {
  const r = tile(index, 158, 54);
  framed(r, 11, hexA(colour, 0.1), colour, 1.6);
  write(name, r.x + r.w / 2, r.y + 14, boldFont(11), INK.grey, 'center', r.w - 16);
  writeFitted(`🪙 ${fmtMoney(coins)}`, r.x + r.w / 2, r.y + 35, 20, colour, 'center', r.w - 16);
}

function bandText(band: unknown, index: number): string {
  // The range comes in as unknown; anything that is not a record is read as an empty one, so the
  // destructuring cannot throw.
  const { lo, hi } = isRecord(band) ? band : {};
  return `${index === 0 ? _L('ALT ') : _L('ÜST ')}${finite(lo)} – ${finite(hi)}`;
}

/** The day's two ranges in one size of type; the one that admits the car is marked. */
function drawBands(scopes: unknown[], fitting: number): void {
  const texts = scopes.slice(0, 2).map(bandText);
  const width = (text: string) => widthOf(text, boldFont(15));
  // The wider text sets the type size for both, which keeps the two ranges alike. Starting from an
  // empty string lets the reduction cope with an empty list.
  const longest = texts.reduce((one, other) => (width(other) > width(one) ? other : one), '');
  const { w } = tile(0, 246, 40);
  // With no fitting range there is no mark, so the text may take the whole tile less 24. Otherwise
  // it gets 46 percent, to leave room for the mark: 176 against 92 in a tile of 200.
  const face = fittedFont(longest, fitting < 0 ? w - 24 : 0.46 * w, 15, 10);
  for (const [i, text] of texts.entries()) {
    const r = tile(i, 246, 40);
    const [fits, middle] = [i === fitting, r.y + r.h / 2];
    framed(r, 9, fits ? hexA(INK.green, 0.14) : INK.well, fits ? INK.green : INK.line, fits ? 2 : 1);
    write(text, r.x + 12, middle, face, fits ? INK.green : INK.white);
    if (!fits) continue;
    // The mark gets what the text leaves over: 30 covers the 12 before the text, the 10 after the
    // mark and a gap of 8.
    writeFitted(_L('✔ ARACIN UYGUN'), r.x + r.w - 10, middle, 11, INK.green, 'right', r.w - 30 - widthOf(text, face));
  }
}

function drawDay(info: PrizeTerms, scopes: unknown[]): void {
  const { x, w } = prizeRects.panel;
  const [left, room] = [x + 24, w - 48];
  // The index of the range that admits the car's rating, or a negative number when neither does;
  // the advice to change the car and the orange colour hang on that.
  const fitting = prizeLocalScope(scopes, myZQR());
  drawBands(scopes, fitting);
  const outside = fitting < 0 ? _L('  →  aralık dışı: başka araç ya da modifiye seviyesi') : '';
  const own = `${_L('ARACIN: ')}${C_LABEL(vehicle.CAR)}  ·  ZQR ${myZQR()}${outside}`;
  writeFitted(own, left, 308, 13, fitting < 0 ? INK.orange : INK.white, 'left', room);
  const today =
    `${_L('Bugün ')}${finite(info.myToday)} / ${finite(info.dailyMax, MOST_A_DAY)}` +
    `${_L(' yarış  ·  aynı rakiple günde en çok ')}${finite(info.pairMax, MOST_WITH_ONE)}` +
    `${_L('  ·  nitro çantan ')}${NITROD.left}/${NITRO_MAX}`;
  writeFitted(today, left, 331, 12, INK.grey, 'left', room, font);
  // Both warnings share one place, and a closed event comes before the player's own reason, which
  // would not help him then.
  if (!info.on) {
    writeFitted(_L('⛔ Sokak Yarışı şu an KAPALI — sunucu duyurusunu bekle.'), left, 358, 13, INK.red, 'left', room);
  } else if (!info.eligible) {
    writeFitted(`⚠ ${prizeWhyText(String(info.why ?? ''))}`, left, 358, 13, INK.orange, 'left', room);
  }
}

function drawLines(): void {
  const { panel, go } = prizeRects;
  const middle = panel.x + panel.w / 2;
  // An error replaces the message and is wrapped to two lines at most; the message stays a single
  // line.
  const lines = PRIZE.err ? wrapText(PRIZE.err, panel.w - 48, 13, boldFont).slice(0, 2) : [PRIZE.msg];
  const colour = PRIZE.err ? INK.red : INK.teal;
  for (const [i, line] of lines.entries()) {
    // Counts upwards from the button, so the last line always sits 20 above it. Two lines stand at
    // 37 and 20 above, one line at 20.
    const y = go.y - 20 - 17 * (lines.length - 1 - i);
    writeFitted(line, middle, y, 13, colour, 'center', panel.w - 48);
  }
}

function drawButtons(): void {
  const { go, rules } = prizeRects;
  const searching = isSearching();
  // During a search the button must stay usable, because it is the way to cancel. Otherwise it
  // needs an idle state and an empty answer from prizeCheck, which means no objection.
  const usable = searching || (!PRIZE.busy && prizeCheck() === '');
  const idle = PRIZE.busy ? '⏳ …' : _L('🏁 RAKİP ARA · 🪙 ') + fmtMoney(PRIZE_FEE);
  const text = searching ? _L('⏳ RAKİP ARANIYOR… (dokun → iptal)') : idle;
  setNeon(go, text, searching ? INK.orange : INK.gold, 17, { off: !usable });
  setNeon(rules, _L('📜 KURALLAR'), INK.blue, 14);
}

export function drawPrizePanel(): void {
  // Not awaited: this drawing goes on with the terms already there, and a later one picks up the
  // new ones.
  void prizeInfoFetch();
  const { panel } = prizeRects;
  const { ctx } = shell;
  const left = panel.x + 24;
  framed(panel, 14, '#0f1622', hexA(INK.gold, 0.55), 1.5);
  ctx.shadowColor = INK.gold;
  ctx.shadowBlur = 12;
  writeFitted(_L('🏙 SOKAK YARIŞI'), left, 119, 20, INK.gold, 'left', panel.w - 100);
  // The glow belongs to the heading alone. The context keeps its shadow settings, so without this
  // reset everything drawn next would glow as well.
  ctx.shadowBlur = 0;
  const kind = `${_L('Ödüllü 1v1 · Rastgele rakip · ')}${ligDistanceText(_T('{km} km · 3 şerit · Gece trafiği'), PRIZE_DIST)}`;
  writeFitted(kind, left, 143, 12, INK.grey, 'left', panel.w - 48, font);
  menuButton(mplRoomsClose(), '✕', INK.red, 14);
  drawStake(0, _L('KATILIM'), PRIZE_FEE, INK.blue);
  drawStake(1, _L('KAZANAN ALIR'), PRIZE_WIN, INK.gold);
  writeFitted(_L('BUGÜNÜN ZQR ARALIKLARI  ·  yenilenme 00.00'), left, 231, 12, INK.grey, 'left', panel.w - 48);

  const scopes = scopesOf();
  // Terms without any range count as no information and give a warning, while missing terms show
  // that they are still being fetched.
  if (PRIZE.info && scopes.length > 0) drawDay(PRIZE.info, scopes);
  else {
    const text = PRIZE.info ? `⚠ ${noInfoText()}` : _L('sunucudan alınıyor…');
    writeFitted(text, left, 268, 13, INK.grey, 'left', panel.w - 48, font);
  }
  drawLines();
  drawButtons();
}

/**
 * Hiding the panel is not enough: the cancel call and the crew's dismissal go with it, so that
 * neither a search nor a speech outlives the panel.
 */
function close(): void {
  MPL.showPrize = false;
  PRIZE.infoReq++;
  prizeSyncCancel();
  crewDismiss();
}

function searchOrCancel(): void {
  if (!isSearching()) {
    prizeStart();
    return;
  }
  void prizeCancel();
  // Set after the call, so it replaces whatever the cancelling wrote before its first wait. It
  // shows only while PRIZE.err is empty, as an error takes its place.
  PRIZE.msg = _L('Arama iptal — bedel iade ediliyor…');
}

/** Has the crew read out the rules. */
export function sayRules(where: 'lobby' | 'room'): void {
  crewSay(PRIZE_RULES.map(_L), where, RULES_SECONDS, null, _L('🏙 SOKAK EKİBİ · KURALLAR'));
}

/** True when the panel has taken the tap. */
export function prizePanelTap(at: Point): boolean {
  // The buttons come before the panel itself, which contains them. A tap elsewhere on the panel
  // does nothing but still counts as taken, and one outside returns false.
  const { panel, go, rules } = prizeRects;
  if (inRect(at, mplRoomsClose())) close();
  else if (inRect(at, rules)) sayRules('lobby');
  else if (inRect(at, go)) searchOrCancel();
  else return inRect(at, panel);
  return true;
}
