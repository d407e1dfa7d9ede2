/** Pictures of the cargo plane, and of the pieces of its wreck, in the shared canvas. */

import { errorText } from '../../core/guard';
import { bucketOf, growCanvas, KU_GL, LARGEST, type Pass, sharedContext } from '../gl/context';
import { IDENTITY, kuMatCarp, kuMatRx, kuMatS, kuMatT, kuMatUygula, type Matrix } from '../gl/matrices';
import type { Triple } from '../gl/meshFormat';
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

function passFor({ s, q = 1, kes }: PlaneOptions, { birimM = 16.53 }: PlaneMesh): Pass {
  const k = s * birimM * q;
  const W = Math.min(LARGEST.w, Math.ceil(WINDOW.w * k));
  const H = Math.min(LARGEST.h, Math.ceil((kes ? WINDOW.w : WINDOW.h) * k));
  return { W, H, k, q, cx: W / 2, cy: (kes ? 0.5 : 0.52) * H };
}

/** The canvas shrinks only when it is more than twice too large both ways. */
function fitCanvas(canvas: HTMLCanvasElement, { W, H }: Pass): void {
  const [w, h] = [bucketOf(W, LARGEST.w), bucketOf(H, LARGEST.h)];
  const [leastW, leastH] = [Math.max(w, KU_GL.minW), Math.max(h, KU_GL.minH)];
  const shrinks = canvas.width > 2 * leastW && canvas.height > 2 * leastH;
  if (shrinks) Object.assign(canvas, { width: leastW, height: leastH });
  if (shrinks || growCanvas(canvas, w, h)) KU_GL.boyutN++;
}

function isShown(part: string, { kip = 'tam', kes }: PlaneOptions): boolean {
  if (kes && part !== 'govde') return false;
  return kip === 'tam' || (part === 'rampa') === (kip === 'rampa');
}

type Propellers = NonNullable<PlaneMesh['pervane']>;

function hubsOf({ x, y, z: engines, r }: Propellers, body: Matrix, origin: Triple, scale: number): Hub[] {
  return engines.map((z, e) => {
    const [hub, up, across] = [
      kuMatUygula(body, [x, y, z]),
      kuMatUygula(body, [x, y + r, z]),
      kuMatUygula(body, [x, y, z + r]),
    ];
    const way = (from: Triple, to: Triple, axis: number) => (from[axis] - to[axis]) * scale;
    return {
      ...{ e, x: way(origin, hub, 0), y: way(origin, hub, 1), z: hub[2] },
      ...{ ax: way(hub, up, 0), ay: way(hub, up, 1), bx: way(hub, across, 0), by: way(hub, across, 1) },
    };
  });
}

function bladesOf(
  { x, y, z, r }: Propellers,
  body: Matrix,
  hubs: Hub[],
  { pervA = 0, sinDisk }: PlaneOptions,
): Matrix[] {
  const bladed = sinDisk ? [...hubs].sort((a, b) => a.z - b.z).slice(2) : hubs;
  return bladed.flatMap(({ e }) =>
    [0, 1, 2, 3].map((blade) =>
      kuMatCarp(body, kuMatT(x, y, z[e]), kuMatRx(pervA + (blade * Math.PI) / 2 + 0.7 * e), kuMatS(1, r, 1)),
    ),
  );
}

/** Null without the context or the mesh. */
export function kuGlCiz(options: PlaneOptions): PlanePicture | null {
  const { cv } = KU_GL;
  const painter = planePainter();
  if (!cv || !painter) return null;
  const { mesh } = painter;
  const { ust = IDENTITY, kes, kip } = options;
  const pass = passFor(options, mesh);
  const joints = kuGlMatris(options, mesh);
  fitCanvas(cv, pass);
  for (const [id, range] of Object.entries(painter.begin(pass, options))) {
    const part = mesh.parca[id] ?? 'govde';
    const matrix = isShown(part, options) && matrixOf(joints, part);
    if (matrix) painter.draw(kuMatCarp(ust, matrix), range, part === 'govde' ? joints.takimYuk : 1);
  }
  const body = kuMatCarp(ust, joints.govde);
  const origin = kuMatUygula(body, [mesh.kuyrukX ?? 0.908, mesh.tabanY ?? -0.365, 0]);
  const propellers = kes || kip === 'rampa' ? undefined : mesh.pervane;
  const hub = propellers ? hubsOf(propellers, body, origin, pass.k / pass.q) : [];
  if (propellers) painter.drawBlades(bladesOf(propellers, body, hub, options));
  painter.end();
  const { W, H, k, cx, cy } = pass;
  return { cv, W, H, k, ox: cx - origin[0] * k, oy: cy - origin[1] * k, hub };
}
