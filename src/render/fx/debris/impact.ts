/** Before and after a collision: the warning sign, the impact, and cracks in the glass. */

import { crashSnd } from '../../../audio/sfx/impacts';
import { clamp, TAU } from '../../../core/math';
import { between } from '../../../core/random';
import { modeHas } from '../../../drive/mode';
import { saveDmg } from '../../../garage/damageStore';
import { percentText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { disc, fillPath, polygon, standAt, strokePath } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { removeAt } from '../emit';
import { shardSpawn } from './pieces';

/** From this strength on an impact wears the engine, by so much. */
const HARD = 0.8;
const WEAR = 0.08;
const HARDEST_IN_MISSION = 0.79;
const MOST_CRACKS = 3;
const CLOSE_METRES = 90;

/** Centre, age and lifetime (s), number of rings, and the arms' points from the centre. */
interface Crack {
  x: number;
  y: number;
  t: number;
  max: number;
  rings: number;
  arms: (readonly [x: number, y: number])[][];
}

/** Cracks in the windscreen. Nothing adds one at present. */
export const CRACKS: Crack[] = [];

function wearEngine(): void {
  S.dmg = Math.min(1, S.dmg + WEAR);
  saveDmg();
  showMsg(`${percentText(Math.round(100 * S.dmg), _L('💥 ÇARPMA — motor hasarı +%8 (toplam %'))})`, '#ff6b6b', 2.2);
}

/** Sparks and debris of a hit; from strength 0.8 it also wears the engine. */
export function impactFx(strength?: number): void {
  const k = clamp(strength || HARD, 0.3, modeHas('hardImpacts') ? HARDEST_IN_MISSION : 1.2);
  if (CRACKS.length >= MOST_CRACKS) CRACKS.shift();
  shardSpawn(Math.round(3 + 4 * k), shell.DW * between(0.3, 0.7), ROAD_Y + ROAD_H * between(0.2, 0.7));
  crashSnd(k);
  if (k >= HARD) wearEngine();
}

function drawCrack({ x, y, t, max, rings, arms }: Crack): void {
  const grown = Math.min(1, t / 0.18);
  const ctx = standAt(x, y);
  ctx.globalAlpha *= Math.min(1, (max - t) / 1.2);
  ctx.lineCap = 'round';
  disc('rgba(230,240,250,0.35)', 0, 0, 6 + 4 * grown);
  for (let ring = 1; ring <= rings; ring++) {
    ctx.beginPath();
    ctx.arc(0, 0, (14 + 13 * ring) * grown, 0, TAU);
    strokePath('rgba(235,245,255,0.5)', 1.2);
  }
  for (const arm of arms) {
    ctx.beginPath();
    ctx.moveTo(0, 0);
    for (let i = 0; i < Math.max(1, Math.round(arm.length * grown)); i++) ctx.lineTo(arm[i][0], arm[i][1]);
    strokePath('rgba(20,26,34,0.55)', 2.4);
    strokePath('rgba(240,248,255,0.85)', 1);
  }
  ctx.restore();
}

export function drawCracks(): void {
  for (let i = CRACKS.length - 1; i >= 0; i--) {
    const crack = CRACKS[i];
    crack.t += shell.FDT;
    if (crack.t >= crack.max) removeAt(CRACKS, i);
    else drawCrack(crack);
  }
}

const POINTER = [0, 10, -7, 0, 7, 0];

/** The warning sign over the traffic `gap` metres ahead in the own lane. */
export function drawTrfWarn(x: number, y: number, gap: number): void {
  const close = gap < CLOSE_METRES;
  const colour = close ? '#ff4d3f' : '#ffd166';
  const size = 15 * (1 + 0.12 * Math.sin(S.time * (close ? 11 : 7)));
  const ctx = standAt(x, y + 3 * Math.sin(4.5 * S.time));
  polygon(colour, POINTER);
  ctx.beginPath();
  ctx.moveTo(0, -6 - 1.6 * size);
  ctx.lineTo(size, -8);
  ctx.lineTo(-size, -8);
  ctx.closePath();
  fillPath(colour);
  strokePath('rgba(12,6,4,0.85)', 2);
  label('!', 0, -8 - 0.52 * size, boldFont(Math.round(1.25 * size)), '#20140a');
  ctx.restore();
}
