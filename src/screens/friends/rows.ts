/** The rows of the friends' list. */

import { drawAvatar } from '../../account/avatars';
import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import { seenText } from '../../league/friends/list';
import { FRND, type ListedFriend } from '../../league/state';
import { framed } from '../../shell/draw/panels';
import { fittedFont, widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { C_LABEL } from '../../vehicle/cars';
import { frCols, frInvRect, frReqNoRect, frRowRect } from './layout';
import { drawPresence } from './presence';

/**
 * Counted in UTF-16 units by `slice`; this cut comes first, and only then is the font fitted to
 * the column.
 */
const LONGEST_NAME = 14;
/** A car's column with less room stays empty. */
const LEAST_CAR_ROOM = 40;
/**
 * Indexed by the place in the whole list, counted from 0, so only the top three get them; from 3
 * on the lookup is undefined and falls back to grey.
 */
const PLACE_INKS = [INK.gold, '#d3dce8', INK.orange];

/**
 * An open request never counts as online, even with `online` at 1, so the frame, the picture's
 * ring, the dot and the status text agree.
 */
const isThere = ({ online, req, pend }: ListedFriend): boolean => online === 1 && !req && !pend;

/**
 * `req` is tested before `pend`, as in drawButtons, so an entry with both flags gets the same
 * reading in its text and its buttons.
 */
function statusOf(friend: ListedFriend): [text: string, colour: string] {
  if (friend.req) return [_L('👥 seni eklemek istiyor'), INK.teal];
  if (friend.pend) return [_L('⌛ onay bekliyor'), INK.orange];
  return isThere(friend) ? [_L('● çevrimiçi'), INK.green] : [seenText(friend.seen, FRND.now), INK.grey];
}

function drawButtons({ req, pend, online }: ListedFriend, index: number): void {
  const button = frInvRect(index);
  if (req) {
    menuButton(button, _L('✓ KABUL'), INK.green, 12);
    menuButton(frReqNoRect(index), '✕', INK.red, 13);
  } else if (pend) write('⌛', button.x + button.w / 2, button.y + button.h / 2, font(16), INK.grey, 'center');
  else menuButton(button, _L('🎮 ÇAĞIR'), online && MP.code ? INK.teal : INK.dim, 12);
}

/** Status, car and rating. The car gives way where a request's second button leaves it no room. */
function drawFigures(friend: ListedFriend, index: number, y: number): void {
  const r = frRowRect(index);
  const cols = frCols(r);
  const rating = String(friend.zqr);
  const right = friend.req ? frReqNoRect(index).x - 10 : cols.rating;
  // `right` is the rating's right edge. In the narrowest row, 388 wide, the car column starts 176
  // from the row's left. With a rating 30 wide, a friend's `end` is 278 − 30 − 8 = 240, which
  // leaves the car 64; a request's is 242 − 30 − 8 = 204, which leaves 28, less than 40, so the
  // car is dropped.
  const end = right - widthOf(rating, boldFont(13)) - 8;
  const showsCar = end - cols.car >= LEAST_CAR_ROOM;
  const [status, colour] = statusOf(friend);
  const car = friend.car ? C_LABEL(friend.car) : '—';
  // Without the car the status may run on up to the rating.
  writeFitted(status, cols.status, y, 11, colour, 'left', (showsCar ? cols.car : end) - cols.status - 6, font);
  const carRoom = end - cols.car;
  if (showsCar) write(car, cols.car, y, fittedFont(car, carRoom, 11, 9, 0.5, font), INK.white, 'left', carRoom);
  write(rating, right, y, boldFont(13), INK.gold, 'right');
}

/** Draws the friend at this place of the whole list in a row of the page. */
export function drawRow(friend: ListedFriend, place: number, index: number): void {
  const r = frRowRect(index);
  const cols = frCols(r);
  const y = r.y + r.h / 2;
  const there = isThere(friend);
  const name = (friend.nick || 'ANON').slice(0, LONGEST_NAME);
  const room = cols.status - cols.name - 8;
  // Fades the whole row of a pending friend; the reset at the end keeps the fade off whatever is
  // drawn next.
  shell.ctx.globalAlpha = friend.pend ? 0.6 : 1;
  framed(r, 10, friend.req ? '#15302f' : index % 2 ? '#131e2d' : '#0f1826', there ? INK.green : '');
  writeFitted(`${place + 1}.`, cols.place + 13, y, 12, PLACE_INKS[place] ?? INK.grey, 'right', 20);
  drawAvatar(cols.avatar, y, 14, friend.av, there ? INK.green : INK.dim);
  drawPresence(cols.avatar + 11, y + 10, 4, there);
  write(name, cols.name, y, fittedFont(name, room, 14, 10), INK.white, 'left', room);
  drawFigures(friend, index, y);
  drawButtons(friend, index);
  shell.ctx.globalAlpha = 1;
}

/** The columns' header. */
export function frHead(): void {
  const r = frRowRect(0);
  const cols = frCols(r);
  const column = (text: string, x: number, room = 0, align: CanvasTextAlign = 'left') =>
    write(text, x, r.y - 10, boldFont(10), INK.grey, align, room);
  column('#', cols.place);
  column(_L('PİLOT'), cols.name);
  column(_L('SON GÖRÜLME'), cols.status, cols.car - cols.status - 6);
  column(_L('ARAÇ'), cols.car);
  column('ZQR', cols.rating, 0, 'right');
}
