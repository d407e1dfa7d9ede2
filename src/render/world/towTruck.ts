/** The tow truck (çekici) that fetches a broken car, with its rope and hook. */

import { clamp, clamp01, lerp, smoothstep } from '../../core/math';
import {
  box,
  disc,
  fillPath,
  line,
  plate,
  polygon,
  standAt,
  strokePath,
  verticalGradient,
} from '../../shell/draw/shapes';
import { img, imgOk } from '../../shell/images';
import { OWN_X } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { keptGradient } from '../bake';
import { throb } from '../hud/style';
import { laneGroundY, laneOwnS, laneView } from '../lanes';
import { drawLight } from '../lights/textures';
import { carShadow } from '../shadow';

const PICTURE = 'cekici';
/** Seconds after the call at which the truck stands, the hook sits, and both pull away. */
const ARRIVED = 1.4;
const HOOKED = 1.75;
const PULLING = 2.2;
/** The wheels stand this far below the point that the truck is drawn at. */
const WHEEL_DROP = 50;
/** The beacon on the picture's cab, as shares of its size, and how far it glows. */
const BEACON = { x: 0.66, y: 0.07, glow: 17 };
const CAB_WINDOW = [32, -7, 46, -7, 55, 8, 32, 8];

/** The tow truck's ("çekici") picture. */
export const CEK4 = {
  /** The picture has the wrong shape: the drawn truck serves for the rest of the launch. */
  bad: false,
  /** The picture's proportions, its boom tip as shares of them, and its drawn width. */
  W: 700,
  H: 274,
  TX: 0.1526,
  TY: 0.1663,
  GW: 152,
  /** Whether the last truck was the picture, and where its boom tip then stood. */
  on: false,
  tx: 0,
  ty: 0,
};

/** The truck's picture, if it has loaded and has the right shape. The first call asks for it. */
export function cek4Img(): HTMLImageElement | null {
  if (CEK4.bad || !imgOk(PICTURE)) return null;
  const picture = img(PICTURE);
  CEK4.bad = Math.abs(picture.naturalWidth / picture.naturalHeight - CEK4.W / CEK4.H) > 0.03;
  return CEK4.bad ? null : picture;
}

/** How far truck and car have pulled away to the right. */
export function towOffset(): number {
  return S.tow > PULLING ? ((S.tow - PULLING) / 1.8) ** 2 * 440 : 0;
}

const cabPaint = keptGradient('towCab', () =>
  verticalGradient(-12, 34, [
    [0, '#ffb347'],
    [1, '#d9771c'],
  ]),
);

function drawPlainTruck(x: number, y: number): void {
  const ctx = standAt(x, y);
  box('#232b38', -58, 27, 112, 7);
  plate('#59616e', -62, 18, 80, 10, 2);
  ctx.lineCap = 'round';
  line('#7b8594', 6, -14, 20, -52, 2);
  disc('#c8d2e0', -52, 2, 3.6);
  ctx.beginPath();
  ctx.moveTo(16, 34);
  ctx.lineTo(16, -12);
  ctx.lineTo(48, -12);
  ctx.quadraticCurveTo(62, 6, 62, 18);
  ctx.lineTo(62, 34);
  fillPath(cabPaint());
  polygon('#1b2533', CAB_WINDOW);
  plate(Math.sin(12 * S.time) > 0 ? '#ffb020' : '#8a5410', 26, -17, 12, 5, 2);
  box('#fff3c9', 58, 19, 4, 5);
  for (let wheel = -40; wheel <= 36; wheel += 76) {
    disc('#10141c', wheel, 38, 13);
    disc('#8593a8', wheel, 38, 5.5);
  }
  ctx.restore();
}

/** Draws the truck centred on `x`, with its wheels on `y` + 50. */
export function drawTowTruck(x: number, y: number): void {
  const picture = cek4Img();
  CEK4.on = picture !== null;
  carShadow(x, y + WHEEL_DROP, 66, 0);
  if (!picture) {
    drawPlainTruck(x, y);
    return;
  }
  const w = CEK4.GW;
  const h = (w * picture.naturalHeight) / picture.naturalWidth;
  const left = x - w / 2;
  const top = y + WHEEL_DROP - h;
  shell.ctx.drawImage(picture, left, top, w, h);
  drawLight(
    'amber',
    throb(12),
    left + BEACON.x * w - BEACON.glow,
    top + BEACON.y * h - BEACON.glow,
    2 * BEACON.glow,
    2 * BEACON.glow,
  );
  CEK4.tx = left + CEK4.TX * w;
  CEK4.ty = top + CEK4.TY * h;
}

/** The hook (kanca) hanging from (x, y). */
export function cek4Kanca(x: number, y: number, angle: number): void {
  const ctx = standAt(x, y);
  ctx.rotate(-angle);
  box('#1c222e', -1.7, -1.4, 3.4, 2.8);
  ctx.lineCap = 'round';
  ctx.beginPath();
  ctx.moveTo(0, 1.4);
  ctx.arc(1.5, 4.4, 1.5, Math.PI, 0, true);
  ctx.lineTo(3, 3.4);
  strokePath('#10141c', 2.2);
  strokePath('#c8d2e0', 1);
  ctx.restore();
}

function traceRope(x0: number, y0: number, x1: number, y1: number, sag: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x0, y0);
  ctx.quadraticCurveTo((x0 + x1) / 2, (y0 + y1) / 2 + sag, x1, y1);
}

/** The rope (halat) `t` seconds after the call: it swings from the boom tip, moves to the car and pulls tight. */
export function cek4Halat(t: number, tipX: number, tipY: number, carX: number, carY: number): void {
  const swing = 0.35 * Math.sin(4.2 * t) * (1 - clamp01(t / ARRIVED)) + 0.04 * Math.sin(2.1 * t);
  const attached = smoothstep((t - ARRIVED) / (HOOKED - ARRIVED));
  const x = lerp(tipX + 14 * Math.sin(swing), carX - 1.5, attached);
  const y = lerp(tipY + 14 * Math.cos(swing), carY - 5.5, attached);
  const slack = clamp(1 - (t - PULLING) / 0.6, 0.35, 1);
  const sag = attached * clamp(0.12 * Math.hypot(x - tipX, y - tipY), 2, 10) * slack;
  traceRope(tipX, tipY, x, y, sag);
  strokePath('#14181f', 1.6);
  traceRope(tipX, tipY - 0.3, x, y - 0.3, sag);
  strokePath('rgba(200,210,224,0.55)', 0.6);
  cek4Kanca(x, y, swing * (1 - attached));
}

/** The whole tow, in the own car's lane. */
export function drawTow(): void {
  if (S.tow <= 0) return;
  const lane = laneView() ? S.laneVis : 0;
  const ground = laneGroundY(lane);
  const scale = laneOwnS(lane);
  const pulled = towOffset();
  const truckX = lerp(560, 328, 1 - (1 - clamp01(S.tow / ARRIVED)) ** 3) + pulled;
  const ctx = standAt(OWN_X * (1 - scale), ground * (1 - scale), scale);
  drawTowTruck(truckX, ground - WHEEL_DROP);
  if (CEK4.on) cek4Halat(S.tow, CEK4.tx, CEK4.ty, OWN_X + pulled + 137, ground - 18);
  else if (S.tow > 1.5) {
    ctx.lineCap = 'round';
    traceRope(truckX - 52, ground - 48, OWN_X + pulled + 142, ground - 26, 9);
    strokePath('#8593a8', 2);
  }
  ctx.restore();
}
