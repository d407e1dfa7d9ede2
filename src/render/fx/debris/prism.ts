/** Small shaded prisms in three dimensions. The viewer looks along +z. */
import { TAU } from '../../../core/math';
import { fillPath, strokePath } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';

/** Lengths in units of the piece's size: radius, height, the middle's offset along the axis, and a hole's radius. */
export interface Prism {
  corners: number;
  radius: number;
  height: number;
  offset: number;
  hole: number;
}

/** Where a piece is on the screen, its size, its three angles and its colour. */
export interface Pose {
  x: number;
  y: number;
  size: number;
  rx: number;
  ry: number;
  rz: number;
  red: number;
  green: number;
  blue: number;
}

const FOCAL_LENGTH = 7;
const HOLE_CORNERS = 12;
/** Towards the light. */
const BOLT_L = [-0.42, -0.72, -0.55].map((part, _, all) => part / Math.hypot(...all));

const turned = { x: 0, y: 0, z: 0 };

/** Turns a vector about x, y and z. The result holds until the next call. */
export function boltRot3(x: number, y: number, z: number, { rx, ry, rz }: Pose): Readonly<typeof turned> {
  const y1 = y * Math.cos(rx) - z * Math.sin(rx);
  const z1 = y * Math.sin(rx) + z * Math.cos(rx);
  const x2 = x * Math.cos(ry) + z1 * Math.sin(ry);
  turned.x = x2 * Math.cos(rz) - y1 * Math.sin(rz);
  turned.y = x2 * Math.sin(rz) + y1 * Math.cos(rz);
  turned.z = z1 * Math.cos(ry) - x * Math.sin(ry);
  return turned;
}

function lineToCorner(pose: Pose, angle: number, radius: number, along: number): void {
  const { x, y, z } = boltRot3(radius * Math.cos(angle), radius * Math.sin(angle), along, pose);
  const scale = (pose.size * FOCAL_LENGTH) / (FOCAL_LENGTH + z);
  shell.ctx.lineTo(pose.x + x * scale, pose.y + y * scale);
}

function traceRing(pose: Pose, corners: number, radius: number, along: number): void {
  shell.ctx.beginPath();
  for (let i = 0; i < corners; i++) lineToCorner(pose, (TAU * i) / corners, radius, along);
}

function shade(pose: Pose, normal: typeof turned, brightness: number): string {
  const facing = Math.max(0, normal.x * BOLT_L[0] + normal.y * BOLT_L[1] + normal.z * BOLT_L[2]);
  const light = brightness * (0.38 + 0.72 * facing);
  return `rgb(${(pose.red * light) | 0},${(pose.green * light) | 0},${(pose.blue * light) | 0})`;
}

function finishFace(pose: Pose, colour: string, outline = 'rgba(0,0,0,0.35)'): void {
  shell.ctx.closePath();
  fillPath(colour);
  strokePath(outline, Math.max(0.6, 0.06 * pose.size));
}

/** How squarely the light meets a plate that lies across the axis, on either of its sides: 0..1. */
export function plateLight(pose: Pose): number {
  const { x, y, z } = boltRot3(0, 0, 1, pose);
  return Math.abs(x * BOLT_L[0] + y * BOLT_L[1] + z * BOLT_L[2]);
}

/** Makes such a plate's outline the current path, from its corners' angles and radii. */
export function tracePlate(pose: Pose, corners: readonly (readonly [angle: number, radius: number])[]): void {
  shell.ctx.beginPath();
  for (const [angle, radius] of corners) lineToCorner(pose, angle, radius, 0);
  shell.ctx.closePath();
}

export function drawPrism3(pose: Pose, { corners, radius, height, offset, hole }: Prism, brightness = 1): void {
  const top = offset - height / 2;
  const bottom = offset + height / 2;
  const step = TAU / corners;
  for (let i = 0; i < corners; i++) {
    const normal = boltRot3(Math.cos((i + 0.5) * step), Math.sin((i + 0.5) * step), 0, pose);
    if (normal.z >= 0) continue;
    const colour = shade(pose, normal, brightness);
    shell.ctx.beginPath();
    lineToCorner(pose, i * step, radius, top);
    lineToCorner(pose, (i + 1) * step, radius, top);
    lineToCorner(pose, (i + 1) * step, radius, bottom);
    lineToCorner(pose, i * step, radius, bottom);
    finishFace(pose, colour);
  }

  const topShows = boltRot3(0, 0, -1, pose).z < 0;
  const cap = topShows ? top : bottom;
  traceRing(pose, corners, radius, cap);
  finishFace(pose, shade(pose, boltRot3(0, 0, topShows ? -1 : 1, pose), brightness));
  if (hole === 0) return;
  traceRing(pose, HOLE_CORNERS, hole, cap);
  finishFace(pose, 'rgb(22,25,31)', 'rgba(0,0,0,0.5)');
}
