import { attempt } from '../core/guard';
import { cached } from './cache';
import { newSurface } from './surface';

/** Smaller canvases never reach the graphics chip. */
const SIDE = 256;
const scratch = cached('drive', () => newSurface(SIDE, SIDE));

/**
 * A canvas only notes its strokes and paints them when it is drawn itself, or at the end of the frame. This has it paint
 * them now, so that a job's time shows all of it. The graphics chip then has the picture, before anybody sees it.
 */
export function paintNow(picture: CanvasImageSource): void {
  const surface = scratch();
  // A canvas that has been freed meanwhile throws.
  attempt(() => surface.drawImage(picture, 0, 0, 1, 1, 0, 0, 1, 1), undefined);
  // As long as a copy is held, the canvas's next stroke would first take fresh memory for all of it.
  surface.clearRect(0, 0, SIDE, SIDE);
}
