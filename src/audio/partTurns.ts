// The parts of a car's sound are built when they are first needed, often several in one frame. On a slow device that
// would take longer than the frame has, so each race frame builds one, and the others come in the next.

import { isHeldUp } from '../shell/spareTime';

let turns = Number.POSITIVE_INFINITY;

/** In `playFrame`, one part is built at most, and none in a frame that has been held up. */
export function buildingOnePart(playFrame: () => void): void {
  turns = isHeldUp() ? 0 : 1;
  try {
    playFrame();
  } finally {
    turns = Number.POSITIVE_INFINITY;
  }
}

/** Builds a part; null if it must wait for the next frame, or can't be had. */
export function inTurn<Part>(build: () => Part | null): Part | null {
  const part = turns > 0 ? build() : null;
  if (part) turns--;
  return part;
}
