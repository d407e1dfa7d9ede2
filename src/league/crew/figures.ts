/** The three men of the street crew. Units are a figure's own: it stands on y 0 and its head is near -25. */

import { TAU } from '../../core/math';
import { framed, slab } from '../../shell/draw/panels';
import { box, disc, fillPath, oval, standAt, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { CREW } from '../state';

interface Man {
  jacket: string;
  trousers: string;
  skin: string;
}

const MEN: readonly Man[] = [
  { jacket: '#3a2f5c', trousers: '#22283a', skin: '#e8c39e' },
  { jacket: '#1e1e24', trousers: '#2b2f3a', skin: '#c99268' },
  { jacket: '#7a2230', trousers: '#1c2130', skin: '#f0d2b0' },
];
const HEAD = -25.2;
const HALF = TAU / 2;

/** A limb or a sleeve through points given as x, y, x, y… */
function limb(colour: string, width: number, ...points: number[]): void {
  const { ctx } = shell;
  ctx.lineCap = ctx.lineJoin = 'round';
  ctx.beginPath();
  for (let i = 0; i < points.length; i += 2) ctx.lineTo(points[i], points[i + 1]);
  strokePath(colour, width);
}

/** A piece of a disc, between two angles. */
function segment(colour: string, y: number, radius: number, from = HALF, to = TAU): void {
  shell.ctx.beginPath();
  shell.ctx.arc(0, y, radius, from, to);
  fillPath(colour);
}

function hangingArm({ jacket, skin }: Man, side: -1 | 1, swing: number): void {
  const [x, y] = side < 0 ? [-7.4 + swing / 2, -9.2 + swing] : [7.2, -9.2 + swing];
  limb(jacket, 3, 5.4 * side, -18.5, 8.2 * side, -13.5 + swing / 2, x, y);
  disc(skin, x, y, 1.7);
}

function crossedArms({ jacket, skin }: Man): void {
  limb(jacket, 3, -5.4, -18.5, -7, -14, 2, -13.5);
  limb(jacket, 3, 5.4, -18.5, 7, -14, -2, -13.8);
  disc(skin, 2.2, -13.5, 1.6);
  disc(skin, -2.2, -13.8, 1.6);
}

/** The arm that waves the prize about. */
function moneyArm({ jacket, skin }: Man, t: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(5.4, -18.5);
  ctx.rotate(-1.9 + 0.18 * Math.sin(2.6 * t + CREW.seed + 2));
  limb(jacket, 3, 0, 0, 0, 8.5);
  disc(skin, 0, 9, 1.7);
  ctx.translate(0, 9.6);
  ctx.rotate(0.35);
  for (let note = 0; note < 4; note++) {
    slab(-3.6, -1.6 - 0.9 * note, 7.2, 3.2, 0.6, note % 2 ? '#4f9e5f' : '#3b7f4b', note === 3 ? '#c9f0cf' : '', 0.4);
  }
  disc('#ffd166', 0, -4.6, 1);
  ctx.restore();
}

function drawHead(variant: number, { skin }: Man, t: number, talk: boolean): void {
  const open = talk ? 0.3 + 0.9 * Math.abs(Math.sin((9 + 2 * variant) * t + CREW.seed + variant)) : 0.25;
  disc(skin, 0, HEAD, 4.8);
  disc('#1d1a1a', 1.7, -25.4, 0.55);
  oval('#7c2a2a', 2.4, -22 + 0.3 * open, 1.1, 0.9 * open);
  if (variant === 0) {
    segment('#c62f2f', -26.2, 4.9);
    box('#c62f2f', -0.6, -27.4, 7.4, 1.6);
  } else if (variant === 1) {
    segment('#17171b', -26.4, 4.9, 1.05 * HALF, 1.95 * HALF);
    slab(-0.4, -26.4, 4.6, 1.9, 0.8, '#0a0a0c');
  } else {
    segment('#3b2417', -26.6, 5.1);
    box('#e8e2d4', -4.6, -26.9, 9.2, 1.1);
  }
}

function drawJacket(variant: number, { jacket }: Man, flip: boolean): void {
  framed({ x: -5.6, y: -20.5, w: 11.2, h: 12.5 }, 3.2, jacket, 'rgba(0,0,0,0.45)', 0.5);
  if (variant === 0) box('rgba(255,255,255,0.14)', -1.2, -20.5, 2.4, 12.5);
  else if (variant === 1) box('#8a8f9a', -0.6, -20.5, 1.2, 9);
  else {
    // A number reads the same way whichever way its man faces.
    const ctx = standAt(0, -14.5);
    if (flip) ctx.scale(-1, 1);
    label('99', 0, 0, boldFont(4), '#ffd166');
    ctx.restore();
  }
}

/** Draws a man who faces right, with his feet at (x, y) and his own clock `t`. */
function drawCrewMan(
  x: number,
  y: number,
  scale: number,
  t: number,
  variant: number,
  talk: boolean,
  flip: boolean,
): void {
  const man = MEN[variant];
  const beat = CREW.seed + variant;
  const swing = (amount: number, speed: number, phase: number) => (talk ? amount * Math.sin(speed * t + phase) : 0);
  const ctx = standAt(x, y, scale);
  oval('rgba(0,0,0,0.35)', 0, 1.6, 7.5, 1.9);
  limb(man.trousers, 3.8, -2.2, -9, -3, 0);
  limb(man.trousers, 3.8, 2.2, -9, 3.4, 0);
  oval('#f2f2f2', -3.2, 0.9, 2.7, 1.3);
  oval('#f2f2f2', 3.6, 0.9, 2.7, 1.3);

  ctx.translate(0.15 * Math.sin(1.7 * t + 2.1 * variant), 0);
  drawJacket(variant, man, flip);
  if (variant === 1) crossedArms(man);
  else {
    hangingArm(man, -1, swing(0.8, 5.1, beat));
    if (variant === 0) hangingArm(man, 1, swing(0.6, 3.7, 1.3 * beat));
    else moneyArm(man, t);
  }
  drawHead(variant, man, t, talk);
  ctx.restore();
}

/** Draws all three with the middle of the group at (x, y); `flip` has them face left. */
export function drawCrew(x: number, y: number, scale: number, t: number, talk: boolean, flip: boolean): void {
  const ctx = standAt(x, y);
  if (flip) ctx.scale(-1, 1);
  drawCrewMan(17 * scale, -2 * scale, 0.92 * scale, t + 1.3, 1, false, flip);
  drawCrewMan(-16 * scale, 0, scale, t, 0, talk, flip);
  drawCrewMan(2 * scale, 0.8 * scale, 1.04 * scale, t + 0.6, 2, talk, flip);
  ctx.restore();
  // They would round off the lines of whatever is drawn next.
  ctx.lineCap = 'butt';
  ctx.lineJoin = 'miter';
}
