/** The round instruments' common parts, and the small ones: temperatures and boost. */

import { grown } from '../../core/geometry';
import { clamp01 } from '../../core/math';
import { decimalText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { arc, disc, fillPath, line, standAt } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { fxTurboMax } from '../../vehicle/factors';
import { S } from '../../vehicle/state';
import { bezel, dialFace, dialGlass } from './materials';
import { blink, DANGER, GREY, LEGEND, LIGHT, ORANGE, PALE, RED, TEAL, YELLOW } from './style';

/** Where a share of the scale points: three quarters of a turn over the top, from the lower left. */
export const dialAngle = (share: number): number => Math.PI * (0.75 + 1.5 * share);

/** A stroke along the radius at a share of the scale. */
export function spoke(
  colour: string,
  width: number,
  x: number,
  y: number,
  share: number,
  from: number,
  to: number,
): void {
  const cos = Math.cos(dialAngle(share));
  const sin = Math.sin(dialAngle(share));
  line(colour, width, x + cos * from, y + sin * from, x + cos * to, y + sin * to);
}

/**
 * Makes the drawer of a dial's face, which is kept for each `variant`. `paint` draws round the origin,
 * up to `reach` from it.
 */
export function bakedFace(reach: number, paint: (variant: number) => void) {
  const faces = new Map<number, () => void>();
  const add = (variant: number) => {
    const face = keptPicture({ x: -reach, y: -reach, w: 2 * reach, h: 2 * reach }, () => paint(variant));
    faces.set(variant, face);
    return face;
  };
  return (variant: number): void => (faces.get(variant) ?? add(variant))();
}

/** A tapered needle on the origin, pointing at a share of the scale. */
export function needle(colour: string, share: number, length: number, halfWidth: number): void {
  const { ctx } = shell;
  const cos = Math.cos(dialAngle(share));
  const sin = Math.sin(dialAngle(share));
  const tail = -0.24 * length;
  const tip = 0.25 * halfWidth;
  ctx.beginPath();
  ctx.moveTo(tail * cos + halfWidth * sin, tail * sin - halfWidth * cos);
  ctx.lineTo(length * cos + tip * sin, length * sin - tip * cos);
  ctx.lineTo(length * cos - tip * sin, length * sin + tip * cos);
  ctx.lineTo(tail * cos - halfWidth * sin, tail * sin + halfWidth * cos);
  fillPath(colour);
}

/** Makes the drawer of the cap over a needle's pivot. */
export function needleCap(radius: number): () => void {
  return keptPicture(grown({ x: 0, y: 0, w: 0, h: 0 }, radius + 1), () => {
    bezel(0.7 * radius, radius);
    disc('#1d232d', 0, 0, 0.62 * radius);
  });
}

export const RED_ZONE = 'rgba(255,80,80,0.85)';
const BOOST_ZONE = { colour: 'rgba(255,159,67,0.85)', from: 0.75 };
/** Below this the needle is blue, °C. */
const COLD = 70;

/** The small dials are drawn round the origin at this radius, and scaled to their size. */
const SMALL = 34;

const SMALL_BEZEL = 3;

function paintSmallFace(zoneColour: string, zoneFrom: number): void {
  bezel(SMALL - 1, SMALL + SMALL_BEZEL);
  dialFace(SMALL - 1);
  arc(zoneColour, 4, 0, 0, SMALL - 5, dialAngle(zoneFrom), dialAngle(1));
  for (let tick = 0; tick <= 8; tick++) {
    if (tick % 2) spoke(GREY, 1, 0, 0, tick / 8, SMALL - 6.5, SMALL - 3);
    else spoke(LIGHT, 1.7, 0, 0, tick / 8, SMALL - 9, SMALL - 3);
  }
  dialGlass(SMALL - 1);
}

const drawHeatFace = bakedFace(SMALL + SMALL_BEZEL, (percent) => paintSmallFace(RED_ZONE, percent / 100));
const drawBoostFace = bakedFace(SMALL + SMALL_BEZEL, () => paintSmallFace(BOOST_ZONE.colour, BOOST_ZONE.from));
const drawSmallCap = needleCap(4.5);

function drawSmallNeedle(colour: string, share: number): void {
  needle(colour, share, SMALL - 6, 2.4);
  drawSmallCap();
}

function drawSmallTexts(name: string, nameColour: string, value: string, valueColour: string): void {
  label(name, 0, 0.6 * SMALL, boldFont(12), nameColour, 'center', 0.9 * SMALL);
  label(value, 0, SMALL + 14, boldFont(17), valueColour, 'center', 1.9 * SMALL);
}

/** A temperature gauge that is red from `warnFrom`. */
export function drawMiniGauge(
  x: number,
  y: number,
  r: number,
  name: string,
  value: number,
  lo: number,
  hi: number,
  warnFrom: number,
): void {
  const warning = value >= warnFrom;
  const ctx = standAt(x, y, r / SMALL);
  drawHeatFace(Math.round((100 * (warnFrom - lo)) / (hi - lo)));
  drawSmallNeedle(warning ? DANGER : value < COLD ? '#6cc0ee' : YELLOW, clamp01((value - lo) / (hi - lo)));
  drawSmallTexts(name, warning && blink(10) ? RED : LEGEND, `${Math.round(value)}°`, warning ? RED : PALE);
  ctx.restore();
}

/** The boost as a share of the car's most. */
export const boostShare = (): number => clamp01(S.boost / fxTurboMax() || 0);

export const boostText = (): string => `${decimalText(S.boost, 2)}${_L(' bar')}`;

export function drawBoostMini(x: number, y: number, r: number): void {
  const share = boostShare();
  const high = share > BOOST_ZONE.from;
  const ctx = standAt(x, y, r / SMALL);
  drawBoostFace(0);
  drawSmallNeedle(high ? ORANGE : TEAL, share);
  drawSmallTexts(_L('TURBO'), LEGEND, boostText(), high ? YELLOW : PALE);
  ctx.restore();
}
