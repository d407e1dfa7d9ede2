/** A car's mesh inside one 3D context. A picture is `begin`, any number of `draw`, and `end`. */

import { KU_PL_VS, kuPlFS } from './carShader';
import { beginCorner, copyPass, type Gl, type Pass } from './context';
import { IDENTITY, type Matrix } from './matrices';
import { type CarMesh, kuB64, type MeshLevel, VERTEX_BYTES } from './meshFormat';
import { GlObjects, setDirection, uniformsOf } from './objects';

// biome-ignore format: a list
const UNIFORMS = ['uMn', 'uMx', 'uM', 'uP', 'uC', 'uWH', 'uX0', 'uT', 'uL', 'uLo', 'uEmis', 'uAl', 'uKar', 'uCr'] as const;
/** The depth buffer's range for each mesh unit. */
const DEPTH_SCALE = 0.45;

/** What an error's text begins with, the colour until the atlas has come, and the shift of the mesh's origin. */
interface Setup {
  label: string;
  grey: readonly [number, number, number];
  origin: readonly [x: number, y: number];
}

type Level = MeshLevel & Record<'vertices' | 'indices', WebGLBuffer>;

export class CarPainter {
  private readonly objects: GlObjects;
  private readonly pr: WebGLProgram;
  private readonly U: (name: (typeof UNIFORMS)[number]) => WebGLUniformLocation | null;
  private readonly A: Record<'aP' | 'aN', number>;
  private readonly lod: Record<'yuksek' | 'dusuk', Level>;
  private readonly tex: WebGLTexture;
  private level: Level;
  private texOk = false;

  /** Throws if it cannot be built, and leaves nothing behind then. */
  constructor(
    readonly gl: Gl,
    readonly mesh: CarMesh,
    private readonly setup: Setup,
  ) {
    this.objects = new GlObjects(gl);
    try {
      this.pr = this.objects.program(KU_PL_VS, kuPlFS(mesh), setup.label);
      this.U = uniformsOf(gl, this.pr, UNIFORMS);
      this.A = { aP: gl.getAttribLocation(this.pr, 'aP'), aN: gl.getAttribLocation(this.pr, 'aN') };
      this.level = this.load(mesh.yuksek);
      this.lod = { yuksek: this.level, dusuk: mesh.dusuk ? this.load(mesh.dusuk) : this.level };
      this.tex = this.objects.texture(setup.grey);
    } catch (error) {
      this.release();
      throw error;
    }
  }

  private load(level: MeshLevel): Level {
    const { gl, objects } = this;
    const vertices = objects.buffer(gl.ARRAY_BUFFER, kuB64(level.v));
    return { ...level, vertices, indices: objects.buffer(gl.ELEMENT_ARRAY_BUFFER, kuB64(level.i)) };
  }

  /** Whether it has its atlas, which it takes as soon as the picture has come. */
  painted(): boolean {
    this.texOk ||= this.objects.upload(this.tex, this.mesh.doku);
    return this.texOk;
  }

  release(): void {
    this.objects.deleteAll();
  }

  /** The coarse level has no gloss. */
  begin({ W, H, cx, cy, k }: Pass, coarse: boolean, sun: ArrayLike<number>): void {
    const { gl, U, A, setup } = this;
    this.level = coarse ? this.lod.dusuk : this.lod.yuksek;
    const { mn, mx, vertices, indices } = this.level;
    beginCorner(gl, W, H);
    gl.useProgram(this.pr);
    setDirection(gl, U('uL'), sun);
    gl.uniform1f(U('uLo'), coarse ? 1 : 0);
    gl.uniform4f(U('uC'), cx, cy, k, DEPTH_SCALE);
    gl.uniform2f(U('uWH'), W, H);
    gl.uniform2f(U('uX0'), setup.origin[0], setup.origin[1]);
    gl.uniform3f(U('uMn'), mn[0], mn[1], mn[2]);
    gl.uniform3f(U('uMx'), mx[0], mx[1], mx[2]);
    this.glow(0, 0, 0, 0);
    this.set('uAl', 1);
    this.set('uKar', 0);
    this.set('uCr', 0);
    this.movePart(IDENTITY);
    gl.activeTexture(gl.TEXTURE0);
    gl.bindTexture(gl.TEXTURE_2D, this.tex);
    gl.uniform1i(U('uT'), 0);
    gl.bindBuffer(gl.ARRAY_BUFFER, vertices);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, indices);
    gl.enableVertexAttribArray(A.aP);
    gl.enableVertexAttribArray(A.aN);
    gl.vertexAttribPointer(A.aP, 3, gl.SHORT, true, VERTEX_BYTES, 0);
    gl.vertexAttribPointer(A.aN, 2, gl.BYTE, true, VERTEX_BYTES, 6);
  }

  /** For the following parts: their opacity, how charred they are, how far the front is crushed, or 1 without gloss. */
  set(input: 'uAl' | 'uKar' | 'uCr' | 'uLo', value: number): void {
    this.gl.uniform1f(this.U(input), value);
  }

  glow(red: number, green: number, blue: number, amount: number): void {
    this.gl.uniform4f(this.U('uEmis'), red, green, blue, amount);
  }

  /** Moves the following parts on the car, after the crush. */
  movePart(matrix: Matrix): void {
    this.gl.uniformMatrix4fv(this.U('uP'), false, matrix);
  }

  /** Draws the parts from `first` to `last`; those that lie together in the index buffer take one call. */
  draw(matrix: Matrix, first: number, last = first): void {
    this.gl.uniformMatrix4fv(this.U('uM'), false, matrix);
    let from = 0;
    let to = 0;
    for (let part = first; part <= last; part++) {
      const range = this.level.p[part];
      if (!range) continue;
      if (range[0] !== to) {
        this.drawRun(from, to);
        from = range[0];
      }
      to = range[0] + range[1];
    }
    this.drawRun(from, to);
  }

  private drawRun(from: number, to: number): void {
    const { gl } = this;
    if (to > from) gl.drawElements(gl.TRIANGLES, to - from, gl.UNSIGNED_SHORT, 2 * from);
  }

  /** Copies the pass into the picture, the model's origin at (x, y). */
  end(pass: Pass, x: number, y: number): void {
    const { gl, A } = this;
    gl.disableVertexAttribArray(A.aP);
    gl.disableVertexAttribArray(A.aN);
    copyPass(gl, pass, x, y);
  }
}
