/** Turbines, sheep, balloons and the train, each at its base point and scale. */
import { TAU } from '../../core/math';
import { shell } from '../../shell/state';
import { _nite } from '../darkness';
import { box, disc, fillPath, line, oval, plate, polygon, standAt, strokePath } from '../paint';

const TURBINE = '#eef2f6';
const SHEEP_DARK = '#2e2b2a';
const TRAIN = { white: '#f1f4f8', stripe: '#d63c32', glass: '#253248', lit: '#ffd98a', coaches: 6 };
const BALLOON_MOUTH = [-6, -6, 6, -6, 3, 2, -3, 2];

/** A wind turbine with its blades turned by `angle` radians. */
export function drawWindmill(x: number, baseY: number, s: number, angle: number): void {
  const ctx = standAt(x, baseY, s);
  box(TURBINE, -1.5, -52, 3, 52);
  ctx.lineCap = 'round';
  ctx.beginPath();
  for (let blade = 0; blade < 3; blade++) {
    const turn = angle + (blade * TAU) / 3;
    ctx.moveTo(0, -54);
    ctx.lineTo(20 * Math.cos(turn), -54 + 20 * Math.sin(turn));
  }
  strokePath(TURBINE, 3.2);
  disc('#c3ccd6', 0, -54, 2.6);
  ctx.restore();
}

export function drawSheep(x: number, y: number, s: number): void {
  const ctx = standAt(x, y, s);
  box(SHEEP_DARK, -4, 0, 1.6, 3);
  box(SHEEP_DARK, 3, 0, 1.6, 3);
  oval('#f3f1ea', 0, -4, 7, 5);
  oval(SHEEP_DARK, 6, -5, 2.6, 2.3);
  ctx.restore();
}

function drawPowerCar(night: boolean): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(-8, 0);
  ctx.lineTo(-8, -14);
  ctx.lineTo(12, -14);
  ctx.bezierCurveTo(28, -14, 43, -7, 43, 0);
  fillPath(TRAIN.white);
  ctx.save();
  ctx.clip();
  box(TRAIN.stripe, -8, -8, 51, 2.4);
  ctx.restore();
  ctx.beginPath();
  ctx.moveTo(15, -12.8);
  ctx.quadraticCurveTo(24, -12.4, 30, -8.8);
  ctx.lineTo(17, -8.8);
  fillPath(TRAIN.glass);
  if (night) box(TRAIN.lit, -8, -11, 20, 3);
  disc('#ffe28a', 41, -1.5, 1.6);
}

/** The high-speed train, facing right; `x` is near the rear of its power car. */
export function drawTrain(x: number, y: number, s: number): void {
  if (shell.GQN === 0) return;
  const night = _nite();
  const ctx = standAt(x, y, s);
  for (let coach = 1; coach <= TRAIN.coaches; coach++) {
    const left = -6 - 30 * coach;
    plate(TRAIN.white, left, -14, 27, 14, 4);
    box(TRAIN.stripe, left, -8, 27, 2.4);
    box(night ? TRAIN.lit : TRAIN.glass, left + 3, -11, 21, 3.4);
  }
  drawPowerCar(night);
  for (let wheel = -181; wheel <= 39; wheel += 11) disc('#1c222e', wheel, 0, 2.1);
  ctx.restore();
}

/** A hot-air balloon whose basket hangs just below (x, y). */
export function drawBalloon(x: number, y: number, s: number): void {
  if (shell.GQN === 0) return;
  const ctx = standAt(x, y, s);
  oval('#e05548', 0, -20, 15, 18);
  ctx.save();
  ctx.clip();
  box('#ffd166', -6, -38, 5, 36);
  box('#ffd166', 6, -38, 5, 36);
  box('#4ea3cd', -15, -38, 4, 36);
  box('#4ea3cd', 12, -38, 4, 36);
  ctx.restore();
  polygon('#b23c33', BALLOON_MOUTH);
  line('#4a3624', 0.7, -3, 2, -3, 8);
  line('#4a3624', 0.7, 3, 2, 3, 8);
  box('#7a5530', -3, 7, 6, 5);
  ctx.restore();
}
