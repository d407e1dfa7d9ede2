/** The offers in the main menu's top right corner: the campaign's icon, and the wheels for new players. */

import { bakimAktif } from '../../account/maintenance';
import { hasAccount } from '../../account/server';
import { glGateOn } from '../../account/signin';
import { GEMS, GPG } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { monoNow } from '../../core/clock';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { ONB } from '../../firstrun/state';
import { _L } from '../../i18n/text';
import { CREW } from '../../league/state';
import { menuNoticeOpen } from '../../online/notices/turns';
import { GATE, SERT, WNEW } from '../../online/state';
import { nickAsked } from '../../profile/namePrompt';
import { ONAY } from '../../profile/state';
import { R } from '../../shell/canvas';
import { navPush } from '../../shell/navigation';
import { ACILIS_YUK, GFXW } from '../../shell/state';
import { gemsFetch } from '../../shop/gems';
import { nyEngel } from '../../shop/hooks';
import { GK, gkAktif, gkKalan, withPercent } from '../../shop/offers/campaign';
import { iaPostDene, iiIlkKalan, iiIlkToplam, iiIlkYuzde } from '../../shop/offers/firstPurchase';
import { gemKampIkonCiz } from '../../shop/offers/icons';
import { NY, nyAktif, nyKalan, nyPostDene, nyRozet } from '../../shop/offers/noAds';
import { iiTekerCiz, wheelRect } from '../../shop/offers/wheel';
import { S } from '../../vehicle/state';
import { MENU_COUNTDOWN, MENU_SET } from './layout';

/** Seconds of game time between the menu's refreshes of the wallet. */
const REFRESH_SECONDS = 300;
const WHEELS_APART = 86;

const CAMPAIGN_ICON = R(
  (): Rect => ({ x: MENU_SET.x + MENU_SET.w - 64, y: MENU_COUNTDOWN.y + MENU_COUNTDOWN.h + 10, w: 64, h: 56 }),
);

nyEngel.define(() => {
  const gate = glGateOn() || GATE.kapi || SERT.on || bakimAktif() || GPG.conf !== null;
  const notice = WNEW.on || menuNoticeOpen() || GFXW.on || GFXW.pending || CREW.on;
  return gate || notice || ONB.on || ACILIS_YUK.on || Boolean(ONAY.ac) || nickAsked();
});

/** Refreshes ("tazele") the wallet, whose answer brings the offers. */
function gkTazele(): void {
  if (!hasAccount() || (S.time >= GK.t && S.time - GK.t < REFRESH_SECONDS)) return;
  GK.t = S.time;
  gemsFetch(true);
}

export function stepMenuOffers(): void {
  gkTazele();
  nyPostDene();
  iaPostDene();
}

/** The middle of a wheel, counted from the right. They move down for the campaign's icon. */
function wheelAt(place: number): Point {
  const { x, y, w, h } = CAMPAIGN_ICON;
  return { x: x + w - 39 - WHEELS_APART * place, y: y + (gkAktif() ? h + 32 : 0) + 37 };
}

const firstPurchaseShown = (): boolean => !gkAktif() && iiIlkYuzde() > 0;
const firstPurchaseAt = (): Point => wheelAt(nyAktif() ? 1 : 0);

export function drawMenuOffers(): void {
  const t = monoNow() / 1000;
  if (gkAktif()) gemKampIkonCiz(CAMPAIGN_ICON, t, gkKalan());
  if (NY.k && nyAktif()) {
    const labels = [_L('REKLAMSIZ'), _L('YENİ OYUNCU İNDİRİMİ')];
    iiTekerCiz(wheelAt(0), { kind: 'r', big: nyRozet(), labels, t, left: nyKalan(), total: NY.k.bit - NY.k.gor });
  }
  if (!firstPurchaseShown()) return;
  const [big, labels] = [withPercent(_L('-%{P}'), iiIlkYuzde()), [_L('İLK ALIM'), _L('YENİ OYUNCU İNDİRİMİ')]];
  iiTekerCiz(firstPurchaseAt(), { kind: 'i', big, labels, t: t + 1.3, left: iiIlkKalan(), total: iiIlkToplam() });
}

function openGemShop(): true {
  upgradeBlip();
  GEMS.msg = GEMS.err = '';
  navPush('gemshop');
  return true;
}

/** True when the campaign's icon, or the countdown below it, has taken the tap. */
export function gkMenuTap(g: Point): boolean {
  const { x, y, w, h } = CAMPAIGN_ICON;
  if (!gkAktif() || !inRect(g, { x: x - 10, y: y - 4, w: w + 20, h: h + 32 })) return false;
  GK.vurguT = monoNow();
  return openGemShop();
}

/** True when a wheel has taken the tap. */
export function iiMenuTap(g: Point): boolean {
  if (firstPurchaseShown() && inRect(g, wheelRect(firstPurchaseAt()))) return openGemShop();
  if (!nyAktif() || !inRect(g, wheelRect(wheelAt(0)))) return false;
  upgradeBlip();
  NY.vurguT = monoNow();
  navPush('noads');
  return true;
}
