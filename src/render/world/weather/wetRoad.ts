/** What the rain does to the road, under the cars: it gleams and mirrors the street, puddles drift on it and drops burst. */

import { clamp01, mod } from '../../../core/math';
import { box, strokePath } from '../../../shell/draw/shapes';
import { GRADE_TILT, HORIZON, OWN_MID_X } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { fovVL, fovVW, fovZ } from '../../camera';
import { hash } from '../../hash';
import { STREET_MIRROR, STREET_PARALLAX } from '../../scenery/street';
import { drawStrip } from '../../scenery/strips';
import { scene } from '../../state';
import { streetWeight } from '../backdrop';
import { tiltWithGrade } from '../road/roadway';
import { ABSENT, leftReach, rightEdge } from '../scene';
import { drawPuddles } from './puddles';
import { inCamera, inTheOpen } from './shelter';

/** The asphalt, below the horizon. */
const ASPHALT = { top: 6, depth: 76 };
/** The mirror image cannot tilt: it is gone from this grade on. */
const STEEPEST_MIRROR = 0.02;
const SHEEN = { colour: 'rgba(150,180,220,0.05)', height: 74 };
/** Splashes on the road at one time, by effects level, and how many follow each other in a second. */
const SPLASHES = { count: [0, 14, 30], rate: 6 };

function drawMirror(): void {
  const weight = streetWeight() * clamp01(1 - Math.abs(S.grade) / STEEPEST_MIRROR);
  if (weight <= ABSENT) return;
  shell.ctx.globalAlpha = weight;
  drawStrip(STREET_MIRROR, scene.px * STREET_PARALLAX, HORIZON + ASPHALT.top + STREET_MIRROR.height / fovZ());
}

/** It keeps its place on the screen while the car slides and the camera shakes, and leans with the road. */
function drawStandingWater(): void {
  const { ctx } = shell;
  ctx.save();
  tiltWithGrade();
  ctx.translate(-S.wOff, -scene.camShakeY);
  box(SHEEN.colour, fovVL(), HORIZON, fovVW(), SHEEN.height);
  drawPuddles();
  ctx.restore();
}

/** Each is a small crown that opens over a flat ring. */
function drawSplashes(): void {
  const { ctx } = shell;
  const span = leftReach() + rightEdge();
  ctx.beginPath();
  for (let i = 0; i < SPLASHES.count[shell.EQN]; i++) {
    const time = SPLASHES.rate * S.time + hash(i);
    const seed = i + 37 * (Math.floor(time) % 256);
    const age = mod(time, 1);
    const near = hash(seed + 0.5);
    const x = span * hash(seed) - leftReach() - Math.min(60, 0.8 * scene.kmhF) * age * Math.sign(scene.viewSpeed);
    const y = HORIZON + ASPHALT.top + 2 + ASPHALT.depth * near - (x - OWN_MID_X) * S.grade * GRADE_TILT;
    const size = (1 + 2.4 * age) * (0.6 + 0.7 * near);
    ctx.moveTo(x - 1.3 * size, y);
    ctx.lineTo(x + 1.3 * size, y);
    if (age > 0.6) continue;
    ctx.moveTo(x - size, y - size);
    ctx.lineTo(x, y);
    ctx.lineTo(x + size, y - size);
  }
  strokePath('rgba(200,220,250,0.42)', 0.99 / (shell.RSD * fovZ()));
}

function drawWater(): void {
  drawStandingWater();
  drawMirror();
  shell.ctx.globalAlpha = 1;
  drawSplashes();
}

/** The wet road (yol ıslak). */
export function yolIslak(): void {
  if (scene.RAIN && shell.EQN > 0) inTheOpen(drawWater, inCamera);
}
