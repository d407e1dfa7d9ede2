import { airkHudOn } from '../audio/horn/ownHorn';
import type { Point, Rect } from '../core/geometry';
import { inRect } from '../core/geometry';
import { clamp, clamp01 } from '../core/math';
import { laneBtnHit } from '../drive/laneButtons';
import { LNS } from '../drive/lanes';
import { career } from '../drive/level';
import { _L } from '../i18n/text';
import { LIGHT, YELLOW } from '../render/hud/style';
import { R } from '../shell/canvas';
import { framed } from '../shell/draw/panels';
import { box, fillPath, plate, strokePath } from '../shell/draw/shapes';
import { label, linesAsSet } from '../shell/draw/text';
import { boldFont, font, setFont } from '../shell/fonts';
import { CTRL_Y } from '../shell/raceLayout';
import { shell } from '../shell/state';
import { drawUstaMan } from './figure';
import { FADE_OUT, ustaDismiss } from './speech';
import { MENTOR } from './state';

const USTA_TILT = Math.PI / 6;
const FILL = 'rgba(12,16,24,0.93)';
const LINE_H = 17;
const PADDING = { x: 14, y: 7 };
/** In a drive several lines stand closer, so that two of them stay below the nearest lane. */
const TIGHT = { line: 15, padding: 3 };
const TAB_W = 176;
const ON_TAB = '#1a1206';
const TEXT = boldFont(14);
/** From the figure's box to the bubble. */
const TAIL = 12;
/** How far his name stands out above the bubble. */
const TAB_RISE = 12;

/** Where he is: the box that takes taps, his feet and size, the height of his mouth, and the widest bubble. */
interface Stand {
  box: Rect;
  feet: Point;
  scale: number;
  mouthY: number;
  room: number;
}

const ON_CARD = R((): Stand => {
  const { DW, DH } = shell;
  const box = { x: 14, y: DH - 208, w: 96, h: 190 };
  return { box, feet: { x: 62, y: DH - 24 }, scale: 6.3, mouthY: DH - 152, room: Math.min(0.42 * DW, 430) };
});
const ON_MENU = R((): Stand => {
  const { DW } = shell;
  const box = { x: DW - 114, y: 168, w: 100, h: 158 };
  return { box, feet: { x: DW + 6, y: 320 }, scale: 5.3, mouthY: 216, room: Math.min(0.42 * DW, 430) };
});

/** Only head and shoulders, over the dashboard; his words run along the verge and leave the road ahead in view. */
function overDashboard(left: number, right: number): Stand {
  const box = { x: right - 84, y: CTRL_Y - 72, w: 84, h: 72 };
  return { box, feet: { x: right + 20, y: CTRL_Y + 60 }, scale: 4.7, mouthY: CTRL_Y - 24, room: right - left - 112 };
}

/** What the lane strip takes at the right edge, and the horn's and the high beam's keys at the left. */
const TAKEN = { strip: 192, keys: 196 };
const IN_DRIVE = R(() => overDashboard(0, shell.DW));
const BESIDE_STRIP = R(() => overDashboard(0, shell.DW - TAKEN.strip));
const BETWEEN_KEYS_AND_STRIP = R(() => overDashboard(TAKEN.keys, shell.DW - TAKEN.strip));

const inDrive = (stand: Stand): boolean => stand !== ON_CARD && stand !== ON_MENU;
const lineHeight = (stand: Stand): number => (inDrive(stand) ? TIGHT.line : LINE_H);

const ustaFailMode = (): boolean => career.LEVEL !== null && career.lvlFailT > 0;

function ustaStand(): Stand {
  if (shell.SCREEN !== 'game') return ON_MENU;
  if (ustaFailMode()) return ON_CARD;
  if (!LNS.on || !LNS.btns) return IN_DRIVE;
  return airkHudOn() ? BETWEEN_KEYS_AND_STRIP : BESIDE_STRIP;
}

const ustaBox = (): Rect => ustaStand().box;

/** `away` is how far he has yet to slide in, 0..1. */
function drawFigure(stand: Stand, away: number): void {
  const { ctx, DW } = shell;
  const { t, dur } = MENTOR;
  const talking = t >= 0.3 && t < Math.min(dur - 0.6, 4.8);
  const breathing = Math.floor(7.5 * t) % 4 === 3;
  const slide = away * (stand.box.w + 40);
  MENTOR.mouth = talking ? Math.abs(Math.sin(24 * t)) * (breathing ? 0.2 : 1) : 0;
  ctx.save();
  if (inDrive(stand)) {
    ctx.beginPath();
    ctx.rect(0, 0, DW, CTRL_Y);
    ctx.clip();
  }
  ctx.translate(stand.feet.x + (stand === ON_CARD ? -slide : slide), stand.feet.y);
  if (stand !== ON_CARD) {
    ctx.rotate(-USTA_TILT);
    ctx.scale(-1, 1);
  }
  drawUstaMan(0, 0, stand.scale, talking, t, MENTOR.mouth);
  ctx.restore();
}

/** The room for which the text was last wrapped. */
let wrappedFor = 0;

function layOutBubble(stand: Stand, away: number, below: number): Rect {
  const { ctx, DH } = shell;
  const beside = stand.box.x + stand.box.w + TAIL + 8;
  const { room } = stand;
  const bubble = MENTOR.bubble ?? { x: 0, y: 0, w: 0, h: 0 };
  if (!MENTOR.lines || wrappedFor !== room) {
    setFont(ctx, TEXT);
    wrappedFor = room;
    MENTOR.lines = linesAsSet(MENTOR.text, room - 2 * PADDING.x);
    bubble.w = 2 * PADDING.x + Math.max(TAB_W, ...MENTOR.lines.map((line) => ctx.measureText(line).width));
    const { length } = MENTOR.lines;
    bubble.h = 3 + (inDrive(stand) && length > 1 ? 2 * TIGHT.padding : 2 * PADDING.y) + lineHeight(stand) * length;
  }
  bubble.x = stand === ON_CARD ? beside + 20 * away : stand.box.x - TAIL - bubble.w - 30 * away;
  const top = stand === ON_CARD && below ? below + TAB_RISE : stand.mouthY - 22;
  bubble.y = Math.min(top, (inDrive(stand) ? CTRL_Y : DH) - 3 - bubble.h);
  MENTOR.bubble = bubble;
  return bubble;
}

function drawTail(stand: Stand, bubble: Rect): void {
  const { ctx } = shell;
  const side = stand === ON_CARD ? -1 : 1;
  const edge = side < 0 ? bubble.x : bubble.x + bubble.w;
  const y = clamp(stand.mouthY, bubble.y + 16, bubble.y + bubble.h - 16);
  ctx.beginPath();
  ctx.moveTo(edge, y - 7);
  ctx.lineTo(edge + TAIL * side, y);
  ctx.lineTo(edge, y + 7);
  fillPath(FILL);
  strokePath(YELLOW, 1.6);
  box('rgb(12,16,24)', edge - 1.2, y - 5.6, 2.4, 11.2);
}

/** His name and the way to be rid of him, on the bubble's upper edge; in a drive at its far end from the car. */
function drawTab(stand: Stand, bubble: Rect): void {
  const x = bubble.x + (inDrive(stand) ? bubble.w - PADDING.x - TAB_W : PADDING.x);
  const y = bubble.y - 4;
  plate(YELLOW, x, y - 8, TAB_W, 16, 8);
  label(_L('🔧 USTA'), x + 8, y + 0.5, boldFont(11), ON_TAB, 'left', 0.45 * TAB_W);
  label(_L('dokun → kapat'), x + TAB_W - 8, y + 0.5, font(10), ON_TAB, 'right', 0.45 * TAB_W);
}

function drawBubble(stand: Stand, bubble: Rect, lines: readonly string[]): void {
  const pitch = lineHeight(stand);
  const first = bubble.y + (bubble.h + 3 - pitch * (lines.length - 1)) / 2;
  framed(bubble, 10, FILL, YELLOW, 1.6);
  drawTail(stand, bubble);
  drawTab(stand, bubble);
  for (let i = 0; i < lines.length; i++) label(lines[i], bubble.x + PADDING.x, first + pitch * i, TEXT, LIGHT, 'left');
}

/** On a failure's card the bubble stays below `below`, where a button and its note end. */
export function drawUsta(below = 0): void {
  if (!MENTOR.on) return;
  const { ctx } = shell;
  const stand = ustaStand();
  const away = (1 - Math.min(1, MENTOR.t / 0.35)) ** 3;
  ctx.save();
  ctx.globalAlpha = Math.min(1 - away, clamp01((MENTOR.dur + FADE_OUT - MENTOR.t) / 0.4));
  drawFigure(stand, away);
  drawBubble(stand, layOutBubble(stand, away, below), MENTOR.lines ?? []);
  ctx.restore();
}

/** True when a tap has dismissed the mentor's bubble. */
export function ustaTap(g: Point): boolean {
  if (!MENTOR.on || (shell.SCREEN === 'game' && laneBtnHit(g))) return false;
  if (!inRect(g, ustaBox()) && !(MENTOR.bubble && inRect(g, MENTOR.bubble))) return false;
  ustaDismiss();
  return true;
}
