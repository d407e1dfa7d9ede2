/** The lobby's rows: the ways to a race, and what the car needs. */

import { hexA } from '../../core/color';
import { inRect, type Point } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { NITRO_MAX } from '../../garage/allowances';
import { fixHasar } from '../../garage/damageStore';
import { fixCost } from '../../garage/repairPrice';
import { NITROD } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { ligCagriCerceve } from '../../league/crew/call';
import { prizeCancel } from '../../league/prizes/cancel';
import { prizePanelOpen } from '../../league/prizes/info';
import { lig3Find } from '../../league/search/search';
import { PRIZE, PRIZE_FEE } from '../../league/state';
import { showRoomsFromTop } from '../../multiplayer/lobby/openRooms';
import { framed } from '../../shell/draw/panels';
import { box } from '../../shell/draw/shapes';
import { label, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { MK } from '../../shop/state';
import { myZQR } from '../../vehicle/rating';
import { mpRepair } from '../room/repair';
import { mplNavRect } from './layout';

/**
 * One entry of the lobby's menu: k names it for isOpen, i and l are its icon and text, c its
 * colour, and act runs on a tap. An entry has no position of its own; its index in the list picks
 * its rectangle, both for drawing and for tapping.
 */
interface Row {
  k: 'quick' | 'prize' | 'rooms' | 'create' | 'market' | 'fix';
  i: string;
  l: string;
  c: string;
  act(): void;
}

/**
 * Quick and prize searches share MP.searching, and PRIZE.active tells them apart. At most one of
 * the two rows can therefore show itself as searching.
 */
const prizeSearch = (): boolean => MP.searching && PRIZE.active;

/**
 * The row has two jobs: it opens the prize panel, or, while a prize search runs, cancels that
 * search.
 */
function openPrize(): void {
  if (!prizeSearch()) {
    prizePanelOpen();
    return;
  }
  // tapRows has just cleared this flag, so it is set again to keep the panel, and the message in
  // it, on screen.
  MPL.showPrize = true;
  // The cancelling is not awaited. The message below is set at once, and whatever the call does
  // after its first wait comes later.
  void prizeCancel();
  PRIZE.msg = _L('Arama iptal — bedel iade ediliyor…');
}

function openRooms(): void {
  MPL.showRooms = true;
  showRoomsFromTop();
}

/**
 * Both messages are emptied first, so that the shop does not open with the result of an earlier
 * visit.
 */
function openMarket(): void {
  MK.msg = MK.err = '';
  navPush('market');
}

function openForm(): void {
  MPL.showCreate = true;
}

/** The rows as they are now. */
export function mplNavRows(): Row[] {
  const searching = MP.searching && !PRIZE.active;
  // The order matters, since the index decides the place: drawRows puts the crew call's frame on
  // index 0, the quick race. The list is built anew for each draw and each tap, so its texts and
  // colours follow the current state.
  const rows: Row[] = [
    {
      k: 'quick',
      i: '⚡',
      l: searching ? _L('RAKİP ARANIYOR…  (dokun → iptal)') : `${_L('HIZLI YARIŞ')}  ·  ZQR ${myZQR()}`,
      c: searching ? INK.orange : INK.gold,
      act: lig3Find,
    },
    {
      k: 'prize',
      i: '🏙',
      l: prizeSearch()
        ? _L('SOKAK YARIŞI · RAKİP ARANIYOR…  (dokun → iptal)')
        : _L('SOKAK YARIŞI · ÖDÜLLÜ · 🪙 ') + fmtMoney(PRIZE_FEE),
      c: prizeSearch() ? INK.orange : INK.purple,
      act: openPrize,
    },
    { k: 'rooms', i: '🔍', l: _L('ODA BUL'), c: INK.teal, act: openRooms },
    { k: 'create', i: '➕', l: MPL.busy ? _L('ODA KURULUYOR…') : _L('ODA KUR'), c: INK.green, act: openForm },
    {
      k: 'market',
      i: '🔵',
      l: `${_L('NİTRO MAĞAZASI  (')}${NITROD.left}/${NITRO_MAX})`,
      c: INK.blue,
      act: openMarket,
    },
  ];
  // The repair row comes last, so that it can appear and vanish without moving the rows above it.
  if (fixHasar()) rows.push({ k: 'fix', i: '🔧', l: _L('TAMİR  🪙') + fmtMoney(fixCost()), c: INK.red, act: mpRepair });
  return rows;
}

/**
 * Quick race, market and repair have no panel here and so never count as open.
 */
const isOpen = ({ k }: Row): boolean =>
  (k === 'rooms' && MPL.showRooms) || (k === 'create' && MPL.showCreate) || (k === 'prize' && MPL.showPrize);

export function drawRows(): void {
  for (const [index, row] of mplNavRows().entries()) {
    const r = mplNavRect(index);
    const y = r.y + r.h / 2;
    const open = isOpen(row);
    framed(r, 10, hexA(row.c, open ? 0.16 : 0.06), open ? row.c : '');
    framed({ x: r.x, y: r.y + 8, w: 3, h: r.h - 16 }, 1.5, row.c);
    label(row.i, r.x + 24, y, font(18), row.c);
    // The text starts 44 from the left and may be r.w - 66 wide, so it ends 22 before the right
    // edge and leaves that strip to the arrow.
    writeFitted(row.l, r.x + 44, y, 14, open ? row.c : INK.white, 'left', r.w - 66);
    write('›', r.x + r.w - 12, y, boldFont(16), hexA(row.c, 0.7), 'right');
    box(INK.faintLine, r.x + 8, r.y + r.h + 2, r.w - 16, 1);
  }
  // The crew call's frame goes round the quick race row, and is left out while either kind of
  // search runs.
  if (!MP.searching) ligCagriCerceve(mplNavRect(0));
}

/** True when a row has taken the tap. Any row but its own closes the panel that is open. */
export function tapRows(at: Point): boolean {
  const row = mplNavRows().find((_, index) => inRect(at, mplNavRect(index)));
  if (!row) return false;
  // The flags are cleared before the row acts, because act may set its own again. With the room
  // list open, a tap on the create row clears showRooms and then sets showCreate. A second tap on
  // an open row leaves it open.
  Object.assign(MPL, { showRooms: false, showCreate: false, showPrize: false });
  row.act();
  return true;
}
