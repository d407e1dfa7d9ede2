/** The sky as it has been painted for one weather, and the clouds that are still being painted. */

import type { BakeJob, Baking } from './clouds/bake';
import type { Cell, CloudKind } from './clouds/kinds.data';
import type { WeatherId } from './weathers.data';

export interface SkySet {
  id: WeatherId;
  /** The sky from each height of the plane, the last mix of two of them, and the horizon's colour, which stays the same. */
  gok: HTMLCanvasElement[];
  mix: { c: CanvasRenderingContext2D; place: number };
  horCol: string;
  /** Haze and sun. */
  pusC: HTMLCanvasElement;
  gunesC: HTMLCanvasElement;
  /** Only at night: moon, small and large stars, city lights, and the glow of a lit gauge. */
  ayC: HTMLCanvasElement | null;
  yildizC: HTMLCanvasElement | null;
  yildiz2C: HTMLCanvasElement | null;
  sehirC: HTMLCanvasElement | null;
  isikC: HTMLCanvasElement | null;
  /** The clouds of each kind; null for one that is not painted yet. */
  bulut: Record<CloudKind, (Cell | null)[]>;
  /** Loading their pictures: its start, the failures, and whether what is missing has been put on the list to paint. */
  atlas: { t0: number; hata: number; yedek: boolean } | null;
}

export const KU_ATM = {
  spr: null as SkySet | null,
  /** Clouds drawn, skies built and clouds made so far. */
  say: { cizN: 0, kurN: 0, bakeN: 0 },
  /** The clouds to paint, and the one in work. */
  q: [] as BakeJob[],
  is: null as Baking | null,
};
