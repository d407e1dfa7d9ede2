/** What stands along the far edge of the road, each at its base point. */
import { activeLevel } from '../../career/state';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { nightRun } from '../darkness';
import { hash } from '../hash';
import { drawLampHead, drawLampLight, giLamba } from '../lights/lampQueue';
import { box, disc, label, line, oval, standAt, strokePath } from '../paint';

const LAMP_POST = '#39414e';
const METAL = '#7b8594';

export function drawStreetLight(x: number, y: number): void {
  const ctx = standAt(x, y);
  ctx.lineCap = 'round';
  line(LAMP_POST, 4, 0, 0, 0, -64);
  ctx.beginPath();
  ctx.moveTo(0, -64);
  ctx.quadraticCurveTo(4, -72, 22, -70);
  strokePath(LAMP_POST, 3);
  ctx.restore();

  if (!nightRun() && !activeLevel()?.winter) drawLampHead(x, y, '#9aa3b0');
  else if (!giLamba(x, y)) drawLampLight(x, y);
}

/** A speed limit; the roadside slot decides which. */
export function drawRoadSign(x: number, y: number, slot: number): void {
  if (shell.GQN === 0) return;
  box(METAL, x - 1.5, y - 34, 3, 34);
  disc('#f4f6f9', x, y - 42, 10);
  strokePath('#d63c32', 3);
  label(hash(slot + 200) > 0.5 ? '70' : '50', x, y - 41.5, boldFont(9), '#171c26');
}

export function drawBusStop(x: number, y: number): void {
  if (shell.GQN === 0) return;
  box('rgba(140,195,235,0.38)', x + 2, y - 32, 26, 20);
  box('#59616e', x - 2, y - 34, 3, 34);
  box('#59616e', x + 30, y - 34, 3, 34);
  box('#39414e', x - 6, y - 40, 44, 6);
  box('#8a6238', x, y - 12, 32, 4);
  box(METAL, x - 8.7, y - 41, 1.4, 41);
  disc('#2f7dc8', x - 8, y - 44, 4);
  box('#f4f6f9', x - 10, y - 45.2, 4, 2.4);
}

export function drawFountain(x: number, y: number): void {
  if (shell.GQN === 0) return;
  oval('#98a1ad', x + 12, y - 3, 20, 6);
  oval('#7fb8dc', x + 12, y - 4.2, 16.5, 3.4);
  box('#b4bcc6', x + 9, y - 20, 6, 18);
  oval('#a9d8f2', x + 12, y - 20, 8, 3);
  box('#d4edfb', x + 11, y - 27, 2, 9);
}
