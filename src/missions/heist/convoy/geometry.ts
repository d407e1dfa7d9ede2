/** The convoy's measures at a drawing scale. */

import type { Point } from '../../../core/geometry';
import { clamp } from '../../../core/math';
import type { ConvoyMeasures } from './measures';
import { ayar, type ConvoySettings, KONVOY, konteynerKip } from './settings';
import type { ConvoyGeometry, ConvoyWheel } from './types';

/** What both vehicles have, seen from the point `origin` on the road. */
function vehicle(of: ConvoyMeasures['tir' | 'dorse'], origin: number, scale: number, fillArches: boolean) {
  const x = (column: number) => (column - origin) * scale;
  // The road becomes 0 and everything above it negative. Across, the tractor's rear hub at column
  // 280.8 with its origin at 435.75 comes to -30.82 at scale 0.1989.
  const y = (row: number) => (row - of.zemin) * scale;
  const arch = of.yuvaR * scale;
  const wheel = ({ x: column, y: row, r }: Point & { r: number }): ConvoyWheel =>
    fillArches ? { x: x(column), y: -arch, r: arch, yuva: 1 } : { x: x(column), y: y(row), r: r * scale };
  const [x0, y0, x1, y1] = of.bbox;
  const geometry = {
    dx: x(0),
    dy: y(0),
    w: of.W * scale,
    h: of.H * scale,
    tekerler: of.tekerler.map(wheel),
    bbox: { x0: x(x0), y0: y(y0), x1: x(x1), y1: y(y1) },
  };
  return { x, y, geometry };
}

const shapeOf = ({ naturalHeight, naturalWidth }: HTMLImageElement): number => naturalHeight / naturalWidth;

function container({ bbox, postSpan, postUst }: ConvoyGeometry['dorse'], look: ConvoySettings) {
  const { derin, egim, kapi, txt, hue, sat, oluk, hasar } = look;
  const kip = konteynerKip();
  // The container may not reach past the outer posts. With the measured trailer 0.92 of its length
  // is 210.44, but the posts span 208.22, so they decide.
  const w = Math.min((bbox.x1 - bbox.x0) * look.kontGenislik, postSpan[1] - postSpan[0]);
  const h = w * (kip === 'sprite' && KONVOY.sprite ? shapeOf(KONVOY.sprite) : look.kontOran);
  // `x` is the middle and `y` the top edge, set so that the bottom rests on the posts whatever the
  // height is.
  const place = { x: (postSpan[0] + postSpan[1]) / 2, y: postUst - h, w, h };
  return { ...place, kip, derin, egim, kapi, txt, hue, sat, oluk, hasar, lw: clamp(w / 120, 1.5, 4) };
}

/** It keeps the container's mode of this moment. */
export function konvoyGeometri(
  { tir, dorse, teker }: ConvoyMeasures,
  scale: number,
  settings?: Partial<ConvoySettings>,
): ConvoyGeometry {
  const look = ayar(settings);
  const tractor = vehicle(tir, tir.kaplin.x, scale, look.tekerYuva);
  // Each vehicle has its origin at its own half of the coupling, so both share x 0 there. The
  // trailer's picture has a scale of its own, which `olcek` corrects.
  const trailer = vehicle(dorse, dorse.kingpin.x, scale * dorse.olcek, look.tekerYuva);
  // Their mean is the middle of the axles: -173.27 and -124.31 give -148.79. A trailer without
  // wheels would give NaN.
  const hubs = trailer.geometry.tekerler.map(({ x }) => x);
  const kaplin = { x: 0, y: tractor.y(tir.kaplin.y) };
  // Both halves have x 0 by the choice of origins, so `hiza` can only show a miss in height:
  // -31.19 against -31.76 leaves 0.57.
  const kingpin = { x: 0, y: trailer.y(dorse.kingpin.y) };
  const trailerGeometry = {
    ...trailer.geometry,
    kingpin,
    kingpinUc: trailer.y(dorse.kingpin.ucY),
    aksX: hubs.reduce((sum, x) => sum + x, 0) / hubs.length,
    kirisUst: trailer.y(dorse.kirisUst),
    kirisAlt: trailer.y(dorse.kirisAlt),
    postUst: trailer.y(dorse.postUst),
    postSpan: [trailer.x(dorse.postlar[0][0]), trailer.x(dorse.postlar[dorse.postlar.length - 1][1])] as const,
  };
  return {
    tir: {
      ...tractor.geometry,
      kaplin,
      plakaUst: tractor.y(tir.plaka.ust),
      saseUst: tractor.y(tir.saseUst),
      kabinArka: tractor.x(tir.kabinArka),
    },
    dorse: trailerGeometry,
    konteyner: container(trailerGeometry, look),
    teker: {
      W: teker.W,
      H: teker.H,
      cx: teker.merkez[0],
      cy: teker.merkez[1],
      r: teker.r,
      buyut: look.tekerBuyut,
    },
    hiza: { dx: kingpin.x - kaplin.x, dy: kingpin.y - kaplin.y },
  };
}
