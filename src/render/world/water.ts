/** The strip of lake or sea behind the road, with its ships, jetties and walkers. */

import type { Rgb } from '../../core/color';
import { clamp01, lerp } from '../../core/math';
import { strokePath } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { hash } from '../hash';
import { HORIZON } from '../layout';
import { isikPisir } from '../lights/textures';
import { litChannel } from '../scenery/air';
import { roughNoise } from '../scenery/noise';
import { drawPedestrian } from '../scenery/pedestrian';
import { drawCargoShip, drawCruiseShip, drawJetty } from '../scenery/ships';
import type { Strip } from '../scenery/strips';
import { drawStrip } from '../scenery/strips';
import { scene } from '../state';
import { drawRow, type Row } from './rows';
import { leftReach, rightEdge } from './scene';

const TOP = HORIZON - 15;
const DEPTH = 17;
const WAVE_STEP = 22;
/** Design units per second. */
const WALKING_PACE = 13;

const RIPPLES = { period: 512, parallax: 0.3, drift: 3 };
const DEEP_WATER: Rgb = [58, 136, 192];

/** Far off the water mirrors the haze; nearer, its ripples open and show its own colour. */
const SURFACE: Strip = {
  period: RIPPLES.period,
  height: DEPTH,
  paint(c, air, left, right) {
    const picture = isikPisir(c.canvas.width, c.canvas.height, (across, down) => {
      const near = (down + 1) / 2;
      const u = lerp(left, right, across) / RIPPLES.period;
      const ripple = roughNoise(u, 0.34 * near ** 0.7, 32, 3);
      const mirror = clamp01(0.72 - 0.7 * near + 0.36 * ripple);
      const glint = 0.9 * Math.max(0, ripple - 0.42) * air.sun[0];
      const channel = (i: number) => lerp(litChannel(air, i, DEEP_WATER[i], 0.5, mirror), 255, glint);
      return [channel(0), channel(1), channel(2), 1];
    });
    c.resetTransform();
    c.drawImage(picture, 0, 0);
  },
};

const SHIPS: Row = {
  parallax: 0.22,
  spacing: 680,
  gaps: { share: 0.32, salt: 40 },
  reach: 250,
  draw(i, x) {
    const drawShip = hash(i + 4) > 0.5 ? drawCruiseShip : drawCargoShip;
    drawShip(x + 170, HORIZON - 4 + 1.6 * Math.sin(1.1 * S.time + i), 0.85);
  },
};

const JETTIES: Row = { parallax: 0.35, spacing: 900, reach: 320, draw: (_, x) => drawJetty(x + 260, HORIZON - 1) };

function walkers(stream: number, direction: number): Row {
  return {
    parallax: 0.5,
    spacing: 240,
    gaps: { share: 0.42, salt: 77 + 13 * stream },
    reach: 180,
    draw(i, x) {
      const y = HORIZON + hash(i + 80 + stream);
      const scale = 0.46 + hash(i + 81 + stream) * 0.16;
      drawPedestrian(x + hash(i + 79 + 7 * stream) * 168, y, 7 * S.time * direction + i, scale, i + stream);
    },
  };
}

const WALKING_LEFT = walkers(0, -1);
const WALKING_RIGHT = walkers(1, 1);

function drawWaves(): void {
  const { ctx } = shell;
  const end = rightEdge() + 20 + WAVE_STEP;
  for (let wave = 0; wave < 2; wave++) {
    ctx.beginPath();
    for (let x = -20 - WAVE_STEP * Math.ceil(leftReach() / WAVE_STEP); x < end; x += WAVE_STEP) {
      ctx.lineTo(x, TOP + 6 + 5 * wave + 1.5 * Math.sin(0.06 * x + 1.6 * S.time + wave));
    }
    strokePath(scene.isNight ? 'rgba(214,228,255,0.12)' : 'rgba(255,255,255,0.16)', 0.6);
  }
}

/** Draws the water at the opacity `weight`; people walk along a `beach`. */
export function drawWater(weight: number, beach: boolean): void {
  shell.ctx.globalAlpha = weight;
  drawStrip(SURFACE, RIPPLES.parallax * scene.px + RIPPLES.drift * S.time, TOP + DEPTH);
  if (!scene.JPR) drawWaves();
  shell.ctx.globalAlpha = 1;
  if (scene.JPR || scene.LOQ) return;
  drawRow(SHIPS, weight);
  drawRow(JETTIES, weight);
  if (!beach) return;
  drawRow(WALKING_LEFT, weight, WALKING_PACE * S.time);
  drawRow(WALKING_RIGHT, weight, -WALKING_PACE * S.time);
}
