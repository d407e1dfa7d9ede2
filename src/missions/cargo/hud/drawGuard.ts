/** Keeps the mission's picture straight, and shakes it in a crash. What it had to mend can be read in a ring of notes. */

import { monoNow } from '../../../core/clock';
import { attempt, guard } from '../../../core/guard';
import { spread } from '../../../core/random';
import { FOV } from '../../../render/state';
import { resetContext } from '../../../shell/canvas';
import { shell } from '../../../shell/state';
import { KU } from '../state';

interface Note {
  t: number;
  k: 'resize' | 'sizinti' | 'draw-hata' | 'boyut' | 'fovZ';
  v: string;
}

const MOST_NOTES = 300;
const LONGEST_STACK = { lines: 4, letters: 400 };
/** The shake at full strength, design units to either side, and the strength below which there is none. */
const SHAKE = { x: 6, y: 2.5, least: 0.02 };
const ZOOM_JUMP = 0.15;

export const __kuIz: Note[] = [];

/** The last zoom and canvas size, and the count of leaked transforms and drawing errors. */
export const KU_IZ = { fz: null as number | null, say: { sizinti: 0, hata: 0 }, son: null as string | null };

export function kuIzK(k: Note['k'], v: string): void {
  __kuIz.push({ t: Math.round(monoNow()), k, v });
  if (__kuIz.length > MOST_NOTES) __kuIz.shift();
}

const inPhase = (text: string): string => `${text} ph=${KU.ph}`;

/** Nothing has been left that would move the next frame. */
export const kuIzBirim = (): boolean => attempt(() => shell.ctx.getTransform().isIdentity, true);

export function kuIzOnar(): void {
  guard(resetContext);
}

function mendLeak(): void {
  if (kuIzBirim()) return;
  KU_IZ.say.sizinti++;
  const { a, b, c, d, e, f } = shell.ctx.getTransform();
  kuIzK('sizinti', inPhase([a, b, c, d, e, f].map((part) => Math.round(part * 100) / 100).join(',')));
  kuIzOnar();
}

function noteFailure(error: unknown): void {
  KU_IZ.say.hata++;
  const stack = (error instanceof Error && error.stack) || String(error);
  const top = stack.split('\n').slice(0, LONGEST_STACK.lines).join(' | ');
  kuIzK('draw-hata', inPhase(top.slice(0, LONGEST_STACK.letters)));
}

/** Notes a new canvas size, and a jump of the camera. */
function kuIzIzle(): void {
  const { cv, RS, DW, DH } = shell;
  const size = [cv.width, cv.height, innerWidth, innerHeight, devicePixelRatio, RS, DW, DH].join('/');
  if (size !== KU_IZ.son) kuIzK('boyut', size);
  KU_IZ.son = size;
  const { fz } = KU_IZ;
  if (fz !== null && Math.abs(FOV.z - fz) > ZOOM_JUMP) kuIzK('fovZ', inPhase(`${fz.toFixed(2)}>${FOV.z.toFixed(2)}`));
  KU_IZ.fz = FOV.z;
}

function drawShaken(drawRace: () => void): void {
  const { ctx, RS } = shell;
  const strength = KU.sinOv || KU.kazaSars <= SHAKE.least ? 0 : Math.min(1, KU.kazaSars);
  ctx.save();
  if (strength) ctx.translate(spread(SHAKE.x) * strength * RS, spread(SHAKE.y) * strength * RS);
  drawRace();
  ctx.restore();
}

export function kuIzDraw(drawRace: () => void): void {
  mendLeak();
  try {
    drawShaken(drawRace);
  } catch (error) {
    noteFailure(error);
    kuIzOnar();
    throw error;
  }
  guard(kuIzIzle);
}

/** Notes changes of the window, which may explain a picture that has jumped. */
export function watchWindow(): void {
  globalThis.addEventListener?.('resize', () =>
    kuIzK('resize', `${innerWidth}x${innerHeight} dpr=${devicePixelRatio}`),
  );
}
