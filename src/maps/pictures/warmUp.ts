/** A map's warm-up ("ısıtma"): what a first drawing would have to do is done ahead, in units that no frame notices. */

import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { fitsAnother, type Job } from '../../core/job';
import type { ModuleState } from '../../drive/maps/module';
import { shell } from '../../shell/state';
import { newSurface } from '../../shell/surface';
import type { Texture } from './sheet';

/** Outside a race one unit is done every so many ms. */
const TICK_MS = 40;
const SURFACE_SIDE = 256;

/** What a race frame may spend: so many units, and after the first no more than so many ms. */
export interface Budget {
  units: number;
  ms: number;
}

const ONE_UNIT: Budget = { units: 1, ms: 0 };

const nextStep = (job: Job<unknown>): boolean => !job.next().done;

export class WarmUp {
  /** The jobs by name, in their order. Each step of one is a unit. */
  private readonly iq = new Map<string, Job<unknown>>();
  private readonly state: ModuleState;

  constructor(state: ModuleState) {
    this.state = state;
  }

  get pending(): boolean {
    return this.iq.size > 0;
  }

  has(name: string): boolean {
    return this.iq.has(name);
  }

  /** Queues a job, unless one of that name is waiting. */
  add(name: string, job: Job<unknown>): void {
    if (!this.iq.has(name)) this.iq.set(name, job);
    this.wake();
  }

  /** Gives a waiting job the next turn. */
  hurry(name: string): void {
    if (!this.iq.has(name)) return;
    for (const [other, job] of [...this.iq]) if (other !== name && this.iq.delete(other)) this.iq.set(other, job);
  }

  cancel(name: string): void {
    this.iq.get(name)?.return(undefined);
    this.iq.delete(name);
  }

  clear(): void {
    for (const name of this.iq.keys()) this.cancel(name);
  }

  /** Works from the front of the queue. A job that throws is over. */
  work({ units, ms }: Budget = ONE_UNIT): void {
    if (!this.pending) return;
    let began = monoNow();
    const until = began + ms;
    let left = units;
    for (const [name, job] of this.iq) {
      for (let more: boolean | undefined = true; more; left--) {
        if (left === 0 || (left < units && !fitsAnother(began, until))) return;
        began = monoNow();
        more = guard(nextStep, job);
      }
      this.iq.delete(name);
    }
  }

  /** Draws a corner of a texture where nobody sees it, which makes the graphics chip take the whole. */
  upload(texture: Texture): void {
    if (texture.width === 0) return;
    this.state.itv ??= newSurface(SURFACE_SIDE, SURFACE_SIDE);
    // A surface keeps all that was drawn into it alive, until it is wiped as a whole.
    this.state.itv.clearRect(0, 0, SURFACE_SIDE, SURFACE_SIDE);
    this.state.itv.drawImage(texture, 0, 0, 2, 2, 0, 0, 2, 2);
  }

  /** In a race the frames do the work, elsewhere a timer. */
  private wake(): void {
    if (this.pending && shell.SCREEN !== 'game') this.state.isitT ||= Number(setTimeout(this.tick, TICK_MS));
  }

  private tick = (): void => {
    this.state.isitT = 0;
    if (shell.SCREEN !== 'game') this.work();
    this.wake();
  };
}
