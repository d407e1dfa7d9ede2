/** What the asphalt and its verges look like, point by point. */

import type { Rgb } from '../../../core/color';
import { mod, smoothstep, TAU } from '../../../core/math';
import { hash } from '../../hash';
import { type Air, litChannel } from '../../scenery/air';
import { roughNoise, terrainNoise } from '../../scenery/noise';
import type { Spot } from '../../scenery/relief';
import { scene } from '../../state';

/** The grain repeats after this length. */
export const PERIOD = 384;
/** Below the horizon: where the asphalt begins and ends, and how far the near verge is painted. */
export const EDGES = { far: 6, near: 85, end: 130 };

const ASPHALT = { day: [76, 78, 84], rain: [27, 32, 43], night: [44, 52, 72] } as const;
const SLUSH: Rgb = [84, 94, 114];
const PACKED_SNOW: Rgb = [172, 182, 200];
/** The ruts in the snow: their middle below the horizon, and their half width. */
// biome-ignore format: a table
const RUTS = [[21, 1.6], [31, 2.2], [45, 3.4], [69, 5]];
const SNOW: Rgb = [226, 233, 243];
const GRASS: Rgb = [84, 122, 56];
const DRY_GRASS: Rgb = [136, 140, 76];
const GRAVEL: Rgb = [132, 124, 110];
const PAVING: Rgb = [176, 166, 150];
const KERB: Rgb = [196, 198, 198];
const WALKWAY: Rgb = [104, 106, 110];
const DUST: Rgb = [128, 120, 106];
const FLOWERS: Rgb = [240, 232, 170];

/** Colours the point `y` below the horizon and `u` along the period; `grain` is a speck's own noise, -1..1. */
export type Painter = (spot: Spot, air: Air, u: number, y: number, grain: number) => void;

/** The height of the snow on the road: ploughed into banks at the edges, and worn down in the ruts. */
function snowDepth(u: number, y: number): number {
  const v = y / PERIOD;
  const wander = y + 1.6 * terrainNoise(u, 3 * v, 4);
  let depth = 0.55 + 0.16 * roughNoise(u, 5 * v, 16, 4) + 0.13 * terrainNoise(u, 110 * v, 1);
  for (const [middle, half] of RUTS) depth -= 0.5 * Math.exp(-(((wander - middle) / half) ** 4));
  return depth + 0.7 * smoothstep((9 - fromEdge(y) + 7 * roughNoise(u, 3 * v, 16, 3)) / 8);
}

const paintSnowyRoad: Painter = (spot, air, u, y, grain) => {
  const depth = snowDepth(u, y);
  spot.cover(SLUSH);
  spot.cover(PACKED_SNOW, 2 * depth);
  spot.cover(SNOW, 1.7 * (depth - 0.5));
  light(spot, air, 0.72 + 1.1 * (depth - snowDepth(u - 0.002, y - 0.9)));
  spot.brighten(1 + 0.05 * grain);
};

export const paintAsphalt: Painter = (spot, air, u, y, grain) => {
  if (air.snowy) {
    paintSnowyRoad(spot, air, u, y, grain);
    return;
  }
  spot.cover(scene.RAIN ? ASPHALT.rain : scene.DAY ? ASPHALT.day : ASPHALT.night);
  // Seen at a flat angle, the far side mirrors the sky.
  spot.cover(air.haze, (scene.RAIN ? 0.4 : 0.17) * (1 - y / EDGES.near) ** 2);
  wearAsphalt(spot, u, y, grain, !scene.RAIN && !air.dark);
};

/** A tunnel's whole floor, which no weather reaches: dry asphalt between two concrete walkways. */
export const paintTunnelFloor: Painter = (spot, _air, u, y, grain) => {
  if (y > EDGES.far && y < EDGES.near) {
    spot.cover(ASPHALT.day);
    wearAsphalt(spot, u, y, grain, true);
    return;
  }
  const away = fromAsphalt(y);
  const kerb = away > 4 ? 0.9 : y < EDGES.far ? 0.6 : 1.2;
  const joint = mod(4 * u, 1) < 0.008 ? 0.75 : 1;
  spot.cover(WALKWAY);
  spot.brighten(kerb * joint * (1 + 0.1 * roughNoise(u, (4 * y) / PERIOD, 16, 3) + 0.05 * grain) * foreground(y));
};

function wearAsphalt(spot: Spot, u: number, y: number, grain: number, dusty: boolean): void {
  const v = y / PERIOD;
  const near = y / EDGES.near;
  const tracks = wheelTracks(u, near);
  const blotches = roughNoise(u, 7 * v, 4, 4);
  if (dusty) spot.cover(DUST, 0.5 * smoothstep((5 - fromEdge(y) + 5 * blotches) / 7));
  const stones = grain * (0.08 + 0.1 * near) + (grain > 0.985 ? 0.3 : 0);
  const wear = 0.045 * terrainNoise(u, 70 * v, 1) + 0.085 * blotches - 0.13 * tracks;
  spot.brighten(1.12 - 0.24 * near + wear + stones);
}

const fromEdge = (y: number) => Math.min(1.6 * (y - EDGES.far), EDGES.near - y);

/** The bands that tyres have polished, 0..1; they lie closer together in the distance. */
function wheelTracks(u: number, near: number): number {
  const across = 8.4 * near ** 0.8 + 0.1 * terrainNoise(u, near, 2);
  return (0.5 + 0.5 * Math.cos(TAU * across)) * (0.65 + 0.45 * terrainNoise(u, 3 * near, 2));
}

/** Gives a colour of the day the light of the air. */
function light(spot: Spot, air: Air, share: number): void {
  for (let channel = 0; channel < 3; channel++) {
    spot.colour[channel] = litChannel(air, channel, spot.colour[channel], share, 0.06);
  }
}

/** How far a point of a verge lies from the asphalt, with the far one's foreshortening undone. */
const fromAsphalt = (y: number) => (y < EDGES.near / 2 ? 2.2 * (EDGES.far - y) : y - EDGES.near);
/** The foreground sinks into shade, and the guard rail casts some. */
const foreground = (y: number) => 1 - 0.4 * smoothstep((y - 92) / 34) - 0.25 * Math.exp(-(((y - 113) / 3) ** 2));

export const paintGreenVerge: Painter = (spot, air, u, y, grain) => {
  const tufts = roughNoise(u, (0.7 * y) / PERIOD, 128, 2);
  if (air.snowy) {
    spot.cover(SNOW);
    light(spot, air, (0.95 + 0.16 * roughNoise(u, (4 * y) / PERIOD, 16, 3) + 0.04 * grain) * foreground(y));
    return;
  }
  spot.cover(GRASS);
  spot.cover(DRY_GRASS, 0.3 + 0.6 * roughNoise(u, (3 * y) / PERIOD, 8, 3));
  const blades = terrainNoise(u + 0.003 * terrainNoise(u, y / PERIOD, 32), (0.3 * y) / PERIOD, 256);
  spot.brighten(1 + 0.3 * tufts + 0.24 * blades + 0.3 * roughNoise(u, (2 * y) / PERIOD, 32, 2));
  spot.cover(FLOWERS, 7 * (terrainNoise(u, y / PERIOD, 256) * terrainNoise(u, (2 * y) / PERIOD, 8) - 0.36));
  spot.cover(GRAVEL, 0.6 * (4.5 - fromAsphalt(y)) + 0.9 * tufts);
  spot.brighten((1 + 0.14 * grain) * foreground(y));
  light(spot, air, 0.55);
};

export const paintPavement: Painter = (spot, air, u, y, grain) => {
  const away = fromAsphalt(y);
  const far = y < EDGES.far + 1;
  const course = away < 5 ? 0 : far ? 1 : 1 + Math.floor((away - 5) / 11);
  const along = 16 * u + 0.5 * course;
  const joint = mod(along, 1) < 0.03 || (!far && away > 5 && mod(away - 5, 11) < 0.7);
  // The far kerb shows its shaded face, the near one only its top.
  const kerb = course > 0 ? 0.86 : far && away < 3.4 ? 0.62 : 1.1;
  const slab =
    0.93 + 0.18 * hash(mod(Math.floor(along), 16) + 31 * course) + 0.07 * roughNoise(u, (3 * y) / PERIOD, 16, 3);
  spot.cover(course === 0 ? KERB : PAVING);
  spot.brighten(kerb * slab * (joint ? 0.72 : 1) * (1 + 0.05 * grain) * foreground(y) * (far ? 1 : 0.62));
  light(spot, air, 0.62);
};
