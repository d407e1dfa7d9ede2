/** Nuts and bolts from a suffering engine, and glass from a crash: they fly at the viewer, over everything. */

import { clink } from '../../../audio/sfx/impacts';
import { clamp, smoothstep, TAU } from '../../../core/math';
import { between, spread } from '../../../core/random';
import { stopKaranlik } from '../../../drive/weather/darkness';
import { disc, fillPath, strokePath } from '../../../shell/draw/shapes';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { CARSCR } from '../../state';
import { removeAt } from '../emit';
import { clearOil } from './oil';
import type { Pose, Prism } from './prism';
import { boltRot3, drawPrism3, plateLight, tracePlate } from './prism';

interface Piece {
  kind: 'nut' | 'bolt' | 'shard';
  /** Start on the screen, direction (rad) and the length of the flight. */
  sx: number;
  sy: number;
  ang: number;
  dist: number;
  /** Age and lifetime, s. */
  t: number;
  max: number;
  /** Angles and their rates. */
  rx: number;
  ry: number;
  rz: number;
  wx: number;
  wy: number;
  wz: number;
  size: number;
}

export const BOLTS: Piece[] = [];

/** Most pieces in the air at the lowest effects level and above it; fan (rad), reach (of the width), life, spin, size. */
// biome-ignore format: a table
const THROWS = {
  metal: { most: [3, 6], fan: 1.7, reach: [0.06, 0.2], life: [1.15, 1.65], tumble: 8, twirl: 6, size: [3, 5] },
  glass: { most: [5, 12], fan: 2.1, reach: [0.09, 0.26], life: [0.8, 1.3], tumble: 11, twirl: 9, size: [2.2, 4.4] },
} as const;

/** Tells how many pieces there was room for. */
function fling(material: keyof typeof THROWS, count: number, sx: number, sy: number): number {
  const { most, fan, reach, life, tumble, twirl, size } = THROWS[material];
  const thrown = clamp(most[shell.EQN === 0 ? 0 : 1] - BOLTS.length, 0, count);
  for (let i = 0; i < thrown; i++)
    BOLTS.push({
      kind: material === 'glass' ? 'shard' : Math.random() < 0.45 ? 'bolt' : 'nut',
      sx,
      sy,
      ang: -Math.PI / 2 + spread(fan),
      dist: between(reach[0], reach[1]) * shell.DW,
      t: 0,
      max: between(life[0], life[1]),
      rx: between(0, TAU),
      ry: between(0, TAU),
      rz: between(0, TAU),
      wx: spread(tumble),
      wy: spread(tumble),
      wz: spread(twirl),
      size: between(size[0], size[1]),
    });
  return thrown;
}

/** Bolts that fly from a breaking engine. */
export function boltSpawn(count: number): void {
  const bonnet = S.time - CARSCR.t < 0.25 ? CARSCR : { x: 0.35 * shell.DW, y: ROAD_Y + 0.55 * ROAD_H };
  if (fling('metal', count, bonnet.x, bonnet.y) > 0) clink();
}

export function shardSpawn(count: number, x: number, y: number): void {
  fling('glass', count, x, y);
}

/** Coolant temperatures at which the first pieces fly and at which they fly most often, °C. */
const OVERHEATED = { from: 118, full: 132 };
/** Seconds to the next piece. */
let boltT = 0;

/** The physics step's timer of flying bolts. */
export function boltTick(dt: number): void {
  if (!S.running || S.waterT <= OVERHEATED.from) {
    boltT = Math.min(boltT, 0.6);
    return;
  }
  boltT -= dt;
  if (boltT > 0) return;
  const heat = Math.min(1, (S.waterT - OVERHEATED.from) / (OVERHEATED.full - OVERHEATED.from));
  boltT = between(1.9, 2.4) - 1.3 * heat;
  boltSpawn(Math.random() < 0.6 * heat ? 2 : 1);
}

/** Removes the last drive's bolts and oil spots (`BOLTS`, `OIL`) and zeroes their timers. */
export function clearDebris(): void {
  BOLTS.length = boltT = 0;
  clearOil();
}

const NUT: Prism = { corners: 6, radius: 1, height: 0.8, offset: 0, hole: 0.5 };
const HEAD: Prism = { corners: 6, radius: 1, height: 0.65, offset: 0, hole: 0 };
const SHAFT: Prism = { corners: 8, radius: 0.45, height: 2.6, offset: 1.625, hole: 0 };
const SHAFT_SHADE = 0.85;

const pose: Pose = { x: 0, y: 0, size: 1, rx: 0, ry: 0, rz: 0, red: 0, green: 0, blue: 0 };

function colourPose(red: number, green: number, blue: number): void {
  pose.red = red;
  pose.green = green;
  pose.blue = blue;
}

/** Splinters by their corners' angles and radii. */
const SPLINTERS = [
  [
    [0.2, 1.5],
    [2.3, 0.8],
    [3.7, 1.1],
  ],
  [
    [0, 1.2],
    [1.2, 0.8],
    [2.9, 1.4],
    [4.5, 0.6],
  ],
  [
    [0.4, 0.7],
    [1.9, 1.6],
    [2.7, 1.1],
    [5.2, 0.9],
  ],
] as const;
const GLASS = { day: { face: '#dff3f8', edge: '#ffffff' }, dark: { face: '#8aa3c4', edge: '#cfe0f4' } };

/** Glass shows the scene through it; its broken edge is bright, and a face that mirrors the light flashes. */
function drawGlass({ max }: Piece, opacity: number): void {
  const { face, edge } = GLASS[stopKaranlik() < 0.5 ? 'day' : 'dark'];
  // The length of its life also stands for its shape.
  tracePlate(pose, SPLINTERS[Math.floor(1000 * max) % SPLINTERS.length]);
  shell.ctx.globalAlpha = opacity * (0.3 + 0.6 * plateLight(pose) ** 6);
  fillPath(face);
  shell.ctx.globalAlpha = 0.8 * opacity;
  strokePath(edge, 0.6);
}

function drawMetal(kind: Piece['kind'], heat: number, opacity: number): void {
  const { ctx } = shell;
  ctx.globalAlpha = opacity * 0.25 * heat;
  if (heat > 0.05) disc('rgb(255,120,40)', pose.x, pose.y, 1.6 * pose.size);
  ctx.globalAlpha = opacity;
  colourPose(150 + 105 * heat, 152 - 30 * heat, 160 - 120 * heat);
  if (kind === 'nut') {
    drawPrism3(pose, NUT);
    return;
  }
  const pointsAway = boltRot3(0, 0, 1, pose).z > 0;
  if (pointsAway) drawPrism3(pose, SHAFT, SHAFT_SHADE);
  drawPrism3(pose, HEAD);
  if (!pointsAway) drawPrism3(pose, SHAFT, SHAFT_SHADE);
}

function drawPiece(piece: Piece): void {
  const age = piece.t / piece.max;
  const flown = smoothstep(age);
  const opacity = Math.min(1, (1 - age) / 0.14);
  pose.x = piece.sx + Math.cos(piece.ang) * piece.dist * flown;
  pose.y = piece.sy + Math.sin(piece.ang) * piece.dist * flown + 60 * age * age;
  // Metal comes right up to the viewer; glass stays small beside the cars.
  pose.size = piece.size / (1 - (piece.kind === 'shard' ? 0.65 : 0.95) * flown);
  pose.rx = piece.rx + piece.wx * piece.t;
  pose.ry = piece.ry + piece.wy * piece.t;
  pose.rz = piece.rz + piece.wz * piece.t;
  if (piece.kind === 'shard') drawGlass(piece, opacity);
  else drawMetal(piece.kind, Math.max(0, 1 - 2.2 * age), opacity);
}

export function drawBolts(): void {
  if (!BOLTS.length) return;
  const { ctx } = shell;
  ctx.save();
  ctx.lineJoin = 'round';
  for (let i = BOLTS.length - 1; i >= 0; i--) {
    const piece = BOLTS[i];
    piece.t += shell.FDT;
    if (piece.t >= piece.max) removeAt(BOLTS, i);
    else drawPiece(piece);
  }
  ctx.restore();
}
