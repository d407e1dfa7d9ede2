/** The three men of the street crew. Units are a figure's own: it stands on y 0 and its head is near -25. */

import type { Rect } from '../../core/geometry';
import { TAU } from '../../core/math';
import {
  bend,
  type Dye,
  drawArm,
  drawContact,
  drawFace,
  drawHand,
  drawHem,
  drawLeg,
  drawShoe,
  drawSideHair,
  drawTrunk,
  dye,
  paintLit,
} from '../../render/smallFigure';
import { slab } from '../../shell/draw/panels';
import { box, disc, fillPath, line, oval, plate, polygon, standAt, traceRounded } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { frameOf, PictureCache } from '../../shell/pictures';
import { shell } from '../../shell/state';
import { CREW } from '../state';

interface Man {
  jacket: Dye;
  trousers: Dye;
  skin: Dye;
  /** The stripe on his shoes. */
  mark: string;
  /** What never changes: his clothes, and all of his head but the mouth. */
  paintBody(): void;
  paintHead(): void;
}

const HEAD = -25.2;
const HALF = TAU / 2;
/** The city's light on an edge. */
const RIM = 'rgba(255,185,216,0.8)';
const WHITE = dye('#f2f2f2');
const GOLD = '#ffd166';

function onHead(draw: () => void): void {
  const ctx = standAt(0, HEAD);
  draw();
  ctx.restore();
}

/** A piece of a disc on the head, between two angles. */
function segment(colour: string, y: number, radius: number, from = HALF, to = TAU): void {
  shell.ctx.beginPath();
  shell.ctx.arc(0, y, radius, from, to);
  fillPath(colour);
}

function paintHoodie(): void {
  const { jacket } = MEN[0];
  oval(jacket.dark, -0.4, -20.3, 4.8, 2);
  drawTrunk(jacket, 5.6, -20.5, -8);
  box('rgba(255,255,255,0.07)', -1.2, -20.5, 2.4, 12.5);
  traceRounded([-4.4, -20.8, 0, -18.2, 4.4, -20.8, 4, -18.6, 0, -16.6, -4, -18.6]);
  fillPath(jacket.light);
  polygon(jacket.dark, [-3.4, -12.6, 3.4, -12.6, 4.4, -9.4, -4.4, -9.4]);
  line(jacket.light, 0.3, -3.4, -12.6, 3.4, -12.6);
  bend('#e9e4f4', 0.45, -1.2, -18, -1.6, -16, -1.2, -14);
  bend('#e9e4f4', 0.45, 1.2, -18, 1.5, -16.4, 1.3, -14.8);
  drawHem(jacket, 5.6, -8);
}

function paintCapHead(): void {
  drawFace(MEN[0].skin, '#4a2c1a');
  drawSideHair('#4a2c1a');
  segment('#c62f2f', -1, 4.95, 0.97 * HALF, 2.03 * HALF);
  const ctx = standAt(0, 0);
  ctx.clip();
  oval('#8f1d25', -4.6, -2.4, 2.4, 4.4);
  oval('#e3564d', 2.4, -4.4, 1.5, 1);
  ctx.restore();
  bend('#8f1d25', 0.28, -0.4, -5.9, 1.9, -4.4, 2.2, -1.4);
  disc('#e3564d', -0.2, -5.9, 0.5);
  traceRounded([-0.9, -2.4, 4.2, -2.6, 7.2, -1.5, 7, -0.5, 3.4, -1, -0.8, -0.7]);
  fillPath('#a5242a');
  bend('#e3564d', 0.35, -0.2, -2.1, 4, -2.4, 6.6, -1.3);
}

function paintLeather(): void {
  const { jacket, skin } = MEN[1];
  drawTrunk(jacket, 5.6, -20.5, -8);
  polygon('#d8dbe2', [-1.8, -21, 1.8, -21, 0, -17.6]);
  polygon(jacket.light, [-3, -21.2, -1.4, -21, 0, -17.4, -2.6, -17.8]);
  polygon(jacket.light, [3, -21.2, 1.4, -21, 0, -17.4, 2.6, -17.8]);
  line('#8a8f9a', 0.7, 0, -17.4, 0, -9);
  drawHem(jacket, 5.6, -8);
  for (const side of [-1, 1]) {
    const y = side < 0 ? -13.5 : -13.8;
    drawArm(jacket, skin, '', 3, 5.4 * side, -18.5, 7 * side, -14, -2.2 * side, y);
  }
  drawHand(skin, 2.2, -13.5, -0.3, 0.95);
}

function paintShadedHead(): void {
  const { skin } = MEN[1];
  drawFace(skin, '#17171b', false);
  // A short beard along the jaw.
  bend('rgba(23,23,27,0.55)', 1.1, -3, 1.4, -1.4, 4.2, 2, 4.5);
  traceRounded([-5, 0.6, -5.3, -3.4, -2, -6.2, 3, -6, 5.2, -3, 4.6, -2.6, 1, -3.6, -1.6, -2.6, -2, -0.6, -3.4, 0]);
  fillPath('#17171b');
  bend('#4a4a58', 0.45, 0, -5.2, 3, -5.2, 4.3, -3.6);
  line('#0a0a0c', 0.5, -2.8, -0.4, 0.2, -0.5);
  slab(-0.3, -1.2, 2.7, 2, 0.8, '#0a0a0c');
  slab(2.9, -1.2, 1.9, 1.9, 0.7, '#0a0a0c');
  line('#0a0a0c', 0.45, 2, -0.8, 3.2, -0.8);
  line('#8fa3c8', 0.35, 0.4, 0.1, 1.2, -0.8);
  line('#8fa3c8', 0.3, 3.4, 0, 4, -0.7);
}

function paintJersey(): void {
  const { jacket, skin } = MEN[2];
  drawTrunk(jacket, 5.6, -20.5, -8);
  polygon(skin.dark, [-2, -21.2, 2, -21.2, 0.2, -18.8]);
  bend(GOLD, 0.6, -2.3, -21, -1.2, -19.4, 0.2, -18.6);
  bend(GOLD, 0.6, 2.4, -21, 1.4, -19.4, 0.2, -18.6);
  for (const side of [-1, 1]) bend('rgba(255,209,102,0.75)', 0.45, 4.5 * side, -17, 4.1 * side, -13, 4.6 * side, -8.4);
  line(GOLD, 0.5, -5.2, -8.3, 5.2, -8.3);
}

function paintBandanaHead(): void {
  drawFace(MEN[2].skin, '#3b2417');
  traceRounded([
    -5.3, 1, -5.6, -3, -3.4, -6.6, 0.6, -7, 4.4, -5.8, 5.4, -2.4, 3, -2.6, -1.8, -2, -2.2, -0.4, -3.8, 0.4,
  ]);
  fillPath('#3b2417');
  bend('#6b4630', 0.5, -1, -5.4, 1.6, -6.2, 3.8, -4.6);
  bend('#6b4630', 0.4, -2.6, -4.4, -1, -5.6, 0.4, -5.5);
  polygon('#cfc8b8', [-4.8, -1.6, -7, -0.6, -6.6, 0.6, -4.8, -0.8]);
  polygon('#e8e2d4', [-4.8, -1.4, -6.2, 1, -5.2, 1.6, -4.4, -0.8]);
  traceRounded([-5, -2.1, 0, -2.9, 5.1, -2.5, 5.1, -1.2, 0, -1.5, -5, -0.6]);
  fillPath('#e8e2d4');
  line('#b9b2a4', 0.25, -3.6, -1.5, 4.6, -1.9);
}

const MEN: readonly Man[] = [
  {
    ...{ jacket: dye('#3a2f5c'), trousers: dye('#22283a'), skin: dye('#e8c39e'), mark: '#c62f2f' },
    ...{ paintBody: paintHoodie, paintHead: paintCapHead },
  },
  {
    ...{ jacket: dye('#1e1e24'), trousers: dye('#2b2f3a'), skin: dye('#c99268'), mark: '#2a2d38' },
    ...{ paintBody: paintLeather, paintHead: paintShadedHead },
  },
  {
    ...{ jacket: dye('#7a2230'), trousers: dye('#1c2130'), skin: dye('#f0d2b0'), mark: '#d9a83a' },
    ...{ paintBody: paintJersey, paintHead: paintBandanaHead },
  },
];

const legsOf = (man: Man) => () => {
  for (const [hip, foot, shoe] of [
    [-2.2, -3, -3.2],
    [2.2, 3.4, 3.6],
  ]) {
    drawShoe(WHITE, '#d5d9e2', man.mark, shoe, 0.9);
    drawLeg(man.trousers, 3.8, hip, -9, foot);
  }
};

/** What is painted once of a man, and where that lies. */
interface Still {
  area: Rect;
  /** With the shadow on the ground. */
  shadow?: true;
  paint(): void;
}

/** Each man's legs, body and head. */
const STILL: readonly (readonly Still[])[] = MEN.map((man) => [
  { area: { x: -8, y: -12, w: 16, h: 15 }, shadow: true, paint: legsOf(man) },
  { area: { x: -10, y: -23, w: 20, h: 17 }, paint: man.paintBody },
  { area: { x: -8, y: -34, w: 17, h: 16 }, paint: () => onHead(man.paintHead) },
]);
const PARTS = new PictureCache<Still>({ scope: 'menus' });

const paintStill = (still: Still, pixels: number) =>
  PARTS.paint(still, frameOf(still.area, pixels), () => {
    if (still.shadow) drawContact(1.6, 7.5, 1.9);
    paintLit(still.area, still.paint, RIM, 0.3, pixels);
  });

/** Copies a still part, at `scale` design units to a figure's. */
function drawStill(still: Still, scale: number): void {
  const { area } = still;
  const pixels = scale * shell.RS;
  const { cv } = PARTS.find(still, pixels) ?? paintStill(still, pixels);
  shell.ctx.drawImage(cv, area.x, area.y, cv.width / pixels, cv.height / pixels);
}

function hangingArm({ jacket, skin }: Man, side: -1 | 1, swing: number): void {
  const x = side < 0 ? -7.4 + swing / 2 : 7.2;
  drawArm(jacket, skin, RIM, 3, 5.4 * side, -18.5, 8.2 * side, -13.5 + swing / 2, x, -9.2 + swing);
}

/** The arm that waves the prize about. */
function moneyArm({ jacket, skin }: Man, t: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(5.4, -18.5);
  ctx.rotate(-1.9 + 0.18 * Math.sin(2.6 * t + CREW.seed + 2));
  drawArm(jacket, skin, RIM, 3, 0, 0, 0.3, 4.5, 0, 9);
  ctx.translate(0, 9.6);
  ctx.rotate(0.35);
  for (let note = 0; note < 4; note++) {
    slab(
      -3.6,
      -1.6 - 0.9 * note,
      7.2,
      3.2,
      0.6,
      note % 2 ? '#4f9e5f' : '#3b7f4b',
      note === 3 ? '#c9f0cf' : '#2c6239',
      0.3,
    );
  }
  oval('#8fcf9a', 0, -2.7, 1.1, 1);
  line('#8fcf9a', 0.3, -2.8, -2.7, -1.8, -2.7);
  line('#8fcf9a', 0.3, 1.8, -2.7, 2.8, -2.7);
  disc('#c98f1e', 0.1, -4.5, 1.05);
  disc(GOLD, 0, -4.6, 0.85);
  // The thumb holds them.
  plate(skin.base, -1.1, -1.5, 1.3, 2.9, 0.6);
  ctx.restore();
}

function drawMouth(variant: number, t: number, talk: boolean): void {
  const open = talk ? 0.3 + 0.9 * Math.abs(Math.sin((9 + 2 * variant) * t + CREW.seed + variant)) : 0.25;
  oval('#6b2226', 2.4, -22 + 0.3 * open, 1.1, 0.9 * open);
  if (open > 0.5) oval('#f7efe6', 2.4, -22 - 0.25 * open, 0.8, 0.22 * open);
}

/** A number reads the same way whichever way its man faces. */
function drawNumber(flip: boolean): void {
  const ctx = standAt(0, -14.5);
  if (flip) ctx.scale(-1, 1);
  label('99', 0, 0, boldFont(4), GOLD);
  ctx.restore();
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
  const [legs, body, head] = STILL[variant];
  const beat = CREW.seed + variant;
  const ctx = standAt(x, y, scale);
  drawStill(legs, scale);

  ctx.translate(0.15 * Math.sin(1.7 * t + 2.1 * variant), 0);
  if (variant !== 1) hangingArm(man, -1, talk ? 0.8 * Math.sin(5.1 * t + beat) : 0);
  if (variant === 0) hangingArm(man, 1, talk ? 0.6 * Math.sin(3.7 * t + 1.3 * beat) : 0);
  drawStill(body, scale);
  if (variant === 2) {
    drawNumber(flip);
    moneyArm(man, t);
  }
  drawStill(head, scale);
  drawMouth(variant, t, talk);
  ctx.restore();
}

/** Their places and sizes, from the back to the front, and how far their clocks are ahead, s. */
const GROUP = [
  { variant: 1, x: 17, y: -2, size: 0.92, ahead: 1.3 },
  { variant: 0, x: -16, y: 0, size: 1, ahead: 0 },
  { variant: 2, x: 2, y: 0.8, size: 1.04, ahead: 0.6 },
] as const;
const PAINTED_IN_A_FRAME = 2;

/** Whether all still parts are painted, of which each call paints a few: ask in each frame, and draw nothing before. */
export function isCrewPainted(scale: number): boolean {
  let painted = 0;
  for (const { variant, size } of GROUP) {
    const pixels = size * scale * shell.RS;
    for (const still of STILL[variant]) {
      if (PARTS.find(still, pixels)) continue;
      if (painted++ === PAINTED_IN_A_FRAME) return false;
      paintStill(still, pixels);
    }
  }
  return true;
}

/** Draws all three with the middle of the group at (x, y); `flip` has them face left. */
export function drawCrew(x: number, y: number, scale: number, t: number, talk: boolean, flip: boolean): void {
  const ctx = standAt(x, y);
  if (flip) ctx.scale(-1, 1);
  for (const man of GROUP) {
    const talks = talk && man.variant !== 1;
    drawCrewMan(man.x * scale, man.y * scale, man.size * scale, t + man.ahead, man.variant, talks, flip);
  }
  ctx.restore();
  // They would round off the lines of whatever is drawn next.
  ctx.lineCap = 'butt';
  ctx.lineJoin = 'miter';
}
