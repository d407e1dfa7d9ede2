/** The friends: the own code, who they are, and who wants to be one. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { inRect, type Point } from '../../core/geometry';
import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import { frShare } from '../../league/friendCode';
import { cardOpen } from '../../league/friends/card';
import { inviteFriend } from '../../league/friends/invitations';
import { frAddByCode } from '../../league/friends/list';
import { FRND, type ListedFriend } from '../../league/state';
import { backOutOfHub } from '../../multiplayer/lobby/leaveHub';
import { freqRespond } from '../../online/friends/requests';
import { framed } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { textLine, wrapText } from '../../shell/draw/textBlocks';
import { boldFont, font } from '../../shell/fonts';
import { Newcomer } from '../../shell/newcomer';
import { INK } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { menuButton } from '../../shell/widgets/buttons';
import { drawMpHubTop, mpHubTap } from '../hub/topBar';
import { invBannerTap } from './banner';
import {
  FR_ADD,
  FR_CODE,
  FR_HELP,
  FR_LIST,
  FR_PGDN,
  FR_PGUP,
  FR_SHARE,
  frInvRect,
  frReqNoRect,
  frRowRect,
  ROWS,
} from './layout';
import { drawRow, frHead } from './rows';

/**
 * The help's lines start at 354 and go down by 18, so seven of them, the last at 462, stay above
 * the message.
 */
const MESSAGE_Y = 478;

/**
 * At least 1, even while the list is null or empty, so the remainder in turnPage has a divisor; 13
 * friends make 3 pages.
 */
const pages = (): number => Math.max(1, Math.ceil((FRND.list?.length ?? 0) / ROWS));
/**
 * Drawing and tapping both take the rows from here, so an index means the same friend in both.
 * Pages count from 0: page 1 holds entries 6 to 11.
 */
const shownRows = (): ListedFriend[] => FRND.list?.slice(FRND.page * ROWS, (FRND.page + 1) * ROWS) ?? [];

function drawOwnCode(): void {
  const { x, y, w } = FR_CODE;
  const middle = x + w / 2;
  const code = [...FRND.code].join(' ');
  framed(FR_CODE, 12, '#121c2b', INK.gold, 1.5);
  write(_L('ARKADAŞ KODUN'), middle, y + 20, boldFont(12), INK.grey, 'center', w - 24);
  if (code) writeFitted(code, middle, y + 56, 34, INK.gold, 'center', w - 24);
  else write(_L('yükleniyor…'), middle, y + 56, font(16), INK.grey, 'center', w - 24);
  writeFitted(_L('bu kodu arkadaşına ver, seni eklesin'), middle, y + 93, 11, INK.grey, 'center', w - 24, font);
}

function drawHelp(): void {
  const { x, y, w } = FR_HELP;
  const invite = MP.code
    ? _L('Odan: ') + MP.code.toUpperCase() + _L(' — çevrimiçi arkadaşını ÇAĞIR.')
    : _L('Arkadaşını çağırmak için önce bir oda kur.');
  const lines = [...wrapText(invite, w, 12), ...wrapText(_L('İsme dokun → pilot kartı'), w, 12)];
  for (const [i, line] of lines.entries()) textLine(line, x, y + 10 + 18 * i, w, 12, INK.grey);
}

/**
 * An error takes precedence over the message. The text is wrapped with the bold face because its
 * lines are drawn bold.
 */
function drawMessage(): void {
  const { x, w } = FR_HELP;
  const [text, colour] = FRND.err ? [FRND.err, INK.red] : [FRND.msg, INK.teal];
  for (const [i, line] of wrapText(text, w, 12, boldFont).entries())
    textLine(line, x, MESSAGE_Y + 18 * i, w, 12, colour, 'left', true);
}

function drawPaging(): void {
  menuButton(FR_PGUP, '▲', INK.blue, 13);
  menuButton(FR_PGDN, '▼', INK.blue, 13);
  write(`${FRND.page + 1}/${pages()}`, FR_PGUP.x - 10, FR_PGUP.y + FR_PGUP.h / 2, boldFont(12), INK.grey, 'right');
}

function drawEmptyList(): void {
  const { x, y, w, h } = FR_LIST;
  const line = (text: string, down: number, size: number, colour: string, face = font) =>
    writeFitted(text, x + w / 2, y + h / 2 + down, size, colour, 'center', w - 40, face);
  line(_L('Henüz arkadaşın yok.'), -26, 17, INK.white, boldFont);
  line(_L('İlk arkadaşını eklemek için kodunu paylaş'), 4, 13, INK.grey);
  line(_L('ya da arkadaşının kodunu gir.'), 24, 13, INK.grey);
}

function drawList(): void {
  const { x, y, w } = FR_LIST;
  const count = FRND.list?.length ?? 0;
  // A list that got shorter may leave the page past its end: on page 2, with 12 friends left,
  // there are only 2 pages, so the view returns to the first.
  if (FRND.page >= pages()) FRND.page = 0;
  framed(FR_LIST, 12, '#0d1622', INK.line);
  write(_L('ARKADAŞLARIN') + (count ? `  (${count})` : ''), x + 18, y + 22, boldFont(15), INK.white);
  if (count > ROWS) drawPaging();
  // With paging, the arrows begin 96 from the card's right edge and the page counter ends at 106,
  // so 150 leaves 44 for the counter.
  if (FRND.busy) write(_L('Yükleniyor…'), x + w - (count > ROWS ? 150 : 18), y + 22, font(12), INK.grey, 'right');
  if (count) {
    frHead();
    for (const [index, friend] of shownRows().entries()) drawRow(friend, FRND.page * ROWS + index, index);
  } else if (!FRND.busy) drawEmptyList();
}

function drawFriends(): void {
  drawPart(drawMpHubTop);
  drawOwnCode();
  menuButton(FR_SHARE, _L('📤 KODU PAYLAŞ'), INK.gold, 15);
  // Replaced after the lookup, so the key passed to `_L` keeps its wide plus.
  menuButton(FR_ADD, _L('＋ KODLA EKLE').replace('＋', '+'), INK.green, 14);
  drawPart(drawHelp);
  drawMessage();
  drawPart(drawList);
}

function turnPage(by: number): void {
  // Adding the page count keeps the sum from going negative, since `%` keeps the sign: from page 0
  // of 3, one back gives (0 − 1 + 3) % 3 = 2.
  FRND.page = (FRND.page + by + pages()) % pages();
  upgradeBlip();
}

/**
 * A request has two buttons, accept (1) and decline (0); anywhere else on a row the card opens. A
 * pending friend's button area does nothing, as only an hourglass stands there.
 */
function tapRow(friend: ListedFriend, index: number, g: Point): void {
  const { uid, code, rts, req, pend } = friend;
  const onButton = inRect(g, frInvRect(index));
  if (req && onButton) void freqRespond(uid, 1, rts);
  else if (req && inRect(g, frReqNoRect(index))) void freqRespond(uid, 0, rts);
  else if (!onButton) void cardOpen(code, uid);
  else if (!pend) inviteFriend(friend);
}

/** A new request moves all rows down, under a finger that may be on its way to one. */
const newcomer = new Newcomer();

export function friendsTap(g: Point): void {
  // The arrows take taps only while there is more than one page, which is also when drawList shows
  // them.
  const paged = pages() > 1;
  if (invBannerTap(g) || mpHubTap(g)) return;
  if (inRect(g, FR_SHARE)) frShare();
  else if (inRect(g, FR_ADD)) frAddByCode();
  else if (paged && inRect(g, FR_PGUP)) turnPage(-1);
  else if (paged && inRect(g, FR_PGDN)) turnPage(1);
  else {
    const rows = shownRows();
    // Rows are 52 high at a pitch of 56, so a tap in the 4 between two of them finds −1 and does
    // nothing.
    const index = rows.findIndex((_, each) => inRect(g, frRowRect(each)));
    if (index >= 0 && newcomer.hears(FRND.list)) tapRow(rows[index], index, g);
  }
}

export const friendsScreen: Screen = {
  // Each step reports the current list; friendsTap asks about the same list before a tap on a row
  // counts.
  step: () => newcomer.shows(FRND.list),
  draw: drawFriends,
  tap: friendsTap,
  back: backOutOfHub,
};
