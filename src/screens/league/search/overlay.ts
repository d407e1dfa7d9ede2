/** The search for an opponent: the player with his car, and who else is waiting. */

import { drawAvatar } from '../../../account/avatars';
import { ONLINE } from '../../../account/inbox';
import { monoNow } from '../../../core/clock';
import { hexA } from '../../../core/color';
import { inRect, type Point, type Rect } from '../../../core/geometry';
import { guard } from '../../../core/guard';
import { clamp } from '../../../core/math';
import { MP } from '../../../drive/racers';
import { decimalText } from '../../../i18n/figures';
import { _L, _T } from '../../../i18n/text';
import { spdN } from '../../../i18n/units';
import { askForBands, bandWidth, lig3Sinif, type RatingRange, rangeText } from '../../../league/search/bands';
import { lig3SearchCancel, lig3SearchFailed } from '../../../league/search/search';
import { LIG_V2_ON, LIG3Q } from '../../../league/state';
import { lig3CarName, ligDistanceText } from '../../../league/texts';
import { onlOpen, onlTaze } from '../../../online/presence/players';
import { framed, veil } from '../../../shell/draw/panels';
import { polygon } from '../../../shell/draw/shapes';
import { widthOf, write, writeFitted } from '../../../shell/draw/text';
import { titledPanel, wrapText } from '../../../shell/draw/textBlocks';
import { boldFont, font } from '../../../shell/fonts';
import { onScreen } from '../../../shell/navigation';
import { INK } from '../../../shell/palette';
import { shell } from '../../../shell/state';
import { menuButton } from '../../../shell/widgets/buttons';
import { drawSidePhoto, photoPlace } from '../../garage/photo/sidePhoto';
import { drawLig3Rozet, searchTime, waitInMenu } from './badge';
import { BAND_PITCH, lig3SearchGeo, SEARCH_PHOTO } from './layout';

/**
 * Five minutes, after which lig3QueuePoll gives the search up as failed.
 */
const LONGEST_SEARCH_MS = 300_000;
const IN_RANGE = '#a9ebe5';

const PHOTO = photoPlace(SEARCH_PHOTO, 0.72);

/**
 * Where the full view of the search belongs. Drawing, tapping and the poll all ask this, so they
 * agree on when the badge takes over.
 */
const onSearchScreen = (): boolean => onScreen('mplb', 'mplobby');

/** The search's step. Whoever leaves the league's screens ends it, unless it goes on in the background. */
export function lig3QueuePoll(): void {
  if (!LIG3Q.on) return;
  // waitInMenu sets LIG3Q.bg before it changes the screen, and that is what spares its search from
  // being cancelled here.
  if (!onSearchScreen() && !LIG3Q.bg) {
    lig3SearchCancel();
  } else if (MP.searching && !LIG3Q.stopped && monoNow() - LIG3Q.start > LONGEST_SEARCH_MS) {
    // The running match request is withdrawn first, then the search is marked as failed. A search
    // already stopped does not come here, so it cannot fail a second time by running out of time.
    MP.cancelMatch();
    lig3SearchFailed();
  } else {
    askForBands();
  }
}

/** Arrows that run towards the title from both sides. */
function drawArrows(middle: number, halfTitle: number, y: number, colour: string): void {
  // Runs from 0 to 5 and starts over, one round in 800 ms.
  const run = (monoNow() / 160) % 5;
  for (let i = 0; i < 5; i++) {
    // An arrow is brightest when run is 2 ahead of its index and fades with the distance from
    // that. As run grows the peak moves to higher indexes, and these lie nearer to the title,
    // hence the inward motion. Far from the peak the value falls below 0, so it is held at 0.12 or
    // more.
    const near = 1 - Math.abs(((run - i + 5) % 5) - 2) / 2.5;
    const paint = hexA(colour, clamp(near, 0.12, 1));
    for (const side of [-1, 1]) {
      // Index 4 stands 22 from the title, index 0 another 64 further out; side mirrors the row.
      const tip = middle + side * (halfTitle + 22 + 16 * (4 - i));
      // The upper half of an arrow, with the lower half following; both meet at the tip, which
      // points to the title.
      polygon(paint, [tip, y, tip + 9 * side, y - 8, tip + 14 * side, y - 8, tip + 5 * side, y]);
      polygon(paint, [tip, y, tip + 9 * side, y + 8, tip + 14 * side, y + 8, tip + 5 * side, y]);
    }
  }
}

function drawTitle(): void {
  const { x, y, w } = lig3SearchGeo.box;
  const middle = x + w / 2;
  const title = LIG3Q.stopping ? _L('ARAMA DURDURULUYOR…') : _L('RAKİP ARANIYOR');
  const colour = LIG3Q.stopping ? INK.orange : INK.teal;
  const { ctx } = shell;
  ctx.shadowColor = colour;
  ctx.shadowBlur = LIG3Q.stopped ? 0 : 14;
  writeFitted(title, middle, y + 28, 24, colour, 'center', w - 260);
  // The context is shared, so without this the glow would spread to everything drawn afterwards.
  ctx.shadowBlur = 0;
  // Arrows run only while the search does; once it is stopping or stopped the title stands alone.
  if (!LIG3Q.stopping && !LIG3Q.stopped) drawArrows(middle, widthOf(title, boldFont(24)) / 2, y + 28, colour);
  const elapsed = _L('Geçen süre: {time}').replace('{time}', searchTime());
  write(elapsed, middle, y + 57, boldFont(14), INK.white, 'center');
}

function drawFigures({ x, y, w }: Rect): void {
  // Without a player or his car's figures each value is undefined and becomes a dash, as does a 0.
  const { hp, vmax, t100 } = LIG3Q.self?.stats ?? {};
  const figures = [
    [_L('Güç'), hp ? Math.round(hp) + _L(' BG') : '—'],
    [_L('Son hız'), vmax ? spdN(vmax) + _L(' km/h') : '—'],
    [_L('0–100'), t100 ? decimalText(t100, 1) + _L(' sn') : '—'],
  ];
  for (const [column, [name, value]] of figures.entries()) {
    // The middle of each third: a width of 300 gives 50, 150 and 250.
    const middle = x + (w * (column + 0.5)) / 3;
    write(name, middle, y, font(11), INK.grey, 'center', w / 3 - 8);
    write(value, middle, y + 17, boldFont(14), INK.white, 'center', w / 3 - 8);
  }
}

function drawSelf(): void {
  const { self } = lig3SearchGeo;
  const { x, y, w, h } = self;
  const player = LIG3Q.self;
  titledPanel(self, _L('SEN VE ARACIN'), INK.teal);
  // The panel with its title stays, so the layout does not jump when the player's data arrive.
  if (!player) return;
  drawAvatar(x + 34, y + 57, 20, player.av, INK.teal);
  write(player.name, x + 64, y + 49, boldFont(15), INK.white, 'left', w - 76);
  write(`ZQR ${player.zqr}`, x + 64, y + 68, boldFont(13), INK.gold);
  write(lig3CarName(player.car), x + w - 12, y + 68, boldFont(12), INK.white, 'right', w - 160);
  // If the guarded drawing reports no success, a plain frame fills the photo's place.
  if (!guard(drawSidePhoto, null, PHOTO)) framed(SEARCH_PHOTO, 10, INK.well);
  // Keeps the panel's x and width and moves only y, to 15 below the photo.
  drawFigures({ ...self, y: SEARCH_PHOTO.y + SEARCH_PHOTO.h + 15 });
  write(
    ligDistanceText(_T('Lig yarışları {km} km ({m} m).')),
    x + w / 2,
    y + h - 12,
    font(11),
    INK.grey,
    'center',
    w - 20,
  );
}

/** Whether a band and the ratings that can be met have any in common. */
function overlaps(band: number, { alt, ust, ilkSinif, ustAcik }: RatingRange): boolean {
  // A band holds the ratings from band to band + width - 1, and the range includes both alt and
  // ust. With a width of 100, band 1200 meets an alt of 1299 but not one of 1300, and still meets
  // an ust of 1200. ilkSinif lifts the lower limit and ustAcik the upper one.
  return (ilkSinif || band + bandWidth() > alt) && (ustAcik || band <= ust);
}

function drawBand(band: number, count: number, y: number, range: RatingRange | null): void {
  const { x, w } = lig3SearchGeo.bands;
  const { pd } = LIG3Q;
  const width = bandWidth();
  // The upper end is left out, so a rating on a border belongs to one band: with a width of 100,
  // 1300 is in 1300–1399 and not in the band before.
  const own = pd !== null && pd >= band && pd < band + width;
  // Without a range, or with its pencere not set, no band is marked as within reach.
  const near = range?.pencere && overlaps(band, range);
  const text = _L('ZQR {min}–{max} · Oyuncu: {n}')
    .replace('{min}', String(band))
    .replace('{max}', String(band + width - 1))
    .replace('{n}', String(count));
  // The player's own band wins over one that is merely within reach, which it may be as well.
  const colour = own ? INK.teal : near ? IN_RANGE : INK.white;
  const row: Rect = { x: x + 12, y: y - 12, w: w - 24, h: BAND_PITCH - 4 };
  framed(row, 6, own ? hexA(INK.teal, 0.14) : 'rgba(255,255,255,0.035)');
  write((own ? '● ' : '') + text, x + 22, y, boldFont(13), colour, 'left', w - 44);
}

function emptyText(): string {
  // The order matters: an error hides all else, then comes the wait for the queue. Rows that are
  // missing mean loading, while a list without entries means nobody is waiting.
  if (LIG3Q.err) return LIG3Q.err;
  if (!LIG3Q.confirmed) return _L('Kuyruğa bağlanılıyor…');
  return LIG3Q.rows ? _L('Şu anda bekleyen oyuncu yok.') : _L('Yükleniyor…');
}

/**
 * At least 1, even without rows, so the clamps on LIG3Q.page have a valid upper end.
 */
const pageCount = (): number => Math.max(1, Math.ceil((LIG3Q.rows?.length ?? 0) / lig3SearchGeo.rowsPerPage));

function drawBands(): void {
  const { bands, rowsPerPage, before, after } = lig3SearchGeo;
  const { x, y, w, h } = bands;
  const range = lig3Sinif();
  titledPanel(bands, _L('ARAYAN ZQR BANTLARI'));
  // Needs both the range and the player's rating; until then the line is left blank and the rows
  // keep their place.
  if (range && LIG3Q.pd !== null) {
    write(`⚡ ${LIG3Q.pd}  →  ${rangeText(range)}`, x + w / 2, y + 45, boldFont(14), INK.gold, 'center', w - 24);
  }
  const rows = LIG3Q.rows ?? [];
  if (rows.length === 0) {
    const lines = wrapText(emptyText(), w - 48, 14);
    for (const [i, line] of lines.entries()) {
      // Lines are 19 apart around the panel's middle: three of them lie at -19, 0 and 19.
      write(line, x + w / 2, y + h / 2 + 19 * (i - (lines.length - 1) / 2), font(14), INK.grey, 'center');
    }
    return;
  }
  const pages = pageCount();
  // The list may have become shorter since the last drawing, and without this the page could lie
  // beyond its end and show nothing.
  LIG3Q.page = clamp(LIG3Q.page, 0, pages - 1);
  const first = LIG3Q.page * rowsPerPage;
  for (const [i, { band, n }] of rows.slice(first, first + rowsPerPage).entries()) {
    drawBand(band, n, y + 74 + i * BAND_PITCH, range);
  }
  if (pages === 1) return;
  menuButton(before, '←', INK.blue, 13);
  menuButton(after, '→', INK.blue, 13);
  write(`${LIG3Q.page + 1} / ${pages}`, x + w / 2, before.y + before.h / 2, boldFont(12), INK.grey, 'center');
}

/**
 * Governs the invitation and the waiting in the menu alike, in drawing and in tapping, so a button
 * that has gone takes no tap.
 */
const mayInvite = (): boolean => !LIG3Q.stopping && !LIG3Q.stopped;

function drawButtons(): void {
  const { invite, cancel, wait } = lig3SearchGeo;
  if (LIG3Q.stopping) menuButton(cancel, _L('DURDURULUYOR…'), INK.grey, 14);
  else menuButton(cancel, LIG3Q.stopped ? _L('← GERİ') : _L('ARAMAYI İPTAL ET'), INK.orange, 14);
  if (!mayInvite()) return;
  // The number of players is shown only while onlTaze() holds; otherwise a dash takes its place.
  menuButton(invite, `👥 ${onlTaze() ? ONLINE.n : '–'}`, INK.green, 14);
  if (LIG_V2_ON) menuButton(wait, _L('🏠 MENÜDE BEKLE'), INK.blue, 13);
}

export function drawLig3Search(): void {
  if (!LIG3Q.on) return;
  if (!onSearchScreen()) {
    // The badge asks LIG3Q.bg itself, so a search about to be cancelled by the poll draws nothing
    // here.
    drawLig3Rozet();
    return;
  }
  const { box, footer } = lig3SearchGeo;
  // Swings between 0.3 and 0.8 while the search runs, and rests at 0.35 once it has stopped.
  const pulse = LIG3Q.stopped ? 0.35 : 0.55 + 0.25 * Math.sin(monoNow() / 420);
  // Comes before the box, as it covers the screen beneath.
  veil('#070b12');
  framed(box, 16, '#0c1421', hexA(LIG3Q.stopping ? INK.orange : INK.teal, pulse), 2);
  drawTitle();
  drawSelf();
  drawBands();
  write(_L('Kuyruktaki oyuncular; sen dahil.'), box.x + box.w / 2, footer, font(12), INK.grey, 'center', box.w - 40);
  drawButtons();
}

/** Takes every tap while the search is on show, except those for the list of players over it. */
export function lig3SearchTap(at: Point): boolean {
  if (!LIG3Q.on || !onSearchScreen() || ONLINE.on) return false;
  const { box, invite, cancel, wait, before, after } = lig3SearchGeo;
  // While the search is being stopped the tap is swallowed, so nothing can cancel it a second time
  // or open anything.
  if (LIG3Q.stopping) return true;
  if (invite && mayInvite() && inRect(at, invite)) onlOpen(true);
  else if (LIG_V2_ON && wait && mayInvite() && inRect(at, wait)) waitInMenu();
  else if (!inRect(at, box) || inRect(at, cancel)) lig3SearchCancel();
  else if (inRect(at, before)) LIG3Q.page = Math.max(0, LIG3Q.page - 1);
  else if (inRect(at, after)) LIG3Q.page = Math.min(pageCount() - 1, LIG3Q.page + 1);
  return true;
}
