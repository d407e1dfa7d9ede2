/** Where the main menu's controls lie. */

import { CLOUD } from '../../account/state';
import type { Rect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { gorevGorunur } from '../../missions/daily/gates';
import { R } from '../../shell/canvas';
import { UIM } from '../../shell/margins';
import { shell } from '../../shell/state';
import { DOCK_H, DOCK_Y, dockRect, dockW, ONB_W } from './dock';

const card = (row: number): Rect => ({ x: 60, y: 148 + 68 * row, w: 264, h: 56 });

/** The cards: career, free driving, online, and the daily mission ("görev"). */
export const MENU_PLAY = card(0);
export const MENU_FREE = card(1);
export const MENU_MULTI = card(2);
/** The menu's card of the daily mission. */
export const MENU_GOREV = card(3);

const ICON = { w: 44, h: 40, y: 14, gap: 8 };
const ICONS = 4;
const GROUP_GAP = 12;

function topIcon(index: number): Rect {
  const first = shell.DW - UIM - 16 - (ICONS * ICON.w + (ICONS - 1) * ICON.gap);
  return { x: first + index * (ICON.w + ICON.gap), y: ICON.y, w: ICON.w, h: ICON.h };
}

/** The top bar, from the right: settings, league, inbox, friends, the player's card, the gift, and the money. */
export const MENU_SET = R(() => topIcon(3));
/** The menu's icon for the league. */
export const MENU_LIG = R(() => topIcon(2));
/** The menu's icon for the inbox. */
export const MENU_MSG = R(() => topIcon(1));
export const MENU_SOCQ = R(() => topIcon(0));
/** The menu's plate with the player's name. */
export const MENU_NICK = R((): Rect => {
  const w = clamp(Math.floor(0.23 * shell.DW), 178, 228);
  return { x: MENU_SOCQ.x - GROUP_GAP - w, y: 8, w, h: 52 };
});
export const MENU_GIFT = R((): Rect => ({ ...MENU_SOCQ, x: MENU_NICK.x - GROUP_GAP - ICON.w }));

const TOP_BAR = {
  nick: MENU_NICK,
  social: MENU_SOCQ,
  message: MENU_MSG,
  league: MENU_LIG,
  settings: MENU_SET,
  gift: MENU_GIFT,
  money: { x: 20, y: 8, w: 1, h: 52 },
};

/** The top bar's rectangles. The money ends before the gift square whenever that is drawn. */
export function menuTopGeo(): typeof TOP_BAR {
  const giftShown = Boolean(CLOUD.uid) || gorevGorunur();
  TOP_BAR.money.w = Math.max(1, (giftShown ? MENU_GIFT : MENU_NICK).x - 32);
  return TOP_BAR;
}

/** The league's countdown, under the icons. */
export const MENU_COUNTDOWN = R(
  (): Rect => ({ x: MENU_SOCQ.x, y: MENU_LIG.y + MENU_LIG.h + 5, w: MENU_SET.x + MENU_SET.w - MENU_SOCQ.x, h: 20 }),
);

/** The dock: the car shop, the gem shop, the ghost race, invitations, and the tutorial while it is offered. */
export const MENU_GARAGE = R(() => dockRect(0));
export const MENU_MARKET = R(() => dockRect(1));
export const MENU_DYNO = R(() => dockRect(2));
/** The menu's button to invite a friend. */
export const MENU_INV = R(() => dockRect(3));
/** The menu's button for the tutorial. */
export const MENU_ONB = R((): Rect => ({ x: shell.DW - UIM - ONB_W, y: DOCK_Y, w: ONB_W, h: DOCK_H }));

/** The dock's buttons widen when the tutorial's goes, which needs no resize. */
export function layOutDock(): void {
  if (MENU_GARAGE.w === dockW()) return;
  for (const [index, button] of [MENU_GARAGE, MENU_MARKET, MENU_DYNO, MENU_INV].entries()) {
    Object.assign(button, dockRect(index));
  }
}

/** The line with the app's link, which only a served page shows. */
export const APK_LINK = R((): Rect => ({ x: 40, y: shell.DH - 34, w: 600, h: 28 }));
/** Whether the page comes from a server, and not from the app's own files. */
export const CAN_DL = globalThis.location?.protocol !== 'file:';
