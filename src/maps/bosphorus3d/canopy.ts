/** The wave of glass and steel that roofs the road outside each mouth of the tunnel. */

import { LeaningStrip } from '../../render/leaningStrip';
import { HORIZON, PXM } from '../../shell/raceLayout';
import { CANOPY } from './layers.data';
import { b3Kat } from './pictures';
import { drawAtEnd } from './tunnelSprites';

export const B3_KANOPI = 40 * PXM;

/** Its picture reaches so far beyond both ends. */
const MARGIN = 10;
const COLUMNS = 9;
const COLUMN_W = (B3_KANOPI + 2 * MARGIN) / COLUMNS;

/** That of the entrance, and that of the exit. */
const CANOPIES = new LeaningStrip({
  columns: COLUMNS,
  limit: COLUMNS,
  columnW: COLUMN_W,
  height: HORIZON - 30,
  source: () => b3Kat(CANOPY),
  paint: (exit) => drawAtEnd(CANOPY, exit === 1, 0),
});

/** Draws it from the mouth at `x` in the direction `outward`, -1 or 1. */
export function b3Kanopi(x: number, outward: number, horizon: number): void {
  const left = (outward < 0 ? x - B3_KANOPI : x) - MARGIN;
  CANOPIES.draw(outward < 0 ? 0 : 1, left, left, left + COLUMNS * COLUMN_W, horizon);
}

/** The entrance's columns, for the warm-up. */
export const canopySprites = () => Array.from({ length: COLUMNS }, (_, column) => () => CANOPIES.prepare(0, column));
