import type { Rect } from '../../core/geometry';
import { clamp01, lerp } from '../../core/math';
import { shell } from '../../shell/state';

// Where the league's strip lies on the main menu. Its figures are for a screen 720 units high.

/** The strip's sizes and colours. */
export const LIGS = {
  w: 688,
  bgColor: '#0b1220',
  bgAlpha: 0.8,
  radius: 12,
  borderColor: '#ffd166',
  borderW: 1.5,
  /** A medal, and how much larger the winner's is. */
  medal: 32,
  medal1: 1.45,
  gap: 6,
  padX: 8,
  nick: 11,
  ptsSize: 10,
  textColor: '#ffffff',
  /** The opacity of the texts' dark outline. */
  shadow: 0.85,
  clockSize: 14,
  clockColor: '#ffd166',
  rankCol: ['#ffd166', '#d3dce8', '#c89062'],
};

/** Distance from the right, top and height on a screen of 16:9, and on one of 20:9. */
const LIGS_169 = { offX: 27, y: 282, h: 50 };
const LIGS_209 = { offX: 19, y: 285, h: 54 };

export const ligSeritK = (): number => shell.DH / 720;

export function ligSeritRect(): Rect {
  const k = ligSeritK();
  const wide = clamp01((shell.DW / shell.DH - 16 / 9) / (20 / 9 - 16 / 9));
  const at = (side: 'offX' | 'y' | 'h') => k * lerp(LIGS_169[side], LIGS_209[side], wide);
  const w = LIGS.w * k;
  return { x: shell.DW - at('offX') - w, y: at('y'), w, h: at('h') };
}
