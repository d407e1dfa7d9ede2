/** The card with the speaker's face and words, for as long as a line is on the radio. */

import { clamp01 } from '../../../../core/math';
import { roundRect } from '../../../../shell/canvas';
import { box, plate, standAt, strokePath } from '../../../../shell/draw/shapes';
import { label } from '../../../../shell/draw/text';
import { boldFont } from '../../../../shell/fonts';
import { ROAD_Y } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { S } from '../../../../vehicle/state';
import { KU_KISI } from '../../radio/script.data';
import { KU } from '../../state';
import { kuPortreCiz } from './portrait';
import { kuAltYerlesim } from './subtitles';

const LEFT = 8;
/** Below the ignition button. */
const TOP = ROAD_Y + 84;
const LEAST_HEIGHT = 82;
/** Seconds in which it slides in and out. */
const SLIDE = { in: 0.28, out: 0.25 };
const FACE = { at: 9, size: 64 };
/** The text's left edge, and the middles of call sign and first line. */
const TEXT = { x: 84, sign: 16, first: 32 };
const METER = { bars: 5, step: 6, right: 40 };

const teal = (alpha: number): string => `rgba(78,205,196,${alpha})`;

function drawMeter(right: number, t: number, talk: number): void {
  for (let i = 0; i < METER.bars; i++) {
    const height = 3 + 9 * Math.abs(Math.sin(t * (8 + i) + 1.3 * i)) * (0.5 + 0.5 * talk);
    box(teal(0.35 + (0.4 * height) / 12), right + METER.step * i, TEXT.sign - height / 2, 3.5, height);
  }
}

export function kuIletisimCiz(): void {
  const { dlg } = KU;
  if (!dlg || shell.SCREEN !== 'game') return;
  const { W, px, sat } = kuAltYerlesim(dlg);
  const height = Math.max(LEAST_HEIGHT, TEXT.first + sat.length * (px + 2));
  const shown = Math.min(clamp01(dlg.t / SLIDE.in), clamp01((dlg.dur - dlg.t) / SLIDE.out));
  const t = S.time;
  const talk = clamp01(0.45 + 0.55 * Math.abs(Math.sin(11 * t) * Math.sin(5.3 * t + 1)));

  const ctx = standAt(LEFT - (1 - shown) ** 3 * (W + 16), TOP);
  plate('rgba(8,12,18,0.88)', 0, 0, W, height, 12);
  strokePath(teal(0.55 + 0.3 * Math.sin(8 * t)), 2);
  kuPortreCiz(dlg.who, FACE.at, FACE.at, FACE.size, t, talk);
  roundRect(FACE.at - 1, FACE.at - 1, FACE.size + 2, FACE.size + 2, 8);
  strokePath(teal(0.6), 1.5);
  label(`📻 ${KU_KISI[dlg.who]}`, TEXT.x, TEXT.sign, boldFont(10), '#9fd0ff', 'left');
  drawMeter(W - METER.right, t, talk);
  for (let i = 0; i < sat.length; i++) {
    label(sat[i], TEXT.x, TEXT.first + i * (px + 2), boldFont(px), '#f2f5fa', 'left');
  }
  ctx.restore();
}
