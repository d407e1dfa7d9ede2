// Runs in a browser page: takes one picture with the game's own renderer of the plane.
import { kuGlKur } from '../../src/crash3d/gl/context';
import { kuMatCarp, kuMatRy, kuMatT } from '../../src/crash3d/gl/matrices';
import type { PlaneMesh } from '../../src/crash3d/plane/format';
import { kuGlCiz, PLANE } from '../../src/crash3d/plane/renderer';
import { img } from '../../src/shell/images';
import type { Subject } from './subjects';

const SUN = [0.2, 0.85, -0.45] as const;

/** The mesh with only some of its parts. Of a wreck only the body is drawn, so there they all belong to it. */
function reduced(mesh: PlaneMesh, { parts, options }: Subject): PlaneMesh {
  const shown = Object.entries(mesh.yuksek.p).filter(([id]) => parts.includes(mesh.parca[id] ?? ''));
  const yuksek = { ...mesh.yuksek, p: Object.fromEntries(shown) };
  return { ...mesh, yuksek, parca: options.kes ? {} : mesh.parca, pervane: undefined };
}

/** A PNG in base64, and the pixel of the tail's tip. */
export async function takePicture(file: string, subject: Subject, s: number) {
  const { options, centre, yaw = 0 } = subject;
  const mesh: PlaneMesh = await (await fetch(file)).json();
  if (mesh.doku) await img(mesh.doku).decode();
  PLANE.KU_GL_VERI = reduced(mesh, subject);
  PLANE.gen = -1;
  kuGlKur();
  const [x, y, z] = centre ?? [0, 0, 0];
  const picture = kuGlCiz({ ...options, s, sun: SUN, ust: kuMatCarp(kuMatRy(yaw), kuMatT(-x, -y, -z)) });
  if (!picture) throw new Error('nothing was drawn');
  const { cv, W, H, ox, oy } = picture;
  const copy = new OffscreenCanvas(W, H);
  copy.getContext('2d')?.drawImage(cv, 0, 0);
  const bytes = new Uint8Array(await (await copy.convertToBlob()).arrayBuffer());
  return { png: btoa(bytes.reduce((text, byte) => text + String.fromCharCode(byte), '')), ox, oy };
}
