/** The sounds of the player's own crashes. */

import { crashSnd } from '../../../audio/sfx/impacts';
import { clamp } from '../../../core/math';
import { ClipBank } from '../../../crash3d/sound/clipBank';
import { S } from '../../../vehicle/state';
import { msnScrape } from '../sound/cues';

/** The slip that squeals (m/s), the faintest squeal, the most at a time, and a clip's length with a margin (s). */
const SQUEAL = { from: 6, faintest: 0.08, most: 2, length: 1.7 };

function kzsSentez(name: string, strength: number): void {
  if (name === 'carpma' || name === 'cam') crashSnd(clamp(strength, 0.2, 1.2));
  else msnScrape();
}

/** Impact, glass, squeal, a tumbling car's landing, scraping metal. */
export const KZS = new ClipBank({ carpma: 0.95, cam: 0.7, lastik: 0.55, takla: 0.8, surtme: 0.6 }, kzsSentez);

export const kzsHazirla = (): void => KZS.prepare();

export function kzs(name: string, strength: number, pan?: number, rate?: number): void {
  KZS.play(name, strength, pan, rate);
}

/** The squeal of a car at `x` (m) that skids at `slip` m/s. It waits until its last one has ended, at `skSesT`. */
export function msnKzfKaymaSes(car: { t: number; x: number; skSesT: number }, slip: number): void {
  if (slip < SQUEAL.from || car.t < car.skSesT || KZS.sounding('lastik') >= SQUEAL.most) return;
  const ahead = car.x - S.dist;
  const level = Math.min(1.1, slip / 16) / (1 + Math.abs(ahead) / 35);
  if (level < SQUEAL.faintest) return;
  const rate = 0.85 + Math.min(0.3, slip / 60);
  car.skSesT = car.t + SQUEAL.length / (0.97 * rate);
  kzs('lastik', level, clamp(ahead / 80, -0.6, 0.6), rate);
}
