/** The bridge's cast concrete, with the marks of its shuttering and the stains of the weather. */

import type { Rgb } from '../../core/color';
import { clamp01, lerp, mod } from '../../core/math';
import { hash } from '../../render/hash';
import { isikPisir, texel } from '../../render/lights/textures';
import { type Air, litChannel } from '../../render/scenery/air';
import { roughNoise, terrainNoise } from '../../render/scenery/noise';
import { bakedProp } from '../../render/scenery/props';
import { polygon } from '../../shell/draw/shapes';
import { BOGAZ_TOWER_W } from './geometry';

const CONCRETE: Rgb = [204, 200, 190];
const PANEL = { w: 44, h: 22 };
/** The anchorage about its tip: how far its heel and its toe reach, and its height. */
const WEDGE = { heel: 46, toe: 150, height: 162 };
/** A tower's leg about the middle of its top. */
const LEG = { w: BOGAZ_TOWER_W, height: 342 };
/** A viaduct's pier about the top of its shaft: its footing stands out from it, and its shadow lies to the right. */
export const PIER = { half: 9, height: 60, footing: 13, footingH: 5, shadow: 30 };
/** A piece of the viaduct's girder, from the top of its parapet to its underside, about the deck's edge. */
export const GIRDER = { w: 220, top: -3, bottom: 12 };

/** Fills a rectangle wherever something has been painted; `light` tells how much sun a point gets. */
function cast(
  c: CanvasRenderingContext2D,
  air: Air,
  left: number,
  w: number,
  h: number,
  light: (x: number, y: number) => number,
): void {
  const face = isikPisir(w, h, (u, v) => {
    const x = left + u * w;
    const y = ((v + 1) / 2) * h;
    const course = Math.floor(y / PANEL.h);
    const along = x / PANEL.w + 0.5 * course;
    const joint = mod(y, PANEL.h) < 1 || mod(along, 1) * PANEL.w < 1;
    const runs = clamp01(terrainNoise(x / 256, y / 4096, 64)) * (1 - mod(y, PANEL.h) / PANEL.h);
    const mottle = 0.07 * hash(Math.floor(along) + 19 * course) + 0.07 * roughNoise(x / 256, y / 256, 8, 3);
    const tone = (joint ? 0.78 : 0.96) + mottle - 0.13 * runs;
    const channel = (i: number) => litChannel(air, i, CONCRETE[i] * tone, light(x, y), 0.05);
    return texel(channel(0), channel(1), channel(2), 1);
  });
  c.globalCompositeOperation = 'source-in';
  c.drawImage(face, left, 0, w, h);
}

/** Its long slope faces right. */
export const drawWedge = bakedProp([-WEDGE.heel, 0, WEDGE.toe, WEDGE.height], (c, air) => {
  const { heel, toe, height } = WEDGE;
  polygon('#000', [0, 0, toe, height, -heel, height]);
  cast(c, air, -heel, heel + toe, height, (x, y) => {
    const across = (x * height) / Math.max(1, y);
    return (across < 18 - heel ? 0.2 : across > toe - 12 ? 1 : 0.72) * lerp(1, 0.6, y / height);
  });
});

export const drawLeg = bakedProp([-LEG.w / 2, 0, LEG.w / 2, LEG.height], (c, air) => {
  const half = LEG.w / 2;
  c.fillRect(-half, 0, LEG.w, LEG.height);
  cast(
    c,
    air,
    -half,
    LEG.w,
    LEG.height,
    (x, y) => (x < 6 - half ? 1 : x > 0.44 * half ? 0.2 : 0.72) * lerp(1.1, 0.65, y / LEG.height),
  );
});

export const drawPier = bakedProp([-PIER.footing - 2, 0, PIER.shadow, PIER.height + 4], (c, air) => {
  const { half, height, footing, footingH, shadow } = PIER;
  const ledge = height - footingH;
  c.fillRect(-half, 0, 2 * half, height);
  c.fillRect(-footing, ledge, 2 * footing, footingH);
  cast(c, air, -footing, 2 * footing, height, (x, y) => {
    if (y > ledge) return y < ledge + 1.6 ? 0.7 : 0.3;
    // Its edges are broken: one takes the sun, the other lies in shade.
    return (x < 3 - half ? 0.7 : x > half - 5 ? 0.03 : 0.33) * lerp(1, 0.8, y / height);
  });
  c.globalCompositeOperation = 'destination-over';
  const ground = height + 3;
  polygon('rgba(8,12,24,0.3)', [-footing, height, 0, ledge, shadow, height - 1, 0.6 * shadow, ground, -4, ground]);
  c.globalCompositeOperation = 'source-over';
});

export const drawGirder = bakedProp([0, GIRDER.top, GIRDER.w + 1, GIRDER.bottom], (c, air) => {
  const { top, bottom } = GIRDER;
  // It reaches under the next piece, so that no gap shows between them.
  const w = GIRDER.w + 1;
  c.translate(0, top);
  c.fillRect(0, 0, w, bottom - top);
  // The parapet's coping, its face, a ledge, and the girder's underside.
  cast(c, air, 0, w, bottom - top, (_, y) => (y < 2.4 ? 0.95 : y < 9 ? 0.42 : y < 10 ? 0.7 : 0.04));
});
