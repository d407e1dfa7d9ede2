/** The boards of all time and of the strongest garages. */

import { drawAvatar } from '../../account/avatars';
import { AVA, CLOUD } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { own } from '../../core/json';
import { labelled, rankText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { mpLbNextScope, showBoard } from '../../league/boards/open';
import { MPLB } from '../../league/state';
import type { CareerRow, GarageRow } from '../../rules/wire/leagues';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { box } from '../../shell/draw/shapes';
import { label, widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { go } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { C_LABEL, CARS } from '../../vehicle/cars';
import { drawMpHubTop, mpHubTap } from '../hub/topBar';
import { lig2Geo } from './weekLayout';

/** The switch to the next board; the way to a race from an empty one. */
const MPLB_TAB = R(() => ({ x: shell.DW - 160, y: 272, w: 136, h: 34 }));
/**
 * Lives only while offersRace holds: drawMpLbOther and mpLbTap both ask it, so a button that is
 * not drawn takes no tap.
 */
const MPLB_GO = R(() => ({ x: shell.DW / 2 - 104, y: 440, w: 208, h: 40 }));

/**
 * Six rows, 28 apart from 356, put the last row's middle at 496 and the note on further rows at
 * 514, inside the panel that ends at 520. A seventh row would have its middle at 524, below the
 * panel.
 */
const ROWS = 6;
/**
 * Found by the row's index. From the fourth row on there is no entry, and drawRow falls back to a
 * grey number.
 */
const MEDALS = [
  ['🥇', INK.gold],
  ['🥈', '#d3dce8'],
  ['🥉', INK.orange],
] as const;
/**
 * Keyed by the tier as it stands in the row; garageBoard paints a tier without an entry purple.
 */
const ZQR_TIER_COL: Readonly<Record<string, string>> = {
  D: '#8593a8',
  C: '#4ea3cd',
  B: '#54c47a',
  A: '#ffd166',
  S: '#ff9f43',
  'S+': '#ff5a4a',
};

/**
 * Worked out at each call, so the table follows shell.DW. head and row0 are the middles of their
 * lines, not the tops. On screens narrower than 600 the width stays at 520.
 */
const lbGeo = () => ({ x: 40, w: Math.max(520, shell.DW - 80), head: 326, row0: 356, rh: 28 });

/** A column of the tables, which are designed 560 units wide from 56 on. */
function LX(x: number): number {
  // On a screen 800 wide the table is 720 wide, so the design's middle at 336 lands on 40 + 280 *
  // 720 / 560 = 400. Only places are stretched; text sizes and small offsets added after LX are
  // not.
  const { x: left, w } = lbGeo();
  return left + ((x - 56) * w) / 560;
}

/**
 * The one x serves both the heading and the cells under it, which keeps them in line. It is in
 * design units and has to go through LX before drawing.
 */
interface Column<T> {
  title: string;
  /** Where it begins, or for figures where it ends. */
  x: number;
  text(row: T): string;
  colour(row: T): string;
}

/**
 * All that sets one table apart from the other. drawHead, drawRow and separatorsOf work from these
 * two lists, so a new column needs an entry here and no change there.
 */
interface Board<T> {
  /** Names and what stands beside them, then figures that end at their column. */
  lists: Column<T>[];
  figures: Column<T>[];
}

const plain = () => INK.white;

/**
 * Built anew for each drawing, so the headings are asked from _L every time and are not kept from
 * an earlier language.
 */
const careerBoard = (): Board<CareerRow> => ({
  lists: [],
  figures: [
    { title: _L('GALİBİYET'), x: 380, text: ({ wins }) => String(wins), colour: () => INK.green },
    { title: _L('YARIŞ (sayı)'), x: 470, text: ({ races }) => String(races), colour: () => INK.grey },
    { title: _L('PUAN'), x: 604, text: ({ pts }) => pts + _L(' Puan'), colour: () => INK.gold },
  ],
});

const garageBoard = (): Board<GarageRow> => ({
  lists: [
    {
      title: _L('ARAÇ'),
      x: 320,
      // A car that CARS does not hold gets a dash, and C_LABEL is not asked about it. The cut at
      // 14 characters keeps the label from running into the figures.
      text: ({ car }) => (own(CARS, car) ? C_LABEL(car).slice(0, 14) : '—'),
      colour: plain,
    },
  ],
  figures: [
    {
      title: _L('TIER'),
      x: 520,
      text: ({ tier }) => tier || '—',
      // The colour lookup is separate from the text: a tier missing from the table still shows its
      // own letters, in purple.
      colour: ({ tier }) => own(ZQR_TIER_COL, tier) ?? INK.purple,
    },
    { title: 'ZQR', x: 604, text: ({ zqr }) => String(zqr), colour: () => INK.gold },
  ],
});

/** Thin lines left of every column but the first. */
function drawSeparators(columns: readonly { x: number }[], y: number, h: number): void {
  // Takes x in design units, and y as the middle of the line of text, so head and rows can pass
  // the y they write at.
  for (const { x } of columns) box(INK.line, LX(x), y - h / 2, 1, h);
}

/**
 * The first line parts the place from the name. Figures end at their x, so a line stands 12 beyond
 * the figure before it; the first figure has none before it and takes 84 left of its own end. The
 * career board gets 96, 296, 392 and 482, the garage board 96, 310, 436 and 532.
 */
const separatorsOf = <T>({ lists, figures }: Board<T>): { x: number }[] => [
  { x: 96 },
  ...lists.map(({ x }) => ({ x: x - 10 })),
  ...figures.map((_, i) => ({ x: i === 0 ? figures[0].x - 84 : figures[i - 1].x + 12 })),
];

/**
 * Place and player are no columns of the board, since both tables share them. Their 68 and 108
 * must match the ones in drawRow.
 */
function drawHead<T>(board: Board<T>, player: string): void {
  const { head } = lbGeo();
  const title = (text: string, x: number, align: CanvasTextAlign = 'left') =>
    write(text, LX(x), head, boldFont(11), INK.grey, align);
  title('#', 68);
  title(player, 108);
  for (const { title: text, x } of board.lists) title(text, x);
  for (const { title: text, x } of board.figures) title(text, x, 'right');
  drawSeparators(separatorsOf(board), head, 16);
}

function drawRow<T extends { uid: string; nick: string; av: number }>(board: Board<T>, row: T, index: number): void {
  const { x, w, row0, rh } = lbGeo();
  const y = row0 + index * rh;
  // A row without a uid is not taken for the player's own, even when CLOUD.uid is blank too.
  const mine = row.uid !== '' && row.uid === CLOUD.uid;
  const fill = mine ? 'rgba(78,205,196,0.18)' : index % 2 ? '#131e2d' : '#0f1826';
  // The place comes from the order of the rows, not from a field: index 2 gives the third medal,
  // index 3 gives "4.".
  const [place, placeColour] = MEDALS[index] ?? [`${index + 1}.`, INK.grey];
  framed({ x, y: y - 12.5, w, h: 25 }, 7, fill, mine ? INK.teal : '');
  write(place, LX(68), y, boldFont(13), placeColour);
  // The player's own row takes the avatar held on this device, so a changed one shows even if the
  // rows were fetched before.
  drawAvatar(LX(108) + 10, y, 10, mine ? AVA.i : row.av, mine ? INK.teal : '');
  // The name is cut before the mark is added, so a long name cannot push the mark out.
  const name = (row.nick || '?').slice(0, 14) + (mine ? _L(' (SEN)') : '');
  // The second separator is the one right of the name. A board therefore needs at least one column
  // in either list, or there is no such entry to read.
  const nameEnd = separatorsOf(board)[1].x;
  // The text begins 28 right of the name's column for the avatar, and the room is 34 less than the
  // way to the separator, which leaves a gap of 6.
  writeFitted(name, LX(108) + 28, y, 13, mine ? INK.teal : INK.white, 'left', LX(nameEnd) - LX(108) - 34);
  for (const column of board.lists) write(column.text(row), LX(column.x), y, font(12), column.colour(row));
  for (const column of board.figures)
    write(column.text(row), LX(column.x), y, boldFont(13), column.colour(row), 'right');
  drawSeparators(separatorsOf(board), y, 15);
}

function drawList<T extends { uid: string; nick: string; av: number }>(
  board: Board<T>,
  rows: readonly T[],
  player: string,
) {
  const { x, w, row0, rh } = lbGeo();
  drawHead(board, player);
  rows.slice(0, ROWS).forEach((row, i) => {
    drawRow(board, row, i);
  });
  // Nine rows draw six and the note "… +3". It counts the rows at hand, not the total on the third
  // card.
  if (rows.length > ROWS)
    write(`… +${rows.length - ROWS}`, x + w - 8, row0 + ROWS * rh - 10, font(10), INK.grey, 'right');
}

/**
 * One of the panels at the top. Its colour paints both the bar at the left edge and the main line.
 */
interface Card {
  title: string;
  main: string;
  note: string;
  colour: string;
}

/**
 * The three lines lie at fixed distances from the top, the last one at 63, so they count on the
 * height of 80 that drawMpLbOther passes.
 */
function ligKart(r: Rect, { title, main, note, colour }: Card): void {
  framed(r, 12, '#121c2b', INK.line);
  // Begins and ends 12 inside the card, as much as the corner's radius, so the bar stays on the
  // straight part of the edge.
  framed({ x: r.x, y: r.y + 12, w: 3, h: r.h - 24 }, 1.5, colour);
  write(title, r.x + 16, r.y + 18, boldFont(10), INK.grey, 'left', r.w - 28);
  writeFitted(main, r.x + 16, r.y + 41, 18, colour, 'left', r.w - 28);
  write(note, r.x + 16, r.y + 63, font(11), INK.dim, 'left', r.w - 28);
}

/**
 * What differs between the two boards, gathered so that the drawing can follow one path. It is a
 * snapshot of MPLB, built anew for each drawing and again when a tap needs it.
 */
interface View {
  cards: Card[];
  /** The player's place, and two figures that go with it. */
  rank: number;
  figures: [text: string, colour: string][];
  listTitle: string;
  /**
   * Names the board that the switch leads to, so it has to agree with the order in which
   * mpLbNextScope goes round.
   */
  next: string;
  empty: string;
  /**
   * Rows at hand. It is 0 both for an empty board and for one not loaded yet; MPLB.busy tells the
   * two apart.
   */
  count: number;
  /**
   * A closure over board and rows, so View needs no type parameter although the two boards have
   * different rows.
   */
  drawList(): void;
}

function garages(): View {
  // cYou and cRows may be missing. The place is then 0, which drawOwnPlace shows as a dash, and
  // the count is 0.
  const { cTotal, cYou, cRows } = MPLB;
  return {
    cards: [
      {
        title: _L('ZQR SIRALAMASI'),
        main: _L('En güçlü garajlar'),
        note: _L('sunucu hesaplar, beyan yok'),
        colour: INK.purple,
      },
      { title: _L('TIER'), main: 'D / C / B / A / S / S+', note: _L('güç + modifiye'), colour: INK.blue },
      { title: _L('KAYITLI GARAJ'), main: String(cTotal), note: _L('toplam pilot'), colour: INK.gold },
    ],
    rank: cYou?.rank ?? 0,
    figures: [
      [labelled('ZQR', cYou?.zqr ?? 0), INK.gold],
      [labelled(_L('Tier'), cYou?.tier || '—'), INK.purple],
    ],
    listTitle: _L('EN GÜÇLÜ GARAJLAR'),
    next: _L('⇄ HAFTALIK'),
    empty: _L('Henüz kayıtlı garaj yok.'),
    count: cRows?.length ?? 0,
    drawList: () => drawList(garageBoard(), cRows ?? [], _L('PİLOT')),
  };
}

function allTime(): View {
  // Has the same fallbacks as the garages. The scoring on the second card is fixed wording; the
  // points shown come with gYou and gRows and are not worked out here.
  const { gTotal, gYou, gRows } = MPLB;
  return {
    cards: [
      {
        title: _L('DÜNYA SIRALAMASI'),
        main: _L('tüm zamanlar'),
        note: _L('bot maçları sayılmaz'),
        colour: INK.teal,
      },
      { title: _L('PUANLAMA'), main: _L('Galibiyet: 3 puan'), note: _L('Yarış: 1 puan'), colour: INK.white },
      { title: _L('YARIŞAN PİLOT'), main: String(gTotal), note: _L('kariyer boyunca'), colour: INK.gold },
    ],
    rank: gYou?.rank ?? 0,
    figures: [
      [`${_L('Puan: ')}${gYou?.pts ?? 0}`, INK.gold],
      [`${_L('Galibiyet: ')}${gYou?.wins ?? 0}`, INK.green],
    ],
    listTitle: _L('TÜM ZAMANLAR SIRALAMASI'),
    next: '⇄ ZQR',
    empty: _L('Henüz kariyer yarışı yok; ilk galibiyeti sen al.'),
    count: gRows?.length ?? 0,
    drawList: () => drawList(careerBoard(), gRows ?? [], _L('OYUNCU')),
  };
}

/**
 * Any scope but 'zqr' gives the board of all time, even 'week'. That does no harm, as leagueScreen
 * draws the week elsewhere and mpLbTap tests for it before calling this.
 */
const shown = (): View => (MPLB.scope === 'zqr' ? garages() : allTime());

/** An empty board of all time leads to a race. */
const offersRace = ({ count }: View): boolean => MPLB.scope === 'global' && count === 0 && !MPLB.busy;

function drawOwnPlace({ rank, figures }: View): void {
  const band = { x: 24, y: 196, w: shell.DW - 48, h: 52 };
  const y = band.y + band.h / 2;
  framed(band, 12, 'rgba(78,205,196,0.1)', INK.teal);
  let x = band.x + 18;
  // Each call moves x on by the width just written plus 34, so the order of the calls is the order
  // on the screen. The measuring font must be the writing font, or the texts would overlap or
  // drift apart.
  const put = (text: string, colour: string, size: number) => {
    write(text, x, y, boldFont(size), colour);
    x += widthOf(text, boldFont(size)) + 34;
  };
  put(_L('SENİN YERİN'), INK.teal, 12);
  // A rank of 0 stands for no place and gives a dash.
  put(_L('Sıra: ') + (rank ? rankText(rank) : '—'), INK.white, 17);
  for (const [text, colour] of figures) put(text, colour, 17);
}

export function drawMpLbOther(): void {
  const { DW, DH } = shell;
  // Taken once, so cards, own place and list in this frame come from the same state.
  const view = shown();
  drawMpHubTop();
  const places = [
    { x: 24, w: 288 },
    { x: 328, w: 240 },
    { x: 584, w: DW - 608 },
  ];
  // There are three places, so a view may have no more than three cards. The third takes the
  // remaining width: on a screen 960 wide it is 352 and ends at 936, in line with the panel below.
  for (const [i, card] of view.cards.entries()) ligKart({ ...places[i], y: 104, h: 80 }, card);
  drawOwnPlace(view);

  framed({ x: 24, y: 260, w: DW - 48, h: 260 }, 12, '#0d1622', INK.line);
  write(view.listTitle, 44, 289, boldFont(15), INK.white);
  menuButton(MPLB_TAB, view.next, INK.blue, 13);
  // Rows at hand stay on show while new ones load. The text for an empty board waits until loading
  // is over, so it does not claim emptiness too early.
  if (view.count > 0) view.drawList();
  else if (!MPLB.busy) label(view.empty, DW / 2, 390, font(14), INK.grey);
  if (offersRace(view)) menuButton(MPLB_GO, _L('🏁 YARIŞA GİT'), INK.green, 14);
  if (MPLB.busy) write(_L('Yükleniyor…'), MPLB_TAB.x - 14, 289, font(13), INK.grey, 'right');
  if (MPLB.err) label(MPLB.err.slice(0, 60), DW / 2, DH - 10, boldFont(12), INK.red);
}

/** A tap that the league's week has not taken. */
export function mpLbTap(at: Point): void {
  // The week has its switch in another place, so the rectangle to test depends on the scope.
  const week = MPLB.scope === 'week';
  // The hub's bar goes first; a tap it takes must not reach the board as well.
  if (mpHubTap(at)) return;
  if (inRect(at, week ? lig2Geo.scope : MPLB_TAB)) showBoard(mpLbNextScope());
  else if (!week && offersRace(shown()) && inRect(at, MPLB_GO)) {
    upgradeBlip();
    go('mplobby');
  }
}
