/** The weekly league: the player's place, the prizes and the first ten. */

import { CLOUD } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { garage } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { refreshWeek } from '../../league/boards/open';
import { lig2ServerNow } from '../../league/clock';
import { cardOpen } from '../../league/friends/card';
import { lig3Find } from '../../league/search/search';
import { MPLB } from '../../league/state';
import { lig3CarName, ligRaceNotice } from '../../league/texts';
import type { OwnWeek, WeekRow } from '../../rules/wire/leagues';
import { framed } from '../../shell/draw/panels';
import { fittedFont, write, writeFitted } from '../../shell/draw/text';
import { textLine, titledPanel } from '../../shell/draw/textBlocks';
import { boldFont } from '../../shell/fonts';
import { navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import { menuButton } from '../../shell/widgets/buttons';
import { SHOP, shop } from '../../shop/state';
import { vehicle } from '../../vehicle/state';
import { drawMpHubTop } from '../hub/topBar';
import { lig2DrawSelf } from './ownWeek';
import { lig3DrawPrizes } from './prizes';
import { lig2DrawRules, tapRules } from './rules';
import { lig2Geo, lig2RowRect, lig2YouIdx, ROWS } from './weekLayout';

/** Where the players' names begin. */
const NAME_X = 64;
/**
 * What the name's width loses besides the cars' column: 64 before the name, 62 for the points and
 * 20 at the edge. The name thus ends exactly where the cars' column begins.
 */
const NAME_GAP = 146;

/**
 * Listed players and the player's own entry go through the same drawing, so a field used there has
 * to exist in both.
 */
type Row = WeekRow | OwnWeek;

const rowFill = (own: boolean, slot: number): string => (own ? '#193b39' : slot % 2 ? '#131e2d' : '#0f1826');

/**
 * Staff get a notice instead of cars and return early, since they stand outside the ranking. For
 * the others the usual car falls back to the row's own car when none is given.
 */
function drawCars(row: Row, middle: number, y: number, room: number): void {
  if (row.staff) {
    const text = _L('GM — SIRALAMA DIŞI');
    write(text, middle, y, fittedFont(text, room, 10, 7), INK.gold, 'center', room);
    return;
  }
  const usual = _L('Genel: {car}').replace('{car}', lig3CarName(row.commonCar || row.car));
  textLine(lig3CarName(row.car), middle, y - 5, room, 10, INK.white, 'center', true);
  textLine(usual, middle, y + 6, room, 8.5, INK.grey, 'center');
}

export function lig2DrawRow(row: Row, slot: number): void {
  const { table, carW } = lig2Geo;
  const r = lig2RowRect(slot);
  const y = r.y + r.h / 2;
  // The test for an empty uid matters: without it, a row with no uid would pass for the player's
  // own whenever CLOUD.uid is empty too.
  const mine = row.uid !== '' && row.uid === CLOUD.uid;
  const right = table.x + table.w - 20;
  framed(r, 6, rowFill(mine, slot), mine ? INK.teal : '');
  const place = row.staff || !row.rank ? '—' : `#${row.rank}`;
  writeFitted(place, table.x + 20, y, 13, placeColour(row.rank ?? 0), 'left', NAME_X - 24);
  const name = (row.nick || _L('Oyuncu')) + (mine ? ` · ${_L('SEN')}` : '');
  textLine(name, table.x + NAME_X, y, table.w - NAME_GAP - carW, 13, mine ? INK.teal : INK.white, 'left', true);
  drawCars(row, right - 62 - carW / 2, y, carW - 12);
  write(row.err ? '—' : String(row.pts), right, y, boldFont(14), INK.gold, 'right');
}

/**
 * Rank 1 reads index 0. Rank 4 and above, and the 0 that stands for no rank (index -1), find no
 * entry and turn grey.
 */
const placeColour = (rank: number): string => ['#ffd166', '#d3dce8', '#c89062'][rank - 1] ?? INK.grey;

/** What becomes of the last week's prize. */
export function lig2AwardText(): string {
  // The order of the checks decides what is said: a pause in payments hides everything else, and
  // only the first award is looked at.
  const { paymentPaused, settling, awards } = MPLB;
  const award = awards[0];
  if (paymentPaused) return _L('Ödül teslimi geçici olarak bekliyor.');
  if (!award) {
    return settling
      ? _L('Önceki dönem kesinleşiyor.')
      : _L('Ödüller gelen kutuna gelir; yaklaşık 3 gün içinde almazsan otomatik hesabına geçer.');
  }
  if (award.status === 'held') return _L('Ödülün incelemede; hakkın korunuyor.');
  if (award.status === 'pending') return _L('Ödülün hazırlanıyor; kısa süre içinde gelen kutuna gelir.');
  // By now the award is neither held nor pending. A taken of 0 means it waits in the inbox and 1
  // that it reached the account; for other values the text leaves both open.
  const text =
    award.taken === 0
      ? _L('Ödülün gelen kutunda: 🪙 {COIN} — almak için AL’a dokun.')
      : award.taken === 1
        ? _L('Ödülün hesabına geçti: 🪙 {COIN}')
        : _L('Ödülün gelen kutunda ya da hesabında: 🪙 {COIN}');
  return text.replace('{COIN}', fmtMoney(award.amount));
}

function emptyText(): string {
  // Loading is checked first, because the list is also empty then and would be reported as a week
  // without races.
  if (MPLB.busy) return _L('Yükleniyor…');
  return MPLB.period?.phase === 'upcoming'
    ? _L('Açılış haftası yakında başlıyor.')
    : _L('Henüz geçerli lig yarışı yok.');
}

function drawStatus(): void {
  const { search } = lig2Geo;
  const notice = ligRaceNotice();
  // One line serves three messages: an error hides the race notice, and the notice hides the text
  // about the prize.
  const [text, colour] = MPLB.err ? [MPLB.err, INK.red] : notice ? [notice, INK.gold] : [lig2AwardText(), INK.grey];
  writeFitted(text, search.x + search.w / 2, search.y - 12, 11, colour, 'center', search.w);
}

function drawTable(): void {
  const { table, head, scope, carW, search } = lig2Geo;
  const right = table.x + table.w - 20;
  const column = (text: string, x: number, align: CanvasTextAlign = 'left') =>
    write(text, x, head, boldFont(10), INK.grey, align);
  titledPanel(table, _L('SIRALAMALAR'), INK.teal, table.w - 260);
  menuButton(scope, _L('⇄ DÜNYA'), INK.blue, 11);
  column(_L('SIRA'), table.x + 20);
  column(_L('OYUNCU'), table.x + NAME_X);
  column(_L('ARAÇ'), right - 62 - carW / 2, 'center');
  column(_L('PUAN'), right, 'right');

  // Ten rows at most, slots 0 to 9; slot 10 is kept for the player's own row.
  const rows = (MPLB.rows ?? []).slice(0, ROWS - 1);
  const ownSlot = lig2YouIdx();
  rows.forEach(lig2DrawRow);
  // The slot is null for a player among the ten, so he is not drawn twice. Staff come right below
  // the list: after three rows in slot 3, and with no rows in slot 1, which leaves slot 0 to the
  // text for an empty table.
  if (MPLB.you && ownSlot !== null) lig2DrawRow(MPLB.you, ownSlot);
  if (rows.length === 0)
    textLine(emptyText(), table.x + table.w / 2, lig2Geo.row0, table.w - 40, 13, INK.grey, 'center');
  drawStatus();
  menuButton(search, _L('RAKİP ARA'), INK.teal, 15);
}

/** Draws the league's week, and keeps it fresh. */
export function drawLig2(): void {
  // The rules are drawn after these four parts so that they lie on top of them.
  for (const part of [drawMpHubTop, lig2DrawSelf, lig3DrawPrizes, drawTable]) drawPart(part);
  lig2DrawRules();
  refreshWeek(lig2ServerNow());
}

function openNitro(): void {
  upgradeBlip();
  navPush('market');
}

/**
 * Sets the selection before navigating, so that the list of cars starts from the car in use with
 * nothing left over from an earlier visit.
 */
function openCars(): void {
  shop.CARSHOP_JOINCAR = null;
  SHOP.sel = vehicle.CAR;
  garage.GARAGE_SEL = null;
  navPush('cars');
}

/**
 * Goes back to page 0 on each opening, wherever the reader left off.
 */
function openRules(): void {
  Object.assign(MPLB, { rulesOpen: true, rulesPage: 0 });
}

/** Whose row was hit. */
function playerAt(at: Point): string {
  // Uses the same rectangles as the drawing. The player's own row is tested apart because it is
  // not among the ten; a miss ends as an empty string.
  const hit = (slot: number): boolean => inRect(at, lig2RowRect(slot));
  const ownSlot = lig2YouIdx();
  if (MPLB.you && ownSlot !== null && hit(ownSlot)) return MPLB.you.uid;
  return MPLB.rows?.slice(0, ROWS - 1).find((_, slot) => hit(slot))?.uid ?? '';
}

/** True when the league's week has taken the tap. */
export function lig3LbTap(at: Point): boolean {
  if (MPLB.scope !== 'week') return false;
  // While the rules are open they swallow every tap, so nothing beneath them can be hit.
  if (MPLB.rulesOpen) {
    tapRules(at);
    return true;
  }
  const { refill, rules, garage: cars, search } = lig2Geo;
  const buttons: [Rect, () => void][] = [
    [refill, openNitro],
    [rules, openRules],
    [cars, openCars],
    [search, lig3Find],
  ];
  const button = buttons.find(([r]) => inRect(at, r));
  // A button wins over a row, and the rows are searched only when no button was hit. A tap on
  // neither returns false and stays with the caller; so does one on the scope button, which is
  // drawn here but not listed above.
  const uid = button ? '' : playerAt(at);
  if (button) button[1]();
  else if (!uid) return false;
  else void cardOpen('', uid, 'lig');
  return true;
}
