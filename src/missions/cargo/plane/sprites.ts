/** The plane's pictures, for devices that cannot draw it in 3D. */

import { clamp, mod, TAU } from '../../../core/math';
import { onPicturesLost } from '../../../shell/cache';
import { img, imgOk } from '../../../shell/images';
import { shell } from '../../../shell/state';
import { newSurface } from '../../../shell/surface';
import { KU_SPR_IMG } from '../memory/images';
import { bkdSprOlcek } from '../memory/release';
import { KU_P3, KU_SPRITE, SPRITE_IDS } from '../planeModel/model.data';

const YAW_STEPS = 12;
/** The angles of bank for which there are pictures, degrees. */
const ROLLS = [-6, -3, 0, 3, 6];
const PIXELS_PER_METRE = 22;

export const kuSprHazir = (id: string): boolean => Boolean(KU_SPR_IMG.get(id) && KU_SPRITE[id]);

/** The plane can be drawn with all that moves on it. */
export const kuCanliHazir = (): boolean =>
  kuSprHazir('r_0') || (kuSprHazir('canli_kapali') && kuSprHazir('canli_acik'));

/** The picture of a wreck's piece from the side that it shows; null for one that has none. */
export function kuP3Kare(id: string, yaw: number): string | null {
  const part = KU_P3[id];
  if (!part) return null;
  const step = Math.round((mod(yaw, TAU) / TAU) * YAW_STEPS) % YAW_STEPS;
  const frame = `p3_${part}_${`${step}`.padStart(2, '0')}`;
  return kuSprHazir(frame) ? frame : null;
}

/** Copied once, so that no frame decodes it. */
function keep(id: string, image: HTMLImageElement): void {
  const { naturalWidth: w, naturalHeight: h } = image;
  const scale = bkdSprOlcek();
  const c = newSurface(Math.round(w * scale), Math.round(h * scale));
  c.drawImage(image, 0, 0, c.canvas.width, c.canvas.height);
  KU_SPR_IMG.set(id, { surface: c.canvas, w, h });
}

/** Asks for those that are not there, and tells how many. */
export function loadSprites(): number {
  const missing = SPRITE_IDS.filter((id) => !KU_SPR_IMG.has(id));
  for (const id of missing) {
    const file = `cargo/sprites/${id}`;
    const image = img(file);
    KU_SPR_IMG.set(id, null);
    if (imgOk(file)) keep(id, image);
    else image.addEventListener('load', () => keep(id, image), { once: true });
  }
  return missing.length;
}

onPicturesLost(() => {
  if (KU_SPR_IMG.size === 0) return;
  KU_SPR_IMG.clear();
  loadSprites();
});

/** Pixels on screen for each pixel of a picture. */
export const spriteScale = (id: string, s: number): number => s / (KU_SPRITE[id]?.olcek ?? PIXELS_PER_METRE);

/** True if it was ready; `alpha` fades it. */
export function kuSprCiz(id: string, s: number, alpha = 1): boolean {
  const image = KU_SPR_IMG.get(id);
  const place = KU_SPRITE[id];
  if (!image || !place) return false;
  if (alpha <= 0.001) return true;
  const k = spriteScale(id, s);
  const [x, y] = place.ofset ? [place.ofset[0] * s, -place.ofset[1] * s] : [(-image.w * k) / 2, (-image.h * k) / 2];
  const { ctx } = shell;
  const before = ctx.globalAlpha;
  ctx.globalAlpha = before * alpha;
  ctx.drawImage(image.surface, x, y, image.w * k, image.h * k);
  ctx.globalAlpha = before;
  return true;
}

/** A gear slides up behind the line of its upper edge as it retracts (`out` from 1 to 0). */
export function kuTakimSpr(id: string, s: number, out: number): boolean {
  const image = KU_SPR_IMG.get(id);
  const place = KU_SPRITE[id]?.ofset;
  if (!image || !place) return false;
  if (out <= 0.03) return true;
  const k = spriteScale(id, s);
  const [x, y, w, h] = [place[0] * s, -place[1] * s, image.w * k, image.h * k];
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.rect(x - 4, y, w + 8, h + 6);
  ctx.clip();
  ctx.globalAlpha *= Math.min(1, out / 0.7);
  ctx.drawImage(image.surface, x, y - (1 - out) * h * 1.6, w, h);
  ctx.restore();
  return true;
}

const frameOf = (roll: number): string => (roll === 0 ? 'r_0' : `r_${roll < 0 ? 'm' : 'p'}${Math.abs(roll)}`);

/** The picture nearest to an angle of bank. */
export function kuRollKare(roll: number): string {
  let nearest = ROLLS[0];
  for (const angle of ROLLS) if (Math.abs(angle - roll) < Math.abs(nearest - roll)) nearest = angle;
  const id = frameOf(nearest);
  return kuSprHazir(id) ? id : 'r_0';
}

/** The pictures on either side of an angle of bank, and how much the upper one counts. */
export function kuRollIki(roll: number): [below: string, above: string, weight: number] {
  const angle = clamp(roll, ROLLS[0], ROLLS[ROLLS.length - 1]);
  const i = Math.max(
    1,
    ROLLS.findIndex((next) => angle <= next),
  );
  const [a, b] = [ROLLS[i - 1], ROLLS[i]];
  return [frameOf(a), frameOf(b), (angle - a) / (b - a)];
}
