/** What the rain does to the road, under the cars: it mirrors the street, and drops burst on it. */
import { clamp01, mod } from '../../../core/math';
import { strokePath } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { fovZ } from '../../camera';
import { YAG } from '../../fx/state';
import { hash } from '../../hash';
import { GRADE_TILT, HORIZON, OWN_MID_X } from '../../layout';
import { STREET_MIRROR, STREET_PARALLAX } from '../../scenery/street';
import { drawStrip } from '../../scenery/strips';
import { scene } from '../../state';
import { streetWeight } from '../backdrop';
import { ABSENT, leftReach, rightEdge } from '../scene';

/** The asphalt, below the horizon. */
const ASPHALT = { top: 6, depth: 76 };
/** The mirror image cannot tilt: it is gone from this grade on. */
const STEEPEST_MIRROR = 0.02;
/** On the coast the same streaks, fainter and slower, stand for the lights of the towers across the water. */
const FAR_LIGHTS = { weight: 0.5, parallax: 0.08 };
/** Splashes on the road at one time, by effects level, and how many follow each other in a second. */
const SPLASHES = { count: [0, 14, 30], rate: 6 };

function drawMirror(): void {
  const acrossWater = scene.JPR && scene.NIGHT_ON;
  const shown = acrossWater ? FAR_LIGHTS.weight : streetWeight();
  const weight = YAG.w * shown * clamp01(1 - Math.abs(S.grade) / STEEPEST_MIRROR);
  if (weight <= ABSENT) return;
  const offset = scene.px * (acrossWater ? FAR_LIGHTS.parallax : STREET_PARALLAX);
  shell.ctx.globalAlpha = weight;
  drawStrip(STREET_MIRROR, offset, HORIZON + ASPHALT.top + STREET_MIRROR.height / fovZ());
}

/** Each is a small crown that opens over a flat ring. */
function drawSplashes(): void {
  const { ctx } = shell;
  const span = leftReach() + rightEdge();
  ctx.globalAlpha = YAG.y;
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

/** The wet road (yol ıslak). */
export function yolIslak(): void {
  if (!scene.RAIN || YAG.w < ABSENT) return;
  drawMirror();
  if (shell.EQN > 0) drawSplashes();
  shell.ctx.globalAlpha = 1;
}
