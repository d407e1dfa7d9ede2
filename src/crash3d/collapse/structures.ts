/** The water tower and the fuel station in 3D. Whatever cannot be drawn here is drawn from its strips by the caller. */

import { errorText } from '../../core/guard';
import { type Job, WAITS } from '../../core/job';
import { parseJson } from '../../core/json';
import { laneGroundY, laneOwnS } from '../../render/lanes';
import { roadX } from '../../render/world/scene';
import { askAgain, type Load, loadAsset } from '../../shell/assets';
import { box } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { newSurface, withContext } from '../../shell/surface';
import { contextOpens, STAGE_JOBS } from '../gl/context';
import { CANOPY_FALL, ykbSabit } from './canopy';
import type { FallingStructure } from './fall';
import { COLLAPSE_FILES } from './files';
import { isCollapseMesh } from './format';
import { CollapseScene, newView } from './renderer';
import { LANES } from './shader';
import { TOWER_FALL } from './tower';

/** A structure on the road, as the demolition keeps it. */
export interface Structure extends FallingStructure {
  /** Its type. */
  t: string;
  x0: number;
  /** Of its type: the length, the shift of its pictures, and the marked column's place and height, m. */
  T: { uz: number; dx?: number; isaret?: readonly [x: number, height: number] };
  /** It was drawn here in this frame. */
  k3on?: boolean;
}

export const YK3D = new CollapseScene(
  TOWER_FALL,
  {
    golA: 0.34,
    usual: 'tank',
    ton: {
      tank: [0.98, 1.02, 1.08],
      cati: [0.7, 0.72, 0.76],
      dip: [0.62, 0.64, 0.68],
      pist: [0.55, 0.52, 0.5],
      kafesU: [0.5, 0.44, 0.4],
      kafesA: [0.5, 0.44, 0.4],
      kafesAOn: [0.5, 0.44, 0.4],
    },
  },
  'su kulesi ',
);

export const YK3D_BENZ = new CollapseScene(
  CANOPY_FALL,
  {
    golA: 0.32,
    usual: 'dukkan',
    ton: {
      cati: [0.8, 1.02, 1.06],
      kolonOn: [1.08, 1.08, 1.1],
      kolonAr: [1.08, 1.08, 1.1],
      zemin: [0.98, 0.98, 0.98],
      dukkan: [1.02, 1, 0.96],
    },
  },
  'benzinlik ',
);
// Fuel stations are drawn from their strips.
YK3D_BENZ.on = false;

export const ykbTur = (type: string): boolean => type === 'Y1' || type === 'Y1B';

export const sceneOf = ({ t }: Pick<Structure, 't'>): CollapseScene | null => {
  if (t === 'Y2') return YK3D;
  return ykbTur(t) ? YK3D_BENZ : null;
};

const LOADS = new Map<CollapseScene, Load>();

function loadMesh(scene: CollapseScene, file: string): void {
  const load = LOADS.get(scene);
  if (load) askAgain(load);
  else {
    const arrived = (bytes: ArrayBuffer) => {
      const mesh = parseJson(new TextDecoder().decode(bytes));
      if (isCollapseMesh(mesh)) scene.mesh = mesh;
    };
    LOADS.set(scene, loadAsset(file, arrived));
  }
}

/** Draws a standing structure where nobody sees it, so that no fall waits for the renderer. */
function* warmUp(scene: CollapseScene): Job {
  yield* contextOpens();
  while (!scene.mesh) yield WAITS;
  try {
    if (!scene.build()) return;
    yield;
    const K = scene.advance({ id: 1, st: 'bekle', zT: 0, tF: 1, tI: 0.7 });
    if (K) withContext(newSurface(4, 4), () => scene.draw(K, 2, 0, FALLS));
  } catch (error) {
    scene.hata = errorText(error);
  }
}

/** Readies what a plan of these types needs. Fuel stations are asked for only while they are drawn in 3D. */
export function prepareStructures(types: readonly string[]): void {
  for (const scene of new Set(types.map((t) => sceneOf({ t })))) {
    if (!scene?.on) continue;
    const kind = scene === YK3D ? 'tower' : 'canopy';
    loadMesh(scene, COLLAPSE_FILES[kind]);
    STAGE_JOBS.add(kind, warmUp(scene));
  }
}

export function releaseStructures(): void {
  YK3D.release();
  YK3D_BENZ.release();
}

/** One fuel station in 3D is enough: drops the later ones from a plan, and tells how many. */
export function ykbTekle(plan: { t: string }[]): number {
  if (!YK3D_BENZ.on) return 0;
  const first = plan.findIndex(({ t }) => ykbTur(t));
  const kept = plan.filter(({ t }, i) => i <= first || !ykbTur(t));
  return plan.splice(0, plan.length, ...kept).length - kept.length;
}

/** Where the marked column is drawn: a picture stands on its anchor's place, and has the measure of its own lane. */
export function markedColumnX({ x0, T: { uz, dx = 0, isaret } }: Pick<Structure, 'x0' | 'T'>): number {
  const anchor = uz / 2 + dx;
  return roadX(x0 + anchor) + ((isaret?.[0] ?? anchor) - anchor) * PXM * laneOwnS(LANES.middle);
}

const POST = { lane: 4.35, bands: 6, width: 0.32 };

/** The striped post that marks the weak column. */
function ykbDirek(y: Structure, horizon: number): void {
  const { isaret } = y.T;
  if (!isaret) return;
  const s = laneOwnS(POST.lane) * PXM;
  const ground = laneGroundY(POST.lane, horizon);
  const x = markedColumnX(y);
  const width = Math.max(2, POST.width * s);
  const band = (isaret[1] * s) / POST.bands;
  for (let i = 0; i < POST.bands; i++)
    box(i % 2 ? '#f4f4f4' : '#e53935', x - width / 2, ground - (i + 1) * band, width, band + 0.5);
  box('#2b2f36', x - width, ground - 2, 2 * width, 3);
}

const SHADOW = newView(true);
const WHOLE = newView(false);
/** Of a fuel station in its fall. */
const FIXED = newView(false, ykbSabit);
const MOVING = newView(false, (part) => !ykbSabit(part), true);

const STANDS = [SHADOW, WHOLE];
const FALLS = [SHADOW, MOVING];
const STATION_FALLS = [SHADOW, FIXED, MOVING];

/** Behind the cars lie the shadow, whatever stands and whatever never falls. */
function drawBehind(scene: CollapseScene, y: Structure, horizon: number): boolean {
  const K = (scene.ready() || scene.build()) && scene.advance(y);
  if (!K) return false;
  const anchor = roadX(y.x0 + y.T.uz / 2 + (y.T.dx ?? 0));
  const isStation = scene === YK3D_BENZ;
  if (K.faz > 0) return scene.draw(K, anchor, horizon, isStation ? STATION_FALLS : FALLS);
  if (!scene.draw(K, anchor, horizon, STANDS)) return false;
  if (isStation) ykbDirek(y, horizon);
  return true;
}

/** Draws a structure behind the cars (0) or before them (1); false leaves that layer to its strips. */
export function kuYk3Ciz(y: Structure, horizon: number, layer: 0 | 1): boolean {
  const scene = sceneOf(y);
  if (!scene?.on) return false;
  try {
    if (layer === 0) {
      y.k3on = false;
      y.k3on = drawBehind(scene, y, horizon);
      return y.k3on;
    }
    if (!y.k3on || !y.k3 || !scene.ready()) return false;
    scene.drawKept(y.k3);
    return true;
  } catch (error) {
    scene.fail(error);
    y.k3on = false;
    return false;
  }
}
