/**
 * The one off-screen 3D canvas of police cars, the plane and falling structures. Each draws into its top left corner,
 * switches its attributes off again, and copies that corner into the picture before the next one draws.
 */

import { attempt, guard } from '../../core/guard';
import { type Job, WAITS } from '../../core/job';
import { inSpareTime, Jobs } from '../../shell/spareTime';
import { shell } from '../../shell/state';

export type Gl = WebGLRenderingContext;

export const KU_GL = {
  ok: false,
  cv: null as HTMLCanvasElement | null,
  gl: null as Gl | null,
  /** The generation: what was built in an earlier one must be built again. */
  kurN: 0,
  /** Losses, releases and resizes so far. */
  kayip: 0,
  birakN: 0,
  boyutN: 0,
  hata: '',
  /** The police cars need the canvas to stay this large. */
  minW: 0,
  minH: 0,
  /** Whether missions may set it up. */
  izin: true,
  /** What frees the things that have been built in it. */
  tenants: new Set<() => void>(),
};

/** What a mission prepares behind its loading screen. What has not been done is given up with the context. */
export const STAGE_JOBS = new Jobs();

/** For whatever needs the context: waits until the mission has tried to open it. */
export function* contextOpens(): Job {
  while (STAGE_JOBS.has('context')) yield WAITS;
}

export const LARGEST = { w: 2048, h: 1600 };
/** The canvas is resized in steps of this, and so seldom. */
const BUCKET = 128;

export const bucketOf = (pixels: number, most: number): number => Math.min(most, Math.ceil(pixels / BUCKET) * BUCKET);

export function openContext(canvas: HTMLCanvasElement): Gl | null {
  const options: WebGLContextAttributes = { alpha: true, premultipliedAlpha: true, antialias: true, depth: true };
  const gl = attempt(() => canvas.getContext('webgl', options), null);
  return gl && !gl.isContextLost() ? gl : null;
}

/**
 * A browser allows only a few live contexts, so one is given up without waiting for the collector; but between frames and
 * in steps, since it takes a slow device half of one.
 */
export function dropContext(gl: Gl): void {
  const { canvas } = gl;
  const steps = [
    () => (canvas.width = 1),
    () => (canvas.height = 1),
    () => gl.getExtension('WEBGL_lose_context')?.loseContext(),
  ];
  inSpareTime(() => {
    steps.shift()?.();
    return steps.length > 0;
  });
}

/** The loss of a context that was dropped is reported late, when the next may be there already. */
function newCanvas(): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.addEventListener('webglcontextlost', (event) => {
    if (canvas !== KU_GL.cv) return;
    event.preventDefault();
    KU_GL.ok = false;
    KU_GL.gl = null;
    KU_GL.kayip++;
  });
  canvas.addEventListener('webglcontextrestored', () => {
    if (canvas !== KU_GL.cv) return;
    // After a real loss, Chromium copies nothing from it until it has another size.
    canvas.width++;
    KU_GL.ok = false;
    kuGlKur();
  });
  return canvas;
}

export function kuGlKur(): boolean {
  if (KU_GL.ok) return true;
  KU_GL.cv ??= newCanvas();
  KU_GL.gl = openContext(KU_GL.cv);
  KU_GL.ok = KU_GL.gl !== null;
  KU_GL.hata = KU_GL.ok ? '' : 'webgl yok';
  if (KU_GL.ok) KU_GL.kurN++;
  return KU_GL.ok;
}

/** The context, if it can be drawn with just now. */
export const sharedContext = (): Gl | null => (KU_GL.gl?.isContextLost() ? null : KU_GL.gl);

export function kuGlBirak(): void {
  const { gl, tenants } = KU_GL;
  STAGE_JOBS.clear();
  for (const release of tenants) guard(release);
  tenants.clear();
  Object.assign(KU_GL, { ok: false, gl: null, cv: null, minW: 0, minH: 0 });
  if (gl) {
    dropContext(gl);
    KU_GL.birakN++;
  }
}

/** True if it had to grow. */
export function growCanvas(canvas: HTMLCanvasElement, w: number, h: number): boolean {
  if (canvas.width >= w && canvas.height >= h) return false;
  canvas.width = Math.max(canvas.width, w);
  canvas.height = Math.max(canvas.height, h);
  return true;
}

/** Clears the canvas, and turns to its top left corner. */
export function beginCorner(gl: Gl, w: number, h: number): void {
  gl.viewport(0, gl.drawingBufferHeight - h, w, h);
  gl.clearColor(0, 0, 0, 0);
  gl.clear(gl.COLOR_BUFFER_BIT | gl.DEPTH_BUFFER_BIT);
  gl.enable(gl.DEPTH_TEST);
  gl.depthFunc(gl.LEQUAL);
  gl.disable(gl.CULL_FACE);
  gl.disable(gl.BLEND);
}

/** One picture: its size, the pixel of the model's origin, and its pixels in a mesh unit and in a design unit. */
export type Pass = Record<'W' | 'H' | 'cx' | 'cy' | 'k' | 'q', number>;

export const newPass = (): Pass => ({ W: 0, H: 0, cx: 0, cy: 0, k: 0, q: 1 });

/** Copies a pass into the picture with the model's origin at (x, y). */
export function copyPass({ canvas }: Gl, { W, H, cx, cy, q }: Pass, x: number, y: number): void {
  shell.ctx.drawImage(canvas, 0, 0, W, H, x - cx / q, y - cy / q, W / q, H / q);
}
