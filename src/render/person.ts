/** A jointed person in profile, for the scenes that show people large. He faces right, and is 100 units tall. */

import { lerp } from '../core/math';
import { disc, fillPath, line, oval, plate, polygon, standAt, traceRounded } from '../shell/draw/shapes';
import { shell } from '../shell/state';

/** Radians. The limbs swing forwards from hanging straight down; `lean` and `nod` tip forwards from upright. */
export const AT_EASE = {
  lean: -0.02,
  nod: 0,
  nearThigh: 0.1,
  nearShin: 0.02,
  farThigh: -0.05,
  farShin: -0.13,
  nearArm: -0.1,
  nearForearm: 0.2,
  farArm: 0.05,
  farForearm: 0.35,
};
export type Pose = typeof AT_EASE;
const JOINTS = Object.keys(AT_EASE) as (keyof Pose)[];

export interface Outfit {
  jacket: string;
  /** The stripe down the sleeve. */
  trim: string;
  trousers: string;
  shoes: string;
  skin: string;
  hair: string;
  cap?: string;
  hood?: true;
  longHair?: true;
  sunglasses?: true;
}

const BONE = { thigh: 24, shin: 23.5, ankle: 4, back: 31, shoulder: 27.5, arm: 16, forearm: 14 };
/** Laid over a colour: the side away from the light, the limbs behind the body, and the side towards the light. */
const SHADE = 'rgba(8,8,28,0.26)';
const BEHIND = 'rgba(8,8,28,0.36)';
const SHEEN = 'rgba(255,255,255,0.14)';
const DARK = '#10131c';

/** Outlines as x, y, x, y…: a limb hangs down from its joint, the trunk rises from the hip, the head from the neck. */
const THIGH = [-6.6, -5, 0, -7, 6, -5, 6.2, 8, 4.4, 22, 3.6, 27, -3.6, 27, -4.2, 20, -6.8, 6];
const SHIN = [-3.8, -3, 4.4, -3, 3.7, 8, 2.8, 20, 3.4, 24, 0, 24, -3.4, 24, -2.9, 19, -5, 7];
const ARM = [-4, -3, 0, -4.6, 4, -3, 4, 6, 3.2, 15, 2, 19, -2.8, 19, -3.8, 14, -4.6, 5];
const FOREARM = [-3.2, -2.5, 3.2, -2.5, 3.2, 5, 2.3, 12.5, 2, 13, -2, 13, -2.3, 12.5, -3.4, 5];
const TRUNK = [
  -7.2, 1, -7.4, 0, -7.4, -4, -5.8, -12, -8.6, -25, -4.6, -33, 2.6, -32, 8.4, -24, 7, -11, 7.6, -2, 7, 1.5, 6, 1.5,
];
const FACE = [-4.4, -12, 2, -14, 5.6, -11.5, 5.6, -7.6, 7.6, -5, 5.6, -4.4, 6, -2.6, 5.6, 0.4, 1, -0.4, -3.6, -4];
const HAIR = [-3.4, -2.6, -6.4, -7, -6, -13.4, 0, -15.4, 7.6, -15, 6, -10.8, 2.4, -11, 1.6, -6.6, -0.4, -8.6, -1.6, -5];
const MANE = [-1, -12, -6.4, -12.4, -7.4, -4, -10, 6, -7, 13, -3.4, 7, -1.2, -2];
const SHOE = [-3.8, -1.6, -3.4, -2, 2.4, -2, 5, 0.6, 10.6, 1.6, 10.6, 4, 9, 4, -3, 4, -4.2, 4];

/** Fills a rounded outline, which stays the current path. */
function shape(colour: string, points: readonly number[]): void {
  traceRounded(points);
  fillPath(colour);
}

/** A piece of clothing, `reach` to either side of its bone, made round by a dark and a light edge. */
function cloth(colour: string, points: readonly number[], reach: number, far: boolean): void {
  const { ctx } = shell;
  shape(colour, points);
  if (far) {
    fillPath(BEHIND);
    return;
  }
  ctx.save();
  ctx.clip();
  line(SHADE, reach, -reach, -40, -0.8 * reach, 30);
  line(SHEEN, 0.6 * reach, reach, -40, 0.7 * reach, 30);
  ctx.restore();
}

function drawLeg(outfit: Outfit, thigh: number, shin: number, far: boolean): void {
  const ctx = standAt(BONE.thigh * Math.sin(thigh), BONE.thigh * Math.cos(thigh));
  ctx.rotate(-shin);
  standAt(0, BONE.shin);
  // The foot stays flat on the ground until the heel must lift.
  ctx.rotate(shin + Math.max(0, -0.9 * shin - 0.2));
  shape(outfit.shoes, SHOE);
  if (far) fillPath(BEHIND);
  plate(far ? '#8d93a0' : '#e6e9ef', -4, 2.8, 14.4, 1.3, 0.6);
  ctx.restore();
  cloth(outfit.trousers, SHIN, 3.6, far);
  ctx.restore();
  standAt(0, 0).rotate(-thigh);
  cloth(outfit.trousers, THIGH, 5, far);
  ctx.restore();
}

function drawArm(outfit: Outfit, lean: number, arm: number, forearm: number, far: boolean): void {
  const ctx = standAt(BONE.shoulder * Math.sin(lean), -BONE.shoulder * Math.cos(lean));
  standAt(BONE.arm * Math.sin(arm), BONE.arm * Math.cos(arm)).rotate(-forearm);
  oval(outfit.skin, 0.2, BONE.forearm + 1.2, 2, 3.4);
  if (far) fillPath(BEHIND);
  cloth(outfit.jacket, FOREARM, 3, far);
  if (!far) line(outfit.trim, 1.1, 0, 0, 0, BONE.forearm - 1.5);
  ctx.restore();
  ctx.rotate(-arm);
  cloth(outfit.jacket, ARM, 3.8, far);
  if (!far) line(outfit.trim, 1.1, 0, -1.5, 0, BONE.arm);
  ctx.restore();
}

function drawHead({ skin, hair, cap, longHair, sunglasses }: Outfit): void {
  plate(skin, -2.4, -5, 5, 8, 2);
  fillPath(SHADE);
  shape(skin, FACE);
  if (longHair) shape(hair, MANE);
  shape(hair, HAIR);
  oval(skin, -0.2, -6.4, 1, 1.5);
  if (sunglasses) {
    line(DARK, 0.6, 0, -8.2, 5, -8.4);
    plate(DARK, 3.2, -8.8, 3.1, 2.4, 1);
  } else disc(DARK, 4.1, -7.9, 0.55);
  if (!cap) return;
  oval(cap, 0.1, -12.7, 6.4, 3.3);
  polygon(cap, [-6.2, -12.6, 6.4, -12.4, 11.6, -10.6, 11.2, -9.8, 4, -10.4, -6.2, -9.8]);
}

function drawTrunk(outfit: Outfit, { lean, nod }: Pose): void {
  const ctx = standAt(0, 0);
  ctx.rotate(lean);
  standAt(0.4, -BONE.back - 2.6).rotate(nod - lean);
  drawHead(outfit);
  ctx.restore();
  cloth(outfit.jacket, TRUNK, 7, false);
  line(SHADE, 2, -6.4, 0, 6.6, 0.2);
  if (outfit.hood) {
    oval(outfit.jacket, -5, -31, 5.2, 3.4, -0.6);
    fillPath(SHADE);
  } else line(outfit.trim, 1.6, -3.2, -32.2, 2.8, -30.8);
  ctx.restore();
}

/** Draws him with his hip on the origin. */
export function drawPerson(outfit: Outfit, pose: Pose): void {
  shell.ctx.lineCap = 'round';
  drawArm(outfit, pose.lean, pose.farArm, pose.farForearm, true);
  drawLeg(outfit, pose.farThigh, pose.farShin, true);
  drawLeg(outfit, pose.nearThigh, pose.nearShin, false);
  drawTrunk(outfit, pose);
  drawArm(outfit, pose.lean, pose.nearArm, pose.nearForearm, false);
}

const legHeight = (thigh: number, shin: number): number =>
  BONE.thigh * Math.cos(thigh) + BONE.shin * Math.cos(shin) + BONE.ankle;

/** How high the hip is when the lower foot stands on the ground. */
export const hipHeight = (pose: Pose): number =>
  Math.max(legHeight(pose.nearThigh, pose.nearShin), legHeight(pose.farThigh, pose.farShin));

/** A knee bends while its leg swings forwards. */
const kneeBend = (phase: number): number => 0.08 + 0.9 * Math.max(0, Math.cos(phase + 0.6)) ** 2;

/** Sets `pose` to a moment of the walk; two steps take a full turn of `phase`. */
export function stride(pose: Pose, phase: number): Pose {
  const swing = Math.sin(phase);
  pose.lean = 0.04;
  pose.nod = 0;
  pose.nearThigh = 0.08 + 0.36 * swing;
  pose.nearShin = pose.nearThigh - kneeBend(phase);
  pose.farThigh = 0.08 - 0.36 * swing;
  pose.farShin = pose.farThigh - kneeBend(phase + Math.PI);
  pose.nearArm = -0.06 - 0.3 * swing;
  pose.nearForearm = 0.3 - 0.42 * swing;
  pose.farArm = -0.06 + 0.3 * swing;
  pose.farForearm = 0.3 + 0.42 * swing;
  return pose;
}

/** Moves `pose` by `share` of the way towards `goal`. */
export function blendPose(pose: Pose, goal: Pose, share: number): Pose {
  for (const joint of JOINTS) pose[joint] = lerp(pose[joint], goal[joint], share);
  return pose;
}
