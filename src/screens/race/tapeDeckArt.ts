/** The picture of the stereo's tape deck. All but the reels and the volume is kept until the music player changes. */

import { musNamesGet, musSt, musVol, musVolOk } from '../../audio/stereo/player';
import { TAPE } from '../../audio/stereo/state';
import { grown, type Rect } from '../../core/geometry';
import { gaugePercent } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { brush, down, embossed, evenly, fillRounded, lighter, pushKey, screw } from '../../render/hud/materials';
import { DIM, GREY, LIGHT, OUTLINE, PALE, PURPLE, TEAL, TRACK, WELL, YELLOW } from '../../render/hud/style';
import { R } from '../../shell/canvas';
import { framed, framedDisc, slab, veil } from '../../shell/draw/panels';
import { arc, box, disc, line, plate, polygon } from '../../shell/draw/shapes';
import { label, write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { screenPicture } from '../../shell/keptPicture';
import { pointerMap } from '../../shell/state';
import { S } from '../../vehicle/state';
import { deckOpen, MUSR, SONGS_A_PAGE, songPages } from './tapeDeck';

const LILAC = '#e2a7f0';
const TAPE_BROWN = '#6b4426';
/** The reels' centres on the cassette, and their speed in rad/s. */
const REELS = { xs: [74, 190], y: 92, speed: 4 };
const NAME_LENGTH = 30;

/**
 * Spreading the text splits it by code points, so an emoji at the limit is kept or dropped whole
 * instead of being cut in half.
 */
const cut = (text: string, length: number): string => [...text].slice(0, length).join('');

function paintKey(r: Rect, radius: number, text: string, size: number, colour: string): void {
  // pushKey paints the key first and returns the height at which its text belongs, so the two
  // cannot be separated.
  embossed(text, r.x + r.w / 2, pushKey(r, radius, colour, 'ready') + 0.8, size, lighter(colour, 0.6), r.w - 10);
}

/**
 * Paints whatever stands still on the cassette, from back to front. The spokes are missing on
 * purpose: they turn, and drawSpokes puts them over the kept picture. Many offsets are fixed
 * numbers that fit the 264 by 148 of MUSR.cassette and must change with it.
 */
function paintCassette(): void {
  const { cassette } = MUSR;
  const { x, y, w, h } = cassette;
  framed(cassette, 12, down(cassette, evenly('#39404f', '#232833', '#1a1e27')), '#4b5568', 1.5);
  brush(grown(cassette, -6), 0.03);
  polygon('#141821', [x + 52, y + h - 1, x + 62, y + h - 19, x + w - 62, y + h - 19, x + w - 52, y + h - 1]);
  // The holes lie in pairs around the middle: 82 and 182, 108 and 156 are each centred on 132,
  // half of the cassette's width.
  for (const at of [82, 108, 156, 182]) disc('#05070b', x + at, y + h - 9, 3.4);
  for (const at of [8, w - 8]) for (const level of [8, h - 9]) screw(x + at, y + level, 2.6);

  // The 236 is the cassette's 264 less a margin of 14 on both sides.
  const paper = { x: x + 14, y: y + 10, w: 236, h: 34 };
  fillRounded(paper, 5, down(paper, evenly('#f6efdc', '#e3d8bb')));
  box(PURPLE, paper.x, paper.y + 28, paper.w, 1.6);
  const { name, n } = musSt();
  // Without a song's name the label tells the player what to do next: pick a song if the folder
  // holds some, otherwise pick a folder.
  const title = cut(name, NAME_LENGTH) || (n > 0 ? _L('Parça seç ▸') : _L('Klasör seç 📂'));
  write(title, x + w / 2, y + 27, boldFont(11), '#2c2433', 'center', paper.w - 12);

  slab(x + 104, y + 78, 56, 28, 4, '#0a0d13', '#4b5568');
  box(TAPE_BROWN, x + 105, y + 88, 54, 8);
  box('rgba(255,220,180,0.22)', x + 105, y + 89, 54, 1.2);
  for (const at of REELS.xs) {
    framedDisc(x + at, y + REELS.y, 27, '#0a0d13', '#4b5568');
    arc(TAPE_BROWN, 3.5, x + at, y + REELS.y, 23.2, 0, 2 * Math.PI);
    // The rim's inner edge lies at 20 - 1.2 = 18.8, just outside the spokes, which end at 18.
    arc(PALE, 2.4, x + at, y + REELS.y, 20, 0, 2 * Math.PI);
    framedDisc(x + at, y + REELS.y, 5, OUTLINE, PALE);
  }
}

function paintControls(): void {
  const { p, n } = musSt();
  paintKey(MUSR.prev, 10, '⏮', 16, PURPLE);
  paintKey(MUSR.play, 10, p ? '⏸' : '▶', 16, PURPLE);
  paintKey(MUSR.next, 10, '⏭', 16, PURPLE);
  const folder = n > 0 ? _L('📂 KLASÖR DEĞİŞTİR (') + n + _L(' parça)') : _L('📂 MÜZİK KLASÖRÜNÜ SEÇ');
  paintKey(MUSR.pick, 9, folder, 12, TEAL);
  // Without volume control the whole row stays away, and musUiTap likewise takes no drag there.
  // What follows is just the fixed part; the filled track and the knob come from drawVolume.
  if (!musVolOk()) return;
  const { x, y, h } = MUSR.vol;
  label(_L('🔊 SES'), x, y - 8, font(10), GREY, 'left');
  label('🔈', x + 12, y + h / 2, font(12), PALE, 'center');
  label('🔊', x + 252, y + h / 2, font(12), PALE, 'center');
  fillRounded(MUSR.track, 3, TRACK);
}

function paintSong(row: Rect, name: string, current: boolean): void {
  if (current) framed(row, 7, 'rgba(200,107,216,0.22)', PURPLE, 1.2);
  else framed(row, 7, WELL, TRACK);
  // Reckons 7 px to a character: a row 316 wide allows 45 - 2 = 43. This is a rough cut, and write
  // still gets the exact limit of the row's width less 20.
  const text = (current && musSt().p ? '♪ ' : '') + cut(name, Math.floor(row.w / 7) - 2);
  const face = current ? boldFont(11) : font(11);
  write(text, row.x + 10, row.y + row.h / 2, face, current ? LILAC : PALE, 'left', row.w - 20);
}

function paintList(): void {
  const { panel, rows } = MUSR;
  const { n, i } = musSt();
  const header = n > 0 ? _L('PARÇALAR — dokun: çal') : _L('Önce müzik klasörünü seç (bir kez).');
  write(header, rows[0].x, panel.y + 40, font(10), GREY, 'left', MUSR.close.x - rows[0].x - 6);
  // The same sum as in listTap, so that a tap plays the song that is seen: row 3 of page 1 is song
  // 8 + 3 = 11, counted from 0.
  const first = TAPE.page * SONGS_A_PAGE;
  const names = musNamesGet().slice(first, first + SONGS_A_PAGE);
  // The last page may have fewer names than rows; looping over the names leaves the spare rows
  // unpainted.
  for (const [row, name] of names.entries()) paintSong(rows[row], name, first + row === i);
  // A single page needs no arrows. Taps on their places do no harm, as listTap keeps the page
  // within bounds.
  if (songPages() === 1) return;
  paintKey(MUSR.pgUp, 7, '▲', 11, GREY);
  paintKey(MUSR.pgDn, 7, '▼', 11, GREY);
  label(`${_L('sayfa ')}${TAPE.page + 1}/${songPages()}`, rows[0].x, panel.y + panel.h - 26, font(10), DIM, 'left');
}

/**
 * Kept as a picture because the gradients and texts are many and seldom change. The area is 2 px
 * larger than the panel so that the outline along its edge is not cut off.
 */
const drawDeck = screenPicture(
  R(() => grown(MUSR.panel, 2)),
  () => {
    const { panel } = MUSR;
    framed(panel, 16, down(panel, evenly('#1d1a29', '#12141d', '#0c0e14')), PURPLE, 2);
    label(_L('📼 TEYP'), panel.x + 18, panel.y + 24, boldFont(15), LILAC, 'left');
    paintKey(MUSR.close, 8, '✕', 14, GREY);
    paintCassette();
    paintControls();
    paintList();
  },
);

/**
 * Drawn on every call over the kept picture. At 4 rad/s a turn takes about 1.6 seconds; when the
 * music is paused the angle is 0, so the spokes jump to their resting place.
 */
function drawSpokes(): void {
  const turn = musSt().p ? S.time * REELS.speed : 0;
  const y = MUSR.cassette.y + REELS.y;
  for (const at of REELS.xs) {
    const x = MUSR.cassette.x + at;
    for (let spoke = 0; spoke < 3; spoke++) {
      const angle = turn + (spoke * 2 * Math.PI) / 3;
      const dx = Math.cos(angle);
      const dy = Math.sin(angle);
      // Each spoke runs from 6 to 18 px off the centre, between the hub of radius 5 and the rim.
      line(PALE, 3, x + 6 * dx, y + 6 * dy, x + 18 * dx, y + 18 * dy);
    }
  }
}

/**
 * Kept out of the picture so that dragging the knob does not repaint the whole deck.
 */
function drawVolume(): void {
  // Whatever drops all fingers at once tells nobody.
  TAPE.volDrag &&= [...pointerMap.values()].some(({ type }) => type === 'musvol');
  const { vol, track } = MUSR;
  const volume = musVol();
  label(gaugePercent(Math.round(100 * volume)), vol.x + vol.w, vol.y - 8, boldFont(10), LIGHT, 'right');
  // At a volume of 0.5 the fill covers 102 of the track's 204 px and the knob sits at its end,
  // matching the way musVolFromX turns a finger's x back into a volume.
  plate(PURPLE, track.x, track.y, track.w * volume, track.h, 3);
  framedDisc(track.x + track.w * volume, track.y + track.h / 2, 9, TAPE.volDrag ? YELLOW : LILAC, WELL, 1.5);
}

/** Draws the music player's deck, if it is open. */
export function drawMusUI(): void {
  // Asking also shuts the deck where it may no longer stay open, so this must come before any
  // drawing.
  if (!deckOpen()) return;
  // A new folder may have fewer pages. The page is pulled back before the picture is asked for,
  // since paintList and the picture's arguments both use it.
  TAPE.page = Math.min(TAPE.page, songPages() - 1);
  veil('rgba(0,0,0,0.74)');
  const { n, i, p, name } = musSt();
  // These values decide whether the kept picture still holds: number of songs, current song,
  // playing or not, its name, the page and the list. Something new that the painters read from the
  // player has to be added here.
  drawDeck(`${n} ${i} ${p} ${name}`, TAPE.page, TAPE.names);
  drawSpokes();
  if (musVolOk()) drawVolume();
}
