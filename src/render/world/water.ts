/** The strip of lake or sea behind the road, with its ships, jetties and walkers. */

import { mod, TAU } from '../../core/math';
import { strokePath } from '../../shell/draw/shapes';
import { HORIZON } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { hash } from '../hash';
import { dayProp } from '../scenery/props';
import { drawCargoShip, drawCruiseShip, drawJetty } from '../scenery/ships';
import { drawStrip } from '../scenery/strips';
import { OPEN_SEA, openSeaStrip, waterStrip } from '../scenery/waterSurface';
import { scene } from '../state';
import { drawPedestrian, PED_JK } from './level/passersBy';
import { drawRow, type Row } from './rows';
import { land, leftReach, rightEdge } from './scene';

/**
 * The strip runs from HORIZON - 15 to HORIZON + 2, so its foot lies two units below the horizon.
 */
const TOP = HORIZON - 15;
const DEPTH = 17;
/**
 * At 0.06 rad per unit a wave is about 105 units long, so this step puts nearly five points on it.
 * A much longer step would show as corners.
 */
const WAVE_STEP = 22;
/** Design units per second. */
const WALKING_PACE = 13;

const RIPPLES = { parallax: 0.3, drift: 3 };
const LAKE = waterStrip(DEPTH, false);
const HARBOUR = waterStrip(DEPTH, true);
const SEA_BY_DAY = { strip: openSeaStrip(DEPTH, OPEN_SEA.day), foot: `rgb(${OPEN_SEA.day.near})` };
const SEA_AT_NIGHT = { strip: openSeaStrip(DEPTH, OPEN_SEA.night), foot: `rgb(${OPEN_SEA.night.near})` };

const openSea = () => (scene.NIGHT_ON ? SEA_AT_NIGHT : SEA_BY_DAY);
/** The colour in which the open sea goes on below the horizon. */
export const openSeaFoot = (): string => openSea().foot;

const SHIPS: Row = {
  parallax: 0.22,
  spacing: 680,
  gaps: { share: 0.32, salt: 40 },
  reach: 250,
  draw(i, x) {
    // The choice hangs on the slot number `i` alone, so a ship keeps its kind from frame to frame.
    // The same number shifts its bobbing, so that neighbours don't rise together.
    const drawShip = hash(i + 4) > 0.5 ? drawCruiseShip : drawCargoShip;
    drawShip(x + 170, HORIZON - 4 + 1.6 * Math.sin(1.1 * S.time + i), 0.85);
  },
};

const JETTIES: Row = { parallax: 0.35, spacing: 900, reach: 320, draw: (_, x) => drawJetty(x + 260, HORIZON - 1) };

/** Each of three people in the poses of one stride, going left (-1) or right (1). */
const POSES = 6;
const WALKER_SCALE = 0.63;
const strides = (direction: number) =>
  PED_JK.map((_, who) =>
    Array.from({ length: POSES }, (_, pose) =>
      dayProp([-6, -19, 6, 2], (c) => {
        c.scale(direction, 1);
        // Half a pose is added so that each picture shows the middle of its sixth of the stride:
        // pose 0 stands at 30 degrees, pose 1 at 90.
        drawPedestrian(0, 0, (TAU * (pose + 0.5)) / POSES, WALKER_SCALE, who);
      }),
    ),
  );

/**
 * `stream` enters the salt and the seeds, which gives the two directions different gaps, people
 * and places.
 */
function walkers(stream: number, direction: number): Row {
  const people = strides(direction);
  return {
    parallax: 0.5,
    spacing: 240,
    gaps: { share: 0.42, salt: 77 + 13 * stream },
    reach: 180,
    draw(i, x) {
      const y = HORIZON + hash(i + 80 + stream);
      // A stride takes TAU / 7, about 0.9 s. With time 0 and i = 2 the fraction is 0.318, and 6 ×
      // 0.318 gives pose 1.
      const pose = Math.floor(POSES * mod((7 * S.time + i) / TAU, 1));
      people[mod(i + stream, people.length)][pose](
        x + hash(i + 79 + 7 * stream) * 168,
        y,
        0.85 + 0.3 * hash(i + 81 + stream),
      );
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
    // The start moves out in whole steps, so the points stay on one grid: a reach of 30 gives -20
    // - 44 = -64. The first lineTo of an empty path acts as a moveTo.
    for (let x = -20 - WAVE_STEP * Math.ceil(leftReach() / WAVE_STEP); x < end; x += WAVE_STEP) {
      ctx.lineTo(x, TOP + 6 + 5 * wave + 1.5 * Math.sin(0.06 * x + 1.6 * S.time + wave));
    }
    strokePath(scene.isNight ? 'rgba(214,228,255,0.12)' : 'rgba(255,255,255,0.16)', 0.6);
  }
}

/** Draws the water at the opacity `weight`; people walk along a `beach`. */
export function drawWater(weight: number, beach: boolean): void {
  // This opacity is for the surface and its waves. It goes back to 1 before the rows, which get
  // `weight` as an argument.
  shell.ctx.globalAlpha = weight;
  const surface = scene.JPR ? openSea().strip : land.blend ? LAKE : HARBOUR;
  drawStrip(surface, RIPPLES.parallax * scene.px + RIPPLES.drift * S.time, TOP + DEPTH);
  if (!scene.JPR) drawWaves();
  shell.ctx.globalAlpha = 1;
  if (scene.JPR || scene.LOQ) return;
  drawRow(SHIPS, weight);
  drawRow(JETTIES, weight);
  if (!beach) return;
  // The sign of the offset belongs to the direction in which the poses were baked. If one is
  // changed without the other, people walk backwards.
  drawRow(WALKING_LEFT, weight, WALKING_PACE * S.time);
  drawRow(WALKING_RIGHT, weight, -WALKING_PACE * S.time);
}
