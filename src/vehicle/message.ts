import { monoNow } from '../core/clock';
import { hook } from '../core/hook';
import { clamp, clamp01 } from '../core/math';
import { breakLines } from '../shell/draw/lineBreaks';
import { plate, strokePath, tint } from '../shell/draw/shapes';
import { boldFont, setFont } from '../shell/fonts';
import { ROAD_Y } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { showToast } from '../shell/toast';
import { S } from './state';

const DEFAULT_COLOUR = '#ffd166';
const DEFAULT_SECONDS = 2.2;
const FADE_SECONDS = 0.4;
const DROP = { height: 10, ms: 160 };
const BOX = { top: 96, height: 36, padding: 36, margin: 15, radius: 10, mostSqueezed: 1.12 };
const LINE = 18;

/** What a running police chase leaves of a message from any room; null drops it. The drive's modes stand above. */
export const filterMsg = hook((text: string): string | null => text);

/** Replaces the race's message line with a translated text. Other screens have no such line and show it as a note. */
export function showMsg(text: string, colour?: string, seconds?: number): void {
  const shown = filterMsg(text);
  if (shown === null) return;
  S.msg = shown;
  S.msgCol = colour || DEFAULT_COLOUR;
  S.msgT = seconds || DEFAULT_SECONDS;
  if (shell.SCREEN !== 'game') showToast(shown, S.msgCol);
}

/** Fades out the message that begins so, if it still shows: it has stopped being true. */
export function withdrawMsg(beginning: string): void {
  if (S.msg.startsWith(beginning)) S.msgT = Math.min(S.msgT, FADE_SECONDS);
}

/** The message as it was last drawn: the room that it had, its lines, the longest one's width, and since when it shows. */
const measured = { text: '', room: 0, lines: [''], width: 0, since: 0 };

/** A line that is a little too long is drawn narrower; a longer one is broken. */
function measure(room: number): void {
  if (measured.text !== S.msg) measured.since = monoNow();
  else if (measured.room === room) return;
  const widthOf = (text: string) => shell.ctx.measureText(text).width;
  const lines = widthOf(S.msg) < room * BOX.mostSqueezed ? [S.msg] : breakLines(S.msg, (line) => widthOf(line) < room);
  Object.assign(measured, { text: S.msg, room, lines, width: Math.max(...lines.map(widthOf)) });
}

/** Draws the message line, in the middle of the screen as far as the span from `from` to `to` lets it. */
export function drawMessage(top = ROAD_Y + BOX.top, from = BOX.margin, to = shell.DW - BOX.margin): void {
  if (S.msgT <= 0) return;
  const { ctx, DW } = shell;
  ctx.save();
  ctx.globalAlpha = Math.min(1, S.msgT / FADE_SECONDS);
  setFont(ctx, boldFont(15));
  measure(to - from - BOX.padding / 2);
  const { lines, since } = measured;
  const width = Math.min(to - from, measured.width + BOX.padding);
  const height = BOX.height + LINE * (lines.length - 1);
  const left = clamp((DW - width) / 2, from, to - width);
  // It drops in from a little above, so that a new message is noticed out of the corner of the eye.
  ctx.translate(0, -DROP.height * (1 - clamp01((monoNow() - since) / DROP.ms)) ** 2);
  plate('rgba(9,12,18,0.92)', left, top, width, height, BOX.radius);
  tint(S.msgCol, 0.12);
  strokePath('rgba(2,4,8,0.7)', 3.5);
  strokePath(S.msgCol, 1.5);
  plate('rgba(210,230,255,0.07)', left + 3, top + 3, width - 6, 0.4 * BOX.height, BOX.radius - 3);
  ctx.fillStyle = S.msgCol;
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  for (let i = 0; i < lines.length; i++)
    ctx.fillText(lines[i], left + width / 2, top + BOX.height / 2 + LINE * i, width - BOX.padding / 2);
  ctx.restore();
}
