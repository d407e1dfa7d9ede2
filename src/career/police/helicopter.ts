/** The helicopter that holds its searchlight on the player, once a pursuit has called it overhead. */

import { monoNow } from '../../core/clock';
import { clamp, TAU } from '../../core/math';
import { LNS } from '../../drive/lanes';
import { activeLevel, LS } from '../../drive/level';
import { weather } from '../../drive/weather/state';
import { fovX, fovY, fovZ } from '../../render/camera';
import { JMP } from '../../render/fx/state';
import { ownFx } from '../../render/lanes';
import { faceSprite } from '../../shell/gradients';
import { HORIZON, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import {
  BODY_H,
  BODY_W,
  heliImgOk,
  POOL_H,
  POOL_W,
  paintHeliImgDay,
  paintHeliImgNight,
  paintHeliPool,
  paintHeliStatic,
} from './helicopterArt';

type Ctx = CanvasRenderingContext2D;

/** The searchlight, from the body's centre. */
const LAMP = { x: 48, y: 18 };
/** The beam's opacity at its start, a little past its middle, and at the road. */
const BEAM_STOPS = [0, 0.55, 1];
/**
 * Paired by index with BEAM_STOPS, so each list needs one opacity per stop. drawSearchlight
 * multiplies them by its strength.
 */
const BEAM_DAY = [0.045, 0.1, 0.17];
const BEAM_NIGHT = [0.035, 0.085, 0.13];

/**
 * Whether the picture is ready is asked on every call, so the painted body stands in until it is.
 * Picture or painting, by day or night, gives four separate sprite keys; sharing one would mix up
 * their looks.
 */
function bodySprite(night: boolean) {
  const time = night ? 'night' : 'day';
  if (heliImgOk()) return faceSprite(`heliImg.v2.${time}`, BODY_W, BODY_H, night ? paintHeliImgNight : paintHeliImgDay);
  return faceSprite(`heliBody.v1.${time}`, BODY_W, BODY_H, (c) => paintHeliStatic(c, night));
}

/** Two crossed blades that sweep an ellipse. */
function drawRotor(ctx: Ctx, x: number, y: number, rx: number, ry: number, angle: number): void {
  // Each blade is a full line through the hub, the second a quarter turn on. Unequal radii flatten
  // the circle they sweep, which shows the main rotor nearly edge-on.
  ctx.beginPath();
  for (let blade = 0; blade < 2; blade++) {
    const turned = angle + (blade * Math.PI) / 2;
    ctx.moveTo(x - rx * Math.cos(turned), y - ry * Math.sin(turned));
    ctx.lineTo(x + rx * Math.cos(turned), y + ry * Math.sin(turned));
  }
  ctx.stroke();
}

/**
 * Leaves its alpha and fill colour set on the context; drawHeliBody undoes them with its closing
 * restore.
 */
function drawLamp(ctx: Ctx, colour: string, x: number, y: number, radius: number, alpha: number): void {
  ctx.globalAlpha = alpha;
  ctx.fillStyle = colour;
  ctx.beginPath();
  ctx.arc(x, y, radius, 0, TAU);
  ctx.fill();
}

/**
 * Flashes once a second: full for the first 0.16 s, then 0.24, so t = 3.1 gives 1 and t = 3.5
 * gives 0.24. The second lamp runs 0.48 s ahead, so the two flash in turn.
 */
const strobe = (t: number) => (t % 1 < 0.16 ? 1 : 0.24);

export function drawHeliBody(cx: number, cy: number, scale: number, night: boolean, t: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(cx, cy);
  ctx.scale(scale, scale);
  // Puts the sprite's point (100, 40) on the origin, so rotors and lamps can use coordinates from
  // the body's centre.
  ctx.drawImage(bodySprite(night).cv, -100, -40, BODY_W, BODY_H);
  ctx.fillStyle = night ? 'rgba(186,218,255,0.18)' : 'rgba(86,120,164,0.18)';
  ctx.beginPath();
  ctx.ellipse(0, -27, 65, 6, 0, 0, TAU);
  ctx.fill();

  ctx.strokeStyle = night ? '#C6E4FF' : '#7898BA';
  ctx.lineCap = 'round';
  ctx.globalAlpha = 0.72;
  ctx.lineWidth = 2;
  // The angle is in radians, 37 a second or nearly six turns; the remainder keeps it below one
  // full turn.
  drawRotor(ctx, 0, -27, 63, 5, (37 * t) % TAU);
  ctx.globalAlpha = 0.9;
  ctx.lineWidth = 1.8;
  drawRotor(ctx, -89, -17, 8, 8, (49 * t) % TAU);

  drawLamp(ctx, '#FF5264', -82, -12, 2.5, strobe(t));
  drawLamp(ctx, '#59FF9A', 36, 11, 2.3, strobe(t + 0.48));
  drawLamp(ctx, '#FFF5CC', LAMP.x, LAMP.y, 3.4, 0.9 + 0.08 * Math.sin(2.4 * t));
  ctx.restore();
}

/** The ellipse that the light falls on: the own car, wherever lane, tow truck and zoom have put it. */
function litSpot() {
  // Up to 2.2 the tow moves nothing, then the shift grows with the square: 3.1 gives 0.5² × 440 =
  // 110, and 4 gives the full 440.
  const towed = S.tow > 2.2 ? ((S.tow - 2.2) / 1.8) ** 2 * 440 : 0;
  // A jump lifts the spot only while lanes are on.
  const lifted = 57 * S.dockVis + (LNS.on ? JMP.h * PXM : 0);
  const { x, y, s } = ownFx(190 + towed, HORIZON + 45 - lifted);
  return { x: fovX(x + S.wOff), y: fovY(y), rx: 145 * s * fovZ(), ry: 76 * s * fovZ() };
}

function drawSearchlight(ctx: Ctx, lampX: number, lampY: number, night: boolean, strength: number): void {
  const { x, y, rx, ry } = litSpot();
  // The gradient runs from lamp to spot, so its stops lie along the beam wherever the car is.
  const beam = ctx.createLinearGradient(lampX, lampY, x, y);
  for (const [i, alpha] of (night ? BEAM_NIGHT : BEAM_DAY).entries())
    beam.addColorStop(BEAM_STOPS[i], `rgba(255,245,209,${alpha * strength})`);
  ctx.save();
  ctx.fillStyle = beam;
  ctx.beginPath();
  // The beam leaves the lamp 6 px wide and opens to the full width of the pool, so their edges
  // meet on the road.
  ctx.moveTo(lampX - 3, lampY);
  ctx.lineTo(lampX + 3, lampY);
  ctx.lineTo(x + rx, y);
  ctx.lineTo(x - rx, y);
  ctx.fill();
  // Adds the pool's light to the road instead of covering it. The restore below brings back normal
  // drawing for the body that follows.
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = (night ? 0.5 : 0.42) * strength;
  ctx.drawImage(faceSprite('heliPool.v1', POOL_W, POOL_H, paintHeliPool).cv, x - rx, y - ry, 2 * rx, 2 * ry);
  ctx.restore();
}

export function drawHeli(): void {
  if (LS.pol?.heli !== 2 || !LS.pol.cops.length || shell.GQUAL === 'lo') return;
  const level = activeLevel();
  // A level's own night counts in any season; night from the weather is ignored in a winter level.
  const night = Boolean(level?.night) || (weather.NIGHT && !level?.winter);
  const t = monoNow() / 1000;
  // Sways 28 px around 60 per cent of the width. The limits keep tail and nose on a narrow screen,
  // as the body reaches 100 px left and 80 px right of its centre.
  const x = clamp(0.6 * shell.DW + 28 * Math.sin(0.45 * t), 108, shell.DW - 76);
  const y = 120 + 4 * Math.sin(1.3 * t);
  // The light comes first, so that the body covers the beam's upper end.
  drawSearchlight(shell.ctx, x + LAMP.x, y + LAMP.y, night, 0.94 + 0.06 * Math.sin(2.4 * t));
  drawHeliBody(x, y, 1, night, t);
}
