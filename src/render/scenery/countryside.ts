/** Turbines, sheep, balloons and the train, each at its base point and scale. */

import { lerpCol } from '../../core/color';
import { TAU } from '../../core/math';
import {
  box,
  disc,
  fillPath,
  line,
  oval,
  plate,
  polygon,
  radialGradient,
  type Stops,
  standAt,
  verticalGradient,
} from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { hash } from '../hash';
import { scene } from '../state';
import { dayProp, litProp } from './props';

/**
 * Paints roadside scenery in local frames where negative y is up. The windmill is drawn directly,
 * because its blade angle changes from call to call. The sheep, train and balloon are painters
 * handed to dayProp or litProp with the box they must fit in, and the functions that come back
 * place them by position and scale. The painters take their randomness from hash on fixed numbers,
 * so the same shape comes out at each painting.
 */
const TURBINE = { bright: '#eef2f6', dull: '#a3aebf', dark: '#6878a0' };
const MAST = [-1.6, 0, -0.7, -54, 0.7, -54, 1.6, 0];
const MAST_SHADE = [0.2, 0, 0.1, -54, 0.7, -54, 1.6, 0];
const BLADE = [0, -0.5, 5, -1.7, 22, -0.1, 22, 0.3, 0, 0.6];
const SHEEP_DARK = '#2e2b2a';
const TRAIN = { stripe: '#d63c32', glass: '#253248', lit: '#ffd98a', coaches: 6 };
// biome-ignore format: a table
const TRAIN_SHELL: Stops = [[0, '#b8c2ce'], [0.14, '#ffffff'], [0.7, '#dde3ea'], [1, '#6f7a8a']];
const GORES = ['#4ea3cd', '#e05548', '#ffd166', '#e05548', '#ffd166'];

/** A wind turbine with its blades turned by `angle` radians. */
export function drawWindmill(x: number, baseY: number, s: number, angle: number): void {
  // Day is tested before rain, so a rainy night gets the dark paint, not the dull one.
  const white = !scene.DAY ? TURBINE.dark : scene.RAIN ? TURBINE.dull : TURBINE.bright;
  const ctx = standAt(x, baseY, s);
  polygon(white, MAST);
  polygon('rgba(60,80,116,0.3)', MAST_SHADE);
  // The origin moves to the mast's top, 54 up, before the turn; turned first, the blades would
  // swing about the foot.
  ctx.translate(0, -54);
  ctx.rotate(angle);
  for (let blade = 0; blade < 3; blade++) {
    polygon(white, BLADE);
    ctx.rotate(TAU / 3);
  }
  disc('#c3ccd6', 0, 0, 1.7);
  ctx.restore();
}

export const drawSheep = dayProp([-9, -10, 10, 4], () => {
  oval('rgba(10,20,10,0.25)', 0.5, 2.8, 7.5, 1);
  for (const x of [-4.4, -2.8, 2.2, 3.8]) box(SHEEP_DARK, x, -2, 0.9, 5);
  // The square root spreads the curls evenly over the oval instead of crowding its middle. The
  // blend runs from 0 at the top (cream) to 0.84 at the belly (grey).
  for (let curl = 0; curl < 70; curl++) {
    const out = Math.sqrt(hash(curl));
    const angle = TAU * hash(curl + 90);
    const down = out * Math.sin(angle);
    disc(lerpCol('#f8f5ec', '#9d9888', 0.42 + 0.42 * down), 5.2 * out * Math.cos(angle) - 0.5, 2.4 * down - 3.8, 1.5);
  }
  oval(SHEEP_DARK, 6.8, -3.4, 2.4, 1.4, 0.9);
  oval(SHEEP_DARK, 5.4, -5.2, 1.2, 0.5, 0.3);
});

/**
 * Coaches count from 1, backwards from the power car's rear at -6: coach 1 starts at -36 and coach
 * 6 at -186. Bodies are 29 long, which leaves a gap of 1.
 */
const coachLeft = (coach: number) => -6 - 30 * coach;

function paintCoachWindows(colour: string): void {
  for (let coach = 1; coach <= TRAIN.coaches; coach++) {
    for (let pane = 0; pane < 6; pane++) plate(colour, coachLeft(coach) + 2.6 + 4.1 * pane, -11.2, 3.1, 2.6, 0.7);
  }
}

function paintTrain(c: CanvasRenderingContext2D): void {
  // Runs from -184 to -4 and goes down first, so it shows only as the dark joints between coaches.
  box('#1c222e', coachLeft(TRAIN.coaches) + 2, -12.4, 30 * TRAIN.coaches, 12);
  for (let wheel = -181; wheel <= 39; wheel += 11) disc('#1c222e', wheel, 0, 2.1);
  line('#39414e', 0.5, -2, -14, 3, -16.5);
  line('#39414e', 0.5, 3, -16.5, -1, -18.5);
  // Coaches and power car form one path, which is filled and then reused by the clip below;
  // nothing may begin another path in between.
  c.beginPath();
  for (let coach = 1; coach <= TRAIN.coaches; coach++) c.roundRect(coachLeft(coach), -14, 29, 14, 1.6);
  c.moveTo(-6, 0);
  c.lineTo(-6, -14);
  c.lineTo(12, -14);
  c.bezierCurveTo(28, -14, 43, -7, 43, 0);
  fillPath(verticalGradient(-14, 0, TRAIN_SHELL));
  c.save();
  c.clip();
  box(TRAIN.stripe, -190, -7.4, 240, 1.8);
  polygon(TRAIN.glass, [15, -14, 24, -14, 33, -8.6, 18, -9.6]);
  c.restore();
  paintCoachWindows(TRAIN.glass);
}

function paintTrainLights(): void {
  paintCoachWindows(TRAIN.lit);
  // The discs share a centre, so their light adds up: one layer covers 35 % at the rim, four about
  // 82 % in the middle.
  for (const radius of [5, 3.2, 1.8, 1.2]) disc('rgba(255,240,190,0.35)', 40.5, -2.8, radius);
}

const drawCoaches = litProp([-188, -20, 47, 3], paintTrain, paintTrainLights);

/** The high-speed train, facing right; `x` is near the rear of its power car. */
export function drawTrain(x: number, y: number, s: number): void {
  if (shell.GQN > 0) drawCoaches(x, y, s);
}

const drawEnvelope = dayProp([-16, -39, 16, 12], (ctx) => {
  for (const side of [-1, 1]) line('#4a3624', 0.4, 3 * side, 1, 2 * side, 8);
  plate('#7a5530', -2.5, 7, 5, 4.2, 1);
  box('#4a3624', -2.7, 7, 5.4, 0.9);
  // The gores, from the outermost to the middle one, each laid over the wider one.
  GORES.forEach((colour, gore) => {
    // With five gores the half width falls from about 14.9 to 0.8, so a strip of each wider gore
    // stays visible on both sides.
    const half = 15 * Math.cos((gore * Math.PI) / (2 * GORES.length - 1) + 0.12);
    ctx.beginPath();
    ctx.ellipse(0, -23, half, 15, 0, Math.PI, 0);
    ctx.bezierCurveTo(half, -13, 0.45 * half, -7, 0.2 * half, 2);
    ctx.lineTo(-0.2 * half, 2);
    ctx.bezierCurveTo(-0.45 * half, -7, -half, -13, -half, -23);
    fillPath(colour);
  });
  // From here paint lands only where something is already painted, so the band and the shading box
  // take the balloon's outline.
  ctx.globalCompositeOperation = 'source-atop';
  box('#b23c33', -8, -2.5, 16, 4.5);
  const round = radialGradient(-6, -28, 1, 30, [
    [0, 'rgba(255,255,245,0.45)'],
    [0.4, 'rgba(255,255,245,0)'],
    [1, 'rgba(24,28,70,0.55)'],
  ]);
  box(round, -16, -39, 32, 41);
});

/** A hot-air balloon whose basket hangs just below (x, y). */
export function drawBalloon(x: number, y: number, s: number): void {
  if (shell.GQN > 0) drawEnvelope(x, y, s);
}
