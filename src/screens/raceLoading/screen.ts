/*
 * Paints the loading screen from shared loading state and offers it as a window that covers what
 * lies below. drawMLoad works from back to front: background, caption, the players' cards in a
 * networked race, progress bar, status, and last the notice about leaving and the tip. A league
 * intro in ML.lig5 replaces all of this. Whether the own loading is finished is asked once per
 * drawing and handed down, so that card, bar and status agree. The words come from captions.ts.
 */
import { drawAvatar } from '../../account/avatars';
import { AVA } from '../../account/state';
import type { Rect } from '../../core/geometry';
import { own } from '../../core/json';
import { ML } from '../../drive/loading';
import type { RoomPlayer } from '../../drive/netRace';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { percentText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { drawMLig } from '../../league/intro';
import { mlImg } from '../../loading/backgrounds';
import { mlIlerleme, mlMyDone } from '../../loading/progress';
import { figuresOf } from '../../multiplayer/racerFigures';
import { R } from '../../shell/canvas';
import { drawCovering } from '../../shell/draw/cover';
import { fading, framed } from '../../shell/draw/panels';
import { widthOf, write, writeCentred, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { nextPressLeaves } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { always, taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { loadingCaption, loadingStatus } from './captions';

// Draws the loading screen.

const MARGIN = 28;
/**
 * The height has room for three rows of figures: drawPlayer sets them at 64, 80 and 96 from the
 * top, and a fourth would land at 112, outside the 110.
 */
const CARD = { w: 168, h: 110, gap: 14, top: 68 };
const LONGEST_NAME = 14;
/** The share of the height that darkens towards the bottom. */
const SHADED = 0.38;

const WHOLE = R((): Rect => ({ x: 0, y: 0, w: shell.DW, h: shell.DH }));
/**
 * On a screen 400 high the shading begins at 248 and covers the lower 152, behind the status and
 * the bar.
 */
const SHADE = R((): Rect => ({ ...WHOLE, y: (1 - SHADED) * shell.DH, h: SHADED * shell.DH }));
const BAR = R((): Rect => {
  const w = Math.min(720, shell.DW - 120);
  return { x: (shell.DW - w) / 2, y: shell.DH - 58, w, h: 12 };
});

function drawGround(): void {
  // The picture may be lacking, and a plain gradient then takes its place. The shading and the
  // dark strip on top are laid over either, so that the texts stay readable.
  const picture = mlImg(ML.bg);
  if (picture) drawCovering(picture, WHOLE);
  else framed(WHOLE, 0, fading(WHOLE, '#161d2b', '#080b10'));
  framed(SHADE, 0, fading(SHADE, 'rgba(5,8,13,0)', 'rgba(5,8,13,0.92)'));
  framed({ ...WHOLE, h: 58 }, 0, 'rgba(5,8,13,0.66)');
}

function drawCaption(): void {
  const { title, subtitle } = loadingCaption();
  const note = ML.mode === 'mp' ? _L('MAÇ HAZIRLANIYOR') : '';
  const room = shell.DW - 2 * MARGIN;
  // The note on the right keeps its full width; the title has to fit into what is left of it, less
  // a gap of 16.
  writeFitted(title, MARGIN, 22, 20, INK.gold, 'left', room - widthOf(note, font(11)) - 16);
  writeFitted(subtitle, MARGIN, 45, 14, INK.white, 'left', room, font);
  write(note, shell.DW - MARGIN, 22, font(11), '#aab6c8', 'right');
}

function drawPlayer(player: RoomPlayer, x: number, done: boolean): void {
  const y = CARD.top;
  // The player's own card uses local knowledge, the finished loading and the avatar in AVA, and
  // not the room's record.
  const mine = player.uid === MP.you;
  // Bots count as ready from the start, and other players as soon as ML.ok has an entry for their
  // uid.
  const ready = mine ? done : player.bot || own(ML.ok, player.uid);
  const colour = ready ? INK.green : INK.amber;
  // Cut by code points, so that an emoji in a name is not split.
  const name = [...player.name].slice(0, LONGEST_NAME).join('');
  framed({ x, y, w: CARD.w, h: CARD.h }, 12, 'rgba(10,14,22,0.88)', colour, 1.6);
  drawAvatar(x + 30, y + 29, 20, mine ? AVA.i : player.av, mine ? INK.teal : '');
  writeFitted(name, x + 58, y + 21, 12, INK.white, 'left', CARD.w - 66);
  writeFitted(ready ? `✓ ${_L('HAZIR')}` : `⌛ ${_L('bekleniyor')}`, x + 58, y + 39, 10, colour, 'left', CARD.w - 66);
  figuresOf(player, percentText).forEach(([label, value], row) => {
    write(label, x + 12, y + 64 + 16 * row, font(10), INK.grey, 'left', CARD.w - 64);
    write(value, x + CARD.w - 12, y + 64 + 16 * row, boldFont(10), INK.white, 'right');
  });
}

function drawPlayers(done: boolean): void {
  const pitch = CARD.w + CARD.gap;
  // The last card needs no gap after it, hence the added gap. On 800 px: (800 - 56 + 14) / 182
  // gives 4 cards. Players beyond that number are not shown.
  const count = Math.min(MPL.players.length, Math.floor((shell.DW - 2 * MARGIN + CARD.gap) / pitch));
  // Centres the row: 4 cards on 800 px start at 43, span 714 and leave 43 on the right.
  const left = (shell.DW - count * pitch + CARD.gap) / 2;
  for (let i = 0; i < count; i++) drawPlayer(MPL.players[i], left + i * pitch, done);
}

/** The first press of the back button has to be seen: the second gives up what the drive has cost. */
function drawLeaving(): void {
  const text = _L('Menüye dönmek için tekrar geri');
  const w = Math.min(shell.DW - 2 * MARGIN, widthOf(text, boldFont(15)) + 36);
  const plate = { x: (shell.DW - w) / 2, y: BAR.y - 76, w, h: 36 };
  framed(plate, 10, 'rgba(9,12,18,0.92)', INK.gold, 1.5);
  writeCentred(text, plate, 15, INK.gold);
}

/** The race loading screen. */
export function drawMLoad(): void {
  // The intro fills in for the whole screen, so neither the bar nor the leaving notice is drawn
  // with it.
  if (ML.lig5) {
    drawMLig(ML.lig5);
    return;
  }
  const { DW, DH } = shell;
  const done = mlMyDone();
  drawGround();
  drawCaption();
  if (ML.mode === 'mp') drawPlayers(done);
  framed(BAR, 6, 'rgba(255,255,255,0.14)');
  // The fill is never narrower than it is high. At no progress it is 12 by 12, and its corners of
  // radius 6 still form a proper end.
  framed({ ...BAR, w: Math.max(BAR.h, BAR.w * mlIlerleme()) }, 6, done ? INK.green : INK.teal);
  writeFitted(loadingStatus(done), DW / 2, BAR.y - 14, 14, INK.white, 'center', DW - 2 * MARGIN);
  // Drawn after the bar and the status, so that the notice lies on top of them.
  if (nextPressLeaves()) drawLeaving();
  if (ML.tip) writeFitted(`💡 ${ML.tip}`, DW / 2, DH - 24, 15, '#c8d2e0', 'center', DW - 2 * MARGIN, font);
}

const SWALLOWED_TAP_GLOW = 0.45;

/** The loading screen before a drive. Over the race, the race draws it. */
export const loadingWindow: Window = {
  // The window is there as long as ML.on holds. A tap does no more than set ML.tap, so pressing
  // cannot shorten the loading.
  open: () => ML.on,
  draw: drawMLoad,
  tap: taking(() => (ML.tap = SWALLOWED_TAP_GLOW)),
  covers: always,
};
