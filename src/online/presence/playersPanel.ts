/** The panel of players who are online. */

import { drawAvatar } from '../../account/avatars';
import { ONLINE, type OnlinePlayer } from '../../account/inbox';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { afterCount } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { cardOpen } from '../../league/friends/card';
import { LONGEST_NAME } from '../../rules/names';
import { fading, framed, slab, veil } from '../../shell/draw/panels';
import { box, disc, withStops } from '../../shell/draw/shapes';
import { textLine } from '../../shell/draw/textBlocks';
import { gradG } from '../../shell/gradients';
import { INK } from '../../shell/palette';
import { taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { menuButton, menuButtonRaw } from '../../shell/widgets/buttons';
import { grabList, offsetIn, type ScrolledList, wheelList } from '../../shell/widgets/scrolling';
import { clippedTo, fromMiddle } from '../layout';
import { onlAcik, onlCool, onlLoadPage, onlTaze, onlWho, pinvSend } from './players';

const ONL_BOX = fromMiddle(-260, -234, 520, 468);
/**
 * This ends 158 below the middle and the button starts at 180, which leaves a strip for the hint
 * or message line at 166.
 */
const ONL_BODY = fromMiddle(-244, -178, 488, 336);
const ONL_OK = fromMiddle(-100, 180, 200, 40);
/** The first row's button. */
export const ONL_INV = fromMiddle(54, -174, 118, 34);
/** The height of a row ("satır"). */
const ONL_SATIR = 42;
/**
 * With rows 42 high, a further page is asked for once less than 168 units of the list remain below
 * the view.
 */
const ROWS_LOADED_AHEAD = 4;
const MESSAGE_FADES_SECONDS = 0.4;

/**
 * `end` is the right-hand colour of the row's gradient, and also part of the key under which
 * `rowFill` stores it.
 */
const FREE = { end: '#13251d', outline: 'rgba(84,196,122,0.3)', accent: INK.green, dot: INK.green, rating: '#8fb5a0' };
const BUSY = { end: '#171b22', outline: '#313b49', accent: '#677386', dot: '#7b8798', rating: '#778394' };

/**
 * Ten rows take 420 units in a view of 336, so the list scrolls by 84 at most. Up to eight rows
 * fit exactly, which gives 0 and no scroll bar.
 */
const onlMaxScroll = (): number => Math.max(0, onlWho().length * ONL_SATIR - ONL_BODY.h);
/**
 * Drawing and hit tests both go through this offset, so a button is tapped where it is seen. It is
 * negative for rows scrolled off the top.
 */
const rowOffset = (row: number): number => row * ONL_SATIR - ONLINE.scroll;
const inviteRect = (row: number): Rect => ({ ...ONL_INV, y: ONL_INV.y + rowOffset(row) });

function onlNickRect(row: number): Rect {
  const x = ONL_BODY.x + 18;
  return { x, y: ONL_BODY.y + rowOffset(row) + 4, w: ONL_INV.x - 10 - x, h: 34 };
}

/**
 * The gradient is laid out in absolute x coordinates, so x belongs in the key together with both
 * colours.
 */
function rowFill(row: number, end: string): CanvasGradient {
  const { x, w } = ONL_BODY;
  const start = row % 2 ? '#19252d' : '#17202a';
  return gradG(`online|${x}|${start}|${end}`, () =>
    withStops(shell.ctx.createLinearGradient(x, 0, x + w, 0), [
      [0, start],
      [1, end],
    ]),
  );
}

/**
 * The button shows the seconds still to wait, or the invitation label when `onlCool` gives 0. Grey
 * is only a look: `onlTap` hands the tap to `pinvSend` in either case.
 */
function drawInviteButton(player: OnlinePlayer, row: number): void {
  const wait = onlCool(player);
  const text = wait ? _L('⏳ {n} sn').replace('{n}', String(wait)) : _L('DAVET');
  menuButtonRaw(inviteRect(row), text, wait || ONLINE.busy ? INK.grey : INK.green, 12);
}

function drawRow(player: OnlinePlayer, row: number): void {
  const { ctx } = shell;
  const busy = player.st === 'busy';
  const look = busy ? BUSY : FREE;
  const top = ONL_BODY.y + rowOffset(row);
  const [x, y] = [ONL_BOX.x, top + 14];
  const name = (player.n || _L('Oyuncu')).slice(0, LONGEST_NAME);
  ctx.globalAlpha = busy ? 0.62 : 1;
  slab(ONL_BODY.x + 4, top + 2, ONL_BODY.w - 8, 38, 10, rowFill(row, look.end), look.outline);
  slab(ONL_BODY.x + 4, top + 9, 4, 24, 2, look.accent);
  drawAvatar(x + 42, y + 5, 17, player.av);
  disc(look.dot, x + 53, y + 16, 3.5);
  // While inviting, the name gets 218 units, so it ends 22 right of the middle, clear of the
  // button that starts at 54.
  textLine(name, x + 64, y - 3, ONLINE.pick ? 218 : 300, 16, INK.white, 'left', true);
  if (player.c) textLine(`${busy ? '⏱' : '●'} ${_L('ZQR ')}${player.c}`, x + 64, y + 12, 150, 11, look.rating);
  // Opacity is restored before the button is drawn, so a busy player's row is dimmed but his
  // button is not.
  ctx.globalAlpha = 1;
  if (ONLINE.pick) drawInviteButton(player, row);
}

/**
 * Draws just the rows in view, and the clip cuts those that stick out. At a scroll of 100 that is
 * floor(100 / 42) = 2 to ceil(436 / 42) = 11. The scroll must not be negative, or the first index
 * would be too; the window's step clamps it.
 */
function drawRows(players: readonly OnlinePlayer[]): void {
  const first = Math.floor(ONLINE.scroll / ONL_SATIR);
  const last = Math.min(players.length - 1, Math.ceil((ONLINE.scroll + ONL_BODY.h) / ONL_SATIR));
  clippedTo(ONL_BODY, () => {
    for (let row = first; row <= last; row++) drawRow(players[row], row);
  });
}

/**
 * Needs `most` above 0, since it divides by it. For ten rows the track is 324 and the thumb 324 *
 * 336 / 420 = 259.2; the scroll then moves it through the remaining 64.8. The minimum of 34 keeps
 * it visible in long lists.
 */
function drawScrollBar(most: number): void {
  const { x, y, w, h } = ONL_BODY;
  const track = h - 12;
  const thumb = Math.max(34, (track * h) / (h + most));
  box('rgba(255,255,255,0.08)', x + w - 3, y + 6, 3, track);
  box(INK.green, x + w - 3, y + 6 + ((track - thumb) * ONLINE.scroll) / most, 3, thumb);
}

function title(): string {
  if (ONLINE.pick) return _L('👥 OYUNCU DAVET ET');
  return onlTaze() ? ONLINE.n + afterCount(ONLINE.n, _L(' oyuncu çevrimiçi')) : _L('çevrimiçi bilgisi bekleniyor…');
}

function drawHints(scrolls: boolean): void {
  const { x, y, w } = ONL_BOX;
  const more = ONLINE.pageBusy ? _L('Yükleniyor…') : _L('↕ kaydır');
  textLine(scrolls ? _L('↕ kaydır') : _L('ada dokun → kart'), x + w - 24, y + 30, 150, 10, INK.grey, 'right');
  if (!ONLINE.pageDone) textLine(more, x + 24, ONL_OK.y - 14, 200, 11, INK.grey);
}

/**
 * Stays opaque until the last 0.4 s and then fades: with 0.2 s left the opacity is 0.5. It takes
 * the place of the hints, as the paging hint sits at the same height.
 */
function drawMessage(): void {
  shell.ctx.globalAlpha = Math.min(1, ONLINE.msgT / MESSAGE_FADES_SECONDS);
  textLine(ONLINE.msg, shell.DW / 2, ONL_OK.y - 14, ONL_BOX.w - 40, 12, ONLINE.msgCol, 'center', true);
  shell.ctx.globalAlpha = 1;
}

function drawOnlineBox(): void {
  const { x, y } = ONL_BOX;
  const [players, most] = [onlWho(), onlMaxScroll()];
  const colour = onlTaze() ? INK.green : INK.dim;
  veil('rgba(0,0,0,0.72)');
  framed(ONL_BOX, 16, fading(ONL_BOX, '#16231c', '#0f141d'), INK.green, 2);
  disc(colour, x + 24, y + 30, 6);
  textLine(title(), x + 40, y + 30, 300, 16, colour, 'left', true);
  if (players.length) drawRows(players);
  else textLine(_L('Şu an listelenecek oyuncu yok.'), x + 24, y + 78, ONL_BOX.w - 48, 12, INK.grey);
  if (most > 0) drawScrollBar(most);
  if (ONLINE.msgT > 0) drawMessage();
  else drawHints(most > 0);
  menuButton(ONL_OK, _L('TAMAM'), INK.green, 13);
}

/**
 * A tap on the button or outside the box closes the panel first, and the cleared `ONLINE.on` then
 * keeps it from reaching a row. A tap 100 below the top of the list at a scroll of 50 hits row
 * floor(150 / 42) = 3; below the last row there is no player, and nothing happens.
 */
function onlTap(g: Point): void {
  if (inRect(g, ONL_OK) || !inRect(g, ONL_BOX)) ONLINE.on = false;
  const row = Math.floor((g.y - ONL_BODY.y + ONLINE.scroll) / ONL_SATIR);
  const player = ONLINE.on && inRect(g, ONL_BODY) && onlWho()[row];
  if (!player) return;
  if (ONLINE.pick && inRect(g, inviteRect(row))) pinvSend(player);
  else if (inRect(g, onlNickRect(row))) {
    ONLINE.on = false;
    void cardOpen('', player.u, 'online');
  }
}

/**
 * The limit is passed as a function, so it follows the list as pages are added.
 */
const LIST: ScrolledList = { type: 'onlscroll', ...offsetIn(ONLINE, 'scroll', onlMaxScroll), tap: onlTap };

export const playersOnlineWindow: Window = {
  open: onlAcik,
  step(dt) {
    if (!onlAcik()) return;
    // The list can get shorter while it is open, so the scroll is brought back into range before
    // anything is drawn or measured by it.
    ONLINE.scroll = clamp(ONLINE.scroll, 0, onlMaxScroll());
    ONLINE.msgT = Math.max(0, ONLINE.msgT - dt);
    // This holds in every step near the end, and also for a list too short to scroll, so
    // `onlLoadPage` has to put up with being called repeatedly.
    if (onlMaxScroll() - ONLINE.scroll < ROWS_LOADED_AHEAD * ONL_SATIR) onlLoadPage();
  },
  draw: drawOnlineBox,
  grab: (at, finger) => inRect(at, ONL_BODY) && grabList(LIST, at, finger),
  tap: taking(onlTap),
  scroll: (turn) => wheelList(LIST, turn, ONL_BODY.h),
};
