/** The tachometer, with the ring and the call that tell when to change up. */

import { vdR } from '../../audio/engine/gearDrop';
import { hexA } from '../../core/color';
import { TAU } from '../../core/math';
import { _L } from '../../i18n/text';
import { arc, disc, radialGradient, type Stops, standAt, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { CLUTCH_DOWN, MAX_RPM, REDLINE } from '../../vehicle/constants';
import { gearNumber } from '../../vehicle/gears';
import { RTOP, redlineR } from '../../vehicle/revs';
import type { ShiftGrade } from '../../vehicle/shiftGrade';
import { SHIFT, shiftColor, shiftGrade, shiftSample } from '../../vehicle/shiftGrade';
import { S } from '../../vehicle/state';
import { drawTach } from '../hooks';
import { bakedFace, dialAngle, RED_ZONE, spoke } from './dials';
import { DANGER, GREY, LIGHT, OUTLINE, PALE, TRACK, WELL, YELLOW } from './style';

/** The band for gentle driving, rpm: the same in every car. */
const CALM = { from: 1500, to: 2500 };
/** The ring fades in over this share of the rev ceiling before a shift is good. */
const APPROACH = 0.08;

/** The dial is drawn round the origin at this radius, and scaled to its size. */
const RADIUS = 74;
const RING = RADIUS + 2.5;
/** How far the ring's glow reaches to either side. */
const GLOW = 13;

const drawFace = bakedFace(RADIUS, (top) => {
  disc(WELL, 0, 0, RADIUS);
  strokePath(OUTLINE, 3);
  arc(RED_ZONE, 7, 0, 0, RADIUS - 8, dialAngle(REDLINE / MAX_RPM), dialAngle(1));
  arc('rgba(78,205,196,0.7)', 7, 0, 0, RADIUS - 8, dialAngle(CALM.from / top), dialAngle(CALM.to / top));
  for (let thousands = 0; thousands * 1000 <= top; thousands++) {
    const share = (1000 * thousands) / top;
    const angle = dialAngle(share);
    spoke(GREY, 2, 0, 0, share, RADIUS - 14, RADIUS - 6);
    label(String(thousands), Math.cos(angle) * (RADIUS - 24), Math.sin(angle) * (RADIUS - 24), boldFont(14), PALE);
  }
  label(_L('dev/dk  x1000'), 0, 0.77 * RADIUS, font(10), GREY, 'center', 0.9 * RADIUS);
});

/** The ring's glow, by colour. A blurred shadow in its place would cost more than all the rest of the panel. */
const glows = new Map<string, () => void>();

function addGlow(colour: string): () => void {
  const reach = RING + GLOW;
  const glow = keptPicture({ x: -reach, y: -reach, w: 2 * reach, h: 2 * reach }, () => {
    const stops: Stops = [0, 0.05, 0.2, 0.42, 0.2, 0.05, 0].map((alpha, i) => [i / 6, hexA(colour, alpha)]);
    disc(radialGradient(0, 0, RING - GLOW, reach, stops), 0, 0, reach);
  });
  glows.set(colour, glow);
  return glow;
}

function drawNeedle(): void {
  const { ctx } = shell;
  const grade = S.running ? shiftGrade(S.rpm) : 'early';
  const colour = shiftColor(grade) ?? (S.rpm > redlineR() ? DANGER : YELLOW);
  const opacity = ctx.globalAlpha;
  ctx.lineCap = 'round';
  spoke(colour, 3.5, 0, 0, Math.min(1, vdR() / RTOP()), -10, RADIUS - 18);
  if (grade === 'perfect') {
    ctx.globalAlpha = 0.16 * opacity;
    strokePath(colour, 7);
    strokePath(colour, 11);
    ctx.globalAlpha = opacity;
  }
  disc(TRACK, 0, 0, 6);
}

function callFor(grade: ShiftGrade): string {
  if (grade === 'perfect') return _L('ŞİMDİ AT!');
  if (grade === 'good') return 'GOOD';
  if (grade === 'late') return S.rpm >= RTOP() ? _L('KESİCİ!') : _L('GEÇ!');
  return '';
}

/** The ring's colour and opacity and the call; null when there is no cue. It outlasts the lever's way through neutral. */
export function shiftCue(): { colour: string; alpha: number; call: string } | null {
  const held = S.psLockT > 0 && S.clutch > CLUTCH_DOWN;
  const inGear = gearNumber(S.gear) >= 1 || (held && S.psLockG >= 1);
  if (!S.running || Math.abs(S.speed) <= 1 || !inGear) return null;
  const { rpm, grade } = shiftSample(held);
  const colour = shiftColor(grade);
  if (colour) return { colour, alpha: 1, call: callFor(grade) };
  const approach = (rpm / RTOP() - (SHIFT.good - APPROACH)) / APPROACH;
  return approach > 0 ? { colour: YELLOW, alpha: 0.12 + 0.5 * approach, call: '' } : null;
}

function drawCue(): void {
  const cue = shiftCue();
  if (!cue) return;
  const { ctx } = shell;
  const opacity = ctx.globalAlpha;
  ctx.globalAlpha = opacity * cue.alpha * (cue.call ? 0.8 + 0.2 * Math.sin(10 * S.time) : 0.6);
  (glows.get(cue.colour) ?? addGlow(cue.colour))();
  ctx.globalAlpha = opacity * cue.alpha;
  arc(cue.colour, cue.call ? 4 : 3, 0, 0, RING, 0, TAU);
  ctx.globalAlpha = opacity;
  if (cue.call) label(cue.call, 0, -0.27 * RADIUS, boldFont(14), cue.colour, 'center', 0.92 * RADIUS);
}

drawTach.define(function drawTach(x: number, y: number, r: number): void {
  const ctx = standAt(x, y, r / RADIUS);
  drawFace(RTOP());
  drawNeedle();
  drawCue();
  label(String(Math.round(S.rpm)), 0, 0.54 * RADIUS, boldFont(20), LIGHT, 'center', 0.66 * RADIUS);
  ctx.restore();
});
