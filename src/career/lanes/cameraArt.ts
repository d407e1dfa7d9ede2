/** The speed camera's panel, and where its post stands. */

import { TAU } from '../../core/math';
import { LNS } from '../../drive/lanes';
import { activeLevel, LS, levelOver } from '../../drive/level';
import { MPR } from '../../drive/netRace';
import { careerHazard } from '../../drive/signals';
import { TONE } from '../../drive/tone';
import { spdU } from '../../i18n/units';
import { keptPanel } from '../../render/hud/materials';
import { boldFont, setFont } from '../../shell/fonts';
import { ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { radarHudBar, radarHudZone } from './cameras';

type Ctx = CanvasRenderingContext2D;

const PANEL_W = 220;
const PANEL_H = 50;
const INSET = 9;
const BAR_W = PANEL_W - 2 * INSET;
const BAR_H = 11;
const OVER = '#ff4d3f';
const DOT_OFF = '#5a1a16';

/**
 * Laid out at the origin, so drawRadarHud() must move the canvas to the panel's corner before
 * calling it.
 */
const drawGlass = keptPanel({ x: 0, y: 0, w: PANEL_W, h: PANEL_H }, 8);

function fillBox(ctx: Ctx, colour: string, x: number, y: number, w: number, h: number): void {
  ctx.fillStyle = colour;
  ctx.fillRect(x, y, w, h);
}

function fillDisc(ctx: Ctx, colour: string, x: number, y: number, radius: number): void {
  ctx.fillStyle = colour;
  ctx.beginPath();
  ctx.arc(x, y, radius, 0, TAU);
  ctx.fill();
}

function write(ctx: Ctx, text: string, colour: string, align: CanvasTextAlign, x: number, y: number): void {
  ctx.fillStyle = colour;
  ctx.textAlign = align;
  ctx.fillText(text, x, y);
}

/**
 * The limit splits the bar into green and red. A limit of 90 gives a scale up to 140, so green
 * takes 90 / 140 of 202 px, about 130. Speeding dims the green and brightens the red.
 */
function drawSpeedBar(ctx: Ctx, x: number, y: number, { fLim, fCur, over }: ReturnType<typeof radarHudBar>): void {
  const allowed = BAR_W * fLim;
  fillBox(ctx, over ? 'rgba(84,196,122,0.45)' : 'rgba(84,196,122,0.85)', x, y, allowed, BAR_H);
  fillBox(ctx, over ? 'rgba(255,77,63,0.9)' : 'rgba(255,77,63,0.45)', x + allowed, y, BAR_W - allowed, BAR_H);
  fillBox(ctx, '#fff', x + allowed - 1, y - 2, 2, BAR_H + 4);

  const cursor = x + BAR_W * fCur;
  fillBox(ctx, '#0b0f16', cursor - 2, y, 4, BAR_H);
  fillBox(ctx, '#fff', cursor - 1, y, 2, BAR_H);
  // The pointer above the bar sets no colour of its own: it takes the white left by the last
  // fillBox().
  ctx.beginPath();
  ctx.moveTo(cursor - 5, y - 4);
  ctx.lineTo(cursor + 5, y - 4);
  ctx.lineTo(cursor, y + 1);
  ctx.fill();
}

/** Draws the warning of a speed camera ahead. */
export function drawRadarHud(): void {
  const level = activeLevel();
  // Null, and so no panel, also when the next zone is over 300 m away or the last one is behind
  // the car.
  const near = level && LNS.on && !MPR.on && !levelOver() ? radarHudZone(LS.radar, S.dist) : null;
  if (!level || !near) return;
  const { ctx, DW } = shell;
  const bar = radarHudBar(near.z, S.speed);
  const x = (DW - PANEL_W) / 2;
  const y = ROAD_Y + 40 + (careerHazard(level, S.dist) ? 32 : 0);
  const left = x + INSET;
  const right = left + BAR_W;
  const state = bar.over ? OVER : TONE.go;
  // Blinks only inside a zone, and more than twice as fast while speeding.
  const lit = near.inZ && Math.sin(S.time * (bar.over ? 14 : 6)) > 0;

  ctx.save();
  ctx.translate(x, y);
  drawGlass(lit ? state : undefined);
  // Back to screen coordinates, in which x, left and right are reckoned.
  ctx.translate(-x, -y);

  ctx.textBaseline = 'middle';
  setFont(ctx, boldFont(12));
  write(ctx, `📸 ${bar.lim} ${spdU()}`, TONE.info, 'left', left, y + 10);
  write(ctx, `${bar.cur} ${spdU()}`, state, 'right', right, y + 10);
  if (near.inZ) fillDisc(ctx, lit ? OVER : DOT_OFF, x + PANEL_W / 2 + 8, y + 10, 4);
  drawSpeedBar(ctx, left, y + 20, bar);

  const progress = near.inZ ? state : near.rem < 120 ? TONE.warn : TONE.info;
  fillBox(ctx, '#2a3344', left, y + 38, BAR_W - 52, 5);
  // Fills up twice: on the approach, where 75 m to go gives 0.75 of 150 px, then again from
  // nothing through the zone itself. The 52 px left over hold the metres.
  fillBox(ctx, progress, left, y + 38, (BAR_W - 52) * near.f, 5);
  setFont(ctx, boldFont(10));
  write(ctx, `${near.inZ ? '📸 ' : ''}${Math.round(near.rem)} m`, progress, 'right', right, y + 41);
  ctx.restore();
}
