/** Paints the sky of a weather, once. */

import { finish, type Job } from '../../../core/job';
import { listClouds } from './clouds/cells';
import { kuAtmHv, kuAtmHvId } from './current';
import { kuAtmDur, kuAtmRgb, mixRgb } from './gradient';
import { KU_ATM, type SkySet } from './state';
import {
  kuAtmKanvas,
  LARGE_STARS,
  paintCity,
  paintGaugeLight,
  paintHaze,
  paintMoon,
  paintStars,
  paintSun,
  SMALL_STARS,
} from './textures';
import type { Atmosphere } from './weathers.data';

/** The sky is painted for so many heights of the plane, up to the highest, m. */
export const KU_ATM_IRT_KOVA = 5;
export const KU_ATM_IRT_MAX = 600;

const BUCKETS = Array.from({ length: KU_ATM_IRT_KOVA }, (_, bucket) => bucket);
const STRIP = { w: 1, h: 256 };

const colourAt = ({ gok, gokHi }: Atmosphere, t: number, bucket: number) =>
  mixRgb(kuAtmDur(gok, t), kuAtmDur(gokHi, t), bucket / (KU_ATM_IRT_KOVA - 1));

/** The zenith is at its top. Any noise in it would be stretched to lines across the whole sky. */
function paintStrip(sky: Atmosphere, bucket: number): HTMLCanvasElement {
  const { w, h } = STRIP;
  const c = kuAtmKanvas(w, h);
  const image = c.createImageData(w, h);
  for (let row = 0; row < h; row++) image.data.set([...colourAt(sky, 1 - row / (h - 1), bucket), 255], 4 * row);
  c.putImageData(image, 0, 0);
  return c.canvas;
}

/** The sky of the weather in force. */
export function kuAtmKur(): SkySet {
  const { spr } = KU_ATM;
  return spr?.id === kuAtmHvId() ? spr : finish(paintSky());
}

/** Paints it ahead. */
export function* paintSky(): Job<SkySet> {
  const id = kuAtmHvId();
  const sky = kuAtmHv();
  const gok: HTMLCanvasElement[] = [];
  for (const bucket of BUCKETS) {
    gok.push(paintStrip(sky, bucket));
    yield;
  }
  // A drawing may have needed it meanwhile.
  if (KU_ATM.spr?.id === id) return KU_ATM.spr;
  const ifNight = <T>(paint: () => T): T | null => (sky.gece ? paint() : null);
  const set: SkySet = {
    id,
    gok,
    mix: { c: kuAtmKanvas(STRIP.w, STRIP.h), place: -1 },
    horCol: kuAtmRgb(kuAtmDur(sky.gok, 0)),
    pusC: paintHaze(sky.pus),
    gunesC: paintSun(),
    ayC: ifNight(paintMoon),
    yildizC: ifNight(() => paintStars(SMALL_STARS)),
    yildiz2C: ifNight(() => paintStars(LARGE_STARS)),
    sehirC: ifNight(paintCity),
    isikC: ifNight(paintGaugeLight),
    bulut: { k: [], c: [], b: [], s: [] },
    atlas: null,
  };
  KU_ATM.spr = set;
  KU_ATM.say.kurN++;
  listClouds(set, sky);
  return set;
}
