/** The bar at the top of the lobby, the friends, the league and the ghosts. */

import { drawAvatar } from '../../account/avatars';
import { ONLINE } from '../../account/inbox';
import { nickGos } from '../../account/name';
import { AVA, GEMS } from '../../account/state';
import { inRect, type Point } from '../../core/geometry';
import { MP } from '../../drive/racers';
import { garage } from '../../garage/state';
import { _L, _T } from '../../i18n/text';
import { mpLbOpen } from '../../league/boards/open';
import { ligCagriCerceve } from '../../league/crew/call';
import { frOpen } from '../../league/friends/list';
import { FREQ, INV } from '../../league/state';
import { mpHubExit } from '../../multiplayer/lobby/leaveHub';
import { MPB_BACK } from '../../multiplayer/state';
import { onlOpen, onlTaze } from '../../online/presence/players';
import { nickEditAsk } from '../../profile/nameEditor';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { stillLayer } from '../../shell/keptPicture';
import { go, navBack, navPush, onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { type ScreenName, shell } from '../../shell/state';
import { backButton, menuButton, screenBg, tabButton } from '../../shell/widgets/buttons';
import { drawMoneyGem, moneyGemW } from '../../shop/gemsDrawing';
import { myZQR } from '../../vehicle/rating';
import { AVATAR_END, MPB_FRQ, MPB_LBQ, MPB_NICK, MPB_ONL, mpTabRect } from './layout';

/**
 * The position in this list decides where a tab lies, for drawing and tapping alike; the screen
 * name decides which tab is lit and where it leads.
 */
const MP_TABS: readonly (readonly [screen: ScreenName, label: string])[] = [
  ['mplobby', _T('🏁 YARIŞ')],
  ['friends', _T('👥 ARKADAŞLAR')],
  ['mplb', _T('🏆 LİG')],
  ['ghost', _T('👻 HAYALET')],
];
/**
 * drawBalances reckons with these numbers too, so a wider title takes room from the balances.
 */
const TITLE = { x: 152, y: 34, size: 22, room: 150 };
/** Narrower screens have no room for the balances. */
const BALANCES_FROM = 960;

const inLobby = (): boolean => onScreen('mplobby');
/**
 * Asked by both the drawing and the tap, so tabs that are hidden in the lobby or an active room
 * cannot be hit there.
 */
const showsTabs = (): boolean => !MP.active && !inLobby();
/** The colour of the button that leads to a screen. */
const doorColour = (screen: ScreenName, usual: string): string => (onScreen(screen) ? INK.gold : usual);

/** Somebody has invited the player, or wants to be his friend. */
const friendsWait = (): boolean => INV.list.length + FREQ.list.length > 0;

function drawBalances(): void {
  const right = MPB_NICK.x - 10;
  const rating = `⭐ ZQR ${myZQR()}`;
  const middle = MPB_NICK.y + MPB_NICK.h / 2;
  // Without room for money and gems only the rating remains, and that only in the lobby, because
  // elsewhere the tabs or the title need the place.
  if (shell.DW < BALANCES_FROM) {
    if (inLobby()) write(rating, right, middle, boldFont(14), INK.gold, 'right');
    return;
  }
  const prefix = `${rating}   `;
  const room = right - TITLE.x - TITLE.room - 8;
  let size = 15;
  // Tries sizes from 15 downwards until the line fits and stops at 9, even if it is still too
  // wide. At a screen width of 960 the plate starts at 634, so the room is 624 - 152 - 150 - 8 =
  // 314.
  while (size > 9 && moneyGemW(size, prefix) > room) size--;
  drawMoneyGem(right, middle, size, prefix);
}

function paintName(): void {
  const { x, y, w, h } = MPB_NICK;
  const middle = y + h / 2;
  // The plate has no label of its own: its left end is kept for the picture, and the name is
  // fitted between that and the pencil. Of 150 the name gets 150 - 40 - 24 = 86.
  menuButton(MPB_NICK, '', INK.blue);
  writeFitted(nickGos(), x + AVATAR_END, middle, 13, INK.white, 'left', w - AVATAR_END - 24);
  write('✎', x + w - 10, middle, boldFont(13), INK.blue, 'right');
}

function drawTabs(): void {
  for (const [i, [screen, label]] of MP_TABS.entries()) {
    const dot = screen === 'friends' && friendsWait() ? ' •' : '';
    tabButton(mpTabRect(i), _L(label) + dot, onScreen(screen));
  }
}

/**
 * Shows a dash in place of the number while onlTaze() is false.
 */
const countOnline = (): string => `🟢 ${onlTaze() ? ONLINE.n : '–'}`;

function paintTitle(): void {
  backButton(MPB_BACK, MP.active ? _L('← ODA') : _L('← MENÜ'));
  writeFitted(_L('🌐 ÇEVRİMİÇİ'), TITLE.x, TITLE.y, TITLE.size, INK.purple, 'left', TITLE.room);
}

function paintDoors(): void {
  // The counter exists only in the lobby, and mpHubTap makes the same test before it reacts to
  // one.
  if (inLobby()) menuButton(MPB_ONL, countOnline(), INK.green, 13);
  menuButton(MPB_FRQ, friendsWait() ? '👥•' : '👥', doorColour('friends', INK.green), 14);
  menuButton(MPB_LBQ, '🏆', doorColour('mplb', INK.blue), 16);
}

/**
 * Painted in this order, background first, since each later part lies on the ones before.
 */
const drawStill = stillLayer(
  screenBg,
  paintTitle,
  drawBalances,
  paintDoors,
  paintName,
  () => showsTabs() && drawTabs(),
);

/** Draws the bar and what lies behind the whole screen. */
export function drawMpHubTop(): void {
  const { x, y, h } = MPB_NICK;
  // The key of the kept picture. A further value that the layers above read needs a place here, or
  // the old picture could stay when it changes. The online count enters as its finished text, so a
  // switch between number and dash counts as a change.
  const look = [shell.SCREEN, MP.active, nickGos(), garage.MONEY, GEMS.bal, myZQR(), countOnline(), friendsWait()];
  drawStill(look.join('|'));
  // The picture and the frame round the league button are drawn anew on top each time, which is
  // why neither is part of the key.
  drawAvatar(x + 20, y + h / 2, 13, AVA.i, INK.blue);
  ligCagriCerceve(MPB_LBQ);
}

/** Changes to another screen of online play. */
export function mpTabGo(screen: ScreenName): void {
  // A tap on the current tab stops here, so its list is not opened a second time.
  if (onScreen(screen)) return;
  // Friends and league have openers of their own; the remaining screens are simply gone to.
  if (screen === 'friends') void frOpen();
  else if (screen === 'mplb') mpLbOpen();
  else go(screen);
}

function leave(): void {
  // Follows the same flag as the label in paintTitle, so the button leads where it says: to the
  // room or out of online play.
  if (MP.active) navBack('mproom');
  else mpHubExit();
}

function editName(at: Point): void {
  // Only the x matters, as the caller has already found the tap on the plate. The first 40 from
  // its left edge open the choice of picture, the rest the name editor.
  if (at.x < MPB_NICK.x + AVATAR_END) navPush('avasel');
  else nickEditAsk();
}

/** True when the bar has taken the tap. */
export function mpHubTap(g: Point): boolean {
  const tab = showsTabs() ? MP_TABS.find((_, i) => inRect(g, mpTabRect(i))) : undefined;
  if (inLobby() && inRect(g, MPB_ONL)) onlOpen(false);
  else if (inRect(g, MPB_BACK)) leave();
  else if (inRect(g, MPB_NICK)) editName(g);
  else if (inRect(g, MPB_FRQ)) mpTabGo('friends');
  else if (inRect(g, MPB_LBQ)) mpTabGo('mplb');
  else if (tab) mpTabGo(tab[0]);
  else return false;
  // Reached by every branch except the last, so the calling screen knows that it must not use the
  // tap again.
  return true;
}
