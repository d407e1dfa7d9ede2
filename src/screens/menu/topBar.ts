/** The main menu's top bar: money, the player's card and four icons. */

import { drawAvatar } from '../../account/avatars';
import { AVATARS } from '../../account/avatars.data';
import { NOTE } from '../../account/inbox';
import { nickGos } from '../../account/name';
import { AVA } from '../../account/state';
import { clamp } from '../../core/math';
import { _L } from '../../i18n/text';
import { FREQ, INV } from '../../league/state';
import { noteOkunmamis } from '../../online/inbox/store';
import { avaTierCol } from '../../profile/avatars';
import { pulsingFrame } from '../../shell/draw/panels';
import { disc } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { drawMoneyGem, moneyGemW } from '../../shop/gemsDrawing';
import { myZQR } from '../../vehicle/rating';
import { karFit } from '../career/textFit';
import { ligSayacCiz } from './countdown';
import { MENU_LIG, MENU_MSG, MENU_NICK, MENU_SET, MENU_SOCQ, menuTopGeo } from './layout';
import { drawMenuOffers } from './offers';

/**
 * Paints the row at the top of the menu, reading shared state afresh at each call, and handles no
 * taps. drawMenuTopBar sets the order: the money, the player's card, then the icon buttons with
 * their marks. The places come from the layout module, so a button is moved there and not here.
 * Later drawing covers earlier, so the trophy button goes over its pulsing frame.
 */
const GOLD = '#ffd166';
const MONEY_SIZE = { usual: 18, smallest: 9 };
const LONGEST_NAME = 14;

/** Coins and gems, shrunk and at worst clipped to the room that the bar leaves them. */
export function lig3MenuMoney(): void {
  const { ctx } = shell;
  const { x, y, w, h } = menuTopGeo().money;
  // Width is taken to grow in step with size: a balance 120 wide at 18, in a room of 90, gets
  // floor(18 * 90 / 120) = 13. Below 9 the size stops shrinking and the clip cuts the rest.
  const size = clamp(
    Math.floor((MONEY_SIZE.usual * w) / moneyGemW(MONEY_SIZE.usual)),
    MONEY_SIZE.smallest,
    MONEY_SIZE.usual,
  );
  // Without the matching restore, the clip would also cut everything drawn after the money.
  ctx.save();
  ctx.beginPath();
  ctx.rect(x, y, w, h);
  ctx.clip();
  drawMoneyGem(x + w, 34, size);
  ctx.restore();
}

function drawPlayerCard(): void {
  const { x, y, w } = MENU_NICK;
  const colour = avaTierCol(AVATARS[AVA.i]);
  menuButton(MENU_NICK, '', colour);
  drawAvatar(x + 30, y + 26, 22, AVA.i, colour);
  // The text starts 60 in, past the avatar, so w - 70 leaves 10 free at the right edge.
  const name = karFit(nickGos().slice(0, LONGEST_NAME), 17, true, w - 70, 11);
  label(name.t, x + 60, y + 18, boldFont(name.px), '#e8eef7', 'left');
  const rating = karFit(`⚡ ${_L('ZQR ')}${myZQR()} · 🪪 ${_L('KARTIM')}`, 12, false, w - 70, 8);
  label(rating.t, x + 60, y + 37, font(rating.px), '#aab6c8', 'left');
}

function drawInbox(): void {
  const unread = noteOkunmamis();
  menuButton(MENU_MSG, '📨', unread > 0 ? GOLD : '#4ea3cd');
  if (NOTE.blink > 0) pulsingFrame(MENU_MSG, 2, 0.25, 0.65, 160);
  if (unread <= 0) return;
  const [x, y] = [MENU_MSG.x + MENU_MSG.w - 3, MENU_MSG.y + 3];
  disc('#e0483e', x, y, 8);
  // The disc's radius is only 8, so 10 and more become 9+.
  label(unread > 9 ? '9+' : String(unread), x, y + 0.5, boldFont(10), '#ffffff');
}

export function drawMenuTopBar(): void {
  lig3MenuMoney();
  drawPlayerCard();
  menuButton(MENU_SOCQ, INV.list.length + FREQ.list.length > 0 ? '👥•' : '👥', '#54c47a');
  drawInbox();
  pulsingFrame(MENU_LIG, 3, 0.3, 0.45, 260);
  menuButton(MENU_LIG, '🏆', GOLD);
  ligSayacCiz();
  drawMenuOffers();
  menuButton(MENU_SET, '⚙', '#c8d2e0', 22);
}
