/** The mentor on the screen: upright on a failure's card, otherwise leaning in from the right edge. */

import { laneBtnHit } from '../../career/lanes/buttons';
import { lvlPassGosterilsin } from '../../career/progress/progress';
import { LVB_R3 } from '../../career/result/cards';
import { career } from '../../career/state';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { clamp, clamp01 } from '../../core/math';
import { _L } from '../../i18n/text';
import { GREY, LIGHT, YELLOW } from '../../render/hud/style';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { box, fillPath, standAt, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { MENTOR } from '../state';
import { drawUstaMan } from './figure';
import { FADE_OUT, ustaDismiss } from './speech';
import { ustaWrap } from './wrap';

/**
 * Thirty degrees, used only when he leans in from the edge; on the card he stands upright.
 */
const USTA_TILT = Math.PI / 6;
const FILL = 'rgba(12,16,24,0.93)';
const LINE_H = 18;
const PADDING = 14;
/** What the bubble keeps clear of the pass button, whose note is wider than itself. */
const PASS_CLEARANCE = 24;

const ON_CARD = R(() => ({ x: 14, y: shell.DH - 208, w: 96, h: 190 }));
const AT_EDGE = R(() => ({ x: shell.DW - 114, y: 168, w: 100, h: 158 }));

const ustaFailMode = (): boolean => shell.SCREEN === 'game' && career.LEVEL !== null && career.lvlFailT > 0;
/**
 * The slide, the bubble's place and the tap area all read this box, so a change to it moves them
 * together.
 */
const ustaBox = (): Rect => (ustaFailMode() ? ON_CARD : AT_EDGE);
const feetY = (figure: Rect): number => figure.y + figure.h - 6;

/** `away` is how far he has yet to slide in, 0..1. */
function drawFigure(away: number): void {
  const { t, dur } = MENTOR;
  const figure = ustaBox();
  // He talks from 0.3 s until 0.6 s before the end, but never past 4.8 s: with a `dur` of 9 the
  // limit is 4.8, with 4 it is 3.4.
  const talking = t >= 0.3 && t < Math.min(dur - 0.6, 4.8);
  // Time is cut into 7.5 slots a second, and in every fourth the mouth opens to only a fifth, like
  // a pause for breath.
  const breathing = Math.floor(7.5 * t) % 4 === 3;
  const slide = away * (figure.w + 40);
  MENTOR.mouth = talking ? Math.abs(Math.sin(24 * t)) * (breathing ? 0.2 : 1) : 0;
  const ctx = standAt(ustaFailMode() ? figure.x + figure.w / 2 - slide : shell.DW + 6 + slide, feetY(figure));
  // The negative turn tips his head left, into the screen, and the mirroring makes him face that
  // way, since he is drawn facing right.
  if (!ustaFailMode()) {
    ctx.rotate(-USTA_TILT);
    ctx.scale(-1, 1);
  }
  drawUstaMan(0, 0, figure.h / 30, talking, t, MENTOR.mouth);
  ctx.restore();
}

/**
 * Updates `MENTOR.bubble`, which `ustaTap` tests, and fills `MENTOR.lines`. The text is wrapped
 * again only when no lines are kept or the width has changed.
 */
function layOutBubble(away: number): Rect {
  const { ctx, DW, DH } = shell;
  const figure = ustaBox();
  const onCard = ustaFailMode();
  const besideFigure = figure.x + figure.w + 20;
  const room = onCard && lvlPassGosterilsin() ? LVB_R3.x - PASS_CLEARANCE - besideFigure : Infinity;
  // On a screen 900 wide this gives 378; from about 1024 on, the cap of 430 holds. The pass button
  // can narrow it further.
  const w = Math.min(0.42 * DW, 430, room);
  const bubble = MENTOR.bubble ?? { x: 0, y: 0, w: 0, h: 0 };
  if (!MENTOR.lines || bubble.w !== w) {
    ctx.font = boldFont(13);
    MENTOR.lines = ustaWrap(MENTOR.text, w - 2 * PADDING);
  }
  bubble.w = w;
  bubble.h = 42 + LINE_H * MENTOR.lines.length;
  bubble.x = onCard ? besideFigure + 20 * away : figure.x - 10 - w - 30 * away;
  // On the card, up to eight lines (42 + 8 * 18 = 186) start at DH - 190; a ninth pushes the top
  // up to DH - 208, so that 4 units stay free below.
  bubble.y = onCard ? Math.min(DH - 190, DH - 4 - bubble.h) : figure.y + 2;
  MENTOR.bubble = bubble;
  return bubble;
}

function drawTail(bubble: Rect): void {
  const { ctx } = shell;
  const figure = ustaBox();
  const side = ustaFailMode() ? -1 : 1;
  const edge = side < 0 ? bubble.x : bubble.x + bubble.w;
  // Aims at his head, but keeps 20 units from the bubble's top and bottom, clear of the rounded
  // corners.
  const y = clamp(feetY(figure) - 0.78 * figure.h, bubble.y + 20, bubble.y + bubble.h - 20);
  ctx.beginPath();
  ctx.moveTo(edge, y - 8);
  ctx.lineTo(edge + 12 * side, y);
  ctx.lineTo(edge, y + 8);
  fillPath(FILL);
  strokePath(YELLOW, 1.6);
  // Paints over the frame line between bubble and tail, so that both look like one shape.
  box('rgb(12,16,24)', edge - 1.2, y - 6.6, 2.4, 13.2);
}

function drawBubble(bubble: Rect, lines: readonly string[]): void {
  const left = bubble.x + PADDING;
  framed(bubble, 12, FILL, YELLOW, 1.6);
  drawTail(bubble);
  label(_L('🔧 USTA'), left, bubble.y + 14, boldFont(10), YELLOW, 'left');
  for (let i = 0; i < lines.length; i++) label(lines[i], left, bubble.y + 31 + LINE_H * i, boldFont(13), LIGHT, 'left');
  label(_L('dokun → kapat'), bubble.x + bubble.w - 12, bubble.y + bubble.h - 12, font(9), GREY, 'right');
}

export function drawUsta(): void {
  if (!MENTOR.on) return;
  const { ctx } = shell;
  // Eases out over 0.35 s: halfway through, only 0.5 cubed, or 0.125, of the way is left.
  const away = (1 - Math.min(1, MENTOR.t / 0.35)) ** 3;
  ctx.save();
  ctx.globalAlpha = Math.min(1 - away, clamp01((MENTOR.dur + FADE_OUT - MENTOR.t) / 0.4));
  drawFigure(away);
  // The layout runs before `MENTOR.lines` is read, because arguments are evaluated from left to
  // right; the first frame relies on that.
  drawBubble(layOutBubble(away), MENTOR.lines ?? []);
  ctx.restore();
}

/** True when a tap has dismissed the mentor's bubble. */
export function ustaTap(g: Point): boolean {
  // On the game screen the lane buttons keep their taps, even where he covers them.
  if (!MENTOR.on || (shell.SCREEN === 'game' && laneBtnHit(g))) return false;
  if (!inRect(g, ustaBox()) && !(MENTOR.bubble && inRect(g, MENTOR.bubble))) return false;
  ustaDismiss();
  return true;
}
