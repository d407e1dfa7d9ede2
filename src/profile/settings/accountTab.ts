/** The player's name, and the ways to the account, the makers and the store. */

import { nickGos } from '../../account/name';
import { SETV, settingsNote } from '../../account/settingsNote';
import { gpgReady } from '../../account/signin';
import { account, CLOUD, GPG } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { garage } from '../../garage/state';
import { _L } from '../../i18n/text';
import { feedbackAsk } from '../../online/hooks';
import { canRate, rateAyardaGorunur, rateGit } from '../../online/notices/rating';
import { wnewOpenAll } from '../../online/notices/whatsNew';
import { gpgLink } from '../../online/signin/link';
import { NY_URUN } from '../../rules/gems';
import { GAME_VER } from '../../shell/build';
import { framed } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { setNeon } from '../../shell/widgets/neonButton';
import { nyAktif, nyRozet } from '../../shop/offers/noAds';
import { billPrice, billRetry } from '../../shop/store/prices';
import { nickEditAsk } from '../nameEditor';
import { ACC, FB } from '../state';
import { controlRect, setGeo } from './layout';

/**
 * One button of the tab. Its place, look and presence are functions, asked again at each drawing
 * and each tap, so they follow the current state and the current layout.
 */
interface AccountButton {
  rect(): Rect;
  size: number;
  /** Its text and colour; without a colour it is switched off. */
  look(): [text: string, colour?: string];
  /**
   * Called for a switched-off button too, since accountTabTap does not look at the colour. What
   * must not happen in that state has to be ruled out in here.
   */
  press(): void;
  /** Whether it is there; always, unless this is given. */
  offered?(): boolean;
}

const HEIGHT = 44;

function wide(y: number): Rect {
  const { A, W } = setGeo();
  return { x: A, y, w: W - 48, h: HEIGHT };
}

/**
 * The columns are 12 apart and together end where a wide button ends. With W = 648 each is 294
 * wide, the second starts at 306, and 306 + 294 = 600 = W - 48.
 */
function half(column: 0 | 1, y: number): Rect {
  const { A, W } = setGeo();
  return { x: A + (column * (W - 36)) / 2, y, w: (W - 60) / 2, h: HEIGHT };
}

/**
 * The fields are cleared before the screen is pushed, so no message or input from an earlier visit
 * shows up on it.
 */
function openAccount(): void {
  Object.assign(ACC, { err: '', msg: '', silAcik: false, silTxt: '' });
  navPush('account');
}

/**
 * Readiness is tested first, so a linked account still reads as not ready while gpgReady() is
 * false. That is the one case without a colour, and so the one that is switched off.
 */
function googleLook(): [string, string?] {
  if (!gpgReady()) return [_L('GOOGLE · HAZIR DEĞİL')];
  if (GPG.linked) return [_L('GOOGLE · BAĞLI ✓'), INK.green];
  return [GPG.busy ? _L('GOOGLE · BAĞLANIYOR…') : _L('GOOGLE İLE BAĞLA'), INK.teal];
}

/**
 * Follows the same order as googleLook. The switched-off button answers with a note, and a tap
 * while linked or busy starts nothing.
 */
function linkGoogle(): void {
  if (!gpgReady()) settingsNote(_L('Google bağlantısı bu sürümde henüz açık değil.'));
  else if (!GPG.linked && !GPG.busy) gpgLink();
}

function rate(): void {
  if (rateAyardaGorunur()) {
    upgradeBlip();
    rateGit();
  } else settingsNote(_L('Değerlendirmen için teşekkürler!'));
}

/**
 * Runs each time the tab is drawn, and so does billRetry. Ownership goes before any price.
 */
function noAdsLook(): [string, string?] {
  billRetry();
  if (garage.NOADS) return [_L('REKLAMSIZ · AKTİF ✓')];
  const price = billPrice('noads');
  // The regular price also decides whether the offer is shown: while it is unknown the text names
  // no price, even if nyAktif() holds.
  if (!price) return [_L('🚫 REKLAMSIZ PAKET'), INK.purple];
  return [_L('🚫 REKLAMSIZ · ') + (nyAktif() ? `${billPrice(NY_URUN)} ${nyRozet()}` : price), INK.purple];
}

/**
 * Rectangles must not overlap, as a tap goes to the first match in this order. The rows at 352 and
 * 404 are 52 apart, which leaves 8 between buttons 44 high.
 */
const BUTTONS: readonly AccountButton[] = [
  {
    rect: () => controlRect(156, 36, 176),
    size: 12,
    look: () => [_L('✎ İSİM DEĞİŞTİR'), INK.blue],
    press: nickEditAsk,
  },
  {
    rect: () => wide(232),
    size: 14,
    look: () => [_L('🔑 HESAP — taşıma · gizlilik · veri silme'), INK.gold],
    press: openAccount,
  },
  { rect: () => wide(292), size: 14, look: googleLook, press: linkGoogle },
  {
    // Takes the whole row when the rating button beside it is not offered.
    rect: () => (canRate() ? half(0, 352) : wide(352)),
    size: 13,
    look: () => (FB.busy ? [_L('✉ GÖNDERİLİYOR…')] : [_L('✉ BİZE YAZIN'), INK.gold]),
    press: feedbackAsk,
  },
  {
    rect: () => half(1, 352),
    size: 13,
    look: () => (rateAyardaGorunur() ? [_L('⭐ BİZİ DEĞERLENDİR'), INK.gold] : [_L('⭐ TEŞEKKÜRLER ✓')]),
    press: rate,
    offered: canRate,
  },
  {
    rect: () => half(0, 404),
    size: 13,
    look: noAdsLook,
    press() {
      if (!garage.NOADS) navPush('noads');
    },
  },
  {
    rect: () => half(1, 404),
    size: 13,
    look: () => [_L('📋 SÜRÜM NOTLARI · v') + GAME_VER, INK.teal],
    press() {
      wnewOpenAll();
      upgradeBlip();
    },
  },
];

const connectionState = (): string => (account.unreachable ? _L('Sunucuya bağlanılamadı.') : _L('bağlanıyor…'));

/**
 * Drawing and tapping both go through this filter, so a button that is not shown cannot be
 * pressed. `??` replaces only a missing answer; a false one stays false.
 */
const buttons = () => BUTTONS.filter(({ offered }) => offered?.() ?? true);

/**
 * The box spans y 204 to 226, between the identity line and the first wide button at 232. It fits
 * its text with 10 to spare on either side, but is no wider than a wide button; longer notes are
 * left to writeFitted.
 */
function drawNote(): void {
  if (SETV.noteT <= 0) return;
  const { A, W } = setGeo();
  const w = Math.min(widthOf(SETV.note, boldFont(12)) + 20, W - 48);
  framed({ x: A - 8, y: 204, w, h: 22 }, 6, 'rgba(5,8,13,0.95)');
  writeFitted(SETV.note, A + 2, 216, 12, INK.gold, 'left', w - 19);
}

export function drawAccountTab(): void {
  const { A, W } = setGeo();
  writeFitted(_L('PİLOT'), A, 170, 11, INK.grey, 'left', 58);
  write(nickGos(), A + 64, 170, boldFont(18), INK.white, 'left', W - 298);
  // The first ten characters of the uid are enough to show; without a uid the line tells how the
  // connection stands.
  write(_L('Kimlik: ') + (CLOUD.uid ? `${CLOUD.uid.slice(0, 10)}…` : connectionState()), A, 195, font(11), INK.grey);
  for (const { rect, size, look } of buttons()) {
    const [text, colour] = look();
    // A look without a colour does two things here: the button turns grey and is marked as off.
    setNeon(rect(), text, colour ?? INK.grey, size, { off: !colour });
  }
  drawNote();
}

export function accountTabTap(g: Point): void {
  const button = buttons().find(({ rect }) => inRect(g, rect()));
  button?.press();
}
