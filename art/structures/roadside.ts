// What belongs to a structure and never falls: the ground about it, and the sign that warns of it.
import { type Point2, yk3Proj } from '../../src/crash3d/collapse/renderer';
import { laneGroundY, laneOwnS } from '../../src/render/lanes';
import { box, disc, line, oval, polygon } from '../../src/shell/draw/shapes';
import { PXM } from '../../src/shell/raceLayout';
import { shell } from '../../src/shell/state';
import { STAGE, STANDS, type StructureName } from './stage';

type Corners = readonly (readonly [x: number, z: number])[];

const at: Point2 = { x: 0, y: 0 };

/** An area on the ground, in metres along the road and towards the viewer. */
function area(colour: string, corners: Corners): void {
  polygon(
    colour,
    corners.flatMap(([x, z]) => {
      const { x: px, y } = yk3Proj(at, STAGE.x, STAGE.horizon, x, 0, z);
      return [px, y];
    }),
  );
}

/** The same speckles every time. */
function scatter(count: number, half: number, near: number, far: number, colour: string, size: number): void {
  for (let i = 0; i < count; i++) {
    const [a, b, c] = [127.1, 269.5, 419.2].map((k) => Math.abs((Math.sin((i + 1) * k) * 43758.5) % 1));
    const { x, y } = yk3Proj(at, STAGE.x, STAGE.horizon, (2 * a - 1) * half, 0, near + (far - near) * b);
    oval(colour, x, y, size * (0.4 + c), size * 0.3 * (0.4 + c));
  }
}

/** Everything lies beyond the outer edge of the pocket lane. */
const EDGE = -0.25;

/** Two ways in along the road, and the ground under the station. */
// biome-ignore format: a list
const forecourt = (edge: number): Corners => [
  [-50 - edge, EDGE], [50 + edge, EDGE], [41 + edge, -2.2 - edge], [17 + edge, -2.6 - edge], [14 + edge, -18.8 - edge],
  [-14 - edge, -18.8 - edge], [-17 - edge, -2.6 - edge], [-41 - edge, -2.2 - edge],
];

function drawForecourt(): void {
  area('#5e6b45', forecourt(0.5));
  area('#626466', forecourt(0));
  // The edge lines of the way in and out.
  for (const side of [-1, 1]) {
    const way: Corners = [
      [side * 46, -0.9],
      [side * 14, -0.9],
      [side * 14, -0.65],
      [side * 46, -0.65],
    ];
    area('#d9d9d2', way);
  }
  scatter(50, 34, -0.6, -2.2, 'rgba(20,21,23,0.22)', 8);
}

function drawYard(): void {
  const rim = Array.from({ length: 28 }, (_, i) => {
    const angle = (i / 28) * 2 * Math.PI;
    const wobble = 1 + 0.09 * Math.sin(3 * angle) + 0.05 * Math.sin(7 * angle + 1);
    return [11 * wobble * Math.cos(angle), Math.min(EDGE, 4.6 * wobble * Math.sin(angle) - 1)] as const;
  });
  area('#77705c', rim);
  area('#8d8672', rim.map(([x, z]) => [0.8 * x, Math.min(EDGE, 0.8 * z - 0.2)] as const)); // biome-ignore format: short
  scatter(160, 9, EDGE, -4.6, 'rgba(70,64,50,0.35)', 3);
  scatter(60, 9, EDGE, -4.6, 'rgba(190,184,165,0.5)', 2);
}

export const drawGround = (name: StructureName): void => (name === 'Y2' ? drawYard() : drawForecourt());

const AMBER = ['#5b3d12', '#ffb52e'];

/** A warning board on two posts, with a lamp at each upper corner that burns in turn. */
export function drawSign(name: StructureName, lit: number): void {
  const { ctx } = shell;
  const metre = PXM * laneOwnS(STANDS.sign);
  ctx.save();
  ctx.translate(STAGE.x, laneGroundY(STANDS.sign, STAGE.horizon));
  ctx.scale(metre, -metre);
  for (const x of [-0.75, 0.69]) box('#7c8388', x, 0, 0.06, 3.3);
  box('#16181b', -1.1, 1.35, 2.2, 1.95);
  box('#f6c21c', -1.04, 1.41, 2.08, 1.83);
  if (name === 'Y2') {
    // A tower that leans over its legs.
    ctx.save();
    ctx.translate(0.15, 1.6);
    ctx.rotate(0.5);
    for (const x of [-0.2, 0.2]) line('#16181b', 0.07, x, 0, 0.6 * x, 0.75);
    box('#16181b', -0.3, 0.72, 0.6, 0.42);
    polygon('#16181b', [-0.36, 1.14, 0.36, 1.14, 0, 1.36]);
    ctx.restore();
  } else {
    // A roof that has lost one of its columns.
    polygon('#16181b', [-0.8, 1.95, 0.7, 2.62, 0.78, 2.42, -0.72, 1.75]);
    line('#16181b', 0.1, 0.45, 1.6, 0.45, 2.4);
    line('#16181b', 0.1, -0.5, 1.6, -0.1, 1.72);
  }
  box('#16181b', -0.9, 1.5, 1.8, 0.05);
  for (const [i, x] of [-0.85, 0.85].entries()) {
    const burns = i === lit;
    if (burns) disc('rgba(255,181,46,0.3)', x, 3.5, 0.42);
    disc('#16181b', x, 3.5, 0.22);
    disc(AMBER[burns ? 1 : 0], x, 3.5, 0.17);
  }
  ctx.restore();
}
