/** The small map at the top of the road band: the route with what lies along it, or its altitude. */

import { clamp01 } from '../../../core/math';
import { LS } from '../../../drive/level';
import { MPR } from '../../../drive/netRace';
import { lightState } from '../../../drive/signals';
import type { Level } from '../../../drive/types/level';
import type { RunState } from '../../../drive/types/run';
import { percentText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { box, disc, fillPath, standAt, strokePath } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont, font } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { keptPanel } from '../../hud/materials';
import { SIGNAL_COLOURS } from './crossings';

const MAP_W = 208;
const TRACK = { left: 12, length: 176, y: 13 };
const PASSED_ALPHA = 0.35;
const UPHILL = '#ff9f43';
const DOWNHILL = '#4ea3cd';

const drawRouteGlass = keptPanel({ x: 0, y: 0, w: MAP_W, h: 26 }, 8);
const drawAltitudeGlass = keptPanel({ x: 0, y: 0, w: MAP_W, h: 38 }, 8);
const drawGradeGlass = keptPanel({ x: -56, y: 0, w: 112, h: 24 }, 8);

/** Draws the map's box and moves the origin to its corner; the caller restores the context. */
function openMap(drawGlass: () => void): CanvasRenderingContext2D {
  const ctx = standAt((shell.DW - MAP_W) / 2, ROAD_Y + 6);
  drawGlass();
  return ctx;
}

/**
 * Beyond the goal a mark stays at the track's end. `goal` must not be 0. A thing at 500 m of 2000
 * stands at 12 + 176 * 0.25 = 56.
 */
const trackX = (distance: number, goal: number) => TRACK.left + TRACK.length * clamp01(distance / goal);

function drawMarks(level: Level, goal: number): void {
  const { ctx } = shell;
  if (level.stations)
    for (const station of level.stations) label('⛽', trackX(station, goal), TRACK.y, font(12), '#54c47a');
  if (level.lights)
    for (const light of level.lights) disc(SIGNAL_COLOURS[lightState(light)], trackX(light.d, goal), 7, 3.2);
  if (level.peds) {
    for (const { d } of level.peds) {
      ctx.globalAlpha = S.dist > d ? PASSED_ALPHA : 1;
      label('🚶', trackX(d, goal), TRACK.y, font(13), '#fff');
    }
  }
  // The cameras in LS win. The level's own list stands in only while there are none and the level
  // has lanes.
  const cameras = LS.radar.length === 0 && level.lanes && level.radar ? level.radar : LS.radar;
  for (const { a, b } of cameras) {
    const left = trackX(a, goal);
    // A zone of 20 m in 2000 would be 1.76 units wide, too thin to see, so it gets 3.
    const width = Math.max(3, trackX(b, goal) - left);
    // It fades by its end `b`, so it stays bright while the car is still inside.
    ctx.globalAlpha = S.dist > b ? PASSED_ALPHA : 1;
    box('#ff6b6b', left, TRACK.y - 2, width, 4);
    label('📸', left + width / 2, 6, font(9), '#fff');
  }
  // The last mark may have left the alpha at 0.35, which would dim the dots drawn after this.
  ctx.globalAlpha = 1;
}

function drawRouteMap(level: Level, goal: number): void {
  const ctx = openMap(drawRouteGlass);
  box('#39465c', TRACK.left, TRACK.y - 1.5, TRACK.length, 3);
  box('#e0b04a', TRACK.left, TRACK.y - 1.5, trackX(S.dist, goal) - TRACK.left, 3);
  label('🏁', 196, TRACK.y, font(11), '#fff');
  drawMarks(level, goal);
  if (level.drag) disc('#ff6b6b', trackX(LS.botD ?? 0, goal), TRACK.y, 3.5);
  disc('#ffd166', trackX(S.dist, goal), TRACK.y, 4);
  strokePath('#fff', 1.2);
  ctx.restore();
}

const gradePercent = () => Math.round(100 * S.grade);

function drawAltitudeMap({ a: heights, mn: lowest, mx: highest }: NonNullable<RunState['elev']>, goal: number): void {
  const ctx = openMap(drawAltitudeGlass);
  const last = heights.length - 1;
  // The lowest point lies at y 31 and the highest at 9. A flat route has no range, and the 1
  // avoids a division by zero.
  const unitsPerMetre = 22 / (highest - lowest || 1);
  ctx.beginPath();
  for (let i = 0; i <= last; i++) ctx.lineTo(6 + (196 * i) / last, 31 - (heights[i] - lowest) * unitsPerMetre);
  // Stroked before the two lower corners join the path, so that the line follows the heights alone
  // while the fill takes in the ground beneath.
  strokePath('#aab6c8', 1.6);
  ctx.lineTo(202, 34);
  ctx.lineTo(6, 34);
  fillPath('rgba(133,147,168,0.2)');
  const share = clamp01(S.dist / goal);
  // The dot moves smoothly along x, but its height is that of the nearest sample: with 101 heights
  // and a share of 0.504 it is number 50.
  disc('#ffd166', 6 + 196 * share, 31 - (heights[Math.round(last * share)] - lowest) * unitsPerMetre, 4);

  const percent = gradePercent();
  // The prefix carries the direction, so the figure itself goes in without a sign: -6 reads as a
  // down arrow and 6.
  const prefix = percent > 0 ? '⛰ +%' : percent < 0 ? '⬇ %' : '%';
  label(
    percentText(Math.abs(percent), prefix),
    7,
    // Under a road that begins high, or the line would strike it through.
    heights[0] > (lowest + highest) / 2 ? 27 : 10,
    boldFont(10),
    percent > 0 ? UPHILL : percent < 0 ? DOWNHILL : '#8593a8',
    'left',
  );
  ctx.restore();
}

export function drawLevelMap(level: Level): void {
  if (LS.elev) drawAltitudeMap(LS.elev, level.goalDist || 1);
  else if (level.goalDist && !MPR.on) drawRouteMap(level, level.goalDist);
}

/** A level's constant grade. It stands beside the route map, whose middle it would hide. */
export function drawGradeBadge(level: Level): void {
  // The altitude map shows the percentage itself, and a grade of up to 1 percent either way counts
  // as level.
  if (LS.elev || Math.abs(S.grade) <= 0.01) return;
  // The condition has to match that of drawLevelMap. Beside the map, the badge's middle is 104 +
  // 62 = 166 units right of the screen's, so its left edge at 110 clears the map by 6.
  const x = shell.DW / 2 + (level.goalDist && !MPR.on ? MAP_W / 2 + 62 : 0);
  const colour = S.grade > 0 ? UPHILL : DOWNHILL;
  const name = S.grade > 0 ? _L('⛰ YOKUŞ %') : _L('⬇ İNİŞ %');
  const ctx = standAt(x, ROAD_Y + 7);
  drawGradeGlass(colour);
  label(percentText(Math.abs(gradePercent()), name), 0, 12.5, boldFont(12), colour, 'center', 104);
  ctx.restore();
}
