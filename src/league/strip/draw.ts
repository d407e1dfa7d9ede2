/** The strip on the main menu: the player's place, the top three of the week, and the time that is left. */

import { cloudRegister } from '../../account/hooks';
import { CLOUD } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { wallNow } from '../../core/clock';
import { hexA } from '../../core/color';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { TAU } from '../../core/math';
import { labelled, rankText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { arc, box, disc, line, standAt } from '../../shell/draw/shapes';
import { asKisa, label, widthOf } from '../../shell/draw/text';
import { boldFont, setFont } from '../../shell/fonts';
import { shownPicture } from '../../shell/shownPicture';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { showBoard } from '../boards/open';
import { ligSeritClock } from '../clock';
import { LIGT, ligSeritGoster, ligSeritNow, NAMELESS } from './cache';
import { LIGS, ligSeritK, ligSeritRect } from './layout';

const LAST_DAY_MS = 86_400_000;
const LAST_DAY_COLOUR = '#ff6b6b';
const FLASH_MS = 1400;
const PULSE_MS = 2000;
/** The winner stands in the middle. */
const PODIUM = [1, 0, 2];
const MEDALS = ['🥇', '🥈', '🥉'];
/** The shape of a medal's picture. */
const MEDAL_WIDTH = 0.83;

const semiBold = (size: number): string => `600 ${size}px ZQFont,monospace`;

/**
 * `face` decides how large the letters are; `size` only sets the width of the outlines, so the two
 * must agree.
 */
interface TextLook {
  face: string;
  size: number;
  colour?: string;
  alpha?: number;
  align?: CanvasTextAlign;
}

/** Writes a text that can be read over any picture; `glow` adds a white rim, 0 to 1. */
function ligSeritText(text: string, x: number, y: number, look: TextLook, glow = 0): void {
  const { ctx } = shell;
  const { face, size, colour = LIGS.textColor, alpha = 1, align = 'left' } = look;
  ctx.save();
  setFont(ctx, face);
  Object.assign(ctx, { textAlign: align, textBaseline: 'middle', lineJoin: 'round', globalAlpha: alpha });
  // The rim goes down first and wider, so that the dark outline and the letters cover its inner
  // part. At size 14 and full glow it is 0.5 * 14 + 1 = 8 wide, at half glow 4.5.
  if (glow > 0) {
    ctx.strokeStyle = `rgba(255,255,255,${0.55 * glow})`;
    ctx.lineWidth = 0.5 * size * glow + 1;
    ctx.strokeText(text, x, y);
  }
  ctx.strokeStyle = `rgba(4,7,12,${LIGS.shadow})`;
  // A stroke straddles the letter's edge, so half of this width shows outside: 1.68 at size 14,
  // and never less than 1.
  ctx.lineWidth = 2 * Math.max(1, 0.12 * size);
  ctx.strokeText(text, x, y);
  label(text, x, y, face, colour, align);
  ctx.restore();
}

/** A stopwatch with its left edge on `x` and its middle on `y`. */
function ligSeritIkon(x: number, y: number, size: number, colour: string): void {
  const { ctx } = shell;
  // The shapes below use a grid of 24 units, scaled to `size`. This function calls no save()
  // itself: the restore() at its end counts on the one made by `standAt`.
  standAt(x, y - size / 2, size / 24);
  box(colour, 9.5, 1, 5, 2.6);
  box(colour, 11, 3, 2, 2.4);
  arc(colour, 2.4, 12, 14, 8.4, 0, TAU);
  line(colour, 2.4, 12, 14, 12, 8.6);
  disc(colour, 12, 14, 1.6);
  ctx.translate(19.7, 5.6);
  ctx.rotate(TAU / 8);
  box(colour, -1.5, -1, 3, 2);
  ctx.restore();
}

function ligSeritBg(r: Rect): void {
  const k = ligSeritK();
  framed(r, LIGS.radius * k, hexA(LIGS.bgColor, LIGS.bgAlpha), LIGS.borderColor, LIGS.borderW * k);
}

/**
 * One pixel wide, and 14% of the height short of the strip at the top and at the bottom.
 */
function separator(r: Rect, x: number): void {
  box(hexA(LIGS.textColor, 0.18), x, r.y + 0.14 * r.h, 1, 0.72 * r.h);
}

const medalPicture = (place: number) => shownPicture(`lig_medal_${place + 1}`, 'lasting');

/**
 * Returns the width that the medal has taken, from which the caller places the text. A picture
 * keeps its own proportions; the emoji counts as MEDAL_WIDTH of the size.
 */
function drawMedal(place: number, x: number, y: number, size: number): number {
  const picture = medalPicture(place);
  if (!picture) {
    label(MEDALS[place], x, y, boldFont(0.8 * size), LIGS.rankCol[place], 'left');
    return MEDAL_WIDTH * size;
  }
  const w = (size * picture.width) / picture.height;
  shell.ctx.drawImage(picture, x, y - size / 2, w, size);
  return w;
}

/** Who holds a place, in the middle of the room that he has. */
function drawPlace(place: number, x: number, r: Rect, room: number, glow: number): void {
  const holder = LIGT.d?.top[place];
  // An empty place keeps its third of the room, so the others do not move.
  if (!holder) return;
  const k = ligSeritK();
  const first = place === 0;
  const middle = r.y + r.h / 2;
  const medal = (first ? Math.round(LIGS.medal * LIGS.medal1) : LIGS.medal) * k;
  // What the medal, the gap and the padding leave for text, but at least 10, however narrow the
  // strip is.
  const textRoom = Math.max(10, room - MEDAL_WIDTH * medal - (LIGS.gap + LIGS.padX) * k);
  const nickSize = (first ? 14 : LIGS.nick) * k;
  // Hides the imported `line` inside this function.
  const line = (size: number, colour: string, face = boldFont(size), alpha = 1) => ({ size, colour, face, alpha });
  const lines = [
    { text: `${place + 1}.`, ...line((first ? 10 : 8) * k, LIGS.rankCol[place]) },
    {
      text: asKisa(holder.n === NAMELESS ? _L(NAMELESS) : holder.n, textRoom, boldFont(nickSize)),
      ...line(nickSize, first ? LIGS.rankCol[0] : LIGS.textColor),
    },
    { text: `${holder.p} P`, ...line(LIGS.ptsSize * k, LIGS.textColor, semiBold(LIGS.ptsSize * k), 0.85) },
  ];
  // Only the name is shortened to fit, so the widest line is capped here as well.
  const width = Math.min(textRoom, Math.max(...lines.map(({ text, face }) => widthOf(text, face))));
  // Centres medal, gap and text as one block. With a room of 100, a medal of 20, a gap of 4 and
  // text 40 wide, 100 - 16.6 - 4 - 40 leaves 39.4, so the block starts 19.7 in.
  const left = x + (room - MEDAL_WIDTH * medal - LIGS.gap * k - width) / 2;
  const textX = left + drawMedal(place, left, middle, medal) + LIGS.gap * k;

  // Each line is 1.05 times its size high. Sizes of 10, 14 and 8 would make 33.6, so the first
  // line would begin 16.8 above the middle.
  let top = middle - lines.reduce((sum, { size }) => sum + 1.05 * size, 0) / 2;
  for (const [i, { text, ...look }] of lines.entries()) {
    // Text is written on its middle, hence half a line (0.525) down. Index 1 is the name, the only
    // line that glows; the holder's stored name is compared, not the shortened or translated one.
    ligSeritText(text, textX, top + 0.525 * look.size, look, i === 1 && holder.n === LIGT.flash ? glow : 0);
    top += 1.05 * look.size;
  }
}

/**
 * Worked out once per frame: `paintStrip` needs the width to leave room, `drawClock` the rest to
 * fill it.
 */
interface Clock {
  text: string;
  colour: string;
  icon: number;
  margin: number;
  width: number;
}

function clockOf(leftMs: number): Clock {
  const k = ligSeritK();
  const size = LIGS.clockSize * k;
  const [icon, margin] = [Math.round(1.05 * size), Math.round(0.35 * size)];
  const text = ligSeritClock(Math.floor(leftMs / 1000));
  // Every figure as wide as a zero, or the strip would be laid out anew each second.
  const width = icon + margin + widthOf(text.replace(/\d/g, '0'), boldFont(size)) + 2 * LIGS.padX * k;
  // Red begins below 24 hours; at exactly 86,400,000 ms the usual colour still holds.
  return { text, colour: leftMs < LAST_DAY_MS ? LAST_DAY_COLOUR : LIGS.clockColor, icon, margin, width };
}

/** All but the clock. */
function paintStrip(r: Rect, clockWidth: number, glow: number): void {
  const k = ligSeritK();
  const me = LIGT.d?.me;
  let x = r.x;
  ligSeritBg(r);
  // Without a rank of his own the player gets no such section, and the podium spreads over its
  // room.
  if (me) {
    const size = 10 * k;
    const text = labelled(_L('SEN'), `${rankText(me.rank)} · ${me.p} P`);
    ligSeritText(text, x + LIGS.padX * k, r.y + r.h / 2, { size, face: semiBold(size), alpha: 0.75 });
    x += widthOf(text, semiBold(size)) + 2 * LIGS.padX * k;
    // The separator is drawn at the old `x`, then the step passes its one pixel.
    separator(r, x++);
  }
  // The 1 is the pixel of the last separator. A strip from 0 to 400 with a clock of 99 ends its
  // podium at 300, which gives each place 100 if there is no own section.
  const end = r.x + r.w - clockWidth - 1;
  const room = (end - x) / PODIUM.length;
  for (const [slot, place] of PODIUM.entries()) drawPlace(place, x + slot * room, r, room, glow);
  separator(r, end);
}

/**
 * Drawn anew on each call, outside the kept sprite, because its figures and its opacity change all
 * the time.
 */
function drawClock(r: Rect, { text, colour, icon, margin, width }: Clock): void {
  const { ctx } = shell;
  const k = ligSeritK();
  const x = r.x + r.w - width + LIGS.padX * k;
  const y = r.y + r.h / 2;
  ctx.save();
  // Swings between 1 and 0.62 once in PULSE_MS: full at 0 ms, 0.81 at 500, 0.62 at 1000, and back.
  ctx.globalAlpha = 1 - 0.38 * (0.5 - 0.5 * Math.cos((TAU * wallNow()) / PULSE_MS));
  ligSeritIkon(x, y, icon, colour);
  label(text, x + icon + margin, y, boldFont(LIGS.clockSize * k), colour, 'left');
  ctx.restore();
}

/** The league's strip ("şerit"). */
export function ligSeritDraw(): void {
  const { d } = LIGT;
  if (!d || !ligSeritGoster()) return;
  const r = ligSeritRect();
  const clock = clockOf(Math.max(0, d.ends - ligSeritNow()));
  // Fades evenly from the moment of the change: 1 at once, 0.5 after 700 ms, 0 from 1400 on.
  const glow = LIGT.flash ? Math.max(0, 1 - (wallNow() - LIGT.flashT) / FLASH_MS) : 0;
  // The glow differs from frame to frame, so a sprite would be of no use until it has faded.
  if (glow > 0) paintStrip(r, clock.width, glow);
  else {
    // Part of the key, so that the strip is painted again when a medal's picture takes over from
    // its emoji.
    const medals = MEDALS.filter((_, place) => medalPicture(place)).length;
    const names = d.top.map(({ n, p }) => `${n}:${p}`).join();
    // Must name whatever `paintStrip` shows that can change, or an old picture would stay up. The
    // clock enters by its width alone, which does not change with each second.
    const key = `${names}|${d.me?.rank}:${d.me?.p}|${medals}|${clock.width}`;
    uiSpr('ligSerit', r, key, () => paintStrip(r, clock.width, 0));
  }
  drawClock(r, clock);
}

/** True when a tap on the strip has opened the league. */
export function ligSeritTap(g: Point): boolean {
  // The same test and the same rectangle as for drawing, so a strip that is not shown takes no
  // taps.
  if (!ligSeritGoster() || !inRect(g, ligSeritRect())) return false;
  upgradeBlip();
  // Registration is only started here; the board opens without waiting for it.
  if (!CLOUD.uid) cloudRegister();
  showBoard('week');
  return true;
}
