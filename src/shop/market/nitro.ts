/** The market's third tab: nitro for coins, or for an ad. */

import { adCdKalan, adCdSaat, adFailMsg } from '../../account/ads';
import { gemUcusta } from '../../account/gems';
import { adShow } from '../../ads/rewarded';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { NITRO_AD_GAIN, NITRO_AD_MAX, NITRO_MAX, nitroDailyCheck, saveNitroD, supDaily } from '../../garage/allowances';
import { saveShop } from '../../garage/saves';
import { garage, NITROD } from '../../garage/state';
import { spendCoins } from '../../garage/wallet';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { caption, label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { stillLayer } from '../../shell/keptPicture';
import { INK } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { storeTogether } from '../../shell/storage';
import { setNeon } from '../../shell/widgets/neonButton';
import { noteShopEntry } from '../arrival';
import { MK } from '../state';
import {
  cardRow,
  copyTabCard,
  drawTabBackdrop,
  drawTabCard,
  drawTabMessage,
  drawTabPicture,
  headerLook,
  headerTap,
  mkGeo,
  PAINT_HEADER,
  paintTabPanel,
  tabPicture,
} from './frame';

type Pack = readonly [units: number, coins: number];

/**
 * The position decides the card's place and its picture: the first pack asks for nitro_1, the
 * second for nitro_2. The ad's card uses nitro_3, so a third pack would need another name there.
 */
const SUP_NOS: readonly Pack[] = [
  [3, 1800],
  [10, 5000],
];
/**
 * The wait shown on the card and the ad that is started must go by the same tag.
 */
const AD_TAG = 'nos';

/** The packs' cards, and then the ad's. */
export const NITRO_SHOP = R(() => ({ cards: cardRow(SUP_NOS.length + 1, 220) }));

/**
 * Packs and the ad are reduced to this one shape, so drawNitroCard needs no cases of its own.
 */
interface CardLook {
  picture: string;
  /** What stands in for the picture until it has come. */
  icon: string;
  units: number;
  remark: string;
  button: string;
  colour: string;
  /**
   * Only dims the card and its button. A tap is judged again by packRefusal or watchAd.
   */
  available: boolean;
}

const noRoom = (): string => _L('önce nitro kullan — sığmıyor');

function packLook([units, coins]: Pack, index: number): CardLook {
  // A pack must fit whole. With a limit of 15, a stock of 5 takes ten more and ends at 15, but a
  // stock of 6 would reach 16 and the pack is closed.
  const fits = NITROD.left + units <= NITRO_MAX;
  return {
    picture: `nitro_${index + 1}`,
    icon: '🔵',
    units,
    remark: fits ? `${_L('stok ')}${NITROD.left} → ${NITROD.left + units}` : noRoom(),
    button: `🪙 ${fmtMoney(coins)}`,
    colour: INK.blue,
    available: fits && garage.MONEY >= coins,
  };
}

/**
 * A running wait changes the button's text to the remaining time but does not make the card
 * unavailable; a tap then gets its answer through adEnded.
 */
function adLook(): CardLook {
  const rights = NITRO_AD_MAX - NITROD.ad;
  // One free place is enough here, unlike for the packs, because addNitro cuts the gain to what
  // fits.
  const fits = NITROD.left < NITRO_MAX;
  const today = fits ? `${_L('bugün ')}${rights} / ${NITRO_AD_MAX}${_L(' hak')}` : noRoom();
  return {
    picture: 'nitro_3',
    icon: '📺',
    units: NITRO_AD_GAIN,
    remark: rights > 0 ? today : _L('bugünlük reklam hakkın doldu'),
    button: adCdKalan(AD_TAG) > 0 ? `🔵 +${NITRO_AD_GAIN} · ${adCdSaat(AD_TAG)}` : _L('REKLAM İZLE'),
    colour: INK.green,
    available: fits && rights > 0,
  };
}

function drawNitroCard(card: Rect, { picture: name, icon, units, remark, button, colour, available }: CardLook): void {
  const middle = card.x + card.w / 2;
  const picture = tabPicture(name);
  // Units, icon and colour are missing from the key because the picture's name already settles
  // them. The button's text is missing because the button is drawn outside the kept card.
  copyTabCard([name, remark, available, picture !== null].join('|'), card, () => {
    drawTabCard(card, available ? colour : '');
    // Only the picture or its icon fades. The alpha returns to 1 before the captions, which show
    // the state through their ink instead.
    shell.ctx.globalAlpha = available ? 1 : 0.3;
    if (picture) drawTabPicture(picture, card, 82, 46);
    else label(icon, middle, card.y + 48, font(44), available ? colour : INK.grey);
    shell.ctx.globalAlpha = 1;
    caption(`+${units}${_L(' NİTRO')}`, middle, card.y + 108, boldFont(22), available ? INK.white : INK.grey);
    caption(remark, middle, card.y + 130, font(12), INK.grey, 'center', card.w - 24);
  });
  setNeon({ x: card.x + 24, y: 364, w: card.w - 48, h: 48 }, button, colour, 15, { off: !available });
}

function paintStock(): void {
  const { ctx, DW } = shell;
  const { L } = mkGeo();
  // The notes start at L + 200 and end 24 inside the panel's right edge. The stock figure before
  // them may be 168 wide, so it stops at L + 192 and leaves a gap of 8.
  const [x, room] = [L + 200, DW - 2 * L - 224];
  ctx.shadowColor = INK.blue;
  ctx.shadowBlur = 14;
  caption(`🔵 ${NITROD.left} / ${NITRO_MAX}`, L + 24, 162, boldFont(26), INK.blue, 'left', 168);
  // Without this reset the two notes below would glow like the stock figure.
  ctx.shadowBlur = 0;
  // The amounts are typed into the sentence, so a change to NITRO_MAX has to be made in this text
  // too.
  const refill = _L("Her gün 00.00'da +10 nitro eklenir. En fazla 15 taşıyabilirsin.");
  const use = _L('Nitro her yarışta (hayalet dahil) çantandan düşer · sığmayan paket kapalıdır.');
  caption(refill, x, 154, boldFont(13), INK.white, 'left', room);
  caption(use, x, 174, font(11), INK.grey, 'left', room);
}

const drawStill = stillLayer(...PAINT_HEADER, paintTabPanel, paintStock);
const drawPanel = () => drawStill(headerLook());

export function drawMarket(): void {
  drawPart(drawTabBackdrop);
  drawPart(drawPanel);
  // The looks are built afresh on each draw, packs first and the ad last, which is the order of
  // the cards and the one marketTap counts on.
  for (const [i, look] of [...SUP_NOS.map(packLook), adLook()].entries()) drawNitroCard(NITRO_SHOP.cards[i], look);
  drawTabMessage(MK, INK.red);
}

/** What does not fit is lost. */
function addNitro(units: number): void {
  // With 14 in stock, a limit of 15 and a gain of 3, only 1 is added. The message below names this
  // figure, not the one offered.
  const added = Math.min(units, NITRO_MAX - NITROD.left);
  NITROD.left += added;
  saveNitroD();
  upgradeBlip();
  MK.err = '';
  MK.msg = `+${added}${_L(' nitro hakkı 🔵 (stok ')}${NITROD.left}/${NITRO_MAX})`;
}

/** Why a pack cannot be bought; empty when it can. */
function packRefusal([units, coins]: Pack): string {
  // The order decides which reason is given: a full stock, then a pack that is too big, then a gem
  // purchase under way, and the coins last.
  if (NITROD.left >= NITRO_MAX) return _L('Nitro stoğun dolu (15) — önce nitro kullan.');
  if (NITROD.left + units > NITRO_MAX)
    return `${_L('Bu paket sığmıyor — önce nitro kullan (stok ')}${NITROD.left}/${NITRO_MAX}).`;
  // The coins may be the share of a gem purchase that is on its way.
  if (gemUcusta()) return '⏳ …';
  return garage.MONEY < coins ? _L('Yetersiz bakiye — 🪙') + fmtMoney(coins) + _L(' gerekli.') : '';
}

function buyPack(pack: Pack): void {
  MK.err = packRefusal(pack);
  if (MK.err) return;
  const [units, coins] = pack;
  // The payment and the nitro it buys are changed and saved inside one storeTogether call; keep
  // both saves in it so that they stay together.
  storeTogether(() => {
    spendCoins('nitro', coins);
    saveShop();
    addNitro(units);
  });
}

const waitText = (): string => _L('Sonraki nitro reklamı için bekle: ') + adCdSaat(AD_TAG);

/**
 * An ad that was not watched costs no right and adds nothing; it only leaves a reason. The code
 * 'cd' stands for the wait and gets the remaining time.
 */
function adEnded(watched: boolean, error?: string): void {
  if (!watched) {
    MK.err = error === 'cd' ? waitText() : adFailMsg(error);
    return;
  }
  // Counted before addNitro, because the save happens in there and nothing is saved afterwards.
  NITROD.ad++;
  addNitro(NITRO_AD_GAIN);
}

function watchAd(): void {
  // Must come before the counts are read, or the tap would be judged by figures that the daily
  // check may still change.
  nitroDailyCheck();
  if (NITROD.ad >= NITRO_AD_MAX) MK.err = _L('Bugünlük nitro reklamı hakkın doldu.');
  else if (NITROD.left >= NITRO_MAX) MK.err = _L('Stok sığmıyor — reklam boşa gitmesin, önce nitro kullan.');
  else adShow(AD_TAG, adEnded);
}

export function marketTap(g: Point): void {
  if (headerTap(g)) return;
  MK.err = MK.msg = '';
  // A miss gives -1 and does nothing more, though the old messages are already gone. The index
  // just past the packs is the ad's card.
  const index = NITRO_SHOP.cards.findIndex((card) => inRect(g, card));
  if (index === SUP_NOS.length) watchAd();
  else if (index >= 0) buyPack(SUP_NOS[index]);
}

export const nitroMarketScreen: Screen = {
  enter: noteShopEntry,
  // Repeated on each step, so that the daily allowances are also looked at while the tab simply
  // stays open.
  step() {
    supDaily();
    nitroDailyCheck();
  },
  draw: drawMarket,
  tap: marketTap,
};
