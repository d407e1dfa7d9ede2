/** The round instruments' common parts, and the small ones: temperatures and boost. */

import { clamp01 } from '../../core/math';
import { _L } from '../../i18n/text';
import { boldFont } from '../../shell/fonts';
import { faceSprite } from '../../shell/gradients';
import { shell } from '../../shell/state';
import { withContext } from '../../shell/surface';
import { fxTurboMax } from '../../vehicle/factors';
import { S } from '../../vehicle/state';
import { drawMiniGauge } from '../hooks';
import { disc, label, line, strokePath } from '../paint';
import { arc, blink, DANGER, DIM, GREY, ORANGE, OUTLINE, PALE, RED, TEAL, TRACK, WELL, YELLOW } from './style';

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
 * Makes the drawer of a dial's face. `paint` draws round the origin; it is baked once for each radius and `variant`
 * and reaches `margin` beyond the radius.
 */
export function bakedFace(name: string, margin: number, paint: (r: number, variant: number) => void) {
  return (x: number, y: number, r: number, variant: number): void => {
    const reach = r + margin;
    const face = faceSprite(`${name}|${r}|${variant}`, 2 * reach, 2 * reach, (c) => {
      c.translate(reach, reach);
      withContext(c, () => paint(r, variant));
    });
    shell.ctx.drawImage(face.cv, x - reach, y - reach, face.w, face.h);
  };
}

export const RED_ZONE = 'rgba(255,80,80,0.85)';
const BOOST_ZONE = { colour: 'rgba(255,159,67,0.85)', from: 0.75 };
/** Below this the needle is blue, °C. */
const COLD = 70;

function paintSmallFace(r: number, zoneColour: string, zoneFrom: number): void {
  disc(WELL, 0, 0, r);
  strokePath(OUTLINE, 2);
  arc(zoneColour, 4, 0, 0, r - 5, dialAngle(zoneFrom), dialAngle(1));
  for (let tick = 0; tick <= 4; tick++) spoke(DIM, 1.5, 0, 0, tick / 4, r - 9, r - 3);
}

const drawHeatFace = bakedFace('heat', 3, (r, percent) => paintSmallFace(r, RED_ZONE, percent / 100));
const drawBoostFace = bakedFace('boost', 3, (r) => paintSmallFace(r, BOOST_ZONE.colour, BOOST_ZONE.from));

function drawSmallNeedle(colour: string, x: number, y: number, r: number, share: number): void {
  shell.ctx.lineCap = 'round';
  spoke(colour, 2.5, x, y, share, -4, r - 10);
  shell.ctx.lineCap = 'butt';
  disc(TRACK, x, y, 3);
}

drawMiniGauge.define(function drawMiniGauge(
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
  drawHeatFace(x, y, r, Math.round((100 * (warnFrom - lo)) / (hi - lo)));
  drawSmallNeedle(warning ? DANGER : value < COLD ? '#4ea3cd' : YELLOW, x, y, r, clamp01((value - lo) / (hi - lo)));
  label(name, x, y + 0.5 * r, boldFont(9), warning && blink(10) ? RED : GREY, 'center', 1.2 * r);
  label(`${Math.round(value)}°`, x, y + r + 11, boldFont(10), warning ? RED : PALE);
});

/** The boost as a share of the car's most. */
export const boostShare = (): number => clamp01(S.boost / fxTurboMax() || 0);

export const boostText = (): string => `${S.boost.toFixed(2)}${_L(' bar')}`;

export function drawBoostMini(x: number, y: number, r: number): void {
  const share = boostShare();
  const high = share > BOOST_ZONE.from;
  drawBoostFace(x, y, r, 0);
  drawSmallNeedle(high ? ORANGE : TEAL, x, y, r, share);
  label(_L('TURBO'), x, y + 0.5 * r, boldFont(8), GREY, 'center', 1.2 * r);
  label(boostText(), x, y + r + 11, boldFont(10), high ? YELLOW : PALE);
}
