/*
 * Paints the hall behind the car in six layers, from the wall to the final shading, and hands them
 * to `screenPicture` as the parts of a kept picture. The first part plans the hall's measurements
 * and a seeded random source, and the later ones share that plan. Each part goes on in the random
 * sequence where the one before stopped, so their order settles both what covers what and where
 * towers, trees and specks fall. Coordinates count from the corner of the stage.
 */
import type { Surface } from '../../carart/surfaces';
import { fillCircle } from '../../carart/surfaces';
import type { Rect } from '../../core/geometry';
import { lerp } from '../../core/math';
import { standAt, withStops } from '../../shell/draw/shapes';
import { screenPicture } from '../../shell/keptPicture';
import { asGy, asVit } from './layout';

// The hall behind the car: tall windows, a far city and a polished floor, painted once for each size.

const CEILING = 16;
const PANE_WIDTH = 230;
const FRAME = { fill: '#2a323c', line: '#11161c' };

interface Hall {
  g: Surface;
  W: number;
  H: number;
  /** Where wall and floor meet. */
  hy: number;
  glass: Rect;
  panes: number;
  paneWidth: number;
  /** Chance that is the same in every painting. */
  random(): number;
}

type Stop = readonly [at: number, colour: string];

/**
 * The clear end keeps the same colour, so the fade does not turn grey on its way.
 */
const faded = (rgb: string, alpha: number): Stop[] => [
  [0, `rgba(${rgb},${alpha})`],
  [1, `rgba(${rgb},0)`],
];
const downwards = (g: Surface, top: number, bottom: number, ...stops: Stop[]): CanvasGradient =>
  withStops(g.createLinearGradient(0, top, 0, bottom), [...stops]);
const glow = (g: Surface, x: number, y: number, radius: number, rgb: string, alpha: number): CanvasGradient =>
  withStops(g.createRadialGradient(x, y, 0, x, y, radius), [...faded(rgb, alpha)]);

function fill(g: Surface, paint: string | CanvasGradient, x: number, y: number, w: number, h: number): void {
  g.fillStyle = paint;
  g.fillRect(x, y, w, h);
}

function beam(g: Surface, colour: string, x: number, y: number, w: number, h: number): void {
  fill(g, colour, x, y, w, h);
  g.strokeStyle = FRAME.line;
  g.lineWidth = 2;
  g.strokeRect(x, y, w, h);
}

/** A band between two heights, from `x0`..`x1` at its top to `x2`..`x3` at its bottom. */
function band(g: Surface, top: number, bottom: number, [x0, x1, x2, x3]: readonly number[]): void {
  // The outline goes round by way of `x3` before `x2`; in the order of the list its sides would
  // cross. The caller sets the fill beforehand.
  g.beginPath();
  g.moveTo(x0, top);
  g.lineTo(x1, top);
  g.lineTo(x3, bottom);
  g.lineTo(x2, bottom);
  g.fill();
}

/** A row of towers whose sunward edges and some windows catch the light. */
function paintTowers({ g, glass: { x, y, w, h }, random }: Hall, tallest: number, colour: string, haze: string): void {
  const ground = y + h;
  // Starts up to 20 to the left, so that the row does not begin with a whole tower at the frame.
  // `left` grows by at least 14 a turn, which ends the loop.
  for (let left = x - 20 * random(); left < x + w; ) {
    const width = 14 + 26 * random();
    // Between 35% and 100% of the tallest: with a glass 200 high and 0.62, from 43.4 to 124.
    const top = ground - h * tallest * (0.35 + 0.65 * random());
    fill(g, downwards(g, top, ground, [0, colour], [1, haze]), left, top, width, ground - top);
    fill(g, 'rgba(255,214,160,0.4)', left, top, 1.5, ground - top);
    if (random() < 0.3) fill(g, colour, left + width / 2, top - 9, 1.2, 9);
    for (let row = top + 4; row < ground; row += 5) {
      for (let column = left + 4; column < left + width - 3; column += 4) {
        if (random() < 0.3) fill(g, 'rgba(255,236,200,0.4)', column, row, 2, 2);
      }
    }
    left += width + 10 * random();
  }
}

function paintView(hall: Hall): void {
  const { g, W, random } = hall;
  const { x, y, w, h } = hall.glass;
  const ground = y + h;
  g.save();
  g.beginPath();
  g.rect(x, y, w, h);
  // Towers and trees reach past the glass and are cut off here.
  g.clip();
  fill(g, downwards(g, y, ground, [0, '#3f74b4'], [0.55, '#9dbcd8'], [1, '#ffd3a0']), x, y, w, h);
  fill(g, glow(g, x + 0.15 * w, y + 0.6 * h, 0.3 * W, '255,226,180', 0.85), x, y, w, h);
  paintTowers(hall, 0.62, '#8fa5c2', '#e2c6ac');
  paintTowers(hall, 0.44, '#5a7094', '#a39aa0');
  for (let trunk = x; trunk < x + w; trunk += 5) {
    const radius = 4 + 6 * random();
    const lift = 12 * random();
    // The lighter disc lies one pixel up and to the left under the darker one, so only a thin lit
    // edge of it shows.
    fillCircle(g, trunk - 1, ground - lift - 1, radius, '#7d8f62');
    fillCircle(g, trunk, ground - lift, radius, lift > 6 ? '#476058' : '#38504c');
  }
  g.restore();
}

function paintFrame({ g, glass: { x, y, w, h }, panes, paneWidth }: Hall): void {
  // One upright more than there are panes, each centred on a pane's edge.
  for (let i = 0; i <= panes; i++) beam(g, FRAME.fill, x + i * paneWidth - 5, y, 10, h);
  beam(g, FRAME.fill, x - 5, y - 8, w + 10, 10);
  fill(g, FRAME.fill, x, y + 0.62 * h, w, 5);
  beam(g, '#3a434e', x - 10, y + h, w + 20, 9);
}

function paintSunbeams({ g, H, glass, paneWidth, random }: Hall): void {
  const width = 0.55 * paneWidth;
  const drift = 0.55 * (H - glass.y);
  g.globalCompositeOperation = 'lighter';
  for (let i = 0; i < 4; i++) {
    const x = glass.x + glass.w * (0.08 + 0.24 * i);
    g.fillStyle = withStops(g.createLinearGradient(x, glass.y, x + drift, H), [...faded('255,216,170', 0.13)]);
    band(g, glass.y, H, [x, x + width, x + drift, x + width + drift]);
    for (let speck = 0; speck < 9; speck++) {
      const down = random();
      // The shift grows with the depth, so a speck stays inside its slanted beam: halfway down it
      // is moved by half the drift.
      fill(g, 'rgba(255,236,220,0.35)', x + width * random() + drift * down, lerp(glass.y, H, down), 1.6, 1.6);
    }
  }
  g.globalCompositeOperation = 'source-over';
}

function paintFloor({ g, W, H, hy, glass, panes, paneWidth }: Hall): void {
  const depth = H - hy;
  fill(g, downwards(g, hy, H, [0, '#4a525f'], [1, '#171b22']), 0, hy, W, depth);
  fill(g, downwards(g, hy, H, ...faded('255,222,186', 0.34)), glass.x, hy, glass.w, depth);
  for (let i = 0; i <= panes; i++) fill(g, 'rgba(30,38,48,0.22)', glass.x + i * paneWidth - 4, hy, 8, depth);
  g.fillStyle = downwards(g, hy + 0.35 * depth, H, ...faded('255,222,190', 0.14));
  for (let i = 0; i < panes; i++) {
    // Shares of a pane's width: 0.3 to 0.8 at the top and 0.5 to 1.05 at the bottom, so the patch
    // leans to the right like the beams and widens towards the viewer.
    const sunPatch = [0.3, 0.8, 0.5, 1.05].map((share) => glass.x + (i + share) * paneWidth);
    band(g, hy + 0.35 * depth, H, sunPatch);
  }

  // The joints run to a point 1.6 heights above the horizon.
  const spread = 1 + depth / (1.6 * H);
  g.beginPath();
  for (let i = -12; i <= 12; i++) {
    g.moveTo(W / 2 + (i * W) / 12, hy);
    g.lineTo(W / 2 + (spread * i * W) / 12, H);
  }
  g.strokeStyle = 'rgba(40,48,58,0.25)';
  g.lineWidth = 1.2;
  g.stroke();

  const flat = 0.35;
  g.save();
  // Squashes the round glow into a flat ellipse that starts at the wall. The height is divided by
  // `flat` so that it fills the floor again: 140 / 0.35 = 400, drawn as 140.
  g.transform(1, 0, 0, flat, 0, hy);
  fill(g, glow(g, W / 2, depth / 2, 0.38 * W, '240,246,255', 0.3), 0, 0, W, depth / flat);
  g.restore();
  fill(g, '#2c333c', 0, hy - 10, W, 10);
  fill(g, '#151a20', 0, hy - 1, W, 2);
}

/** Darkens the middle, so that a light car stands out from the windows, the top, where the texts are, and both sides. */
function paintShade({ g, W, H, hy }: Hall): void {
  fill(g, glow(g, W / 2, 0.62 * hy, 0.34 * W, '30,38,48', 0.2), 0, 0, W, hy);
  fill(g, downwards(g, CEILING, 0.62 * hy, ...faded('10,14,22', 0.88)), 0, 0, W, hy);
  // On the right side `inner - edge` is negative, and `fillRect` then fills to the left of the
  // edge.
  for (const [edge, inner] of [
    [0, 0.15 * W],
    [W, 0.85 * W],
  ]) {
    fill(
      g,
      withStops(g.createLinearGradient(edge, 0, inner, 0), [...faded('14,18,24', 0.4)]),
      edge,
      0,
      inner - edge,
      H,
    );
  }
}

const paintWall = ({ g, W, hy }: Hall): void =>
  fill(g, downwards(g, 0, hy, [0, '#222a35'], [1, '#39424e']), 0, 0, W, hy);

/** Where wall and floor meet, from the top of the stage. */
function wallHeight(): number {
  const stage = asVit();
  // The wall ends 78 above the ground line, or 21% of the stage's height where that is less: 63
  // for a stage 300 high.
  return Math.round(asGy(stage) - stage.y - Math.min(78, 0.21 * stage.h));
}

/** A hall of the stage's size, around its corner. */
function planHall(): Omit<Hall, 'g'> {
  // A fixed seed gives each plan the same sequence, in the range from 0 up to but not including 1;
  // the first value is 151608 / 233280, about 0.65.
  let seed = 11;
  const random = (): number => {
    seed = (seed * 9301 + 49297) % 233280;
    return seed / 233280;
  };
  const { w: W, h: H } = asVit();
  const hy = wallHeight();
  const top = CEILING + 22;
  const glass = { x: 0.05 * W, y: top, w: 0.9 * W, h: hy - 30 - top };
  // The pane width is a target that is fitted to whole panes: a glass 1080 wide gets 5 of 216, and
  // one 720 wide gets the minimum of 4, each 180.
  const panes = Math.max(4, Math.round(glass.w / PANE_WIDTH));
  return { W, H, hy, glass, panes, paneWidth: glass.w / panes, random };
}

/** The hall that is being painted: what chance it has left goes on from one part to the next. */
let plan = null as ReturnType<typeof planHall> | null;

const PARTS = [paintWall, paintView, paintFrame, paintSunbeams, paintFloor, paintShade].map((paint) => () => {
  // A new painting begins with the wall, so only that part renews the plan and restarts the random
  // sequence.
  if (paint === paintWall || !plan) plan = planHall();
  const { x, y } = asVit();
  const g = standAt(x, y);
  paint({ ...plan, g });
  g.restore();
});

const drawKeptHall = screenPicture(asVit(), PARTS);

/** Draws the showroom's hall. */
export const drawHall = (): void => drawKeptHall(wallHeight());
