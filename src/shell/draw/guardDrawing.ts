import { report } from '../../core/guard';
import { shell } from '../state';

/** A miter limit that no drawing uses. */
const STACK_MARK = 10.125;
const MOST_SAVES = 64;

/** Runs somebody else's optional drawing. If it throws, the error is reported and the context is put back. */
export function guardDrawing(draw: () => void): void {
  const { ctx } = shell;
  // The drawing may fail with saves of its own still open: a mark on the stack shows how far to unwind.
  const before = ctx.miterLimit;
  ctx.miterLimit = STACK_MARK;
  ctx.save();
  ctx.miterLimit = before;
  try {
    draw();
  } catch (error) {
    report(error);
  }
  for (let depth = 0; depth < MOST_SAVES && ctx.miterLimit !== STACK_MARK; depth++) ctx.restore();
  ctx.miterLimit = before;
}
