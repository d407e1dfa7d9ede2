/** Pictures of the cargo plane, and of the pieces of its wreck, in the shared canvas. */

import { errorText } from '../../core/guard';
import { bucketOf, growCanvas, KU_GL, LARGEST, newPass, sharedContext } from '../gl/context';
import { IDENTITY, kuMat, kuPlM, multiply } from '../gl/matrices';
import { GlObjects } from '../gl/objects';
import type { PlaneMesh, PlaneOptions } from './format';
import { kuGlMatris, matrixOf } from './joints';
import { PlanePainter } from './painter';

export const PLANE = {
  /** Only a mission with a plane gives it its mesh. */
  KU_GL_VERI: null as PlaneMesh | null,
  painter: null as PlanePainter | null,
  /** The generation of the context in which it was last tried. */
  gen: -1,
};

/** The picture's width and height in mesh units. */
const WINDOW = { w: 2.05, h: 1.25 };
/** The engines on the near wing. */
const DISCS = 2;

/**
 * A propeller, in design units from the plane's origin: its engine, its hub and that hub's depth, and the two
 * half-axes of its disc.
 */
export type Hub = Record<'e' | 'x' | 'y' | 'z' | 'ax' | 'ay' | 'bx' | 'by', number>;

/** The corner of `cv` that holds the picture, which must be copied at once, and the pixel of the plane's origin. */
export type PlanePicture = Record<'W' | 'H' | 'k' | 'ox' | 'oy', number> & { cv: HTMLCanvasElement; hub: Hub[] };

function releasePlane(): void {
  if (PLANE.gen === KU_GL.kurN) PLANE.painter?.objects.deleteAll();
  PLANE.painter = null;
}

/** Builds the renderer, at most once in each generation of the context. */
export function planePainter(): PlanePainter | null {
  const gl = sharedContext();
  if (!gl || !PLANE.KU_GL_VERI) return null;
  if (PLANE.gen === KU_GL.kurN) return PLANE.painter;
  const objects = new GlObjects(gl);
  PLANE.gen = KU_GL.kurN;
  PLANE.painter = null;
  KU_GL.tenants.add(releasePlane);
  try {
    PLANE.painter = new PlanePainter(objects, PLANE.KU_GL_VERI);
  } catch (error) {
    objects.deleteAll();
    KU_GL.hata = errorText(error);
  }
  return PLANE.painter;
}

const pass = newPass();

function fitPass({ s, q = 1, kes }: PlaneOptions, { birimM = 16.53 }: PlaneMesh): void {
  pass.q = q;
  pass.k = s * birimM * q;
  pass.W = Math.min(LARGEST.w, Math.ceil(WINDOW.w * pass.k));
  pass.H = Math.min(LARGEST.h, Math.ceil((kes ? WINDOW.w : WINDOW.h) * pass.k));
  pass.cx = pass.W / 2;
  pass.cy = (kes ? 0.5 : 0.52) * pass.H;
}

/** The canvas shrinks only when it is more than twice too large both ways. */
function fitCanvas(canvas: HTMLCanvasElement): void {
  const w = bucketOf(pass.W, LARGEST.w);
  const h = bucketOf(pass.H, LARGEST.h);
  const leastW = Math.max(w, KU_GL.minW);
  const leastH = Math.max(h, KU_GL.minH);
  const shrinks = canvas.width > 2 * leastW && canvas.height > 2 * leastH;
  if (shrinks) {
    canvas.width = leastW;
    canvas.height = leastH;
  }
  if (shrinks || growCanvas(canvas, w, h)) KU_GL.boyutN++;
}

function isShown(part: string, { kip = 'tam', kes }: PlaneOptions): boolean {
  if (kes && part !== 'govde') return false;
  return kip === 'tam' || (part === 'rampa') === (kip === 'rampa');
}

type Propellers = NonNullable<PlaneMesh['pervane']>;

const body = kuMat();
const moved = kuMat();
const blade = kuMat();

const LAST = { picture: null as PlanePicture | null };
const hubs: Hub[] = [];
const NO_HUBS: Hub[] = [];

/** One coordinate of a point of the plane, once that has been turned. */
const seen = (axis: 0 | 1 | 2, x: number, y: number, z: number): number =>
  body[axis] * x + body[axis + 4] * y + body[axis + 8] * z + body[axis + 12];

function placeHubs({ x, y, z: engines, r }: Propellers, originX: number, originY: number, scale: number): void {
  for (let e = 0; e < engines.length; e++) {
    hubs[e] ??= { e, x: 0, y: 0, z: 0, ax: 0, ay: 0, bx: 0, by: 0 };
    const hub = hubs[e];
    hub.x = (originX - seen(0, x, y, engines[e])) * scale;
    hub.y = (originY - seen(1, x, y, engines[e])) * scale;
    hub.z = seen(2, x, y, engines[e]);
    // A blade's length up, and one across.
    hub.ax = -body[4] * r * scale;
    hub.ay = -body[5] * r * scale;
    hub.bx = -body[8] * r * scale;
    hub.by = -body[9] * r * scale;
  }
  hubs.length = engines.length;
}

/** Whether an engine is one of the nearest, which can have a drawn disc in place of blades. */
export function isNearEngine(engines: readonly Hub[], { e, z }: Hub): boolean {
  let nearer = 0;
  for (const other of engines) if (other.z < z || (other.z === z && other.e < e)) nearer++;
  return nearer < DISCS;
}

function drawBlades(painter: PlanePainter, { x, y, z, r }: Propellers, { pervA = 0, sinDisk }: PlaneOptions): void {
  painter.beginBlades();
  for (const hub of hubs) {
    if (sinDisk && isNearEngine(hubs, hub)) continue;
    for (let i = 0; i < 4; i++) {
      kuPlM(blade, x, y, z[hub.e], pervA + (i * Math.PI) / 2 + 0.7 * hub.e, 0, 0, 0, 0, 0);
      for (let row = 4; row < 7; row++) blade[row] *= r;
      painter.drawBlade(multiply(moved, body, blade));
    }
  }
}

/** Null without the context or the mesh. The record is used again by the next picture. */
export function kuGlCiz(options: PlaneOptions): PlanePicture | null {
  const { cv } = KU_GL;
  const painter = planePainter();
  if (!cv || !painter) return null;
  const { mesh } = painter;
  const { ust = IDENTITY, kes, kip } = options;
  const joints = kuGlMatris(options, mesh);
  fitPass(options, mesh);
  fitCanvas(cv);
  for (const { part, first, count } of painter.begin(pass, options)) {
    const matrix = isShown(part, options) && matrixOf(joints, part);
    if (matrix) painter.draw(multiply(moved, ust, matrix), first, count, part === 'govde' ? joints.takimYuk : 1);
  }
  multiply(body, ust, joints.govde);
  const { kuyrukX = 0.908, tabanY = -0.365 } = mesh;
  const originX = seen(0, kuyrukX, tabanY, 0);
  const originY = seen(1, kuyrukX, tabanY, 0);
  const propellers = kes || kip === 'rampa' ? undefined : mesh.pervane;
  if (propellers) {
    placeHubs(propellers, originX, originY, pass.k / pass.q);
    drawBlades(painter, propellers, options);
  }
  painter.end();
  LAST.picture ??= { cv, W: 0, H: 0, k: 0, ox: 0, oy: 0, hub: NO_HUBS };
  const { picture } = LAST;
  picture.cv = cv;
  picture.W = pass.W;
  picture.H = pass.H;
  picture.k = pass.k;
  picture.ox = pass.cx - originX * pass.k;
  picture.oy = pass.cy - originY * pass.k;
  picture.hub = propellers ? hubs : NO_HUBS;
  return picture;
}
