/** The gates of elimination races and of lane levels, and the finish. */

import { activeLevel, LS } from '../../../drive/level';
import { MPR } from '../../../drive/netRace';
import { vipDropState } from '../../../drive/signals';
import { _L } from '../../../i18n/text';
import { roundRect } from '../../../shell/canvas';
import { box, line, strokePath } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { HORIZON } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { bakedProp, dayProp } from '../../scenery/props';
import { render } from '../../state';
import { rightEdge, roadX } from '../scene';
import { paintBoard, paintChequers, paintPost } from './furniture';
import { SURFACE } from './placing';

const PASSED = '#54c47a';
const AHEAD = '#ffd166';
const FINISH = '#4ecdc4';

function inView(distance: number): boolean {
  const x = roadX(distance);
  return x >= -80 - render.FOVL && x <= rightEdge() + 80;
}

/** The board on top of a gate's mast, and the half width of the mast. */
const BOARD = { x: -42, y: -84, w: 84, h: 22 };
const MAST = 5;
const FINISH_LINE = { x: -12, y: SURFACE.top, w: 24, h: SURFACE.height };

/** A lattice mast on the far kerb, with an empty board. */
const drawMast = dayProp([BOARD.x - 1, BOARD.y - 1, -BOARD.x + 2, 9], () => {
  for (let y = -2, side = 1; y > -62; y -= 8, side = -side) line('#7d8796', 1.1, side * MAST, y, -side * MAST, y - 8);
  for (const x of [-MAST, MAST]) paintPost(x, 4, 68, 2.2);
  paintBoard(BOARD, '#12161c', '#59616e');
});

const drawChequers = bakedProp([BOARD.x, BOARD.y - 10, -BOARD.x, SURFACE.top + SURFACE.height], (c) => {
  paintChequers({ ...BOARD, y: BOARD.y - 9, h: 9 }, 2);
  c.globalAlpha = 0.88;
  paintChequers(FINISH_LINE, 10);
});

function drawSignedMast(x: number, text: string, colour: string): void {
  drawMast(x, HORIZON);
  roundRect(x + BOARD.x + 1.6, HORIZON + BOARD.y + 1.6, BOARD.w - 3.2, BOARD.h - 3.2, 2);
  strokePath(colour, 1.4);
  label(text, x, HORIZON + BOARD.y + BOARD.h / 2 + 0.8, boldFont(13), colour, 'center', BOARD.w - 10);
}

/** A bar of light across all lanes at a distance (m), under a mast that names it. */
export function gateBar(distance: number, text: string, colour: string): void {
  if (!inView(distance)) return;
  const { ctx } = shell;
  const x = roadX(distance);
  const top = HORIZON + SURFACE.top;
  ctx.globalAlpha = 0.14;
  for (let half = 18; half > 0; half -= 6) box(colour, x - half, top, 2 * half, SURFACE.height);
  ctx.globalAlpha = 1;
  box(colour, x - 2, top, 4, SURFACE.height);
  drawSignedMast(x, text, colour);
}

function drawFinish(distance: number): void {
  if (!inView(distance)) return;
  drawSignedMast(roadX(distance), _L('FİNİŞ'), FINISH);
  drawChequers(roadX(distance), HORIZON);
}

function drawRaceGates(): void {
  for (let i = 0; i < MPR.gates.length; i++) {
    const { d, pay, openT } = MPR.gates[i];
    if (!inView(d)) continue;
    const name = `${_L('KAPI ')}${i + 1}`;
    const left = openT + pay - S.time;
    if (i < MPR.gi) gateBar(d, name, PASSED);
    else if (!openT) gateBar(d, name, AHEAD);
    else gateBar(d, left > 0 ? `${name} ${Math.round(left)}` : name, left < 2 ? '#ff4d3f' : '#ff9f43');
  }
  drawFinish(MPR.dist);
}

function drawLevelGates(): void {
  const level = activeLevel();
  if (!level) return;
  // A passenger's ride ends in its zone, not at a line.
  if (level.goalDist && !vipDropState(level, S.dist)) drawFinish(level.goalDist);
  if (!level.gates) return;
  for (let i = 0; i < level.gates.length; i++) {
    const { d, add } = level.gates[i];
    if (inView(d)) gateBar(d, `${_L('KAPI ')}${i + 1} +${add}`, i < LS.gi ? PASSED : AHEAD);
  }
}

export function drawGates(): void {
  if (!MPR.on) drawLevelGates();
  else if (MPR.mode === 'elim') drawRaceGates();
}
