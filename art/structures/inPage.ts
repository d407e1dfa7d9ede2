// Runs in a browser page: lets a structure fall with the game's own code, and takes its pictures.
import { CANOPY_FALL, ykbSabit } from '../../src/crash3d/collapse/canopy';
import type { FallingStructure } from '../../src/crash3d/collapse/fall';
import type { CollapseMesh, CollapsePart } from '../../src/crash3d/collapse/format';
import { CollapseScene, newView } from '../../src/crash3d/collapse/renderer';
import { STRIP_LAYOUT } from '../../src/crash3d/collapse/strips';
import { YK3D, YK3D_BENZ } from '../../src/crash3d/collapse/structures';
import { TOWER_FALL } from '../../src/crash3d/collapse/tower';
import { kuGlKur } from '../../src/crash3d/gl/context';
import { shell } from '../../src/shell/state';
import { newSurface, withContext } from '../../src/shell/surface';
import { type Motion, motionsOf } from './motion';
import { drawGround, drawSign } from './roadside';
import { SIDE_FALL } from './sideFall';
import { STAGE, type StructureName } from './stage';

const FALLS = { Y1: CANOPY_FALL, Y1B: SIDE_FALL, Y2: TOWER_FALL };
/** The seconds of the fall at each frame. The last shows the wreck at rest. */
const TIMES = [0, 0.1, 0.2, 0.34, 0.46, 0.58, 0.7, 0.92, 12];
const IMPACT = 0.7;

/** How what falls moves between its frames: the whole tower, or a station's roof. */
export const motionsFor = (name: StructureName, mesh: CollapseMesh): Motion[] =>
  motionsOf(
    FALLS[name],
    mesh,
    TIMES.filter((time) => time <= IMPACT).map((time) => time / IMPACT),
    ({ tip }) => name === 'Y2' || tip === 'cati',
  );

/** A PNG in base64. */
async function photograph(draw: () => void): Promise<string> {
  const { scale } = STRIP_LAYOUT;
  const c = newSurface(STAGE.w * scale, STAGE.h * scale);
  c.scale(scale, scale);
  withContext(c, draw);
  const blob = await new Promise<Blob | null>((done) => {
    c.canvas.toBlob(done);
  });
  const bytes = new Uint8Array((await blob?.arrayBuffer()) ?? new ArrayBuffer(0));
  return btoa(bytes.reduce((text, byte) => text + String.fromCharCode(byte), ''));
}

/** The frames of each strip by its letter: behind the cars, before them (R), the ground (G), the sign (T). */
export async function takeFrames(
  name: StructureName,
  mesh: CollapseMesh,
): Promise<Record<'' | 'R' | 'G' | 'T', string[]>> {
  const scene = new CollapseScene(FALLS[name], (name === 'Y2' ? YK3D : YK3D_BENZ).look, '');
  scene.mesh = mesh;
  Object.assign(shell, { DW: STAGE.w, EQN: 2, GQUAL: 'hi' });
  kuGlKur();
  if (!scene.build()) throw new Error(scene.hata);
  const frames = { '': [] as string[], R: [] as string[], G: [] as string[], T: [] as string[] };
  const y: FallingStructure = { id: 1, st: 'bekle', zT: 0, tF: 1, tI: IMPACT };
  for (const time of TIMES) {
    if (time > 0) y.st = 'tetik';
    // In steps, since the game simulates only half a second at a time.
    for (; y.zT < time; y.zT = Math.min(time, y.zT + 0.2)) scene.advance(y);
    const K = scene.advance(y);
    if (!K) throw new Error('no mesh');
    const draw = (shadow: boolean, chosen?: (part: CollapsePart) => boolean) =>
      scene.draw(K, STAGE.x, STAGE.horizon, [newView(shadow, chosen)]);
    const back = () => {
      draw(true);
      draw(false, K.faz === 0 ? undefined : ykbSabit);
    };
    const front = () => K.faz > 0 && draw(false, (part) => !ykbSabit(part));
    frames[''].push(await photograph(back));
    frames.R.push(await photograph(front));
  }
  frames.G.push(await photograph(() => drawGround(name)));
  for (const lamp of [0, 1]) frames.T.push(await photograph(() => drawSign(name, lamp)));
  return frames;
}
