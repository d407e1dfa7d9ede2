/** Drawing where nothing shows, so that whatever is baked at a first drawing is there when it counts. */

import type { Job } from '../../core/job';
import { drawHidden } from '../../shell/keptPicture';
import { shell } from '../../shell/state';

/** What a step may spend on new kept pictures, ms. */
const PAINTING_MS = 8;

export function unseen(draw: () => void): void {
  const { ctx, RSD } = shell;
  ctx.save();
  try {
    ctx.beginPath();
    ctx.clip();
    ctx.setTransform(RSD, 0, 0, RSD, 0, 0);
    draw();
  } finally {
    ctx.restore();
  }
}

/** Draws it as often as its kept pictures need, a few at a time. */
export function* rehearse(draw: () => void): Job {
  while (!drawHidden(() => unseen(draw), PAINTING_MS)) yield;
  yield;
}
