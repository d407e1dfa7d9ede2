import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { framed } from '../../shell/draw/panels';
import { writeFitted } from '../../shell/draw/text';
import { INK } from '../../shell/palette';

interface ChipLook {
  chosen: boolean;
  colour: string;
  size?: number;
  /** Seen by a guest, or not to be had now. */
  dim?: boolean;
}

/** One of several choices. The chosen one glows in its colour. */
export function drawChip(r: Rect, text: string, { chosen, colour, size = 12.5, dim = false }: ChipLook): void {
  const radius = Math.min(10, 0.32 * r.h);
  if (chosen) framed(r, radius, hexA(colour, 0.16), colour, 2);
  else framed(r, radius, '#111824', INK.faintLine, 1.2);
  const ink = chosen ? colour : dim ? INK.dim : '#aab6c8';
  writeFitted(text, r.x + r.w / 2, r.y + r.h / 2 + 0.5, size, ink, 'center', r.w - 8);
}
