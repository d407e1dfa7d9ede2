/** The new owner: he walks up, steps in and sits down. */

import { lerp, smoothstep } from '../../core/math';
import { box, disc, line, oval, plate, standAt } from '../../render/paint';
import { PED_JK } from '../../render/scenery/pedestrian';
import { shell } from '../../shell/state';
import { INTRO, PHASE } from './reel';
import { G } from './stage';

const JACKET = { near: PED_JK[1], sleeve: '#3f8fb8', far: '#2f6d8e' };
const TROUSERS = { near: '#3d4b66', far: '#2c3648' };
const SKIN_TONE = '#e8c39e';
const HAIR = '#2a2118';
/** In the street he is drawn this much larger than fits through the door. */
const OUTDOOR_SIZE = 1.4;

/**
 * He is seen from the side, facing right. Each joint standing, from the feet; seated, from the hip; and how far it
 * swings in a stride. In the figure's units.
 */
const JOINTS = {
  hip: [0, -12, 0, 0, 0],
  farKnee: [-0.2, -6.4, 5.6, -0.6, -2],
  nearKnee: [0.7, -6.4, 6.4, 0.2, 2],
  farFoot: [-0.9, -1, 6.4, 5.6, -4],
  nearFoot: [0.5, -1, 7.2, 6, 4],
  neck: [0.2, -20.4, -1.6, -10, 0],
  shoulder: [0, -19.4, -1.2, -8.8, 0],
  farElbow: [-0.4, -15.6, 1.6, -5.8, 1.4],
  nearElbow: [-0.6, -15.6, 1.8, -5, -1.4],
  farHand: [0.6, -12, 5.6, -6.6, 3.2],
  nearHand: [0.4, -12, 6.2, -5.6, -3.2],
  head: [0.6, -24.2, -1.2, -13.6, 0],
};
type Joint = readonly number[];

/** How far he has sat down, 0..1, and where he is in his stride, -1..1. */
let seated = 0;
let stride = 0;

const xOf = (joint: Joint): number => lerp(joint[0], joint[2], seated) + joint[4] * stride;
const yOf = (joint: Joint): number => lerp(joint[1], joint[3], seated);
const baseScale = (): number => 0.0185 * G.ch;
const opacity = (): number => (INTRO.ph === PHASE.shut ? Math.min(1, 3 * INTRO.door) : 1);

function limb(colour: string, width: number, from: Joint, to: Joint): void {
  line(colour, width, xOf(from), yOf(from), xOf(to), yOf(to));
}

function drawLeg(colour: string, knee: Joint, foot: Joint): void {
  limb(colour, 3.4, JOINTS.hip, knee);
  limb(colour, 2.7, knee, foot);
  plate('#10151f', xOf(foot) - 1.5, yOf(foot) - 0.3, 4.4, 1.6, 0.8);
  box('#d9dde2', xOf(foot) - 1.4, yOf(foot) + 1, 4.2, 0.45);
}

function drawArm(colour: string, elbow: Joint, hand: Joint): void {
  disc(SKIN_TONE, lerp(xOf(elbow), xOf(hand), 1.25), lerp(yOf(elbow), yOf(hand), 1.25), 1.05);
  limb(colour, 2.4, JOINTS.shoulder, elbow);
  limb(colour, 2, elbow, hand);
}

function drawTorso(): void {
  const { hip, neck } = JOINTS;
  const length = Math.hypot(xOf(neck) - xOf(hip), yOf(neck) - yOf(hip));
  const ctx = standAt(xOf(hip), yOf(hip));
  ctx.rotate(Math.atan2(xOf(neck) - xOf(hip), yOf(hip) - yOf(neck)));
  box(SKIN_TONE, -0.8, -length - 2, 2, 2);
  plate(JACKET.near, -2.7, -length - 0.7, 5.5, length + 1.7, 2);
  plate(JACKET.far, -2.6, 0, 5.3, 1.1, 0.5);
  plate(JACKET.far, -1.6, -length - 1.1, 3.2, 1, 0.5);
  ctx.restore();
}

function drawHead(): void {
  const ctx = standAt(xOf(JOINTS.head), yOf(JOINTS.head));
  oval(HAIR, -0.5, -0.4, 2.6, 2.7);
  oval(SKIN_TONE, 0.5, 0.3, 2.2, 2.6);
  disc(SKIN_TONE, 2.6, 0.5, 0.55);
  oval(HAIR, 0.2, -1.9, 2.8, 1.3, -0.15);
  oval('#d4a67e', -0.8, 0.3, 0.5, 0.7);
  // Sunglasses.
  line('#10151f', 0.25, -0.6, -0.4, 2, -0.4);
  plate('#10151f', 1.3, -0.6, 1.5, 1, 0.4);
  line('#a8664e', 0.25, 1.4, 1.6, 2.2, 1.7);
  ctx.restore();
}

function drawFigure(swing: number): void {
  stride = swing;
  shell.ctx.lineCap = 'round';
  drawArm(JACKET.far, JOINTS.farElbow, JOINTS.farHand);
  drawLeg(TROUSERS.far, JOINTS.farKnee, JOINTS.farFoot);
  drawLeg(TROUSERS.near, JOINTS.nearKnee, JOINTS.nearFoot);
  drawTorso();
  drawHead();
  drawArm(JACKET.sleeve, JOINTS.nearElbow, JOINTS.nearHand);
}

/** In front of the car. Where there is no cabin to step into, he fades as the door shuts. */
export function drawManOutside(): void {
  if (INTRO.ph > PHASE.shut) return;
  const swing = INTRO.ph === PHASE.walk ? Math.sin(INTRO.pph) : 0;
  const ctx = standAt(INTRO.px, G.gy + 6, OUTDOOR_SIZE * baseScale());
  seated = 0;
  ctx.globalAlpha = opacity();
  oval('rgba(0,0,0,0.3)', 0, 0.3, 6, 1.6);
  ctx.translate(0, 0.5 * swing ** 2);
  drawFigure(swing);
  ctx.restore();
}

/** In the door's opening `cab`, which is in pixels of the car's picture. */
export function drawManGettingIn(cab: readonly number[], carLeft: number): void {
  const { ctx, DW, DH } = shell;
  const left = carLeft + cab[0] * G.cs;
  const width = cab[2] * G.cs;
  const hipY = G.top + (cab[1] + 0.7 * cab[3]) * G.cs;
  const sill = G.top + (cab[1] + cab[3] - 4) * G.cs;
  const inside = INTRO.ph === PHASE.getIn ? smoothstep(INTRO.pt / 0.6) : 1;
  seated = INTRO.ph === PHASE.getIn ? smoothstep((INTRO.pt - 0.45) / 0.65) : 1;
  const scale = baseScale() * lerp(OUTDOOR_SIZE, 0.86, inside) * (1 - 0.1 * seated);
  const seatX = left + 0.4 * width;
  const standX = lerp(INTRO.px, seatX, inside);
  const standY = lerp(G.gy + 6, sill - G.cs, inside);

  // As he steps in, the body of the car hides more and more of his legs.
  const hiddenFrom = lerp(G.gy + 18, sill, smoothstep((inside - 0.3) / 0.7));
  ctx.save();
  ctx.beginPath();
  ctx.rect(0, 0, DW, DH);
  ctx.rect(left, hiddenFrom, width, DH - hiddenFrom);
  ctx.clip('evenodd');
  ctx.globalAlpha = opacity() * Math.max(0, 1 - 2 * seated);
  oval('rgba(0,0,0,0.3)', standX, standY + 1.5, 6 * scale, 1.6 * scale);
  ctx.globalAlpha = opacity();
  ctx.transform(scale, 0, 0, scale, lerp(standX, seatX, seated), lerp(standY, hipY, seated));
  drawFigure(0);
  ctx.restore();
}
