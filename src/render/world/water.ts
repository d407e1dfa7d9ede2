/** The strip of lake or sea behind the road, with its ships, jetties and walkers. */
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { keptGradient } from '../bake';
import { hash } from '../hash';
import { HORIZON } from '../layout';
import { strokePath, verticalGradient } from '../paint';
import { drawPedestrian } from '../scenery/pedestrian';
import { drawCargoShip, drawCruiseShip, drawJetty } from '../scenery/ships';
import { scene } from '../state';
import { drawRow, type Row } from './rows';
import { band, leftReach, rightEdge } from './scene';

const TOP = HORIZON - 15;
const DEPTH = 17;
const WAVE_STEP = 22;
/** Design units per second. */
const WALKING_PACE = 13;

function water(key: string, far: string, near: string): () => CanvasGradient {
  return keptGradient(key, () =>
    verticalGradient(TOP, TOP + DEPTH, [
      [0, far],
      [1, near],
    ]),
  );
}

const dayWater = water('water', '#bfe0f0', '#7fb8dc');
const nightWater = water('waterN', '#53769a', '#2e5174');
const rainySea = water('waterR|0', '#4a5461', '#2c333c');
const rainyNightSea = water('waterR|1', '#1a2029', '#0d1116');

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
    strokePath(scene.isNight ? 'rgba(214,228,255,0.30)' : 'rgba(255,255,255,0.32)', 1.4);
  }
}

/** Draws the water at the opacity `weight`; people walk along a `beach`. */
export function drawWater(weight: number, beach: boolean): void {
  shell.ctx.globalAlpha = weight;
  if (scene.JPR) {
    band(scene.NIGHT_ON ? rainyNightSea() : rainySea(), TOP, DEPTH);
    band(scene.NIGHT_ON ? 'rgba(120,135,160,0.25)' : 'rgba(190,200,212,0.35)', TOP, 1);
  } else {
    band(scene.isNight ? nightWater() : dayWater(), TOP, DEPTH);
    drawWaves();
  }
  shell.ctx.globalAlpha = 1;
  if (scene.JPR || scene.LOQ) return;
  drawRow(SHIPS, weight);
  drawRow(JETTIES, weight);
  if (!beach) return;
  drawRow(WALKING_LEFT, weight, WALKING_PACE * S.time);
  drawRow(WALKING_RIGHT, weight, -WALKING_PACE * S.time);
}
