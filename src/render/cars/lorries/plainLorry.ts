/** Lorries in plain shapes. They are drawn from the top left corner of a box `w` by `h`. */

import type { Traffic } from '../../../drive/types/traffic';
import { nightRun } from '../../../drive/weather/darkness';
import { box, disc } from '../../../shell/draw/shapes';
import type { LorryMeasures } from '../../lorries.data';
import { KAMYON_KASA, TIR_RENK } from '../../roadUsers.data';
import { BOX_LORRY } from './models';

const CHASSIS = '#14171d';
const TYRE = '#07080b';
/** The hue of an untinted cab, degrees. */
const CAB_HUE = 215;
const CAB_COLOURS = TIR_RENK.map((turn) => (turn < 0 ? '#cfd4da' : `hsl(${CAB_HUE + turn},55%,42%)`));
const RIBS = 6;

/** The outline of a lorry that has no model. */
const PLAIN: Omit<LorryMeasures, 'oran' | 'tek'> = {
  kasa: [0.06, 0.8],
  kasaX: [0, 0.8],
  cam: [0.88, 0.22, 0.99, 0.48],
  far: [0.99, 0.76],
  stop: [0.006, 0.8],
};
const PLAIN_TRAILER: LorryMeasures = {
  ...PLAIN,
  oran: 0.335,
  tek: [0.16, 0.25, 0.6, 0.88].map((x) => [x, 0.895, 0.035]),
};
const PLAIN_BOX: LorryMeasures = { ...PLAIN, oran: 0.41, tek: [0.3, 0.88].map((x) => [x, 0.89, 0.045]) };

export const plainMeasures = (lorry: Traffic): LorryMeasures => (lorry.tir === BOX_LORRY ? PLAIN_BOX : PLAIN_TRAILER);

function drawBlocks({ tek }: LorryMeasures, w: number, h: number, cargo: string, cab: string): void {
  box(cargo, 0, 0.06 * h, 0.8 * w, 0.74 * h);
  box(cab, 0.81 * w, 0.12 * h, 0.18 * w, 0.7 * h);
  box(CHASSIS, 0, 0.78 * h, w, 0.06 * h);
  for (const wheel of tek) disc(TYRE, wheel[0] * w, wheel[1] * h, wheel[2] * w);
}

/** Stands in for a picture that has not loaded: what can be hit must be seen. */
export function drawSilhouette(measures: LorryMeasures, w: number, h: number): void {
  const night = nightRun();
  drawBlocks(measures, w, h, night ? '#4a505a' : '#9aa1ab', night ? '#2f3b4d' : '#566b87');
}

/** A lorry without a model, in its own colours. */
export function drawPlainLorry(lorry: Traffic, w: number, h: number): void {
  const [left, top, right, bottom] = PLAIN.cam;
  drawBlocks(plainMeasures(lorry), w, h, KAMYON_KASA[lorry.boya], CAB_COLOURS[lorry.renk]);
  box('#1b2633', left * w, top * h, (right - left) * w, (bottom - top) * h);
  for (let rib = 1; rib <= RIBS; rib++) box('rgba(0,0,0,0.1)', (0.8 * w * rib) / (RIBS + 1), 0.06 * h, 1, 0.72 * h);
  box('rgba(0,0,0,0.25)', 0, 0.06 * h, 0.8 * w, 0.03 * h);
}
