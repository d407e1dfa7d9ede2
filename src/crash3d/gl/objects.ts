/** Programs, buffers and textures of a 3D context. */

import { type Job, WAITS } from '../../core/job';
import { decodedAhead, drawable } from '../../shell/decoded';
import { img, imgOk } from '../../shell/images';
import type { Gl } from './context';

/** Waits for a picture that is to be uploaded. If it were decoded in that frame, it would fill a slow device's. */
export function* pictureComes(name: string): Job {
  while (!imgOk(name) || !decodedAhead([name])) yield WAITS;
}

/** Whether textures can be made of decoded bitmaps, which some browsers refuse; null before the first. */
let takesBitmaps: boolean | null = null;

/** Makes the objects of one renderer, and deletes them together. */
export class GlObjects {
  private readonly deletions: (() => void)[] = [];

  constructor(readonly gl: Gl) {}

  /** Throws with the compiler's log, after `label`. Only the whole is asked about: each answer halts the page for a while. */
  program(vertex: string, fragment: string, label: string): WebGLProgram {
    const { gl } = this;
    const program = gl.createProgram();
    this.deletions.push(() => gl.deleteProgram(program));
    const stages = [this.stage(gl.VERTEX_SHADER, vertex), this.stage(gl.FRAGMENT_SHADER, fragment)];
    for (const stage of stages) gl.attachShader(program, stage);
    gl.linkProgram(program);
    if (gl.getProgramParameter(program, gl.LINK_STATUS)) return program;
    const failed = stages.find((stage) => !gl.getShaderParameter(stage, gl.COMPILE_STATUS));
    if (failed) throw new Error(`${label}gölgelendirici: ${gl.getShaderInfoLog(failed)}`);
    throw new Error(`${label}bağlama: ${gl.getProgramInfoLog(program)}`);
  }

  private stage(kind: GLenum, source: string): WebGLShader {
    const { gl } = this;
    const stage = gl.createShader(kind);
    if (!stage) throw new Error('gl yok');
    this.deletions.push(() => gl.deleteShader(stage));
    gl.shaderSource(stage, source);
    gl.compileShader(stage);
    return stage;
  }

  buffer(target: GLenum, data: BufferSource): WebGLBuffer {
    const { gl } = this;
    const buffer = gl.createBuffer();
    this.deletions.push(() => gl.deleteBuffer(buffer));
    gl.bindBuffer(target, buffer);
    gl.bufferData(target, data, gl.STATIC_DRAW);
    return buffer;
  }

  /** One grey pixel until `upload`. It has no mipmaps, so a picture of any size will do. */
  texture(grey: readonly [r: number, g: number, b: number]): WebGLTexture {
    const { gl } = this;
    const texture = gl.createTexture();
    this.deletions.push(() => gl.deleteTexture(texture));
    gl.bindTexture(gl.TEXTURE_2D, texture);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, 1, 1, 0, gl.RGBA, gl.UNSIGNED_BYTE, Uint8Array.of(...grey, 255));
    for (const key of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER]) gl.texParameteri(gl.TEXTURE_2D, key, gl.LINEAR);
    for (const key of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T]) gl.texParameteri(gl.TEXTURE_2D, key, gl.CLAMP_TO_EDGE);
    return texture;
  }

  /** Fills a texture with one of the game's pictures; false while that has not come. */
  upload(texture: WebGLTexture, picture: string): boolean {
    const { gl } = this;
    if (!imgOk(picture)) return false;
    const source = takesBitmaps === false ? img(picture) : drawable(picture);
    gl.bindTexture(gl.TEXTURE_2D, texture);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGB, gl.RGB, gl.UNSIGNED_BYTE, source);
    if (takesBitmaps !== null || source === img(picture)) return true;
    // Asked only once: each answer halts the page for a while.
    takesBitmaps = gl.getError() === gl.NO_ERROR;
    return takesBitmaps || this.upload(texture, picture);
  }

  deleteAll(): void {
    for (const remove of this.deletions.splice(0)) remove();
  }
}

/** Finds a program's uniforms by name, each once. */
export function uniformsOf<Name extends string>(gl: Gl, program: WebGLProgram, names: readonly Name[]) {
  const places = new Map(names.map((name) => [name, gl.getUniformLocation(program, name)]));
  return (name: Name): WebGLUniformLocation | null => places.get(name) ?? null;
}

export function setDirection(gl: Gl, uniform: WebGLUniformLocation | null, to: ArrayLike<number>): void {
  const length = Math.sqrt(to[0] ** 2 + to[1] ** 2 + to[2] ** 2) || 1;
  gl.uniform3f(uniform, to[0] / length, to[1] / length, to[2] / length);
}
