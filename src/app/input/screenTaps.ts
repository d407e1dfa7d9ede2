/** Who gets a touch on each screen but the race, and on the panels that float above several screens. */

import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { introTap } from '../../firstrun/film/screen';
import { dailyTap, inviteTap } from '../../firstrun/hooks';
import { shiftSelTap } from '../../firstrun/pickers/shiftPattern';
import { starterTap } from '../../firstrun/pickers/starter';
import { buyConfirmTap } from '../../garage/buy/dialog';
import { garage } from '../../garage/state';
import { cardTap, friendsTap, lig3LbTap, mpLbTap } from '../../league/hooks';
import { gorevTap } from '../../missions/hooks';
import { ghostTap, mpLobbyTap, mpRoomsBody, mpRoomsMaxScroll, mpRoomTap } from '../../multiplayer/hooks';
import { MPL } from '../../multiplayer/state';
import {
  noteMaxScroll,
  noteRects,
  noteTap,
  onlAcik,
  onlMaxScroll,
  onlRects,
  onlTap,
  wnewMaxScroll,
  wnewTap,
} from '../../online/hooks';
import { GPG, NOTE, ONLINE, WNEW } from '../../online/state';
import { accountTap } from '../../profile/hooks';
import { pcardTap } from '../../profile/screens/card';
import { pcardGarHit, pcardGarMaxScroll } from '../../profile/screens/cardGarage';
import { avaGridHit, avaMaxScroll, avaSelTap } from '../../profile/screens/picker';
import { trophiesTap } from '../../profile/screens/trophyList';
import { setScrollMax } from '../../profile/settings/driveTab';
import { setViewRect } from '../../profile/settings/layout';
import { settingsTap } from '../../profile/settings/screen';
import { AVSEL, PCG, SETV } from '../../profile/state';
import { karSurukleBasla } from '../../screens/career/screen';
import { dynoTap } from '../../screens/dyno/screen';
import { garageTapY } from '../../screens/garage/taps';
import { gearTuneTap } from '../../screens/garage/tuningScreen';
import { levelsTap } from '../../screens/hooks';
import { mapSelectTap } from '../../screens/menu/mapSelect';
import { menuTap } from '../../screens/menu/taps';
import { GPUSOFT_BTN, gpuSoftBannerOn, gpuSoftRestart } from '../../shell/graphics/gpuProbe';
import { tryFullscreen } from '../../shell/resize';
import type { Screen } from '../../shell/state';
import { pointerMap, shell } from '../../shell/state';
import type { ScrolledList } from '../../shell/widgets/scrolling';
import { grabList, offsetIn, wheelList, wheelTravel } from '../../shell/widgets/scrolling';
import { shopMaxScroll } from '../../shop/cars/layout';
import { shopListHit, shopSelectAt } from '../../shop/cars/list';
import { carShopTap, noadsTap, sellConfirmOpen, sellConfirmTap } from '../../shop/hooks';
import { gemShopTap, marketTap } from '../../shop/market/closedTabs';
import { skinGridHit, skinMaxScroll, skinShopTap } from '../../shop/market/skins';
import { asDown } from '../../shop/showroom/gestures';
import { asKartAcik, isCovered } from '../../shop/showroom/motion';
import { asKyMax } from '../../shop/showroom/shelves';
import { ASEC } from '../../shop/showroom/state';
import { SHOP, SKSH } from '../../shop/state';
import { leafByWheel, screenCovered } from './browsing';

const ONLINE_PANEL: ScrolledList = {
  type: 'onlscroll',
  ...offsetIn(ONLINE, 'scroll', onlMaxScroll),
  offset: () => clamp(ONLINE.scroll, 0, onlMaxScroll()),
  tap: (g) => onlAcik() && onlTap(g),
};
const INBOX: ScrolledList = {
  type: 'notescroll',
  ...offsetIn(NOTE, 'scroll', noteMaxScroll),
  tap: (g) => NOTE.on && noteTap(g),
};
const WHATS_NEW: ScrolledList = {
  type: 'wnewscroll',
  ...offsetIn(WNEW, 'scroll', wnewMaxScroll),
  tap: wnewTap,
  tapsOnCancel: true,
};
const ROOMS: ScrolledList = {
  type: 'roomscroll',
  ...offsetIn(MPL, 'roomsScroll', mpRoomsMaxScroll),
  tap: (g) => roomsShown() && mpLobbyTap(g),
};
const SETTINGS: ScrolledList = {
  type: 'setscroll',
  ...offsetIn(SETV, 'scroll', setScrollMax),
  tap: (g) => shell.SCREEN === 'settings' && settingsTap(g),
  waitsForTravel: true,
};
const SKINS: ScrolledList = {
  type: 'skinscroll',
  ...offsetIn(SKSH, 'scroll', skinMaxScroll),
  tap: skinShopTap,
  tapsOnCancel: true,
};
const AVATARS: ScrolledList = {
  type: 'avascroll',
  ...offsetIn(AVSEL, 'scroll', avaMaxScroll),
  tap: avaSelTap,
  tapsOnCancel: true,
};
const CAR_LIST: ScrolledList = {
  type: 'shopscroll',
  ...offsetIn(SHOP, 'scroll', shopMaxScroll),
  tap: shopSelectAt,
  tapsOnCancel: true,
};
const OWNED_CARS: ScrolledList = {
  type: 'pcardgar',
  ...offsetIn(PCG, 'scroll', pcardGarMaxScroll),
  tap: pcardTap,
  sideways: true,
};

const ALL_CARS: ScrolledList = { type: 'cardscroll', ...offsetIn(ASEC, 'ky', asKyMax) };

const roomsShown = () => shell.SCREEN === 'mplobby' && MPL.showRooms;
const inboxShown = () => shell.SCREEN === 'menu' && NOTE.on;

/** True when a floating panel has taken the touch. */
export function panelDown(g: Point, id: number): boolean {
  const onMenu = shell.SCREEN === 'menu';
  if (onlAcik()) {
    if (inRect(g, onlRects().body)) grabList(ONLINE_PANEL, g, id);
    else onlTap(g);
  } else if (inboxShown()) grabList(INBOX, g, id, inRect(g, noteRects().body));
  else if (onMenu && gpuSoftBannerOn() && inRect(g, GPUSOFT_BTN)) gpuSoftRestart();
  else if (WNEW.on && (onMenu || shell.SCREEN === 'settings')) grabList(WHATS_NEW, g, id);
  else return false;
  return true;
}

function settingsDown(g: Point, id: number): void {
  if (!GPG.conf && setScrollMax() > 0 && inRect(g, setViewRect())) grabList(SETTINGS, g, id);
  else settingsTap(g, id);
}

function carShopDown(g: Point, id: number): void {
  if (sellConfirmOpen()) sellConfirmTap(g);
  else if (garage.BUY_CONF) buyConfirmTap(g);
  else if (asDown(id, g)) return;
  else if (shopListHit(g)) grabList(CAR_LIST, g, id);
  else carShopTap(g);
}

export const SCREEN_DOWN: Partial<Record<Screen, (g: Point, id: number) => unknown>> = {
  menu(g, id) {
    // Browsers grant the whole screen only once the finger has lifted.
    pointerMap.set(id, { type: 'fullscreen', release: tryFullscreen });
    menuTap(g);
  },
  levels: (g, id) => karSurukleBasla(g, id) || levelsTap(g),
  mapselect: mapSelectTap,
  garage: (g) => (garage.BUY_CONF ? buyConfirmTap(g) : garageTapY(g)),
  geartune: gearTuneTap,
  dyno: dynoTap,
  cars: carShopDown,
  skinshop: (g, id) => (skinGridHit(g) ? grabList(SKINS, g, id) : skinShopTap(g)),
  gemshop: gemShopTap,
  market: marketTap,
  noads: noadsTap,
  starter: starterTap,
  shiftsel: shiftSelTap,
  intro: introTap,
  daily: dailyTap,
  invite: inviteTap,
  settings: settingsDown,
  account: accountTap,
  pcard: (g, id) => (pcardGarHit(g) ? grabList(OWNED_CARS, g, id) : pcardTap(g)),
  avasel: (g, id) => (avaGridHit(g) ? grabList(AVATARS, g, id) : avaSelTap(g)),
  trophies: trophiesTap,
  mplobby: (g, id) => (roomsShown() && inRect(g, mpRoomsBody()) ? grabList(ROOMS, g, id) : mpLobbyTap(g)),
  mproom: mpRoomTap,
  mplb: (g) => lig3LbTap(g) || mpLbTap(g),
  friends: friendsTap,
  mpcard: cardTap,
  ghost: ghostTap,
  gorev: gorevTap,
};

export function screenWheel(event: WheelEvent, g: Point): void {
  // With the control key the wheel zooms the page.
  if (event.ctrlKey || screenCovered()) return;
  if (onlAcik()) wheelList(ONLINE_PANEL, event, onlRects().body.h);
  else if (roomsShown() && inRect(g, mpRoomsBody())) wheelList(ROOMS, event, mpRoomsBody().h);
  else if (shell.SCREEN === 'settings' && !WNEW.on && setScrollMax() > 0) wheelList(SETTINGS, event, setViewRect().h);
  else if (inboxShown()) wheelList(INBOX, event, noteRects().body.h);
  else if (shell.SCREEN === 'skinshop') wheelList(SKINS, event, shell.DH);
  else if (shell.SCREEN === 'avasel') wheelList(AVATARS, event, shell.DH);
  else if (shell.SCREEN === 'pcard' && pcardGarHit(g)) wheelList(OWNED_CARS, event, shell.DW);
  else if (shell.SCREEN === 'cars' && asKartAcik() && !isCovered()) wheelList(ALL_CARS, event, shell.DH);
  else leafByWheel(wheelTravel(event, shell.DH));
}
