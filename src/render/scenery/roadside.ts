/** What stands along the far edge of the road, each at its base point. */

import { activeLevel } from '../../drive/level';
import { nightRun } from '../../drive/weather/darkness';
import { box, disc, fillPath, line, oval, plate, polygon, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { hash } from '../hash';
import { giLamba } from '../lights/lampQueue';
import { drawLampLight } from '../lights/streetLamp';
import { dayProp, litProp, sideways } from './props';

const GROUND_SHADOW = 'rgba(10,14,20,0.28)';

/** A round steel post between two x. */
const steel = (left: number, right: number) =>
  sideways(left, right, [
    [0, '#8d97a5'],
    [0.3, '#c3cbd6'],
    [1, '#414a58'],
  ]);

/**
 * Lit like the steel, brightest 30% of the way from the left: for the fountain's bowl, from 4 to
 * 20, that is at x = 8.8.
 */
const stone = (left: number, right: number) =>
  sideways(left, right, [
    [0, '#c9c6bd'],
    [0.3, '#dedbd2'],
    [1, '#7f8288'],
  ]);

/**
 * The post stands on the base point and its arm reaches right, so the extent is lopsided. The
 * extent also sizes the picture and the tint, so it has to grow with anything painted further out.
 */
const drawLampPost = dayProp([-6, -74, 33, 4], (c) => {
  oval(GROUND_SHADOW, 2, 2, 7, 1.4);
  c.beginPath();
  c.moveTo(0, -58);
  c.bezierCurveTo(0, -69, 6, -71, 21, -70);
  // The same path is stroked twice, broad and dark and then narrow and light, which makes the arm
  // look round.
  strokePath('#5d6775', 1.9);
  strokePath('#a9b2be', 0.7);
  polygon(steel(-1.9, 1.9), [-1.9, 0, -1, -59, 1, -59, 1.9, 0]);
  plate(steel(-2.7, 2.7), -2.7, -9, 5.4, 11, 1);
  box('#4a5361', -3.8, 1, 7.6, 1.4);

  oval('#d9dee4', 24.5, -68, 4.8, 1.9);
  c.beginPath();
  c.moveTo(17, -70.8);
  c.quadraticCurveTo(29, -73.4, 31.5, -68.4);
  c.lineTo(18, -68.2);
  fillPath(
    verticalGradient(-72, -68, [
      [0, '#b5bdc8'],
      [1, '#414a58'],
    ]),
  );
});

/**
 * The post is a baked picture, but its light is decided at each call. giLamba is asked only on a
 * night run or a winter level, and drawLampLight runs only if it answers with something falsy.
 */
export function drawStreetLight(x: number, y: number): void {
  drawLampPost(x, y);
  if ((nightRun() || activeLevel()?.winter) && !giLamba(x, y)) drawLampLight(x, y);
}

/**
 * Three discs about one centre leave a pale rim 0.6 wide and a red ring 2.7 wide around the white
 * middle.
 */
function paintLimitFace(limit: string): void {
  disc('#e9edf2', 0, -42, 11.5);
  disc('#d0322a', 0, -42, 10.9);
  const face = verticalGradient(-50, -34, [
    [0, '#ffffff'],
    [1, '#dfe4ea'],
  ]);
  disc(face, 0, -42, 8.2);
  label(limit, 0, -41.5, boldFont(9), '#171c26');
}

/** Its face throws the headlights back, so the night does not dim it. */
function speedLimit(limit: string) {
  // One closure serves both as part of the sign and as its lights, so the face that goes over the
  // tint lies exactly on the tinted one.
  const paintFace = () => paintLimitFace(limit);
  const paint = () => {
    oval(GROUND_SHADOW, 1.5, 2, 4.5, 1.1);
    box(steel(-1.1, 1.1), -1.1, -34, 2.2, 36);
    // The sign's back, shifted a little to the right and down, shows as a thin edge behind the
    // face.
    disc('#59616e', 0.6, -41.6, 11.5);
    paintFace();
  };
  return litProp([-13, -55, 13, 4], paint, paintFace);
}
/**
 * Both drawers are made once, at load. Pictures are looked up by their painter, so a drawer made
 * anew for each call would never find its earlier picture.
 */
const drawLimit50 = speedLimit('50');
const drawLimit70 = speedLimit('70');

/** Whether a roadside slot's random `pick` means a speed sign. */
export const picksSign = (pick: number): boolean => pick > 0.44 && pick <= 0.6;

/** A speed limit; the roadside slot decides which. */
export function drawRoadSign(x: number, y: number, slot: number): void {
  // The slot number alone picks between the two limits, so a sign does not change while it is in
  // view.
  if (shell.GQN > 0) (hash(slot + 200) > 0.5 ? drawLimit70 : drawLimit50)(x, y);
}

function paintShelter(): void {
  oval(GROUND_SHADOW, 17, 1.5, 22, 2);
  box('rgba(150,200,232,0.42)', 0, -34, 31, 30);
  polygon('rgba(255,255,255,0.22)', [3, -4, 15, -34, 21, -34, 9, -4]);
  box('rgba(255,255,255,0.5)', 0, -21, 31, 0.7);
  box('#39414e', 21, -31, 8, 14);
  box('#e9edf2', 21.8, -30.2, 6.4, 12.4);
  // Five lines of print, from y = -28.5 to -20.5, which stay inside the panel that ends at -17.8.
  for (let y = -28.5; y < -19; y += 2) box('#7f93ab', 22.8, y, 4.4, 0.6);
  for (const x of [3, 27]) box('#39414e', x, -10, 1.4, 11);
  box('#a67a48', 1, -12, 29, 1.6);
  box('#6d4c2a', 1, -10.4, 29, 1);
  for (const x of [-1.5, 30.5]) box(steel(x, x + 2), x, -35, 2, 37);
  const roof = verticalGradient(-40, -35, [
    [0, '#8793a3'],
    [1, '#2c333f'],
  ]);
  plate(roof, -6, -39, 44, 4.5, 2);
  box(steel(-8.7, -7.3), -8.7, -41, 1.4, 43);
  disc('#f4f6f9', -8, -44, 4.4);
  disc('#2f7dc8', -8, -44, 3.8);
  plate('#f4f6f9', -10.2, -45.6, 4.4, 3, 0.7);
}

/**
 * Goes over the tint at night: a glow that fades from the roof down to the ground, a tube under
 * the roof, and the timetable again. The last box repeats the panel's rectangle in paintShelter
 * and must move with it.
 */
function paintShelterLights(): void {
  const lit = verticalGradient(-34.5, 1, [
    [0, 'rgba(214,236,255,0.6)'],
    [1, 'rgba(214,236,255,0.08)'],
  ]);
  box(lit, 0.5, -34.5, 30, 35.5);
  box('#f4faff', 4, -34.8, 23, 1);
  box('rgba(255,244,220,0.75)', 21.8, -30.2, 6.4, 12.4);
}

/**
 * The bounds just hold the outermost parts: the round sign reaches x = -12.4 and y = -48.4, the
 * ground shadow x = 39 and y = 3.5.
 */
const drawShelter = litProp([-13, -49, 40, 4], paintShelter, paintShelterLights);

export function drawBusStop(x: number, y: number): void {
  if (shell.GQN > 0) drawShelter(x, y);
}

const drawBasin = dayProp([-10, -30, 35, 5], (c) => {
  oval(GROUND_SHADOW, 13, 2, 21, 2.2);
  plate(stone(-7, 31), -7, -5, 38, 7, 1.5);
  oval('#e4e2db', 12, -5, 20, 3);
  oval('#5fa6cf', 12, -5.2, 17, 1.9);
  polygon(stone(9, 15), [8.5, -5, 10.6, -10, 10.6, -18, 13.4, -18, 13.4, -10, 15.5, -5]);
  c.beginPath();
  // The angles 0 to PI give the lower half of the ellipse, because y points down; that is the
  // upper bowl, and the water's surface closes it.
  c.ellipse(12, -20, 8, 3.6, 0, 0, Math.PI);
  fillPath(stone(4, 20));
  oval('#a9d8f2', 12, -20, 8, 1.2);
  line('rgba(232,246,255,0.9)', 1.3, 12, -20, 12, -27);
  c.beginPath();
  for (const reach of [-14, -11, -6, 6, 11, 14]) {
    c.moveTo(12, -25);
    // The outer jets fall into the basin at -5.5, the two at 6 units into the upper bowl at -20.
    // The control point at -34 lies above the extent, but the curves peak near -28.5 and so are
    // not cut off.
    c.quadraticCurveTo(12 + 0.8 * reach, -34, 12 + reach, Math.abs(reach) > 8 ? -5.5 : -20);
  }
  strokePath('rgba(222,242,255,0.6)', 0.6);
});

export function drawFountain(x: number, y: number): void {
  if (shell.GQN > 0) drawBasin(x, y);
}
