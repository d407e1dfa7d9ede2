/*
 * Draws the plot of the current test: power and torque against revs, speed against seconds, or the
 * test rules while no test is chosen. dyChart frames the area and picks the drawing, which builds
 * a Plot with the values at its edges; xOf and yOf then turn values into screen positions for
 * grid, labels and curves alike. The code reads DY and never writes to it. How far a curve reaches
 * follows from progress() or replayTime() in each frame, so it grows as the replay advances.
 */
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { i18n } from '../../i18n/state';
import { _L } from '../../i18n/text';
import { KMH_PER_MPH } from '../../i18n/units';
import { fading, framed, framedDisc, rule } from '../../shell/draw/panels';
import { fillPath } from '../../shell/draw/shapes';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { shell } from '../../shell/state';
import { type CurvePoint, DY, FINISHED, progress, replayTime } from './replay';

const GRID = '#1c2431';
const MPH_STEPS = [10, 20, 25, 40, 50, 100];

/** The plot's area, and the values at its edges. */
interface Plot extends Rect {
  x0: number;
  x1: number;
  top: number;
}

/**
 * The `|| 1` keeps a range of no width, such as that of an empty record, from dividing by zero.
 */
const xOf = (plot: Plot, value: number): number => plot.x + (plot.w * (value - plot.x0)) / (plot.x1 - plot.x0 || 1);
/**
 * Screen y grows downwards, hence the `1 -`: 0 lies on the bottom edge and `top` on the upper one.
 */
const yOf = (plot: Plot, value: number): number => plot.y + plot.h * (1 - value / plot.top);

/**
 * `value` places the line in the plot's own unit and `label` is the number printed; the two differ
 * on a chart in miles an hour.
 */
function gridLine(plot: Plot, value: number, label: number): void {
  const y = yOf(plot, value);
  rule(plot.x, y, plot.x + plot.w, y, GRID);
  write(String(Math.round(label)), plot.x - 28, y, font(10), INK.grey);
}

/**
 * Five lines, both edges included: a top of 132 gives 0, 33, 66, 99 and 132.
 */
function quarterGrid(plot: Plot): void {
  for (let i = 0; i <= 4; i++) gridLine(plot, (plot.top * i) / 4, (plot.top * i) / 4);
}

/** The step between the lines of a speed chart in miles an hour, whose scale ends at `topKmh`. */
const mphStep = (topKmh: number): number => MPH_STEPS.find((step) => topKmh / KMH_PER_MPH / step <= 5) ?? 100;

/**
 * The plot stays in km/h and only the lines move to round miles. A top of 132 km/h is about 82
 * mph: steps of 10 would make more than five intervals, so 20 is taken and lines fall on 0, 20,
 * 40, 60 and 80.
 */
function mphGrid(plot: Plot): void {
  for (let mph = 0; mph * KMH_PER_MPH <= plot.top; mph += mphStep(plot.top)) gridLine(plot, mph * KMH_PER_MPH, mph);
}

/**
 * Steps and positions are in the axis's own unit, and `perUnit` only scales the printed number:
 * 2000 with 1000 and "k" reads "2k". The count starts at one step, so zero gets no label.
 */
function axisLabels(plot: Plot, step: number, perUnit: number, unit: string): void {
  for (let value = step; value <= plot.x1; value += step) {
    write(value / perUnit + unit, xOf(plot, value), plot.y + plot.h + 14, font(10), INK.grey, 'center');
  }
}

/** Draws the points up to index `last`, one field against another. */
function trace<Field extends string>(
  plot: Plot,
  points: readonly Record<Field, number>[],
  last: number,
  [across, up]: readonly [Field, Field],
  colour: string,
  stride = 1,
): void {
  const { ctx } = shell;
  // `last` may lie beyond the record and is held to its final index. With no points that is -1,
  // and the return below keeps points[0] from being read.
  const end = Math.min(last, points.length - 1);
  if (end < 0) return;
  ctx.beginPath();
  // On an empty path the first lineTo acts as a moveTo, so none is needed.
  for (let i = 0; i < end; i += stride) ctx.lineTo(xOf(plot, points[i][across]), yOf(plot, points[i][up]));
  // The end point is added outside the loop because a stride above 1 could step over it and leave
  // the curve short of its dot.
  ctx.lineTo(xOf(plot, points[end][across]), yOf(plot, points[end][up]));
  ctx.strokeStyle = colour;
  ctx.lineWidth = 2.5;
  // The line is stroked before the path goes down to the base, otherwise the sides and bottom of
  // the filled area would be outlined too.
  ctx.stroke();
  ctx.lineTo(xOf(plot, points[end][across]), plot.y + plot.h);
  ctx.lineTo(xOf(plot, points[0][across]), plot.y + plot.h);
  fillPath(fading(plot, hexA(colour, 0.3), hexA(colour, 0)));
  framedDisc(xOf(plot, points[end][across]), yOf(plot, points[end][up]), DY.phase === FINISHED ? 0 : 4, INK.white);
}

/**
 * The curve must not be empty, since reduce has no starting value here. On a tie the earlier point
 * stays, because only a greater value replaces it.
 */
export const peakOf = (field: 'hp' | 'tq'): CurvePoint =>
  DY.curve.reduce((best, point) => (point[field] > best[field] ? point : best));

function drawSweep(area: Rect): void {
  const { curve } = DY;
  const power = peakOf('hp');
  const torque = peakOf('tq');
  // Power and torque share one scale despite their different units, with 12% of headroom: peaks of
  // 88 and 94 give a top of about 105.
  const plot = {
    ...area,
    x0: curve[0].r,
    x1: curve[curve.length - 1].r,
    top: 1.12 * Math.max(10, power.hp, torque.tq),
  };
  // At least index 1, so that there is a stretch of line from the first frame on.
  const last = Math.max(1, Math.floor(progress() * (curve.length - 1)));
  quarterGrid(plot);
  axisLabels(plot, 2000, 1000, 'k');
  trace(plot, curve, last, ['r', 'tq'], INK.teal);
  trace(plot, curve, last, ['r', 'hp'], INK.gold);
  // The peaks are marked only after the run, when both curves have been drawn to their ends.
  if (DY.phase === FINISHED) {
    framedDisc(xOf(plot, torque.r), yOf(plot, torque.tq), 4.5, INK.teal, INK.white, 1.5);
    framedDisc(xOf(plot, power.r), yOf(plot, power.hp), 4.5, INK.gold, INK.white, 1.5);
  }
  writeFitted(_L('— GÜÇ (BG)'), plot.x + 6, plot.y + 9, 11, INK.gold, 'left', 96);
  write(_L('— TORK (Nm)'), plot.x + 110, plot.y + 9, boldFont(11), INK.teal);
}

/**
 * The limits belong to the finer step: a span of 12 is labelled every 2 seconds, 30 every 5, and a
 * minute every 10.
 */
function secondsStep(span: number): number {
  if (span > 30) return 10;
  return span > 12 ? 5 : 2;
}

function drawSpeed(area: Rect): void {
  const { ctx } = shell;
  // A 0-100 chart goes 15% beyond the run's length if the record is that long. The replay ends at
  // the run's length, so a run of 10 s fills 10 of 11.5 s and leaves the rest empty.
  const span = DY.mode === 'acc' ? Math.min(1.15 * DY.dur, DY.simT) : DY.simT;
  // Starting from 120 keeps the scale at 132 or more, so the line at 100 fits even for a car that
  // never gets there. Samples beyond the span do not count.
  let fastest = 120;
  for (const { t, v } of DY.accel) if (t <= span && v > fastest) fastest = v;
  const plot = { ...area, x0: 0, x1: span, top: 1.1 * fastest };
  if (i18n.SPD_MPH) mphGrid(plot);
  else quarterGrid(plot);
  axisLabels(plot, secondsStep(span), 1, 's');
  if (DY.mode === 'acc') {
    ctx.setLineDash([5, 4]);
    // The target line sits at 100 km/h whichever unit the grid uses. The dashes are cleared
    // afterwards because the context is shared and later lines would inherit them.
    rule(plot.x, yOf(plot, 100), plot.x + plot.w, yOf(plot, 100), INK.green);
    ctx.setLineDash([]);
  }
  // A minute has many more samples than the plot has pixels.
  const stride = Math.max(1, Math.floor((span * 60) / plot.w));
  // The record holds 60 samples a second from time 0, so seconds times 60 is an index.
  trace(plot, DY.accel, Math.round(Math.min(replayTime(), span) * 60), ['t', 'v'], INK.blue, stride);
  write(_L('— HIZ (km/s)'), plot.x + 6, plot.y + 9, boldFont(11), INK.blue);
}

function drawRules(x: number, y: number, w: number, h: number): void {
  const rules = [
    _L('Her araç aynı sürüş kurallarıyla test edilir.'),
    _L('Vitesler aracın hızlanmasına göre otomatik değişir.'),
    _L('Vites değiştirme süresi: 0,18 saniye.'),
    _L('Kendi sürüşün test sonucunu etkilemez.'),
  ];
  write(`🧑\u200d🔧${_L(' TEST SÜRÜCÜSÜ')}`, x + 18, y + 24, boldFont(15), INK.teal);
  for (const [i, text] of rules.entries())
    writeFitted(text, x + 18, y + 52 + 24 * i, 13, UI.text2, 'left', w - 36, font);
  write(_L('Aşağıdan bir test seç'), x + w / 2, y + h - 30, boldFont(14), INK.white, 'center');
}

/** Draws the dynamometer's chart. */
export function dyChart(x: number, y: number, w: number, h: number): void {
  // The margins hold the labels: 34 units on the left for the numbers that start 28 before the
  // plot, and 28 below for those 14 under it.
  const area = { x: x + 34, y: y + 12, w: w - 46, h: h - 40 };
  framed({ x, y, w, h }, 10, INK.well, '#232c3b');
  if (!DY.mode) drawRules(x, y, w, h);
  else if (DY.mode === 'hp') drawSweep(area);
  else drawSpeed(area);
}
