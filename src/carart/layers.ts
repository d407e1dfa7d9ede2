import type { Skin } from '../rules/skins.data';
import { drawable } from '../shell/decoded';
import { imgOk } from '../shell/images';
import { type ArtRect, CAR_ART } from '../vehicle/carArt';
import { CARS, type Car } from '../vehicle/cars';
import { layersOf, skinOf } from './look';
import { copyDifference, DIFF_R } from './pixels/cleanUp';
import type { Rows, Xy } from './pixels/image';
import { kitDuz, skinIsaretsiz } from './sources';
import type { Look } from './state';
import { clipCircle, pixelsOf, readableSurface, type Surface } from './surfaces';

/** The base picture's arches are open this far beyond the wheel. */
const ARCH_GAP = 10;

/** Makes the cleaned copy of a look's ground, if it has one. That takes as long as drawing all the rest. */
export function cleanAhead(look: Readonly<Look>): void {
  const skin = skinOf(look);
  const kit = layersOf(look).find(({ area }) => area === 'kit');
  if (skin && !skin.flipSrc) skinIsaretsiz(skin.img);
  else if (kit) kitDuz(kit.picture, look.car, look.kit);
}

/**
 * What draws a look's ground (livery or base picture), its kit and parts, and the base's own wheels over them, for some
 * rows of the car's picture: the surface holds just these.
 */
export function layering(look: Readonly<Look>): (g: Surface, rows: Rows) => void {
  const C = CARS[look.car];
  const skin = skinOf(look);
  const livery = skin?.livery && imgOk(skin.img) ? skin : null;
  const layers = layersOf(look).filter(({ picture }) => imgOk(picture));
  const kit = layers.find(({ area }) => area === 'kit');
  const { rects, diff } = CAR_ART[look.car] ?? { rects: {} };

  return (g, rows) => {
    const base = drawable(C.base);
    // A kit replaces the whole car, but a livery has a body of its own.
    if (livery) drawSkin(g, livery, C);
    else if (kit) g.drawImage(kitDuz(kit.picture, look.car, look.kit), 0, 0, C.W, C.H);
    else g.drawImage(base, 0, 0);

    for (const { picture, area } of layers) {
      if (area === 'kit') continue;
      for (const rect of listOf(rects[area])) {
        if (diff && !livery) layerDiff(g, base, drawable(picture), rect, rows);
        else g.drawImage(drawable(picture), ...rect, ...rect);
      }
    }

    if (C.kemerKendi || (!livery && layers.length === 0)) return;
    for (const [x, y] of C.wheels) {
      g.save();
      clipCircle(g, x, y, C.wr + ARCH_GAP);
      g.drawImage(base, 0, 0);
      g.restore();
    }
  };
}

const isOneRect = (rects: ArtRect | readonly ArtRect[]): rects is ArtRect => typeof rects[0] === 'number';

/** The rectangles of an art record's area, the main one first. */
export function listOf(rects: ArtRect | readonly ArtRect[] = []): readonly ArtRect[] {
  return isOneRect(rects) ? [rects] : rects;
}

/** Lays on only what differs from the base picture, so that parts whose rectangles overlap leave each other alone. */
function layerDiff(g: Surface, base: CanvasImageSource, layer: CanvasImageSource, rect: ArtRect, rows: Rows): void {
  const [x, y, w, h] = rect.map(Math.trunc);
  const top = Math.max(y, rows.top - DIFF_R);
  const height = Math.min(y + h, rows.bottom + DIFF_R) - top;
  if (w <= 0 || height <= 0) return;
  const blockOf = (picture: CanvasImageSource) => {
    const scratch = readableSurface(w, height);
    scratch.drawImage(picture, -x, -top);
    return pixelsOf(scratch);
  };
  const target = g.getImageData(x, top - rows.top, w, height);
  copyDifference(target, blockOf(base), blockOf(layer));
  g.putImageData(target, x, top - rows.top);
}

/** Draws a skin's picture so that it faces forward and stands on the car's wheels. */
export function drawSkin(g: Surface, skin: Skin, C: Car): void {
  if (skin.flipSrc) drawFlipped(g, drawable(skin.img), C, skin.flipText ?? []);
  else if (skin.arcs) drawArcFit(g, skinIsaretsiz(skin.img), C, skin.arcs);
  else g.drawImage(skinIsaretsiz(skin.img), 0, 0);
}

/** Mirrors a picture. Its lettering, given by where it lands, is copied unmirrored. */
function drawFlipped(g: Surface, picture: CanvasImageSource, { W }: Car, lettering: readonly ArtRect[]): void {
  g.save();
  g.scale(-1, 1);
  g.drawImage(picture, -W, 0);
  g.restore();
  for (const [x, y, w, h] of lettering) g.drawImage(picture, W - x - w, y, w, h, x, y, w, h);
}

/** Scales and moves a picture so that its wheel arches land on the car's hubs. */
function drawArcFit(g: Surface, picture: CanvasImageSource, { W, H, wheels }: Car, arcs: readonly [Xy, Xy]): void {
  const span = arcs[1][0] - arcs[0][0];
  const wheelbase = wheels[1][0] - wheels[0][0];
  const scale = span > 1 && Math.abs(span - wheelbase) > 2 ? wheelbase / span : 1;
  const shift = (axis: 0 | 1) =>
    Math.round((wheels[0][axis] + wheels[1][axis] - (arcs[0][axis] + arcs[1][axis]) * scale) / 2);
  // Background for whatever the moved picture leaves bare.
  if (scale === 1) g.drawImage(picture, 0, 0);
  else g.drawImage(picture, 0, 0, 1, 1, 0, 0, W, H);
  g.drawImage(picture, shift(0), shift(1), W * scale, H * scale);
}
