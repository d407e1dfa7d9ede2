/** The labels and controls that the tabs are made of. */

import { monoNow } from '../../core/clock';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp, lerp } from '../../core/math';
import { upperCase } from '../../i18n/text';
import { fading, framed, framedDisc, rule } from '../../shell/draw/panels';
import { linesAsSet, widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font, setFont } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { shell } from '../../shell/state';
import { setNeon, setSegRects } from '../../shell/widgets/neonButton';
import { BAR_TRACK } from '../colours';
import { setGeo } from './layout';

const LABEL_GAP = 12;
const HINT_SIZE = 12;

/** Descriptions broken into lines, by width, text and font. */
const hintLines = new Map<string, string[]>();

/** A description takes a second line before it gets smaller. */
function linesOf(hint: string, room: number): string[] {
  const width = widthOf(hint, font(HINT_SIZE));
  const key = `${room}|${width}|${hint}`;
  let lines = hintLines.get(key);
  if (!lines) {
    setFont(shell.ctx, font(HINT_SIZE));
    const [first, ...rest] = linesAsSet(hint, room);
    lines = rest.length > 0 ? [first, rest.join(' ')] : [hint];
    hintLines.set(key, lines);
  }
  return lines;
}

/** A row's label and description, in the room to the left of its control. */
export function setField(control: Rect, label: string, hint: string): void {
  const { A } = setGeo();
  const room = control.x - A - LABEL_GAP;
  const lines = linesOf(hint, room);
  const middle = control.y + control.h / 2 - (lines.length - 1) * 5;
  writeFitted(label, A, middle - 8, 15, INK.white, 'left', room);
  for (const [i, line] of lines.entries()) {
    writeFitted(line, A, middle + (lines.length > 1 ? 9 : 11) + 12 * i, HINT_SIZE, UI.muted, 'left', room, font);
  }
}

const CHOICE_SIZE = { most: 14, least: 10 };
const CHOICE_PADDING = 5;

/** Choices side by side are written alike, as large as the longest allows; one that is too long shrinks alone. */
function choiceSize(labels: readonly string[], width: number): number {
  const { most, least } = CHOICE_SIZE;
  const longest = Math.max(...labels.map((label) => widthOf(upperCase(label), boldFont(most))));
  return clamp(Math.floor((most * (width - 2 * CHOICE_PADDING)) / longest), least, most);
}

/** Choices side by side; the labels are translated already. */
export function setSegment(r: Rect, labels: readonly string[], chosen: number, accent: string): void {
  const segments = setSegRects(r, labels.length);
  const size = choiceSize(labels, segments[0].w);
  for (const [i, segment] of segments.entries()) {
    setNeon(segment, labels[i], i === chosen ? INK.gold : accent, size, { dim: i !== chosen });
  }
}

/** Which of `count` segments a point is on; −1 outside and in the gaps. */
export function segmentAt(g: Point, r: Rect, count: number): number {
  return setSegRects(r, count).findIndex((segment) => inRect(g, segment));
}

/** The track at a view's right edge, and a hint at its foot while there is more below. */
export function setScrollBar(view: Rect, scroll: number, most: number, accent: string): void {
  const { ctx } = shell;
  const track = { x: view.x + view.w - 11, y: view.y + 4, w: 6, h: view.h - 8 };
  const thumb = Math.max(32, (track.h * view.h) / (view.h + most));
  framed(track, 3, BAR_TRACK);
  framed({ ...track, y: track.y + ((track.h - thumb) * scroll) / most, h: thumb }, 3, accent);
  if (scroll >= most - 1) return;

  const foot = { x: view.x + 8, y: view.y + view.h - 36, w: view.w - 22, h: 36 };
  framed(foot, 0, fading(foot, 'rgba(10,14,22,0)', 'rgba(10,14,22,0.95)'));
  const pulse = Math.sin((4.2 * monoNow()) / 1000);
  ctx.globalAlpha = lerp(0.55, 1, (pulse + 1) / 2);
  write('▼', view.x + view.w / 2, view.y + view.h - 10 + 2 * pulse, boldFont(14), accent, 'center');
  ctx.globalAlpha = 1;
}

/** A steering wheel. */
export function drawWheelIcon(x: number, y: number, colour: string): void {
  const radius = 10;
  framedDisc(x, y, radius, '', colour, 2.6);
  for (const degrees of [-30, 90, 210]) {
    const angle = (degrees * Math.PI) / 180;
    rule(x, y, x + radius * Math.cos(angle), y + radius * Math.sin(angle), colour, 2.2);
  }
  framedDisc(x, y, 3.2, colour);
}
