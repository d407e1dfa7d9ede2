/** The plane's lights, and the shimmer behind its engines. */

import { mod } from '../../../core/math';
import { cache } from '../../../shell/cache';
import { fillPath, strokePath, withStops } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { missions } from '../../state';
import { PLANE_POINTS as K, type Spot } from '../planeModel/model.data';
import { KU } from '../state';
import type { Plane } from '../types';
import { kuIsik } from './view';

const COLOUR = {
  wingTip: 'rgba(255,60,50,A)',
  tail: 'rgba(255,255,255,A)',
  strobe: 'rgba(240,248,255,A)',
  beacon: 'rgba(255,40,30,A)',
  landing: 'rgba(255,250,235,A)',
};
const STROBE_EVERY = 1.2;
/** Of the shimmer: its length and steps in design units, and the lines behind each outlet. */
const SHIMMER = { length: 60, step: 6, lines: 3 };

/** By scale and strength. */
const BEAMS = cache<number, CanvasGradient>({ scope: 'drive', limit: 8 });

const atNight = (): boolean => Boolean(missions.KU_HV?.gece);

/** A light on the plane, which spreads further at night. */
export function kuIsikN(x: number, y: number, radius: number, colour: string, alpha: number): void {
  if (atNight()) kuIsik(x, y, 1.7 * radius, colour, Math.min(1, 1.15 * alpha));
  else kuIsik(x, y, radius, colour, alpha);
}

function drawShimmer(throttle: number, s: number): void {
  const { ctx } = shell;
  const { length, step, lines } = SHIMMER;
  const ink = `rgba(235,240,248,${0.02 + 0.035 * throttle})`;
  for (let i = 0; i < K.egzoz.length; i++) {
    const [x, y] = K.egzoz[i];
    for (let j = 0; j < lines; j++) {
      ctx.beginPath();
      for (let d = 0; d <= length; d += step)
        ctx.lineTo(x * s - d, -y * s + 3 * j + Math.sin(18 * S.time + 0.2 * d + i + j));
      strokePath(ink, 1.5);
    }
  }
}

/** The landing light burns on the approach, on the landing and once the plane has taken off; at night always. */
const landingLight = ({ gnd }: Plane): boolean =>
  atNight() || KU.ph === 'inis' || KU.ph === 'yaklasma' || (KU.ph === 'kalkis' && !gnd);

function beamLight([x, y]: Spot, s: number, strength: number): CanvasGradient {
  return withStops(shell.ctx.createLinearGradient(x * s, -y * s, (x + 9) * s, -(y - 4) * s), [
    [0, `rgba(255,250,235,${strength})`],
    [1, 'rgba(255,250,235,0)'],
  ]);
}

function drawBeam(lamp: Spot, s: number): void {
  const { ctx } = shell;
  const [x, y] = lamp;
  const strength = atNight() ? 0.62 : 0.32;
  const key = s + strength;
  ctx.beginPath();
  ctx.moveTo(x * s, -y * s);
  ctx.lineTo((x + 10) * s, -(y - 1.5) * s);
  ctx.lineTo((x + 8) * s, -(y - 6) * s);
  fillPath(BEAMS.get(key) ?? BEAMS.keep(key, beamLight(lamp, s, strength)));
}

export function kuUcakIsiklar(P: Plane, s: number, gear: number): void {
  const { ctx } = shell;
  const t = S.time;
  const glow = ([x, y]: Spot, radius: number, colour: string, alpha: number) =>
    kuIsikN(x * s, -y * s, radius, colour, alpha);

  if (shell.EQN === 2 && P.thr > 0.2) drawShimmer(P.thr, s);
  ctx.save();
  ctx.globalCompositeOperation = 'lighter';
  glow(K.kanatUcu, 10, COLOUR.wingTip, 0.9);
  glow(K.kuyrukUcu, 8, COLOUR.tail, 0.8);
  const flash = mod(t, STROBE_EVERY);
  if (flash < 0.06 || (flash >= 0.16 && flash < 0.22)) glow(K.kanatUcu, 34, COLOUR.strobe, 1);
  const beacon = Math.sin(8.8 * t);
  if (Math.abs(beacon) > 0.6) glow(beacon > 0 ? K.beaconUst : K.beaconAlt, 18, COLOUR.beacon, 0.95);
  if (gear > 0.9 && landingLight(P)) {
    drawBeam(K.farlar, s);
    glow(K.farlar, 9, COLOUR.landing, 0.9);
  }
  ctx.restore();
}
