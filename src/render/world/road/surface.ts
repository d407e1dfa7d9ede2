/** The road's surface and its markings. Their blur, more than anything, is what makes speed visible. */

import { mod } from '../../../core/math';
import { LNS } from '../../../drive/lanes';
import { box, line } from '../../../shell/draw/shapes';
import { HORIZON, ROAD_H } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { SKIDS } from '../../fx/state';
import { hash } from '../../hash';
import { LANE_H0, LANE_SH, laneDirt, laneGroundY, laneOwnS } from '../../lanes';
import { LeaningStrip } from '../../leaningStrip';
import { laneBlur, RAIL_POST, serHizDikme } from '../../speedBlur';
import { render, scene } from '../../state';
import { band, drawMapLayer, land, leftEdge, leftReach, rightEdge, roadX } from '../scene';
import { drawRoadSurface } from './ground';
import { drawWear } from './wear';

/**
 * Paints the road from its surface up to the skid marks, in the order `drawRoad` sets. What
 * scrolls takes its x from `scene.px` modulo a period, so nothing is stored from frame to frame.
 * Dashes, rail posts and reflectors go through `drawMarks`, which smears them with speed. Tones
 * and lines that are the same all along the road are painted apart in `paintStripes`, so that a
 * slope can take them from a ready picture. The helpers that set `globalAlpha` put it back to 1
 * and don't keep a caller's value.
 */
const LINE_WHITE = '#eef4fb';
const LINE_SHADOW = 'rgb(15,20,28)';
const CENTRE_LINE = { y: HORIZON + 58, dash: 46, period: 98, height: 5, colour: '#c8b458' };
const EDGE_LINES = [
  { y: HORIZON + 10, height: 1.1 },
  { y: HORIZON + 79.5, height: 2 },
];
const RAIL_Y = HORIZON + 92;
/** The rail's steel from its highlight to its deepest shade, and which of these each fold shows, from the top down. */
const RAIL_STEEL = {
  bright: ['#d3dae2', '#a3adb9', '#737e8d', '#454e5c'],
  dull: ['#7f8a9c', '#596475', '#3c4554', '#222934'],
};
const RAIL_FOLDS = [0, 1, 2, 3, 1, 0, 2, 3];
const GRAIN = Array.from({ length: 52 }, (_, i) => ({
  noise: hash(i),
  y: HORIZON + 12 + hash(i + 77) * ROAD_H * 0.38,
}));
/** `start` is in widths of the screen, `pace` a multiple of the road's. */
const STREAKS = Array.from({ length: 14 }, (_, i) => ({
  length: 30 + 40 * hash(i + 21),
  y: HORIZON + 5.3 + hash(i) * ROAD_H * 0.4,
  start: 2 * hash(i + 8),
  pace: 1.15 + 0.35 * hash(i + 3),
}));
/** Where the axles stand in front of a car's rear end. */
const AXLES = { rear: 24, front: 96 };

/** Where a speck of the road's surface stands; its pattern repeats a little wider than the screen. */
function speckX(noise: number, margin: number): number {
  // The result runs from -660 - margin up to DW + 20, so a speck wraps around outside the screen
  // as long as the view reaches no farther left than that.
  return mod(900 * noise - scene.px, shell.DW + 680 + margin) - 660 - margin;
}

function drawGrain(): void {
  const { ctx } = shell;
  // The margin is part of the specks' period, and a new period moves them. Rounding up to steps of
  // 110 keeps them in place while the view widens a little: a reach of 130 and one of 200 both
  // give 220.
  const margin = 110 * Math.ceil(render.MSN3_BGL / 110);
  const length = 2.5 + 0.1 * scene.kmhF;
  const { a, b, c, d, e, f } = ctx.getTransform();
  const scale = Math.hypot(a, b);
  ctx.fillStyle = '#fff';
  ctx.globalAlpha = 0.05 + Math.min(0.05, 0.0006 * scene.kmhF);
  // On a slope each stays level: nobody sees that, and one that leans costs three times as much.
  ctx.setTransform(scale, 0, 0, scale, 0, 0);
  for (let i = scene.LOQ ? 15 : GRAIN.length - 1; i >= 0; i--) {
    const x = speckX(GRAIN[i].noise, margin);
    const { y } = GRAIN[i];
    // The point goes through the whole old matrix by hand, then is divided by `scale`, because the
    // matrix now set multiplies by it again. The speck thus sits on the leaning road but is itself
    // level.
    ctx.fillRect((a * x + c * y + e) / scale, (b * x + d * y + f) / scale, length, 1.5);
  }
  ctx.setTransform(a, b, c, d, e, f);
  ctx.globalAlpha = 1;
}

/**
 * Draws marks `length` long that repeat every `period` from `x`, each smeared by `blur` and fainter for it.
 * Once the smear has closed the gaps they are one strip.
 */
function drawMarks(
  colour: string,
  alpha: number,
  x: number,
  y: number,
  length: number,
  height: number,
  period: number,
  blur: number,
  closed: boolean,
): void {
  const { ctx } = shell;
  // Steps back by whole periods, so the marks keep their phase however far left the view reaches.
  const start = x - period * (1 + Math.ceil(leftReach() / period));
  const end = rightEdge() + 120;
  ctx.fillStyle = colour;
  // The same paint is spread over a longer mark: a dash of 46 smeared by 46 has half its opacity.
  ctx.globalAlpha = (alpha * length) / (length + blur);
  // Separate translucent marks that overlap would show darker or brighter seams, so closed ones
  // are filled in one go.
  if (closed) ctx.fillRect(start, y, end - start, height);
  else for (let left = start; left < end; left += period) ctx.fillRect(left, y, length + blur, height);
  ctx.globalAlpha = 1;
}

/**
 * The centre line has dashes of 46 every 98, so its gap of 52 counts as closed from a blur of
 * 51.99. The 0.01 forgives rounding.
 */
const closesGap = (blur: number, length: number, period: number) => blur >= period - length - 0.01;

/** The y of the line between a lane and the next nearer one; 0 and the lane count give the road's two edges. */
function boundaryY(index: number): number {
  // Lanes count from the near edge upwards on the screen, so the boundary of a higher index has
  // the smaller y. `drawLane` relies on this for a positive height.
  if (index === 0) return laneGroundY(0) + 9;
  if (index === LNS.lanes) return laneGroundY(index - 1) - 7;
  return (laneGroundY(index - 1) + laneGroundY(index)) / 2;
}

function drawDirt(lane: number, top: number, height: number): void {
  band('rgba(122,92,56,0.82)', top, height);
  for (let clump = scene.LOQ ? 7 : 15; clump >= 0; clump--) {
    const y = top + 2 + hash(clump + 13 * lane) * (height - 4);
    box('rgba(66,48,28,0.5)', speckX(hash(7 * clump + 31 * lane), 0), y, 3 + 4 * hash(clump), 1.6);
  }
  band('rgba(58,42,24,0.35)', top + 0.32 * height, 1.4);
  band('rgba(58,42,24,0.35)', top + 0.68 * height, 1.4);
}

function drawLane(lane: number): void {
  const top = boundaryY(lane + 1);
  const height = boundaryY(lane) - top;
  if (laneDirt(lane)) drawDirt(lane, top, height);
  else band(lane % 2 ? 'rgba(255,255,255,0.02)' : 'rgba(0,0,0,0.07)', top, height);
  // Farther lanes get a growing blue-grey haze: lane 1 at 0.015, lane 3 at 0.045. The nearest has
  // none.
  if (lane === 0) return;
  shell.ctx.globalAlpha = 0.015 * lane;
  band('rgb(140,160,190)', top, height);
  shell.ctx.globalAlpha = 1;
}

function drawLaneLine(index: number): void {
  const y = boundaryY(index);
  // The two borders of the `asp` range are solid: with `lo` 1 and `hi` 2 these are boundaries 1
  // and 3. They don't scroll, so they need no blur.
  if (LNS.asp && (index === LNS.asp.lo || index === LNS.asp.hi + 1)) {
    band('rgba(15,20,28,0.2)', y - 0.8, Math.max(2.2, 4.2 - 0.6 * index));
    band(LINE_WHITE, y, Math.max(1.5, 3 - 0.45 * index));
    return;
  }
  const width = Math.max(1.6, 4 - 0.7 * index);
  const dash = Math.max(16, 34 - 5 * index);
  const period = (dash + Math.max(20, 40 - 5 * index)) * (scene.LOQ ? 2 : 1);
  const x = -mod(scene.px, period);
  const blur = laneBlur(dash, period, scene.viewSpeed);
  const closed = closesGap(blur, dash, period);
  if (inSunshine() && !scene.LOQ)
    drawMarks(LINE_SHADOW, 0.14, x - 1, y - 0.8, dash + 2, width + 1.6, period, blur, closed);
  drawMarks(LINE_WHITE, 0.86, x, y, dash, width, period, blur, closed);
}

/**
 * A single lane counts as none, and the road then gets its centre line instead.
 */
const inLanes = (): boolean => LNS.on && LNS.lanes > 1;
const inSunshine = (): boolean => scene.DAY && !scene.RAIN;

/** What is the same all along the road: the lanes' tones, the edges' lines and the rail's folds. */
function paintStripes(): void {
  if (inLanes()) {
    for (let lane = 0; lane < LNS.lanes; lane++) drawLane(lane);
    band('rgba(200,180,88,0.8)', boundaryY(0) - 1, 3.5);
  } else if (!scene.WIN) for (const edge of EDGE_LINES) band('rgba(232,236,240,0.5)', edge.y, edge.height);
  const steel = inSunshine() ? RAIL_STEEL.bright : RAIL_STEEL.dull;
  // Each fold reaches down to the same foot at RAIL_Y + 8 and the next one covers all but its top
  // 1.25, so no gap can show between them.
  for (let i = 0; i < RAIL_FOLDS.length; i++) band(steel[RAIL_FOLDS[i]], RAIL_Y - 2 + 1.25 * i, 10 - 1.25 * i);
}

const STRIPES_FOOT = RAIL_Y + 8;
const LEANING_STRIPES = new LeaningStrip({
  columns: 1,
  limit: 1,
  columnW: 200,
  height: STRIPES_FOOT - HORIZON,
  // Packs what the stripes' look depends on into one number: three lanes in sunshine give 7, and
  // no lanes or winter in sunshine give 1. Whatever else `paintStripes` comes to depend on must go
  // in here too.
  source: () => 2 * (inLanes() ? LNS.lanes : scene.WIN) + Number(inSunshine()),
  paint: () => {
    // Moves the stripes so that their foot lies at y 0 of the strip's picture.
    shell.ctx.translate(0, -STRIPES_FOOT);
    paintStripes();
  },
});

/**
 * The clumps scroll with the road, so a still picture can't hold them, and a level road needs no
 * leaning. The grade is the same sum that tilts the roadway; `egA` must be set for this frame
 * before.
 */
function drawStripes(): void {
  // A lane of earth is strewn with clumps.
  if (LNS.asp || S.grade + land.module.state.egA === 0) paintStripes();
  else LEANING_STRIPES.draw(0, 0, leftEdge(), rightEdge() + 120, STRIPES_FOOT);
}

function drawLanes(): void {
  const glow = LANE_H0 - LANE_SH * S.laneVis;
  band('rgba(78,163,205,0.1)', laneGroundY(S.laneVis) - 0.62 * glow, glow);
  // Just the inner boundaries: the near edge belongs to `paintStripes`, and the far edge follows
  // below, where a map may draw its own.
  for (let index = 1; index < LNS.lanes; index++) drawLaneLine(index);
  if (land.module.drawRoadLine) land.module.drawRoadLine(boundaryY(LNS.lanes) - 4);
  else band('rgba(238,244,251,0.7)', boundaryY(LNS.lanes) - 1, 2.5);
}

function drawCentreLine(): void {
  const { y, dash, period, height, colour } = CENTRE_LINE;
  const blur = laneBlur(dash, period, scene.viewSpeed);
  if (land.module.drawRoadLine) land.module.drawRoadLine(y);
  else
    drawMarks(
      colour,
      scene.WIN ? 0.55 : 1,
      -mod(scene.px, period),
      y,
      dash,
      height,
      period,
      blur,
      closesGap(blur, dash, period),
    );
}

/** The rail's posts stand behind its folds, and its reflectors on them. */
function drawRail(posts: boolean): void {
  const { width, period, parallax } = RAIL_POST;
  const x = -mod(parallax * scene.px, period);
  const blur = serHizDikme(scene.viewSpeed);
  // Posts, their highlights and the reflectors all close by the post's width, so they turn into
  // strips at the same speed. Both calls of `drawRail` work out the same x, which keeps the
  // reflectors on the posts.
  const closed = closesGap(blur, width, period);
  const steel = inSunshine() ? RAIL_STEEL.bright : RAIL_STEEL.dull;
  if (posts) {
    drawMarks(steel[3], 1, x, RAIL_Y + 2, width, 22, period, blur, closed);
    drawMarks(steel[1], 1, x, RAIL_Y + 2, 2, 22, period, blur, closed);
  } else drawMarks('#ffc14d', 0.9, x + 1.5, RAIL_Y + 1.6, 4, 2.6, period, blur, closed);
}

function drawSpeedStreaks(): void {
  // Streaks set in above 65 km/h and are at full strength from 125. At 95 it is 0.5, which adds 45
  // to their length and gives an opacity of 0.1.
  const strength = Math.min(1, (scene.kmhF - 65) / 60);
  if (strength <= 0) return;
  const { ctx, DW } = shell;
  const period = DW + 780;
  // `first` is at least -780 and a streak is at most 160 long, so a copy one period to the left
  // ends before -620. A view that stops short of that needs no extra copies.
  const leftCopies = Math.ceil((-leftEdge() - 620) / period);
  ctx.fillStyle = 'rgb(220,230,245)';
  ctx.globalAlpha = 0.05 + 0.1 * strength;
  for (const streak of STREAKS) {
    const length = streak.length + 90 * strength;
    const first = mod(DW * streak.start - scene.px * streak.pace, period) - 780;
    for (let x = first - period * leftCopies; x < rightEdge(); x += period) {
      if (x + length > -leftReach()) ctx.fillRect(x, streak.y, length, 1.4);
    }
  }
  ctx.globalAlpha = 1;
}

function drawSkidMarks(): void {
  if (SKIDS.length === 0) return;
  const { ctx } = shell;
  const drivenAxle = car().drive === 'fwd' ? AXLES.front : AXLES.rear;
  ctx.save();
  ctx.lineCap = 'round';
  for (const { a, b, k = 0.6, ln, drv, awd } of SKIDS) {
    // The ends may come in either order. The 6 added on the right keeps a mark visible whose ends
    // coincide.
    const from = roadX(Math.min(a, b));
    const to = roadX(Math.max(a, b)) + 6;
    if (to < leftEdge() || from > rightEdge() + 60) continue;
    const y = laneGroundY(ln);
    const scale = laneOwnS(ln);
    const width = (3 + 4 * k) * scale;
    // A mark with `drv` on a car without `awd` comes from the driven axle alone; otherwise both
    // axles leave a line.
    const oneAxle = drv && !awd;
    const axle = (oneAxle ? drivenAxle : AXLES.rear) * scale;
    ctx.globalAlpha = 0.3 + 0.45 * k;
    line('rgb(18,20,24)', width, from + axle, y, to + axle, y);
    if (!oneAxle) line('rgb(18,20,24)', width, from + AXLES.front * scale, y, to + AXLES.front * scale, y);
  }
  ctx.restore();
}

/**
 * The order matters: the posts come before the stripes, whose folds hide their tops, and the
 * reflectors after them. Lane lines must follow the stripes, or the lanes' tones would tint them.
 */
export function drawRoad(): void {
  drawRoadSurface();
  drawMapLayer('verge');
  drawWear();
  drawGrain();
  drawRail(true);
  drawStripes();
  if (inLanes()) drawLanes();
  else drawCentreLine();
  drawRail(false);
  drawSpeedStreaks();
  drawSkidMarks();
}
