/** The screen of the trophies. */

import { drawAvatar } from '../../account/avatars';
import { hexA } from '../../core/color';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp01 } from '../../core/math';
import { _L } from '../../i18n/text';
import { MPB_BACK } from '../../multiplayer/state';
import { framed } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navBack } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { shownPicture } from '../../shell/shownPicture';
import { shell } from '../../shell/state';
import { cardSprites } from '../../shell/uiSprites';
import { trophyAvatarFor } from '../avatars';
import { BAR_TRACK, PROFILE_PALE } from '../colours';
import type { Trophy, TrophyId } from '../trophies';
import { TROPHIES, trophyDone } from '../trophies';
import { drawBackdropAndBack, trophyTally } from './parts';

/**
 * The atlas is a grid of square cells, numbered from the left and then downwards. `cell` is in the
 * picture's own pixels, not in screen units.
 */
const ATLAS = { name: 'trophy_atlas', cell: 160, columns: 4 };
const BAR_WIDTH = 90;

/** Each trophy's cell in the atlas. */
// biome-ignore format: the atlas, row by row
export const TROPHY_AI: Record<TrophyId, number> = {
  gun1: 0, gun7: 1, gun30: 2, egitim: 3,
  sehir: 4, manevra: 5, drag: 6, polis: 7,
  kariyer: 8, win1: 9, win25: 10, win100: 11,
  race100: 12, dragimp: 13, car10: 14, carall: 15,
  takip: 16, kacak: 17,
};

/**
 * Null while there is no picture to show. The callers handle that: drawTrophyIcon falls back on a
 * character, and drawTrophyCard notes it in the card's look.
 */
const trophyImg = () => shownPicture(ATLAS.name, 'lasting');

/**
 * Two columns that meet at the middle of the screen; index % 2 - 1 is -1 for the left one and 0
 * for the right. With DW = 1200 a column is 520 wide, so card 0 starts at x = 86 and card 1 at
 * 606, both 508 wide. Card 3 is in the second row, at y = 142.
 */
export function trophyRect(index: number): Rect {
  const column = Math.min(520, (shell.DW - 60) / 2);
  return {
    x: shell.DW / 2 + ((index % 2) - 1) * column + 6,
    y: 96 + Math.floor(index / 2) * 46,
    w: column - 12,
    h: 40,
  };
}

/** A trophy's picture around a point. */
export function drawTrophyIcon(trophy: Trophy, x: number, y: number, size: number): void {
  const atlas = trophyImg();
  if (atlas) {
    // Cell 17, for example, is column 1 of row 4, so it is cut out at left = 160 and top = 640.
    const cell = TROPHY_AI[trophy.id];
    const left = (cell % ATLAS.columns) * ATLAS.cell;
    const top = Math.floor(cell / ATLAS.columns) * ATLAS.cell;
    shell.ctx.drawImage(atlas, left, top, ATLAS.cell, ATLAS.cell, x - size / 2, y - size / 2, size, size);
  } else write(trophy.ic, x, y, font(Math.round(0.55 * size)), INK.white, 'center');
}

/**
 * The whole card but for its reward picture. drawTrophyCard works out `bar` and `room` and passes
 * them in, as it needs the bar's place for the reward too.
 */
function paintTrophyCard(trophy: Trophy, r: Rect, bar: Rect, room: number): void {
  const { ctx } = shell;
  const done = trophyDone(trophy);
  const [value, target] = trophy.progress();
  const middle = r.y + r.h / 2;
  const ink = done ? INK.gold : INK.grey;
  framed(r, 10, done ? hexA(INK.gold, 0.12) : 'rgba(255,255,255,0.04)', done ? INK.gold : INK.faintLine);
  ctx.globalAlpha = done ? 1 : 0.7;
  drawTrophyIcon(trophy, r.x + 22, middle, Math.min(36, r.h - 4));
  // Only the picture of an unfinished trophy is dimmed; the texts and the bar have to be at full
  // strength again.
  ctx.globalAlpha = 1;
  writeFitted(_L(trophy.n), r.x + 44, middle - 8, 13, done ? INK.gold : INK.white, 'left', room);
  writeFitted(_L(trophy.d), r.x + 44, middle + 9, 11, PROFILE_PALE, 'left', room, font);

  framed(bar, 3, BAR_TRACK);
  // A target of 0 counts as 1, which avoids dividing by zero, and the fill is at least 6 wide to
  // hold its corners of radius 3. A value of 7 out of 30 fills 21 of the 90.
  if (value > 0)
    framed({ ...bar, w: Math.max(6, BAR_WIDTH * clamp01(value / (target || 1))) }, 3, done ? INK.gold : INK.blue);
  writeFitted(done ? '✓' : `${value}/${target}`, r.x + r.w - 6, middle, done ? 14 : 10, ink, 'right', 37);
}

const copyCard = cardSprites(TROPHIES.length, 2);

function drawTrophyCard(trophy: Trophy, r: Rect): void {
  const done = trophyDone(trophy);
  const middle = r.y + r.h / 2;
  const bar = { x: r.x + r.w - 46 - BAR_WIDTH, y: middle - 3, w: BAR_WIDTH, h: 6 };
  const reward = trophyAvatarFor(trophy.id);
  // The text ends before the bar, or before the reward picture if there is one. A card at x = 86
  // and 508 wide has its bar at 458, which leaves 292 with a reward and 320 without.
  const room = bar.x - (reward >= 0 ? 36 : 8) - (r.x + 44);
  // Gathers the changing things that paintTrophyCard draws from, so the string differs once
  // progress moves or the atlas arrives. Something new that can change on the card belongs in here
  // as well.
  const look = [trophy.id, done, ...trophy.progress(), trophyImg() !== null].join('|');
  copyCard(look, r, () => paintTrophyCard(trophy, r, bar, room));
  // Drawn apart from the copied card, so the look needs to say nothing about the avatar. A
  // negative index means that the trophy gives no picture.
  if (reward >= 0) drawAvatar(bar.x - 20, middle, 12, reward, '', !done);
}

function drawCards(): void {
  for (const [index, trophy] of TROPHIES.entries()) drawTrophyCard(trophy, trophyRect(index));
}

/** The trophies. */
export function drawTrophies(): void {
  drawPart(drawBackdropAndBack);
  write(_L('🏆 KUPALAR  ') + trophyTally(), 152, 34, boldFont(22), INK.gold);
  const hint = _L(
    'Kupalar nadir, efsanevi ve ranked profil resimlerini açar. Gün sayısı, kariyer ve çevrimiçi sonuçlardan hesaplanır.',
  );
  const { x } = trophyRect(0);
  // Twice the first card's x is taken off, so the hint keeps the same margin on the right as on
  // the left.
  writeFitted(hint, x, 74, 11, INK.grey, 'left', shell.DW - 2 * x, font);
  drawPart(drawCards);
}

/** A tap on the trophies. */
export function trophiesTap(g: Point): void {
  if (inRect(g, MPB_BACK)) navBack();
}

/**
 * There is no scrolling here: 18 trophies make nine rows, the last of which ends at 96 + 8 × 46 +
 * 40 = 504.
 */
export const trophyScreen: Screen = { draw: drawTrophies, tap: trophiesTap };
