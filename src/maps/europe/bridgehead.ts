/** The tower of red sandstone at each end of the Rhine bridge. x counts from its left edge. */

import { box, fillPath, strokePath } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import {
  every,
  fading,
  glazeAcross,
  glazeDown,
  glow,
  grain,
  ledge,
  recess,
  sheen,
  varyStones,
} from '../routes/brushes';
import type { Gate } from '../routes/routeMap';
import { paintBoard, yazi } from '../routes/signs';
import { glowing, lettered, slowStanding } from '../routes/sprites';
import { ink, stage } from '../routes/stage';

/**
 * The tower's y runs up from 0 at its foot, so the 400 units of height are negative. A shift by
 * half of W centres the picture on its post when it is painted.
 */
const W = 190;
const TOP = -400;
const COURSE = 18;
// biome-ignore format: a table
const WINDOWS = [[45, -182, 10, 22], [135, -182, 10, 22], [89, -292, 12, 26]];

function paintAshlar(): void {
  const joint = ink('#9c6a56', '#3e302a');
  box(ink('#b5806a', '#4a3a33'), 0, TOP, W, -TOP);
  varyStones([0, TOP + 6, W, -TOP - 6], 44, COURSE, 0.09, [22, 0]);
  // The joints follow the grid given to `varyStones` above: stones of 44 by 18, with alternate
  // courses shifted by half a stone, 22. If one changes without the other, the tints run across
  // the joints.
  for (let course = 0, y = TOP + 6; y < 0; course++, y += COURSE) {
    box(joint, 0, y, W, 1.6);
    every(44, course % 2 ? 0 : 22, W, (x) => box(joint, x, y, 1.6, COURSE));
  }
  // The corner stones interlock: the left edge has one in one course, the right edge in the next.
  every(2 * COURSE, TOP, 0, (y) => {
    ledge(ink('#c99880', '#55443c'), 0, y, 16, COURSE, 2);
    ledge(ink('#c99880', '#55443c'), W - 16, y + COURSE, 16, COURSE, 2);
  });
  ledge(ink('#8e5c48', '#3a2d28'), -6, -205, W + 12, 10, 14);
  ledge(ink('#8e5c48', '#3a2d28'), -6, -320, W + 12, 8, 12);
  // The shade ends at 110 + 86 = 196, which is W + 6, so that it also covers the cornices where
  // they jut out.
  glazeAcross(fading(0, 0.22), 110, TOP, W - 104, -TOP);
  glazeDown(fading(0, 0.3), 0, -50, W, 50);
  grain('stone', 0.34);
}

function paintOpenings(): void {
  const { ctx } = shell;
  const dark = ink('#2a2220', '#14100e');
  ctx.beginPath();
  ctx.moveTo(50, 0);
  ctx.lineTo(50, -88);
  ctx.quadraticCurveTo(95, -140, 140, -88);
  ctx.lineTo(140, 0);
  // The stroke comes before the fill, which hides its inner half and leaves a thin rim outside the
  // arch. The same path then serves as the clip, so nothing may begin a new path before `clip`.
  strokePath(sheen(0.2), 5);
  fillPath(dark);
  ctx.save();
  ctx.clip();
  // The passage's right wall catches some light.
  box(ink('#6e4c3e', '#261d1a'), 118, -114, 22, 114);
  varyStones([118, -106, 22, 106], 11, COURSE, 0.1);
  glazeAcross(fading(0.8, 0), 118, -114, 22, 114);
  // The arch's crown lies at -114, midway between the springing at -88 and the control point at
  // -140. The wall and its shades therefore start there.
  glazeDown(fading(0.7, 0), 50, -114, 90, 70);
  ctx.restore();
  for (const [x, y, w, h] of WINDOWS) {
    recess(dark, x, y, w, h);
    // The lit pane is 2 units narrower on each side than its recess, which stays visible as a dark
    // frame.
    if (stage.night) box('#ffd690', x + 2, y + 4, w - 4, h - 6);
  }
}

/** The plate with the river's name. */
function euRhein(): void {
  const letters = ink('#f4f6f4', '#9fb0c4');
  paintBoard(ink('#1d4f9e', '#1a3462'), letters, [50, -141, 90, 22], 2.5, 1.6);
  yazi('Rhein', letters, 95, -129.5, 15, 76);
}

const TOWER = lettered(
  slowStanding('ankraj', [-W / 2 - 6, TOP, W / 2 + 6, 0], function* () {
    // Both paint steps rely on this shift, so it has to outlast the yield between them.
    shell.ctx.translate(-W / 2, 0);
    paintAshlar();
    yield;
    paintOpenings();
    euRhein();
  }),
);

/**
 * The light repeats the window places of `WINDOWS` by hand, 2 units wider on each side: the window
 * at 45 to 55 glows from 43 to 57. Move both together.
 */
const TOWER_LIGHT = glowing('ankrajL', [-66, -304, 66, -72], () => {
  const window = 'rgba(255,214,150,0.32)';
  shell.ctx.translate(-W / 2, 0);
  glow(window, 43, -180, 14, 22);
  glow(window, 133, -180, 14, 22);
  glow(window, 87, -290, 16, 24);
  glow('rgba(255,200,120,0.18)', 50, -118, 90, 30);
});

export const euAnkraj: Gate = { sprite: () => TOWER, light: TOWER_LIGHT };
