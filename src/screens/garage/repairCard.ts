/*
 * Draws the repair card and the pulsing damage badge, and turns taps on the card into repairs by
 * coins, gems or an ad. fixBtnRects() serves both drawRepairCard() and repairTap(), so a button is
 * pressed where it was drawn. The buttons are placed from the card's right edge leftwards, and the
 * title gets the room that the ad button leaves. Card and taps share one condition, repairShown(),
 * while the badge leaves that decision to its caller.
 */
import { adCdEtiket } from '../../account/ads';
import { gemUcusta } from '../../account/gems';
import { GEMS } from '../../account/state';
import { fixAdLeft, fixApply, fixGemIsaret, fixWatchAd, fixWithGem } from '../../career/repair';
import { monoNow } from '../../core/clock';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { fixHasar } from '../../garage/damageStore';
import { gemUcustaUyar } from '../../garage/feedback';
import { fixCost, fixGemNeed } from '../../garage/repairPrice';
import { FIX_AD_DAILY, garage } from '../../garage/state';
import { spendCoins } from '../../garage/wallet';
import { fmtMoney, percentText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { fittedFont, widthOf, write, writeCentred } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { storeTogether } from '../../shell/storage';
import { justArrived } from '../../shop/arrival';
import { S, vehicle } from '../../vehicle/state';
import { ROLE, type Role, ygActBtn, ygBtnMetinW } from './buttons';
import { SIDE_VIEW, YG_REPAIR } from './layout';

const DAMAGE_RED = '#e05548';
/** A narrower card has no room for the damage figure. */
const NARROW_BELOW = 560;
const SMALLEST_TITLE = 9;
/** Left and right of the title together, up to the first button. */
const TITLE_MARGINS = 22;

/** The card lies over the chassis view while the engine needs repair. */
const repairShown = (): boolean => garage.GTAB === 'mech' && fixHasar();

/** The card's title ("başlık"). */
export function fixBaslik(): string {
  if (S.blockCracked) return _L('⚠ BLOK ÇATLAK') + (S.pistonBroken ? _L(' + PİSTON') : '');
  return S.pistonBroken ? _L('⚠ PİSTON KIRIK') : _L('⚠ MOTOR HASARLI');
}

/**
 * Used for measuring the ad button as well as for drawing it, so both must get their text from
 * here or the label would outgrow its frame.
 */
function adLines(): [string, string] {
  const left = fixAdLeft();
  if (left <= 0) return [_L('📺 REKLAM'), _L('yarın yenilenir')];
  return [adCdEtiket(_L('📺 REKLAM')), `${_L('izle → tamir')} · ${left}/${FIX_AD_DAILY}`];
}

/**
 * The other margins and buttons take 14 + 112 + 8 + 96 + 8 = 238. On a card 600 wide the ad button
 * may thus grow to 600 - 238 - 214 = 148, which leaves the title 192 after its margins; on one 400
 * wide it may reach 132, and the title's room shrinks to 8.
 */
function titleReserve(cardWidth: number): number {
  if (cardWidth < 460) return 30;
  return cardWidth < NARROW_BELOW ? 96 : 214;
}

/** The buttons that repair for coins ("para"), gems, and an ad ("reklam"), which is as wide as its text. */
export function fixBtnRects(): Record<'para' | 'gem' | 'rek', Rect> {
  const card = YG_REPAIR;
  const button = (right: number, w: number): Rect => ({ x: right - w, y: card.y + 9, w, h: 44 });
  const para = button(card.x + card.w - 14, 112);
  const gem = button(para.x - 8, 96);
  // The outer maximum keeps the clamp's bounds in order: where the subtraction gives less than 96,
  // the button stays 96 wide and takes the room from the title.
  const widest = Math.max(96, Math.min(card.w / 2, gem.x - 8 - card.x - titleReserve(card.w)));
  return { para, gem, rek: button(gem.x - 8, clamp(Math.ceil(ygBtnMetinW(...adLines())) + 16, 96, widest)) };
}

function drawTitle(room: number): void {
  const card = YG_REPAIR;
  const narrow = card.w < NARROW_BELOW;
  const title = fixBaslik();
  // Two lines are for a narrow card only: the second stands at y 42, where a wider card writes its
  // damage figure at y 44.
  const twoLines = narrow && S.blockCracked && S.pistonBroken && widthOf(title, boldFont(13)) > room;
  const lines = twoLines ? [_L('⚠ BLOK ÇATLAK'), _L('+ PİSTON')] : [title];
  // With too little room even for the smallest size, the bare warning sign stands centred between
  // the card's left edge and the ad button.
  if (room < 60 || lines.some((line) => widthOf(line, boldFont(SMALLEST_TITLE)) > room)) {
    write('⚠', card.x + (room + TITLE_MARGINS) / 2, card.y + card.h / 2, boldFont(16), INK.rose, 'center');
    return;
  }
  for (const [i, line] of lines.entries()) {
    write(line, card.x + 14, card.y + 22 + 20 * i, fittedFont(line, room, 13 - i, SMALLEST_TITLE, 1), INK.rose);
  }
  if (narrow) return;
  // Damage of 0.004 would round to 0 and look like none, so it reads "<1"; 0.6 reads 60.
  const percent = S.dmg > 0 && S.dmg < 0.01 ? '<1' : Math.round(S.dmg * 100);
  write(percentText(percent, _L('Hasar: %')), card.x + 14, card.y + 44, font(10), INK.grey);
}

export function drawRepairCard(): void {
  if (!repairShown()) return;
  const { para, gem, rek } = fixBtnRects();
  // A role is a pair of colours, spread into the last two arguments of ygActBtn() below. A greyed
  // button still takes its tap; repairTap() does not look at the role.
  const gemRole: Role = GEMS.bal >= fixGemNeed() || fixGemIsaret(vehicle.CAR) ? [INK.violet, '#2a1f3d'] : ROLE.disabled;
  const coinRole: Role = garage.MONEY >= fixCost() ? ROLE.primary : ROLE.disabled;
  framed(YG_REPAIR, 12, 'rgba(42,16,18,0.94)', DAMAGE_RED, 1.5);
  drawTitle(rek.x - YG_REPAIR.x - TITLE_MARGINS);
  ygActBtn(rek, ...adLines(), fixAdLeft() > 0 ? INK.blue : INK.line, '#16283a');
  ygActBtn(gem, _L('💎 GEM'), `💎 ${fmtMoney(fixGemNeed())}`, ...gemRole);
  ygActBtn(para, _L('TAMİR'), `🪙${fmtMoney(fixCost())}`, ...coinRole);
}

function repairWithCoins(): void {
  // A gem purchase in flight has its coin share set aside.
  if (gemUcusta()) gemUcustaUyar();
  else if (garage.MONEY >= fixCost()) {
    // Payment and repair are stored as one, so that a saved game cannot hold the one without the
    // other. With too few coins this is not reached, and the tap passes without a message.
    storeTogether(() => {
      spendCoins('tamir', fixCost());
      fixApply();
    });
  }
}

/** True when the tap was on one of the card's buttons. */
export function repairTap(g: Point): boolean {
  // The league's warning has its own "repair" where this one takes gems.
  if (!repairShown() || justArrived()) return false;
  const { para, gem, rek } = fixBtnRects();
  if (inRect(g, rek)) fixWatchAd();
  else if (inRect(g, gem)) void fixWithGem();
  else if (inRect(g, para)) repairWithCoins();
  else return false;
  // True even if the button could do nothing, so that garageTapY() does not go on to clear the
  // selection.
  return true;
}

function badgeText(): string {
  if (S.blockCracked) return _L('🔧 BLOK ÇATLAK — TAMİR ET');
  return S.pistonBroken ? _L('🔧 PİSTON KIRIK — TAMİR ET') : _L('🔧 MOTOR HASARLI — TAMİR ET');
}

/** The reminder on every tab; it is not a button. */
export function drawDamageBadge(top: number): void {
  const badge = { x: SIDE_VIEW.x + 10, y: top, w: 210, h: 26 };
  framed(badge, 8, 'rgba(42,16,18,0.92)');
  // The border's opacity swings between 0.5 and 1, while plate and text stay steady.
  shell.ctx.globalAlpha = 0.75 + 0.25 * Math.sin(monoNow() / 260);
  framed(badge, 8, '', DAMAGE_RED, 1.5);
  // Left as it was, the opacity would carry over to the text and to whatever is drawn next.
  shell.ctx.globalAlpha = 1;
  writeCentred(badgeText(), badge, 11, INK.rose);
}
