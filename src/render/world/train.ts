/** The high-speed train that now and then runs beside the Karma route. */

import { HORIZON, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { drawTrain } from '../scenery/countryside';
import { render, scene } from '../state';
import { has } from './scene';

/** The train that passes behind the road. */
export const TRN = {
  /** Its distance along the road (m), or null between runs, and the game time of its last advance. */
  x: null as number | null,
  pt: 0,
  /** The game time from which the next may come. */
  next: 8,
  /** Speed (m/s) and parallax. */
  V: 220 / 3.6,
  par: 0.3,
};

/** Seconds between two trains. */
const PAUSE = { least: 24, spread: 14 };

export function runTrain(): void {
  const { DW } = shell;
  const unitsPerMetre = PXM * TRN.par;
  if (TRN.x === null) {
    if (S.time < TRN.next) return;
    // It overtakes a slower car, and a faster one catches it up.
    const offScreen = (DW * 0.55 + 480) / unitsPerMetre;
    TRN.x = scene.viewDist + (scene.viewSpeed < TRN.V ? -offScreen : offScreen);
    TRN.pt = S.time;
    return;
  }
  TRN.x += TRN.V * Math.max(0, S.time - TRN.pt);
  TRN.pt = S.time;
  const x = DW * 0.45 + (TRN.x - scene.viewDist) * unitsPerMetre;
  if (x < -(DW * 0.1 + 560 + render.MSN3_BGL) || x > DW + 560) {
    TRN.x = null;
    TRN.next = S.time + PAUSE.least + PAUSE.spread * Math.random();
  } else if (has('water') < 0.5) drawTrain(x, HORIZON - 2, 1);
}
