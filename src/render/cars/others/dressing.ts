/** Police lamps and crash damage on a car of the traffic, drawn from its origin. `index` keeps cars out of step. */

import { roundTo } from '../../../core/math';
import { _L } from '../../../i18n/text';
import { box, disc, line, polygon, standAt } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { S } from '../../../vehicle/state';
import { drawLonePuff } from '../../fx/smoke/picture';
import { hubRow } from '../parts';
import type { Placed } from './placed';

const RED = { lit: '#ff3b30', dark: 'rgba(255,59,48,0.3)', glow: 'rgba(255,59,48,0.20)' };
const BLUE = { lit: '#408cff', dark: 'rgba(64,140,255,0.3)', glow: 'rgba(64,140,255,0.20)' };
/** The dent, from the bonnet's point. */
const DENT = [-7, 5, 9, 1, 7, 12, -6, 13];
const CRACK = 'rgba(8,10,14,0.8)';
const HAZARD = '#ffa726';
const SMOKE_PUFFS = 5;

const betweenHubs = (placed: Placed) => (placed.hubX(0) + placed.hubX(1)) / 2;

/** Draws a police car's small light bar. */
export function drawCompactBar(placed: Placed, index: number): void {
  const { C } = placed;
  const redLeft = Math.sin(11 * S.time + 2.1 * index) > 0;
  const left = redLeft ? RED : BLUE;
  const ctx = standAt(betweenHubs(placed), (hubRow(C) - 3.75 * C.wr - C.oy) * placed.scale, placed.k);
  box('rgba(20,24,32,0.9)', -5, 0, 10, 2.6);
  box(left.lit, -4.4, 0.3, 4, 2);
  box(redLeft ? BLUE.lit : RED.lit, 0.4, 0.3, 4, 2);
  disc(left.glow, 0, 1, 9);
  ctx.restore();
}

/** Makes a police car of an ordinary one: a roof lamp, and a band across the doors. */
export function drawPoliceLivery(placed: Placed): void {
  const { C, k } = placed;
  const red = Math.sin(9 * S.time) > 0;
  const ctx = standAt(((C.rlight[0] + C.light[0]) / 2) * k, (Math.min(C.rlight[1], C.light[1]) - 15) * k, k);
  disc(red ? RED.glow : BLUE.glow, 0, 0, 26);
  box('#10141c', -9, -3, 18, 4);
  box(red ? RED.lit : RED.dark, -8, -2.4, 7, 2.8);
  box(red ? BLUE.dark : BLUE.lit, 1, -2.4, 7, 2.8);
  ctx.restore();

  standAt(betweenHubs(placed), placed.hubY(0), k);
  box('rgba(238,242,248,0.9)', -26, -21, 52, 8);
  // The lettering stays legible in a far lane.
  label(_L('POLİS'), 0, -17, boldFont(Math.max(6.5, roundTo(5 / k, 1))), '#132648');
  ctx.restore();
}

export function drawWreckDressing({ C, k }: Placed, index: number): void {
  const [hoodX, hoodY] = C.hoodP;
  const ctx = standAt(hoodX * k, hoodY * k, k);
  const crackWidth = Math.max(1 / k, 1.6);
  polygon('rgba(14,16,20,0.62)', DENT);
  line(CRACK, crackWidth, -5, 3, 6, 10);
  line(CRACK, crackWidth, 5, 2, -3, 12);

  const opacity = ctx.globalAlpha;
  for (let puff = 0; puff < SMOKE_PUFFS; puff++) {
    const age = (0.5 * S.time + puff / SMOKE_PUFFS + 0.137 * index) % 1;
    ctx.globalAlpha = opacity * 0.9 * (1 - age);
    drawLonePuff(3.5 * Math.sin(5 * age + puff), -30 * age, 4 + 13 * age, puff, '#3a3e46');
  }
  ctx.globalAlpha = opacity;

  if (Math.sin(6 * S.time) > 0) {
    disc(HAZARD, C.tailP[0] - hoodX, C.tailP[1] - hoodY, 2.2);
    disc(HAZARD, 6, 8, 2.2);
  }
  ctx.restore();
}
