/** The cars that can be drawn in 3D as they crash, by name. One that is not ready is drawn flat by its caller. */

import { errorText, guard } from '../core/guard';
import type { Job } from '../core/job';
import { CrashCar, type ModelOptions, type Place } from './crashCar';
import type { CarMesh } from './gl/meshFormat';
import { patrol } from './patrolMesh';
import type { Pose } from './pose';

/** Metres in a unit of the patrol car's mesh. */
export const PATROL_UNIT = 2.62;

export const A3D = {
  M: new Map<string, CrashCar>(),
  /** The last error of any model. */
  hata: '',

  kayit(name: string, model: CrashCar): void {
    A3D.M.set(name, model);
  },

  /** Builds a model ahead of its crash. */
  *hazirla(name: string): Job {
    try {
      yield* A3D.M.get(name)?.yukle() ?? [];
    } catch (error) {
      A3D.hata = errorText(error);
    }
  },

  birak(name: string): void {
    guard(() => A3D.M.get(name)?.birak());
  },

  hazir(name: string): boolean {
    const model = A3D.M.get(name);
    try {
      return model !== undefined && !model.bozuk && model.hazir();
    } catch (error) {
      return broken(model, error);
    }
  },

  /** False if nothing was drawn. */
  ciz3D(name: string, pose: Pose, place: Place): boolean {
    const model = A3D.M.get(name);
    try {
      return model !== undefined && A3D.hazir(name) && model.ciz(pose, place);
    } catch (error) {
      return broken(model, error);
    }
  },
};

function broken(model: CrashCar | undefined, error: unknown): false {
  if (model) model.bozuk = true;
  A3D.hata = errorText(error);
  return false;
}

/** Registers a car. Nothing is built until it is asked for. */
export function A3DGlSurucu(name: string, mesh: () => CarMesh | null, options: ModelOptions): void {
  A3D.kayit(name, new CrashCar(mesh, options));
}

/** The patrol car's caller passes the middle of its body. */
export function registerPatrolCar(): void {
  if (!A3D.M.has('rs6')) A3DGlSurucu('rs6', () => patrol.mesh, { unitM: PATROL_UNIT, cx: ({ gx }) => gx });
}
