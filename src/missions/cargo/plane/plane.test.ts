import { readFileSync } from 'node:fs';
import { expect, it, test } from 'vitest';
import { parseJson } from '../../../core/json';
import { kuMatUygula } from '../../../crash3d/gl/matrices';
import { kuB64 } from '../../../crash3d/gl/meshFormat';
import { PLANE_FILES } from '../../../crash3d/plane/files';
import { PLANE_VERTEX_BYTES, type PlaneMesh } from '../../../crash3d/plane/format';
import { kuGlMatris } from '../../../crash3d/plane/joints';
import { kuUcakYeni } from '../flight/plane';
import { KU_RAMPA_GLU, type Spot } from '../planeModel/model.data';
import { KU, kuYeni } from '../state';
import { isPlaneMesh } from './load';
import { kuGorselTick } from './motion';
import { kuRollIki } from './sprites';

test.each([
  [1.5, ['r_0', 'r_p3', 0.5]],
  [3, ['r_0', 'r_p3', 1]],
  [-4.5, ['r_m6', 'r_m3', 0.5]],
  [-10, ['r_m6', 'r_m3', 0]],
  [10, ['r_p3', 'r_p6', 1]],
])('a bank of %f° is shown between two pictures', (roll, frames) => expect(kuRollIki(roll)).toEqual(frames));

it('turns its blades no further in a frame than the eye can follow, and its flaps slowly', () => {
  kuYeni();
  KU.ph = 'kalkis';
  const P = Object.assign(kuUcakYeni(0, 30, 60), { thr: 1, flap: 2, gnd: false });
  kuGorselTick(P, 1 / 60, { ...KU.inp, joy: 1 });
  expect(P).toMatchObject({ pervW: 85, pervA: 0.32, flapG: expect.closeTo(1 / 3), elev: expect.closeTo(-0.9) });
  for (let i = 0; i < 180; i++) kuGorselTick(P, 1 / 60, KU.inp);
  expect(P.flapG).toBe(35);
});

/** The mesh, and its corners by part: metres from the tail's tip, above the road, and away from the viewer. */
function readMesh(): { mesh: PlaneMesh; corners: Map<string, [x: number, y: number, z: number][]> } {
  const mesh = parseJson(readFileSync(`public/assets/${PLANE_FILES.mesh}`, 'utf8'));
  if (!isPlaneMesh(mesh)) throw new Error('no mesh');
  const { v, p, mn, mx } = mesh.yuksek;
  const bytes = new DataView(kuB64(v).buffer);
  const at = (vertex: number, axis: number) => {
    const code = bytes.getInt16(vertex * PLANE_VERTEX_BYTES + 2 * axis, true) / 32767;
    return mn[axis] + (code / 2 + 0.5) * (mx[axis] - mn[axis]);
  };
  const corners = Object.entries(p).map(([id, [first, count]]) => {
    const points = Array.from({ length: count }, (_, i): [number, number, number] => [
      at(first + i, 0),
      at(first + i, 1),
      at(first + i, 2),
    ]);
    return [mesh.parca[id] ?? 'govde', points] as const;
  });
  return { mesh, corners: new Map(corners) };
}

test('the model stands on its wheels, and its open ramp reaches the road where cars drive up', () => {
  const { mesh, corners } = readMesh();
  const { birimM = 0, kuyrukX = 0, tabanY = 0 } = mesh;
  const metres = ([x, y]: readonly number[]): Spot => [(kuyrukX - x) * birimM, (y - tabanY) * birimM];
  const lowest = (part: string) => Math.min(...(corners.get(part) ?? []).map((point) => metres(point)[1]));
  expect(lowest('takim_ana')).toBeCloseTo(0, 1);
  expect(lowest('takim_on')).toBeCloseTo(0, 1);
  // What hangs lower than this is cut off as the gear folds.
  expect(lowest('govde')).toBeGreaterThan((-0.322 - tabanY) * birimM);

  const { rampa } = kuGlMatris({ s: 22, ramp: 1 }, mesh);
  const open = (corners.get('rampa') ?? []).map((corner) => metres(kuMatUygula(rampa, corner)));
  const tip = open.reduce((last, point) => (point[0] < last[0] ? point : last));
  expect(Math.hypot(tip[0] - KU_RAMPA_GLU[0], tip[1] - KU_RAMPA_GLU[1])).toBeLessThan(0.45);
  expect(Math.min(...open.map(([, y]) => y))).toBeGreaterThan(0);
});
