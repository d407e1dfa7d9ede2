/** Races against recorded runs, and the board of the best. */

import { gemUcusta } from '../../account/gems';
import { cloudPush, cloudRegister } from '../../account/hooks';
import { markUnsaved } from '../../account/unsaved';
import { ghostPrepareAd } from '../../ads/ghostRaces';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { inRect, type Point } from '../../core/geometry';
import { own } from '../../core/json';
import { GHOST } from '../../drive/racers';
import { NITRO_MAX, nitroDailyCheck } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { decimalText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { GHOST_DISTS, gpbKey, sendWaitingRuns } from '../../multiplayer/ghosts/bests';
import { GHLB, ghlbCarDefault, refreshBoard, showNextCar, switchWeek } from '../../multiplayer/ghosts/board';
import { ghostLbRace, learnRecord, mpGhostGo, raceRecord } from '../../multiplayer/ghosts/start';
import { backOutOfHub } from '../../multiplayer/lobby/leaveHub';
import { mplCarShift, mplOwned } from '../../multiplayer/lobby/ownCars';
import { GHLB_TAG } from '../../rules/carTables';
import type { GhostRow } from '../../rules/wire/rooms';
import { framed, rule } from '../../shell/draw/panels';
import { fittedFont, label, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { MK } from '../../shop/state';
import { C_LABEL } from '../../vehicle/cars';
import { vehicle } from '../../vehicle/state';
import { drawMpHubTop, mpHubTap } from '../hub/topBar';
import { BOARD, GH_CAR, GH_CARD, GH_DIST, GH_GO, GH_NOS, GH_TOP, ghLbCard, ROWS, rowRect } from './layout';

/**
 * Colours of ranks 1 to 3. Further indexes find nothing here and fall back to grey in drawRow.
 */
const PODIUM = ['#ffd166', '#d3dce8', '#c89062'];

const seconds = (time: number): string => decimalText(time, 2);

/** The button that races the distance's record. */
function recordButton(): [text: string, colour: string] {
  // A missing record can mean two things, and `topBusy` tells them apart: still loading, or none
  // set yet.
  const record = GHOST.top[GHOST.dist];
  if (record) {
    // An empty nick becomes a question mark, and a long one is cut to 8 characters to leave room
    // for the time on the button.
    const holder = (record.nick || '?').slice(0, 8);
    return [`${_L('🏅 REKORLA KAPIŞ · ')}${holder} ${seconds(record.time)}`, INK.orange];
  }
  return GHOST.topBusy ? [_L('🏅 REKOR YÜKLENİYOR…'), INK.grey] : [_L('🏅 REKOR YOK — İLK SEN KOY'), INK.grey];
}

function drawFacts(): void {
  // Compared with undefined and not tested for truth, so that only a missing entry shows the dash.
  const best = GHOST.pb[gpbKey(GHOST.dist)];
  const facts = [
    [_L('En iyin:'), best === undefined ? '—' : seconds(best) + _L(' sn')],
    [_L('Rakip:'), _L("ZQR'ına yakın bir hayalet")],
  ];
  for (const [i, [name, value]] of facts.entries()) {
    // The two lines fall at 308 and 328, in the gap between the car button, which ends at 280, and
    // the nitro button, which begins at 344. Moving either button in the layout means moving these
    // too.
    const y = 308 + 20 * i;
    write(name, GH_DIST.x + 2, y, font(13), INK.grey);
    writeFitted(value, GH_DIST.x + GH_DIST.w, y, 13, i ? INK.white : INK.gold, 'right', 220);
  }
}

function drawRaceCard(): void {
  const { x, y } = GH_CARD;
  // The arrow promises a choice, so it appears only if the player owns more than one car.
  const arrow = mplOwned().length > 1 ? '  ▾' : '';
  const [recordText, recordColour] = recordButton();
  framed(GH_CARD, 14, '#0f1622', INK.line, 1.4);
  write(_L('HAYALET YARIŞI'), x + 16, y + 26, boldFont(18), INK.purple, 'left', 312);
  write(_L('Kayıtlı bir sürüşe karşı yarış.'), x + 16, y + 52, font(12), INK.grey, 'left', 312);
  menuButton(GH_DIST, `${_L('MESAFE: ')}${GHOST.dist} m  ▾`, INK.teal, 14);
  menuButton(GH_CAR, `${_L('ARAÇ: ')}${C_LABEL(vehicle.CAR)}${arrow}`, INK.gold, 14);
  drawFacts();
  const nitro = `${_L('🔵 NİTRO: ')}${NITROD.left}/${NITRO_MAX}${_L(' · MAĞAZA')}`;
  // The count turns red when no nitro is left; the button leads to the market in either case.
  menuButton(GH_NOS, nitro, NITROD.left > 0 ? INK.blue : INK.red, 13);
  menuButton(GH_TOP, recordText, recordColour, 13);
  if (GHOST.busy) menuButton(GH_GO, _L('⏳ HAYALET ARANIYOR…'), INK.grey, 15);
  else menuButton(GH_GO, _L('👻 YARIŞI BAŞLAT'), INK.green);
  label(_L('Rekorlar araca özel tutulur.'), x + GH_CARD.w / 2, y + GH_CARD.h - 11, font(11), INK.dim);
}

/** The columns' places: rank, player, car, and the right end of the times. */
const columns = () => ({
  rank: ghLbCard.x + 20,
  nick: ghLbCard.x + 60,
  car: ghLbCard.x + 0.6 * ghLbCard.w,
  time: ghLbCard.x + ghLbCard.w - 22,
});

/**
 * Called for each of the ten places, also those without a run, so `row` may be undefined.
 */
function drawRow(row: GhostRow | undefined, index: number): void {
  const r = rowRect(index);
  const y = r.y + r.h / 2;
  const at = columns();
  // The player's own row is marked by fill and outline; the others alternate between two shades.
  framed(r, 6, row?.you ? '#193b39' : index % 2 ? '#131e2d' : '#111a28', row?.you ? INK.teal : '');
  write(`${index + 1}.`, at.rank, y, boldFont(13), PODIUM[index] ?? INK.grey);
  if (!row) {
    // Without a list the board is still waiting and shows an ellipsis; with a list that is too
    // short the place is vacant and gets a dash.
    write(GHLB.rows ? '—' : '…', at.nick, y, font(13), INK.dim);
    return;
  }
  // Besides the cut to 14 characters, the width is limited to the column. On a board 420 wide the
  // car column starts at 252 and the nick at 60, which leaves 252 - 60 - 10 = 182.
  write(row.nick.slice(0, 14), at.nick, y, boldFont(13), row.you ? INK.teal : INK.white, 'left', at.car - at.nick - 10);
  // A car that has no entry in the table shows a question mark.
  write(own(GHLB_TAG, row.car) ?? '?', at.car, y, font(12), INK.grey);
  write(seconds(row.time), at.time, y, boldFont(13), INK.gold, 'right');
}

function standing(): string {
  const { you } = GHLB;
  if (!you) return _L('Bu seçimde süren yok — yarışı başlatıp ilk süreni kaydet.');
  // Rank 10 is still on the board and gets the hint about tapping a row; from rank 11 on, the line
  // itself has to give rank and time.
  if (you.rank <= ROWS) return _L('Listedesin — satıra dokun: o rekorla yarış');
  return `${_L('SEN: #')}${you.rank} · ${seconds(you.time)}${_L(' sn — dokun: yarış')}`;
}

function drawBoard(): void {
  const { x, y, w, h } = ghLbCard;
  // 'all' stands for every car and is no car id, so it must not reach C_LABEL.
  const car = GHLB.car === 'all' ? _L('TÜM ARAÇLAR') : C_LABEL(GHLB.car);
  const at = columns();
  framed(ghLbCard, 14, '#0f1622', INK.line, 1.4);
  write(`${_L('🏆 İLK 10 · ')}${GHOST.dist} m`, x + 16, y + 28, boldFont(18), INK.gold);
  menuButton(BOARD.selRect, `⇄ ${car}`, INK.teal, 12);
  if (GHLB.week) menuButton(BOARD.wkRect, _L('📅 BU HAFTA'), INK.gold, 12);
  else menuButton(BOARD.wkRect, _L('∞ TÜM ZAMANLAR'), INK.blue, 12);
  const head = (text: string, left: number, align: CanvasTextAlign = 'left') =>
    write(text, left, y + 112, boldFont(11), INK.grey, align);
  head('#', at.rank);
  head(_L('OYUNCU'), at.nick);
  head(_L('ARAÇ'), at.car);
  head(_L('SÜRE'), at.time, 'right');
  rule(x + 14, y + 122, x + w - 14, y + 122, INK.faintLine);
  // Drawing all places whatever the list holds keeps the board's shape while it loads. The last
  // row ends 128 + 26 * 9 + 23 = 385 below the card's top, which leaves room for the line at the
  // foot of the 416 high card.
  for (let row = 0; row < ROWS; row++) drawRow(GHLB.rows?.[row], row);
  const text = standing();
  write(text, x + w / 2, y + h - 14, fittedFont(text, w - 28, 12, 9), INK.grey, 'center', w - 28);
}

function drawGhost(): void {
  const { DW, DH } = shell;
  // The top bar comes first because it also paints the background of the whole screen and would
  // cover the two cards.
  for (const part of [drawMpHubTop, drawRaceCard, drawBoard]) drawPart(part);
  if (GHOST.err) label(GHOST.err.slice(0, 42), DW / 2, DH - 9, boldFont(13), INK.red);
}

function nextDistance(): void {
  // Finds the first distance not below the current one and steps past it. The remainder leads from
  // the last back to the first; if no distance is long enough, -1 + 1 gives the first as well.
  const at = GHOST_DISTS.findIndex((dist) => dist >= GHOST.dist);
  GHOST.dist = GHOST_DISTS[(at + 1) % GHOST_DISTS.length];
  // Takes no argument, so the new distance has to be set before the call.
  learnRecord();
}

/** The server matches runs by the rating of the car that it knows. */
function nextCar(): void {
  // The order matters: while gemUcusta() holds, the car is not shifted at all. If the shift
  // reports no change, nothing is marked or sent.
  if (gemUcusta() || !mplCarShift(1, upgradeBlip)) return;
  markUnsaved();
  cloudPush();
}

function openMarket(): void {
  // Clears both texts, so the market does not open with a message from an earlier visit.
  MK.msg = MK.err = '';
  navPush('market');
}

function ghostTap(at: Point): void {
  // The bar goes first, and a tap that it has taken ends here.
  if (mpHubTap(at)) return;
  // rowRect yields a place for any index, so the list is cut to the rows that are drawn; otherwise
  // a run beyond the tenth could be hit below the board. A vacant place finds no row, and a tap on
  // it does nothing.
  const row = GHLB.rows?.slice(0, ROWS).find((_, i) => inRect(at, rowRect(i)));
  if (inRect(at, GH_DIST)) nextDistance();
  else if (inRect(at, GH_CAR)) nextCar();
  else if (inRect(at, BOARD.selRect)) showNextCar();
  else if (inRect(at, BOARD.wkRect)) switchWeek();
  else if (row) void ghostLbRace(row.uid, row.car);
  else if (inRect(at, GH_GO)) void mpGhostGo();
  else if (inRect(at, GH_TOP)) raceRecord();
  else if (inRect(at, GH_NOS)) openMarket();
}

export const ghostScreen: Screen = {
  enter() {
    // An error from the last visit would otherwise still stand at the bottom of the screen.
    GHOST.err = '';
    ghlbCarDefault();
    ghostPrepareAd();
    cloudRegister();
    // The record may be among them.
    void sendWaitingRuns().then(learnRecord);
  },
  step() {
    nitroDailyCheck();
    // nextDistance asks only for the record and leaves the board to this call, which comes with
    // each step.
    refreshBoard();
  },
  draw: drawGhost,
  tap: ghostTap,
  back: backOutOfHub,
};
