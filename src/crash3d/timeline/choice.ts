/** Starts a crash of any kind. */

import { Crush, type CrushName, ezSec } from './crush';
import { Flip } from './flip';
import { SideRoll } from './sideRoll';
import { Simulated, type Simulation } from './simulated';

/** What is not given is drawn by chance. */
interface CrashOptions extends Simulation {
  /** The model that draws it. */
  ad?: string;
  /** Rolls or flips, and the senses of a rollover's roll and turn. */
  n?: number;
  yon?: number;
  yaw?: number;
  /** A flip: whether it ends on the roof, and whether it is a light one. */
  son?: boolean;
  hafif?: boolean;
  vary?: CrushName;
}

interface Kinds {
  yan: SideRoll;
  dik: Flip;
  ezil: Crush;
  fizik: Simulated;
}

/** A slow car flips lightly. */
export const dikHafif = (v0?: number): boolean => ezSec(v0) === 'V1';

export function taklaKur<K extends keyof Kinds>(tip: K, options: CrashOptions = {}, rnd = Math.random): Kinds[K] {
  const sense = (given?: number) => ((given ?? (rnd() < 0.5 ? 1 : -1)) < 0 ? -1 : 1);
  const n = Math.trunc(options.n ?? (rnd() < 0.5 ? 1 : 2)) || 1;
  const [yon, yaw] = [sense(options.yon), sense(options.yaw)];
  const makers: { [Kind in keyof Kinds]: () => Kinds[Kind] } = {
    yan: () => new SideRoll(n, yon, yaw),
    dik: () => new Flip(n, options.son ?? rnd() < 0.45, options.hafif ?? false),
    ezil: () => new Crush(options.vary ?? 'V1'),
    fizik: () => new Simulated(options, rnd),
  };
  const timeline = makers[tip]();
  if (options.ad) timeline.ad = options.ad;
  return timeline;
}
