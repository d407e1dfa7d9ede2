/** A structure's mesh inside the shared context. */

import type { Air } from '../../render/scenery/air';
import { beginCorner, type Gl } from '../gl/context';
import { kuMat, type Matrix } from '../gl/matrices';
import { kuB64, type Triple } from '../gl/meshFormat';
import { GlObjects, setDirection, uniformsOf } from '../gl/objects';
import { COLLAPSE_VERTEX_BYTES, type CollapseMesh, type PartKind } from './format';
import type { RigidPart } from './rigid';
import { COLLAPSE_FS, COLLAPSE_VS } from './shader';

// biome-ignore format: a list
const UNIFORMS = ['uMn', 'uMx', 'uM', 'uO', 'uWH', 'uS', 'uG', 'uShadow', 'uDark', 'uL', 'uTint', 'uLo', 'uAir'] as const;
export const LIGHT = [-0.42, 0.8, 0.45] as const;
/** A shadow moves so far for each metre of height. */
export const SHADOW = { x: -LIGHT[0] / LIGHT[1], z: -LIGHT[2] / LIGHT[1] };

const TINTS = new Map<Air, readonly number[]>();

/** The tint that the air lays over what stands in it: its colour and opacity, 0..1. */
function tintOf(air: Air): readonly number[] {
  const known = TINTS.get(air);
  if (known) return known;
  const [r, g, b, opacity] = (air.tint.match(/[\d.]+/g) ?? []).map(Number);
  const tint = [r / 255, g / 255, b / 255, opacity];
  TINTS.set(air, tint);
  return tint;
}

/** A part of the canvas: its size and first row in pixels, and the pixel of the anchor on the horizon within it. */
export interface CollapsePass {
  W: number;
  H: number;
  top: number;
  x: number;
  y: number;
  /** Pixels in a design unit. */
  q: number;
}

export interface Look {
  /** The shadow's opacity. */
  golA: number;
  /** Tints by kind; a kind that has none takes that of `usual`. */
  ton: Partial<Record<PartKind, Triple>>;
  usual: PartKind;
}

export class CollapsePainter {
  private readonly objects: GlObjects;
  private readonly pr: WebGLProgram;
  private readonly U: (name: (typeof UNIFORMS)[number]) => WebGLUniformLocation | null;
  private readonly A: readonly number[];
  private readonly vb: WebGLBuffer;
  private readonly ib: WebGLBuffer;
  private readonly matrix: Matrix = kuMat();

  /** Throws if it cannot be built, and leaves nothing behind then. */
  constructor(
    readonly gl: Gl,
    readonly mesh: CollapseMesh,
    private readonly look: Look,
    label: string,
  ) {
    this.objects = new GlObjects(gl);
    try {
      this.pr = this.objects.program(COLLAPSE_VS, COLLAPSE_FS, label);
      this.U = uniformsOf(gl, this.pr, UNIFORMS);
      this.A = ['aP', 'aN', 'aC'].map((name) => gl.getAttribLocation(this.pr, name));
      this.vb = this.objects.buffer(gl.ARRAY_BUFFER, kuB64(mesh.v));
      this.ib = this.objects.buffer(gl.ELEMENT_ARRAY_BUFFER, kuB64(mesh.i));
    } catch (error) {
      this.release();
      throw error;
    }
  }

  release(): void {
    this.objects.deleteAll();
  }

  /** Clears the canvas, for passes that lie beside one another. */
  begin(coarse: boolean, air: Air): void {
    const { gl, U, A } = this;
    const { mn, mx } = this.mesh;
    beginCorner(gl, gl.drawingBufferWidth, gl.drawingBufferHeight);
    // Where two shadows meet, the road darkens only once.
    gl.depthFunc(gl.LESS);
    gl.useProgram(this.pr);
    gl.uniform3f(U('uMn'), mn[0], mn[1], mn[2]);
    gl.uniform3f(U('uMx'), mx[0], mx[1], mx[2]);
    gl.uniform2f(U('uG'), SHADOW.x, SHADOW.z);
    setDirection(gl, U('uL'), LIGHT);
    gl.uniform1f(U('uLo'), coarse ? 1 : 0);
    const [r, g, b, opacity] = tintOf(air);
    gl.uniform4f(U('uAir'), r, g, b, opacity);
    gl.bindBuffer(gl.ARRAY_BUFFER, this.vb);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, this.ib);
    for (const attribute of A) gl.enableVertexAttribArray(attribute);
    gl.vertexAttribPointer(A[0], 3, gl.SHORT, true, COLLAPSE_VERTEX_BYTES, 0);
    gl.vertexAttribPointer(A[1], 2, gl.BYTE, true, COLLAPSE_VERTEX_BYTES, 6);
    gl.vertexAttribPointer(A[2], 4, gl.UNSIGNED_BYTE, true, COLLAPSE_VERTEX_BYTES, 8);
  }

  /** Turns to a pass. `metre` is the design units in a metre. */
  aim({ W, H, top, x, y, q }: CollapsePass, metre: number, shadow: boolean): void {
    const { gl, U, look } = this;
    gl.viewport(0, gl.drawingBufferHeight - top - H, W, H);
    gl.uniform2f(U('uO'), x, y);
    gl.uniform2f(U('uWH'), W, H);
    gl.uniform2f(U('uS'), metre * q, q);
    gl.uniform1f(U('uShadow'), shadow ? 1 : 0);
    gl.uniform1f(U('uDark'), shadow ? look.golA : 0);
  }

  draw({ p, c, R }: RigidPart): void {
    const { gl, U, matrix, look } = this;
    // Its turn away from rest, about its middle.
    for (let column = 0; column < 3; column++) {
      for (let row = 0; row < 3; row++) {
        matrix[4 * column + row] = R[row] * p.R[column] + R[3 + row] * p.R[3 + column] + R[6 + row] * p.R[6 + column];
      }
    }
    for (let row = 0; row < 3; row++)
      matrix[12 + row] = c[row] - matrix[row] * p.c[0] - matrix[4 + row] * p.c[1] - matrix[8 + row] * p.c[2];
    gl.uniformMatrix4fv(U('uM'), false, matrix);
    const tint = look.ton[p.tip] ?? look.ton[look.usual];
    if (tint) gl.uniform3f(U('uTint'), tint[0], tint[1], tint[2]);
    for (const run of p.r) gl.drawElements(gl.TRIANGLES, run[1], gl.UNSIGNED_SHORT, 2 * run[0]);
  }

  end(): void {
    for (const attribute of this.A) this.gl.disableVertexAttribArray(attribute);
  }
}
