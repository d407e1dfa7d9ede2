/** The turbocharger, whose wheel spins with the engine and coasts on after it. */

import { TAU } from '../../../core/math';
import { _L } from '../../../i18n/text';
import { disc, line, plate, radialGradient, standAt, strokePath } from '../../../shell/draw/shapes';
import { caption, label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { S } from '../../../vehicle/state';
import { keptGradient } from '../../bake';
import { boostShare, boostText } from '../dials';
import { DIM, GREY, ORANGE, OUTLINE, PALE, TRACK, YELLOW } from '../style';
import { EDGE } from './block';

const HUB = { x: 20, y: 4 };
const GLOW_STEPS = 16;
const COAST_SECONDS = 0.4;
/** A longer gap between two frames is no motion. */
const LONGEST_STEP = 0.25;

/** Radians a second, radians, and the game time of both. */
const wheel = { speed: 0, angle: 0, time: 0 };

/** The wheel's angle in this frame; `glow` is the share of full boost. */
export function turboSpinPhase(glow: number): number {
  const elapsed = S.time - wheel.time;
  const dt = elapsed > 0 && elapsed <= LONGEST_STEP ? elapsed : 0;
  wheel.time = S.time;
  wheel.speed = S.running ? 4 + 0.004 * S.rpm + 30 * glow : wheel.speed * Math.exp(-dt / COAST_SECONDS);
  if (wheel.speed < 0.05) wheel.speed = 0;
  wheel.angle += wheel.speed * dt;
  return wheel.angle;
}

/** From grey-blue without boost to red with all of it. */
const LOOKS = Array.from({ length: GLOW_STEPS + 1 }, (_, step) => {
  const heated = (cold: number, change: number) => Math.round(cold + (change * step) / GLOW_STEPS);
  const core = `rgb(${heated(70, 140)},${heated(80, -20)},${heated(95, -40)})`;
  return {
    housing: keptGradient(`turbo${step}`, () =>
      radialGradient(HUB.x, HUB.y, 2, 20, [
        [0, core],
        [1, TRACK],
      ]),
    ),
    blades: `rgba(${heated(160, 90)},${heated(170, -60)},190,0.9)`,
  };
});

function drawBlades(turn: number, colour: string): void {
  const ctx = standAt(HUB.x, HUB.y);
  ctx.rotate(turn);
  ctx.beginPath();
  for (let blade = 0; blade < 6; blade++) {
    ctx.moveTo(3, 0);
    ctx.quadraticCurveTo(8 * Math.cos(0.5), 8 * Math.sin(0.5), 11 * Math.cos(0.9), 11 * Math.sin(0.9));
    ctx.rotate(TAU / 6);
  }
  strokePath(colour, 2.5);
  ctx.restore();
}

export function drawTurboUnit(x: number, y: number, scale: number): void {
  const ctx = standAt(x, y, scale);
  const glow = boostShare();
  const look = LOOKS[Math.round(glow * GLOW_STEPS)];
  const high = glow > 0.6;
  ctx.lineCap = 'round';
  line(OUTLINE, 7, 6, -20, 6, 2);
  disc(look.housing(), HUB.x, HUB.y, 19);
  strokePath(EDGE, 2);
  plate('#2c3648', 30, -16, 10, 12, 3);
  disc('#0d1119', HUB.x, HUB.y, 12);
  drawBlades(turboSpinPhase(glow), look.blades);
  disc(GREY, HUB.x, HUB.y, 2.5);
  caption(_L('TURBO'), HUB.x, 35, boldFont(10), high ? ORANGE : DIM);
  label(boostText(), 44, HUB.y, boldFont(16), high ? YELLOW : PALE, 'left', 68);
  ctx.restore();
}
