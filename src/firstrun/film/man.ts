/** The new owner: he walks up, ducks in and sits down. */

import { lerp, smoothstep } from '../../core/math';
import type { Outfit, Pose } from '../../render/person';
import { AT_EASE, blendPose, drawPerson, hipHeight, stride } from '../../render/person';
import { oval, standAt } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { INTRO, PHASE } from './reel';
import { G } from './stage';

const OWNER: Outfit = {
  jacket: '#2f7fb8',
  trim: '#f1ede4',
  trousers: '#2b3550',
  shoes: '#1a1d27',
  skin: '#dfa97e',
  hair: '#241a14',
  sunglasses: true,
};
const DUCKING: Pose = {
  ...AT_EASE,
  lean: 0.6,
  nod: 0.4,
  nearThigh: 1.1,
  nearShin: -0.5,
  farThigh: 0.9,
  farShin: -0.7,
  nearArm: 0.3,
  nearForearm: 1.2,
};
const DRIVING: Pose = {
  lean: -0.2,
  nod: 0,
  nearThigh: 1.6,
  nearShin: 0.9,
  farThigh: 1.7,
  farShin: 0.8,
  nearArm: 0.75,
  nearForearm: 1.75,
  farArm: 0.9,
  farForearm: 1.95,
};
/** His height in the street and in the cabin, in heights of the car's picture. */
const SIZE = { outdoors: 0.7, seated: 0.53 };
/** In the door's opening, as shares of it: his hip on the seat, and the window's lower edge. */
const SEAT = { x: 0.36, y: 0.73 };
const WINDOW_SILL = 0.42;
/** How much of him shows through the shut window. */
const BEHIND_GLASS = 0.72;
const SHADOW = 'rgba(0,0,0,0.3)';

const pose: Pose = { ...AT_EASE };
const scaleOf = (size: number): number => (size * G.ch) / 100;

/** In front of the car. Where there is no cabin to step into, he fades as the door shuts. */
export function drawManOutside(): void {
  if (INTRO.ph > PHASE.shut) return;
  blendPose(stride(pose, INTRO.pph), AT_EASE, INTRO.ph === PHASE.walk ? 0 : 1);
  const ctx = standAt(INTRO.px, G.gy + 6, scaleOf(SIZE.outdoors));
  ctx.globalAlpha = INTRO.ph === PHASE.shut ? Math.min(1, 3 * INTRO.door) : 1;
  oval(SHADOW, 2, 0, 20, 3.5);
  ctx.translate(0, -hipHeight(pose));
  drawPerson(OWNER, pose);
  ctx.restore();
}

const seatX = (cab: readonly number[], carLeft: number): number => carLeft + (cab[0] + SEAT.x * cab[2]) * G.cs;
const seatY = (cab: readonly number[]): number => G.top + (cab[1] + SEAT.y * cab[3]) * G.cs;

/** In the door's opening `cab`, which is in pixels of the car's picture. */
export function drawManGettingIn(cab: readonly number[], carLeft: number): void {
  const { ctx, DW, DH } = shell;
  const sill = G.top + (cab[1] + cab[3] - 4) * G.cs;
  const inside = INTRO.ph === PHASE.getIn ? smoothstep(INTRO.pt / 0.6) : 1;
  const seated = INTRO.ph === PHASE.getIn ? smoothstep((INTRO.pt - 0.45) / 0.65) : 1;
  const scale = scaleOf(lerp(SIZE.outdoors, SIZE.seated, 0.8 * inside + 0.2 * seated));
  const x = lerp(INTRO.px, seatX(cab, carLeft), inside);
  const feet = lerp(G.gy + 6, sill + 8 * scale, inside);
  blendPose(Object.assign(pose, AT_EASE), DUCKING, inside);
  const hip = lerp(feet - scale * hipHeight(pose), seatY(cab), seated);
  blendPose(pose, DRIVING, seated);

  ctx.save();
  ctx.globalAlpha = 1 - inside;
  oval(SHADOW, x + 2 * scale, G.gy + 6, 20 * scale, 3.5 * scale);
  // As he steps in, the body of the car hides more and more of his legs.
  ctx.beginPath();
  ctx.rect(0, 0, lerp(DW, carLeft + (cab[0] + cab[2]) * G.cs, inside), lerp(DH, sill, smoothstep(inside / 0.8)));
  ctx.clip();
  ctx.globalAlpha = INTRO.ph === PHASE.shut ? Math.min(1, 3 * INTRO.door) : 1;
  ctx.transform(scale, 0, 0, scale, x, hip);
  drawPerson(OWNER, pose);
  ctx.restore();
}

/** At the wheel, seen through the window of the shut door. */
export function drawManDriving(cab: readonly number[], carLeft: number): void {
  const { ctx, DW } = shell;
  const scale = scaleOf(SIZE.seated);
  ctx.save();
  ctx.beginPath();
  ctx.rect(0, 0, DW, G.top + (cab[1] + WINDOW_SILL * cab[3]) * G.cs);
  ctx.clip();
  ctx.globalAlpha = BEHIND_GLASS;
  ctx.transform(scale, 0, 0, scale, seatX(cab, carLeft), seatY(cab));
  drawPerson(OWNER, DRIVING);
  ctx.restore();
}
