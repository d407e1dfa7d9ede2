/** The time that is left of the league's week, under the main menu's icons. */

import { oyunSimdi } from '../../account/serverDay';
import { mod, TAU } from '../../core/math';
import { ligSeritClock } from '../../league/clock';
import { box, line, plate, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, setFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { MENU_COUNTDOWN } from './layout';

const DAY = 86_400_000;
/**
 * The league's week has a fixed length in milliseconds, counted from a fixed moment, so the
 * device's time zone has no part in it.
 */
const WEEK = 7 * DAY;
const COUNTS_FROM = Date.parse('2026-09-22T00:00+03:00');
/**
 * Serves as the anchor of the weekly rhythm; moving it by whole weeks would change nothing in the
 * result.
 */
const FIRST_WEEK_ENDS = Date.parse('2026-09-28T00:00+03:00');
const WATCH_W = 14;
const GAP = 6;

/** Whole seconds until the week ends; null before the league began. */
export function leagueSecondsLeft(now: number): number | null {
  if (now < COUNTS_FROM) return null;
  // At the very end of a week the remainder is 0 and the whole next week, 604800 seconds, is left;
  // one second earlier it is 1. Before the first week's end the difference is negative, so mod
  // must return a value from 0 up to WEEK.
  return Math.floor((WEEK - mod(now - FIRST_WEEK_ENDS, WEEK)) / 1000);
}

function drawStopwatch(x: number, y: number, colour: string): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.arc(x, y, 5.5, 0, TAU);
  strokePath(colour, 1.5);
  box(colour, x - 1.5, y - 8.5, 3, 2);
  line(colour, 1.5, x, y, x + 2, y - 3);
}

/** The text of the second on show. */
const shown = { seconds: -1, text: '', width: 0 };

/** Draws the league's "counter". */
export function ligSayacCiz(): void {
  const seconds = leagueSecondsLeft(oyunSimdi());
  if (seconds === null) return;
  // The text is built and measured once per second instead of on each frame. The starting value of
  // -1 can't equal a real count, so the first draw fills it in.
  if (seconds !== shown.seconds) {
    // Must be the font that the label below uses, or the centring would be off.
    setFont(shell.ctx, boldFont(13));
    shown.seconds = seconds;
    shown.text = ligSeritClock(seconds);
    shown.width = WATCH_W + GAP + shell.ctx.measureText(shown.text).width;
  }
  const { x, y, w, h } = MENU_COUNTDOWN;
  const left = x + (w - shown.width) / 2;
  // Red begins below one full day: 86400 seconds is still yellow, 86399 is red.
  const colour = seconds * 1000 < DAY ? '#ff6b6b' : '#ffd166';
  plate('rgba(8,12,18,0.55)', left - 8, y, shown.width + 16, h, 10);
  drawStopwatch(left + WATCH_W / 2, y + h / 2 + 1, colour);
  label(shown.text, left + WATCH_W + GAP, y + h / 2 + 1, boldFont(13), colour, 'left');
}
