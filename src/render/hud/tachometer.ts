/** The tachometer, with the ring and the call that tell when to change up. */

import { vdR } from '../../audio/engine/gearDrop';
import { hexA } from '../../core/color';
import { TAU } from '../../core/math';
import { _L } from '../../i18n/text';
import { arc, disc, plate, radialGradient, type Stops, standAt, strokePath } from '../../shell/draw/shapes';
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
import { bakedFace, dialAngle, needle, needleCap, RED_ZONE, spoke } from './dials';
import { bezel, casting, dialFace, dialGlass } from './materials';
import { DANGER, LEGEND, LIGHT, OUTLINE, PALE, RED, YELLOW } from './style';

/** The band for gentle driving, rpm: the same in every car. */
const CALM = { from: 1500, to: 2500 };
/** The ring fades in over this share of the rev ceiling before a shift is good. */
const APPROACH = 0.08;

/** The dial is drawn round the origin at this radius, and scaled to its size. */
const RADIUS = 74;
const RING = RADIUS + 2.5;
/** How far the ring's glow reaches to either side. */
const GLOW = 13;

const BEZEL = 4.5;
const TICK_RPM = 250;

function paintScale(top: number): void {
  for (let rpm = 0; rpm <= top; rpm += TICK_RPM) {
    const share = rpm / top;
    if (rpm % 1000) {
      spoke(PALE, rpm % 500 ? 0.8 : 1.3, 0, 0, share, RADIUS - (rpm % 500 ? 7 : 9.5), RADIUS - 3);
      continue;
    }
    const x = Math.cos(dialAngle(share)) * (RADIUS - 22);
    const y = Math.sin(dialAngle(share)) * (RADIUS - 22);
    spoke('#fff', 2.4, 0, 0, share, RADIUS - 12, RADIUS - 3);
    // The nought stands beside the read-out, and must not be taken for its first digit.
    if (rpm === 0) label('0', x - 3, y + 1, font(11), LEGEND);
    else label(String(rpm / 1000), x, y + 1, boldFont(16), share >= REDLINE / MAX_RPM ? RED : LIGHT);
  }
}

const drawFace = bakedFace(RADIUS + BEZEL, (top) => {
  bezel(RADIUS - 1, RADIUS + BEZEL);
  dialFace(RADIUS - 1);
  casting(DANGER, 7, 0, () => arc(RED_ZONE, 7, 0, 0, RADIUS - 6.5, dialAngle(REDLINE / MAX_RPM), dialAngle(1)));
  arc('rgba(78,205,196,0.7)', 7, 0, 0, RADIUS - 6.5, dialAngle(CALM.from / top), dialAngle(CALM.to / top));
  arc('rgba(120,170,230,0.2)', 0.8, 0, 0, RADIUS - 33, dialAngle(0.03), dialAngle(0.97));
  paintScale(top);
  plate('#05070b', -26, 0.5 * RADIUS - 10.5, 52, 20, 4);
  strokePath(OUTLINE, 0.8);
  label(_L('dev/dk  x1000'), 0, 0.76 * RADIUS, font(10), LEGEND, 'center', 0.8 * RADIUS);
  dialGlass(RADIUS - 1);
});
const drawCap = needleCap(9);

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
  needle(colour, Math.min(1, vdR() / RTOP()), RADIUS - 8, 3.2);
  if (grade === 'perfect') {
    ctx.globalAlpha = 0.16 * opacity;
    strokePath(colour, 4);
    strokePath(colour, 8);
    ctx.globalAlpha = opacity;
  }
  drawCap();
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

export function drawTach(x: number, y: number, r: number): void {
  const ctx = standAt(x, y, r / RADIUS);
  drawFace(RTOP());
  drawNeedle();
  drawCue();
  label(String(Math.round(S.rpm)), 0, 0.5 * RADIUS + 0.5, boldFont(18), LIGHT, 'center', 0.64 * RADIUS);
  ctx.restore();
}
