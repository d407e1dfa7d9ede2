/** The plane's mesh inside the shared context. A picture is `begin`, its parts, `beginBlades` and blades, and `end`. */

import { beginCorner, type Gl, type Pass } from '../gl/context';
import type { Matrix } from '../gl/matrices';
import { kuB64, type Triple } from '../gl/meshFormat';
import { type GlObjects, setDirection, uniformsOf } from '../gl/objects';
import { PLANE_VERTEX_BYTES, type PlaneLevel, type PlaneMesh, type PlaneOptions } from './format';
import { PLANE_FS, PLANE_VS } from './shader';

// biome-ignore format: a list
const UNIFORMS = ['uMn', 'uMx', 'uM', 'uC', 'uWH', 'uHam', 'uT', 'uL', 'uLo', 'uRenk', 'uKes', 'uKarar', 'uGr', 'uTn'] as const;
const SUN = [0.4, 0.8, -0.45];
const WHITE: Triple = [1, 1, 1];
const BLADE = { root: 0.02, halfThick: 0.006, halfWide: 0.016, taper: 0.6, vertices: 24, bytes: 20 };

/** A part's name and its run of vertices. */
export interface PlanePiece {
  part: string;
  first: number;
  count: number;
}

interface Level {
  b: WebGLBuffer;
  mn: Triple;
  mx: Triple;
  pieces: readonly PlanePiece[];
}

/** The four sides of a tapered box along y; each vertex is a position and a normal's code. */
function bladeVertices(): Float32Array<ArrayBuffer> {
  const round = [1, 1, 1, -1, -1, -1, -1, 1, 1, 1];
  const side = (i: number) => {
    const [x0, z0, x1, z1] = round.slice(2 * i);
    const corner = (x: number, z: number, tip: boolean) => [
      ...[x * BLADE.halfThick, tip ? 1 : BLADE.root, z * BLADE.halfWide * (tip ? BLADE.taper : 1)],
      ...[0.35 * (x0 + x1), 0.35 * (z0 + z1)],
    ];
    const [a, b, c, d] = [corner(x0, z0, false), corner(x1, z1, false), corner(x1, z1, true), corner(x0, z0, true)];
    return [a, b, c, a, c, d].flat();
  };
  return Float32Array.from([0, 1, 2, 3].flatMap(side));
}

export class PlanePainter {
  private readonly pr: WebGLProgram;
  private readonly U: (name: (typeof UNIFORMS)[number]) => WebGLUniformLocation | null;
  /** Position, normal and texture coordinates. */
  private readonly A: number[];
  private readonly lod: Record<'yuksek' | 'dusuk', Level>;
  private readonly pal: WebGLBuffer;
  private readonly tex: WebGLTexture;
  private texOk = false;

  constructor(
    readonly objects: GlObjects,
    readonly mesh: PlaneMesh,
  ) {
    const { gl } = objects;
    const load = ({ v, mn, mx, p }: PlaneLevel): Level => ({
      ...{ b: objects.buffer(gl.ARRAY_BUFFER, kuB64(v)), mn, mx },
      pieces: Object.entries(p).map(([id, [first, count]]) => ({ part: mesh.parca[id] ?? 'govde', first, count })),
    });
    const fine = load(mesh.yuksek);
    this.lod = { yuksek: fine, dusuk: mesh.dusuk ? load(mesh.dusuk) : fine };
    this.pr = objects.program(PLANE_VS, PLANE_FS, '');
    this.U = uniformsOf(gl, this.pr, UNIFORMS);
    this.A = ['aP', 'aN', 'aU'].map((name) => gl.getAttribLocation(this.pr, name));
    this.pal = objects.buffer(gl.ARRAY_BUFFER, bladeVertices());
    this.tex = objects.texture([120, 125, 130]);
  }

  get gl(): Gl {
    return this.objects.gl;
  }

  /** Whether it wears its paint, which it takes as soon as the picture has come. */
  painted(): boolean {
    const { gl, objects, tex, mesh, texOk } = this;
    if (texOk || !mesh.doku || !objects.upload(tex, mesh.doku)) return texOk;
    // Seen from afar its fine lines would flicker. The sides of the picture are powers of two, as this needs.
    gl.generateMipmap(gl.TEXTURE_2D);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
    this.texOk = true;
    return true;
  }

  /** Returns the parts of the level that is drawn. */
  begin({ W, H, cx, cy, k }: Pass, { lo, kes = 0, karar = 0, sun, tn = WHITE }: PlaneOptions): readonly PlanePiece[] {
    const { gl, U, A } = this;
    const { b, mn, mx, pieces } = lo ? this.lod.dusuk : this.lod.yuksek;
    this.painted();
    beginCorner(gl, W, H);
    gl.useProgram(this.pr);
    setDirection(gl, U('uL'), sun ?? SUN);
    gl.uniform3f(U('uC'), cx, cy, k);
    gl.uniform2f(U('uWH'), W, H);
    gl.uniform3f(U('uMn'), mn[0], mn[1], mn[2]);
    gl.uniform3f(U('uMx'), mx[0], mx[1], mx[2]);
    gl.uniform3f(U('uTn'), tn[0], tn[1], tn[2]);
    gl.uniform4f(U('uRenk'), 0, 0, 0, 0);
    gl.uniform1f(U('uLo'), lo ? 1 : 0);
    gl.uniform1f(U('uKes'), kes);
    gl.uniform1f(U('uKarar'), karar);
    gl.uniform1f(U('uHam'), 0);
    gl.activeTexture(gl.TEXTURE0);
    gl.bindTexture(gl.TEXTURE_2D, this.tex);
    gl.uniform1i(U('uT'), 0);
    gl.bindBuffer(gl.ARRAY_BUFFER, b);
    for (const attribute of A) gl.enableVertexAttribArray(attribute);
    gl.vertexAttribPointer(A[0], 3, gl.SHORT, true, PLANE_VERTEX_BYTES, 0);
    gl.vertexAttribPointer(A[1], 2, gl.BYTE, true, PLANE_VERTEX_BYTES, 6);
    gl.vertexAttribPointer(A[2], 2, gl.UNSIGNED_SHORT, true, PLANE_VERTEX_BYTES, 8);
    return pieces;
  }

  /** Below a `gear` of 1 the gear's bulges are cut from it. */
  draw(matrix: Matrix, first: number, count: number, gear = 1): void {
    const { gl, U } = this;
    gl.uniform1f(U('uGr'), gear);
    gl.uniformMatrix4fv(U('uM'), false, matrix);
    gl.drawArrays(gl.TRIANGLES, first, count);
  }

  /** What follows are blades. */
  beginBlades(): void {
    const { gl, U, A } = this;
    gl.uniform1f(U('uHam'), 1);
    gl.uniform4f(U('uRenk'), 0.07, 0.075, 0.085, 1);
    gl.bindBuffer(gl.ARRAY_BUFFER, this.pal);
    gl.vertexAttribPointer(A[0], 3, gl.FLOAT, false, BLADE.bytes, 0);
    gl.vertexAttribPointer(A[1], 2, gl.FLOAT, false, BLADE.bytes, 12);
    gl.disableVertexAttribArray(A[2]);
    gl.vertexAttrib2f(A[2], 0, 0);
  }

  drawBlade(matrix: Matrix): void {
    this.draw(matrix, 0, BLADE.vertices);
  }

  end(): void {
    for (const attribute of this.A) this.gl.disableVertexAttribArray(attribute);
  }
}
