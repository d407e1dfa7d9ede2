/** What floats on the water band, with its waterline near `y`. */
import { shell } from '../../shell/state';
import { _nite } from '../darkness';
import { box, disc, fillPath, polygon, standAt } from '../paint';
import { vapurCiz } from './ferry';

const WHITE = '#f4f7fb';
const BLUE = '#2f6fb0';
const GLASS = '#6f8fb0';
const LIT = '#ffd98a';
const CONTAINERS = ['#c8503f', '#3f7fb8', '#d6a23a', '#4f9a62', '#8a62a8'];
const CARGO_HULL = [-64, -16, 60, -16, 56, 0, -60, 0];

/** Equal boxes from `from` up to `to`. */
function boxRow(colour: string, from: number, to: number, step: number, y: number, w: number, h: number): void {
  shell.ctx.fillStyle = colour;
  for (let x = from; x <= to; x += step) shell.ctx.fillRect(x, y, w, h);
}

export function drawCruiseShip(x: number, y: number, s: number): void {
  if (vapurCiz(x, y, s, false)) return;
  const night = _nite();
  const windows = night ? LIT : GLASS;
  const ctx = standAt(x, y, s);
  boxRow(WHITE, -24, -4, 20, -58, 9, 16);
  boxRow(BLUE, -24, -4, 20, -58, 9, 4);
  box('#e6ecf3', -30, -44, 46, 8);
  box(WHITE, -44, -36, 78, 10);
  box('#e6ecf3', -56, -26, 104, 13);
  boxRow(windows, -52, 42, 7, -23, 4, 4);
  boxRow(windows, -40, 28, 7, -33, 4, 4);
  if (night) boxRow(LIT, -26, 11, 7, -41.5, 3, 3);

  ctx.beginPath();
  ctx.moveTo(-70, -13);
  ctx.lineTo(71, -13);
  ctx.lineTo(60, 3);
  ctx.lineTo(-62, 3);
  ctx.quadraticCurveTo(-71, 0, -70, -13);
  fillPath(WHITE);
  box(BLUE, -68, -5, 132, 3);
  for (let hole = -58; hole <= 56; hole += 8) disc(windows, hole, -8, 1.3);
  boxRow('#f08a3c', -50, 36, 14, -15.2, 8, 2.4);
  ctx.restore();
}

export function drawCargoShip(x: number, y: number, s: number): void {
  if (vapurCiz(x, y, s, true)) return;
  const night = _nite();
  const ctx = standAt(x, y, s);
  polygon('#39414e', CARGO_HULL);
  box('#a8322f', -62, -6, 120, 6);
  for (let tier = 0; tier < 2; tier++) {
    for (let left = -56; left <= 40; left += 16) {
      box(CONTAINERS[(Math.abs(Math.trunc(left / 16)) + tier) % CONTAINERS.length], left, -22 - 10 * tier, 14, 9);
    }
  }
  box('#2a2f3a', 46, -44, 4, 10);
  box(WHITE, 40, -34, 16, 18);
  box(night ? LIT : '#4f86b8', 42, -31, 12, 4);
  if (night) {
    disc('#ff5a4a', -62, -18, 1.4);
    disc('#54e08a', 58, -18, 1.4);
    boxRow(LIT, -58, 52, 12, -9, 2, 2);
  }
  ctx.restore();
}

/** A wooden jetty whose deck lies on `y`. */
export function drawJetty(x: number, y: number): void {
  boxRow('#54402c', x, x + 45.5, 9, y, 3, 8);
  box('#8a6238', x, y - 4, 46, 4);
}
