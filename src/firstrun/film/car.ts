/** The filmed car, with its door, its turning wheels and its driver. */

import { clamp01, TAU } from '../../core/math';
import { softShadow } from '../../render/shadow';
import { drawFlame } from '../../render/tailpipe';
import { box, plate, standAt } from '../../shell/draw/shapes';
import { img, imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { tireRadius } from '../../vehicle/cars';
import { drawManDriving, drawManGettingIn } from './man';
import { INTRO, PHASE } from './reel';
import { cabinPicture, doorPicture, drivenWheel, filmedCar, G, introDoorMeta, introHero } from './stage';

/** What serves as the door of a car without door pictures, as shares of its picture. */
const SLICE = { x: 0.4, y: 0.3, w: 0.2, h: 0.44 };
/** Two door frames cross-fade in the last share of the step between them. */
const CROSS_FADE = 0.3;
/**
 * Radians between the stacked copies of a wheel at launch; the third trails the first by 0.24.
 */
const BLUR_TURN = 0.12;

/**
 * `rect` is x, y, width and height in pixels of the car's picture, which `G.cs` scales to the
 * screen. A picture that is not ready is skipped. The alpha ends at 1, whatever it was before.
 */
function overlay(name: string, rect: readonly number[], left: number, alpha: number): void {
  if (alpha <= 0.01 || !imgOk(name)) return;
  const { ctx } = shell;
  ctx.globalAlpha = Math.min(1, alpha);
  ctx.drawImage(img(name), left + rect[0] * G.cs, G.top + rect[1] * G.cs, rect[2] * G.cs, rect[3] * G.cs);
  ctx.globalAlpha = 1;
}

/**
 * Door pictures count from 1, `frames` from 0. With four frames and the door at 0.7, the position
 * is 2.8: picture 2 is reached, and picture 3 has faded in by (0.8 - 0.7) / 0.3, a third. Fully
 * open, `reached` stops at 3, so picture 4 shows alone.
 */
function drawDoorLeaf(frames: readonly (readonly number[])[], left: number): void {
  const position = INTRO.door * frames.length;
  const reached = Math.min(frames.length - 1, Math.floor(position));
  const beyond = position - reached;
  // The first picture has none before it to hold, so it fades in over its whole step.
  const next = reached === 0 ? beyond : clamp01((beyond - 1 + CROSS_FADE) / CROSS_FADE);
  if (reached > 0) overlay(doorPicture(INTRO.car, reached), frames[reached - 1], left, 1 - next);
  overlay(doorPicture(INTRO.car, reached + 1), frames[reached], left, next);
}

function drawSlicedDoor(hero: HTMLCanvasElement, left: number): void {
  const { door } = INTRO;
  const w = SLICE.w * G.cw;
  const h = SLICE.h * G.ch;
  // The origin is the middle of the slice's right edge, so the scaling below folds the leaf
  // towards that edge like a hinge.
  const ctx = standAt(left + SLICE.x * G.cw + w, G.top + SLICE.y * G.ch + h / 2);
  // The dark opening is painted before the scaling, so it keeps its size while the leaf narrows to
  // 0.18 of its width.
  box(`rgba(8,10,14,${0.85 * Math.min(1, 1.5 * door)})`, 4 - w, 4 - h / 2, w - 8, h - 8);
  ctx.scale(1 - 0.82 * door, 1 + 0.22 * door);
  ctx.drawImage(
    hero,
    SLICE.x * hero.width,
    SLICE.y * hero.height,
    SLICE.w * hero.width,
    SLICE.h * hero.height,
    -w,
    -h / 2,
    w,
    h,
  );
  box(`rgba(0,0,0,${0.35 * door})`, -w, -h / 2, w, h);
  ctx.restore();
}

/** True when the man has been drawn in the doorway. */
function drawDoor(hero: HTMLCanvasElement, left: number): boolean {
  // Only the first door picture decides between the two kinds of door; a later one that is not
  // ready is left out by `overlay`.
  const pictures = introDoorMeta();
  if (!pictures || !imgOk(doorPicture(INTRO.car, 1))) {
    drawSlicedDoor(hero, left);
    return false;
  }
  const gettingIn = INTRO.ph >= PHASE.getIn;
  // Cabin, man and leaf go from back to front, so the leaf covers him. The cabin is opaque once
  // the door is a third open.
  overlay(cabinPicture(INTRO.car), pictures.cab, left, 3 * INTRO.door);
  if (gettingIn) drawManGettingIn(pictures.cab, left);
  drawDoorLeaf(pictures.door, left);
  return gettingIn;
}

/** Turns the wheel that is painted into the car's picture. */
function drawWheel(hero: HTMLCanvasElement, left: number, wheel: number): void {
  const C = filmedCar();
  const [x, y] = C.wheels[wheel];
  const radius = tireRadius(C, wheel);
  // Pixels of the hero picture per unit of the car's own measures, to cut out the square around
  // the wheel.
  const pixels = hero.width / C.W;
  const side = 2 * radius * pixels;
  const ctx = standAt(left + x * G.cs, G.top + y * G.cs, G.cs);
  ctx.beginPath();
  // Half a screen pixel inside the tyre's edge, so that the turning square shows no rim of its
  // surroundings.
  ctx.arc(0, 0, radius - 0.5 / G.cs, 0, TAU);
  ctx.clip();
  ctx.rotate(INTRO.wheelA);
  // At launch two fainter copies, each turned back a little, blur the first, opaque one.
  for (let copy = 0; copy < (INTRO.ph === PHASE.launch ? 3 : 1); copy++) {
    ctx.drawImage(
      hero,
      x * pixels - side / 2,
      y * pixels - side / 2,
      side,
      side,
      -radius,
      -radius,
      2 * radius,
      2 * radius,
    );
    ctx.globalAlpha = 0.35;
    ctx.rotate(-BLUR_TURN);
  }
  ctx.restore();
}

function drawSpeed(left: number): void {
  // The flame flickers: on and off for 1/22 s each.
  if (INTRO.ph === PHASE.burnout && Math.floor(22 * INTRO.pt) % 2 === 1) {
    drawFlame(left + 0.03 * G.cw, G.gy - 0.115 * G.ch, 12);
  }
  if (INTRO.carV <= 200) return;
  const length = 0.08 * INTRO.carV;
  for (let i = 0; i < 4; i++)
    box('rgba(200,215,235,0.22)', left - 10 - length, G.top + G.ch * (0.3 + 0.12 * i) - 1, length, 2);
}

/** True when the man has been drawn with the car. */
export function drawFilmedCar(): boolean {
  const { ctx } = shell;
  const hero = introHero();
  const left = INTRO.carX + (Math.random() - 0.5) * INTRO.shake;
  // The body tilts about a point on the ground near its rear, so the nose on the right rises. The
  // shadow is drawn before this and stays level.
  const pivot = left + 0.25 * G.cw;
  softShadow(left + G.cw / 2, G.gy - 3, 0.6 * G.cw, 17, 0.95);
  ctx.save();
  ctx.translate(pivot, G.gy);
  // The speed's share of the tilt stops growing at 750.
  ctx.rotate(-0.012 * INTRO.spin - Math.min(0.03, 0.00004 * INTRO.carV));
  ctx.translate(-pivot, -G.gy);
  if (hero) ctx.drawImage(hero, left, G.top, G.cw, G.ch);
  else plate('#242a36', left + 0.05 * G.cw, G.top + 0.35 * G.ch, 0.9 * G.cw, 0.4 * G.ch, 18);
  const cab = introDoorMeta()?.cab;
  // Drawn before the door, so that the closing leaf passes over him.
  if (hero && cab && INTRO.ph >= PHASE.shut) drawManDriving(cab, left);
  const manDrawn = hero !== null && INTRO.door > 0.01 && drawDoor(hero, left);
  for (let wheel = 0; hero && INTRO.wheelA > 0 && wheel < 2; wheel++) {
    // Before the launch the car stands on its other wheel, so only the driven one turns.
    if (INTRO.ph === PHASE.launch || wheel === drivenWheel()) drawWheel(hero, left, wheel);
  }
  drawSpeed(left);
  ctx.restore();
  return manDrawn;
}
