/** Who gets a tap on the main menu: the first in the list that takes it. */

import { cloudRegister, playNetRequire } from '../../account/hooks';
import { glGateOn } from '../../account/signin';
import { CLOUD, GEMS, GPG } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { startFreeRide } from '../../career/free/freeDrive';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { onbStart } from '../../firstrun/tutorial/lesson';
import { garage } from '../../garage/state';
import { _L } from '../../i18n/text';
import { showBoard } from '../../league/boards/open';
import { frOpen } from '../../league/friends/list';
import { ligSeritTap } from '../../league/strip/draw';
import { gorevGorunur } from '../../missions/daily/gates';
import { gorevAc } from '../../missions/daily/navigation';
import { noteOpen } from '../../online/inbox/window';
import { DAILY, dailyFetch, dailyKapiAcik } from '../../online/rewards/daily';
import { refOpen } from '../../online/rewards/referral';
import { glGateTap, gpgConfirmTap } from '../../online/signin/windows';
import { UPD_BAR, updDurum, updNagTap } from '../../online/updates/banner';
import { aabNoteTap } from '../../online/updates/oldAppNote';
import { pcardOpen } from '../../profile/screens/cardState';
import { APP_LINK } from '../../shell/build';
import { copyText } from '../../shell/clipboard';
import { go, navPush } from '../../shell/navigation';
import { showToast, TOAST } from '../../shell/toast';
import { gemsFetch } from '../../shop/gems';
import { MK, SHOP, SKSH } from '../../shop/state';
import { showMsg } from '../../vehicle/message';
import { vehicle } from '../../vehicle/state';
import { karGirisMenu, lvKaldigiYer } from '../career/navigation';
import { invBannerTap } from '../friends/banner';
import { screens } from '../state';
import { onbMenuOn } from './dock';
import {
  APK_LINK,
  CAN_DL,
  layOutDock,
  MENU_COUNTDOWN,
  MENU_DYNO,
  MENU_FREE,
  MENU_GARAGE,
  MENU_GIFT,
  MENU_GOREV,
  MENU_INV,
  MENU_LIG,
  MENU_MARKET,
  MENU_MSG,
  MENU_MULTI,
  MENU_NICK,
  MENU_ONB,
  MENU_PLAY,
  MENU_SET,
  MENU_SOCQ,
} from './layout';
import { gkMenuTap, iiMenuTap } from './offers';

/**
 * True means the tap is used up and no later check sees it. False must leave everything as it was,
 * since the search goes on.
 */
type Check = (g: Point) => boolean;

const COPIED_SECONDS = 2.5;
const always = () => true;

/** The first free drive of a launch has been greeted. */
let welcomed = false;

/** A control that acts when it is hit while `offered`. */
const button =
  (area: Rect, act: () => void, offered: () => boolean = always): Check =>
  (g) => {
    // A control that is not offered lets the tap pass to whatever comes later in the list, as if
    // it were not there.
    if (!inRect(g, area) || !offered()) return false;
    act();
    return true;
  };

/** A window that takes every tap while it is open. */
const modal =
  (isOpen: () => boolean, tap: (g: Point) => void): Check =>
  (g) => {
    if (!isOpen()) return false;
    // The answer is true even when the tap misses the window's own buttons, which keeps the menu
    // behind it from reacting.
    tap(g);
    return true;
  };

/**
 * Registers only while there is no user id, so callers may use it on each opening.
 */
function ensureAccount(): void {
  if (!CLOUD.uid) cloudRegister();
}

function openInvitations(): void {
  upgradeBlip();
  refOpen();
}

function replayTutorial(): void {
  upgradeBlip();
  onbStart(true);
}

function openInbox(): void {
  noteOpen();
  upgradeBlip();
}

function openLeague(): void {
  upgradeBlip();
  ensureAccount();
  showBoard('week');
}

function openDailyReward(): void {
  // A reward that can be claimed while its gate is still shut gives only a notice, and the menu
  // stays. With nothing to claim the screen opens all the same.
  if (DAILY.can && !dailyKapiAcik()) {
    showToast(_L('Hazırlanıyor…'), '#ffd166');
    return;
  }
  // The error of an earlier attempt goes before the new request, so that it is not shown beside a
  // fresh answer.
  DAILY.err = '';
  dailyFetch(true);
  navPush('daily');
}

function openLobby(): void {
  navPush('mplobby');
  MPL.err = '';
  ensureAccount();
}

function copyLink(): void {
  // The notice appears only if the copying reports success. Otherwise the link's text stays as it
  // is.
  if (copyText(APP_LINK)) screens.COPY_T = COPIED_SECONDS;
}

const openGhostRace = (): void => go('ghost');

function openGemShop(): void {
  // Messages of both kinds are cleared and the list starts at its top, so nothing from the last
  // visit shows.
  MK.err = MK.msg = GEMS.err = GEMS.msg = '';
  SKSH.scroll = 0;
  gemsFetch(true);
  navPush('gemshop');
}

function openFriends(): void {
  navPush('friends');
  ensureAccount();
  // The list is loaded without waiting, so the screen is already open when the answer comes.
  void frOpen();
}

function openCareer(): void {
  // The menu's notice would lie across the chapter's card.
  TOAST.ttl = 0;
  lvKaldigiYer();
  karGirisMenu();
  navPush('levels');
}

function driveFreely(): void {
  // The greeting waits with the drive.
  if (!playNetRequire(driveFreely)) return;
  startFreeRide();
  // The message follows the start of the ride and stays for the first drive only: the second finds
  // the flag set.
  if (!welcomed) showMsg(_L('Serbest sürüş! Sol üstteki KONTAK ile başla.'), '#ffd166', 4);
  welcomed = true;
}

function openCarShop(): void {
  navPush('cars');
  // A car selected earlier is kept. The current car is taken only when nothing is selected yet.
  SHOP.sel ||= vehicle.CAR;
  garage.GARAGE_SEL = null;
}

/**
 * The order is the priority. The windows about the account swallow each tap that reaches them, so
 * whatever must work beside them stands above, and everything below is locked while one is open.
 * Notices and offers come before the plain buttons, so they win where they overlap. A new control
 * that may lie over another belongs above it.
 */
const CHECKS: readonly Check[] = [
  // These three work even while the account is in question.
  button(MENU_INV, openInvitations, () => !glGateOn()),
  button(UPD_BAR, updNagTap, () => updDurum() !== ''),
  button(MENU_ONB, replayTutorial, () => onbMenuOn() && !glGateOn()),
  modal(() => GPG.conf !== null, gpgConfirmTap),
  modal(glGateOn, glGateTap),
  invBannerTap,
  aabNoteTap,
  gkMenuTap,
  iiMenuTap,
  button(MENU_NICK, pcardOpen),
  button(MENU_MSG, openInbox),
  button(MENU_LIG, openLeague),
  button(MENU_COUNTDOWN, openLeague),
  button(MENU_SET, () => navPush('settings')),
  button(MENU_GOREV, gorevAc, gorevGorunur),
  button(MENU_GIFT, openDailyReward, () => CLOUD.uid !== ''),
  button(MENU_MULTI, openLobby),
  button(APK_LINK, copyLink, () => CAN_DL),
  button(MENU_DYNO, openGhostRace),
  button(MENU_MARKET, openGemShop),
  button(MENU_SOCQ, openFriends),
  ligSeritTap,
  button(MENU_PLAY, openCareer),
  button(MENU_FREE, driveFreely),
  button(MENU_GARAGE, openCarShop),
];

/** A tap on the main menu that no window over it has taken. */
export function menuTap(g: Point): void {
  // The tutorial's button may have gone since the last drawing, so the dock is brought up to date
  // before its rectangles are tested.
  layOutDock();
  // The search stops at the first check that answers true. A tap that none takes has no effect.
  CHECKS.some((takes) => takes(g));
}
