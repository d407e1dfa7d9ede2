// The game flattens a few kits to grey before it paints them. Their pictures are made so that this does no harm.
import type { FlattenEntry } from '../../../src/carart/pixels/cleanUp';
import { profile } from '../draw/curves';
import type { Developed } from '../draw/develop';

/** From these luminances up, each mode takes cool colours along with the paint. */
const COOL_LIMITS = { k: 40, n: 84, c: 84, x: 255 };

export const coolLimitOf = (entries: readonly FlattenEntry[]): number =>
  Math.min(255, ...entries.map((entry) => COOL_LIMITS[entry[4]]));

/** Mode `k` squeezes tones from `from` up into a light ramp that starts at `to`. */
const RAMP = { from: 55, to: 150, slope: 0.45 };
/** The paint's tones within what that ramp can reach, the commonest one staying where it is. */
const withinRamp = profile('116,153 188,198 206,208.5 234,223 255,240', {}, 0);

/** Spreads the paint's tones by as much as mode `k` will squeeze them, so that no step shows at an excepted rectangle. */
export function spreadForRamp({ data, paint, width }: Developed, entries: readonly FlattenEntry[]): void {
  if (!entries.some((entry) => entry[4] === 'k')) return;
  const excepted = entries.filter((entry) => entry[4] === 'x');
  paint.forEach((share, i) => {
    if (share < 250) return;
    const [u, v] = [i % width, Math.floor(i / width)];
    const wanted = withinRamp(data[i * 4]);
    const kept = excepted.some(([x, y, w, h]) => u >= x && u < x + w && v >= y && v < y + h);
    data.fill(kept ? wanted : RAMP.from + (wanted - RAMP.to) / RAMP.slope, i * 4, i * 4 + 3);
  });
}
