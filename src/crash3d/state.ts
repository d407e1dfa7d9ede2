import type { Traffic } from '../drive/types/traffic';

/** Fire, smoke, spark, glass, dust, tyre smoke. */
export type ParticleKind = 'ates' | 'duman' | 'kivilcim' | 'cam' | 'toz' | 'lastik';

/** Metres along the road and above the lane `ln`; its age and life in seconds, its size in metres. */
export type Particle = Record<'x' | 'y' | 'vx' | 'vy' | 'life' | 'max' | 'ln' | 'sz', number> & { k: ParticleKind };

/** Barrel rolls, a spin and then rolls, flips, onto the roof over the nose, a corkscrew. */
export type Tumble = 'duz' | 'spin' | 'dik' | 'burun' | 'tirbuson';

/** A police car that is to become a wreck. */
export interface CrashRequest {
  tr: Pick<Traffic, 'lane' | 'v' | 'kz3'>;
  /** Its number among the police cars. */
  i: number;
  /** The lane that its skid was heading for. */
  atT?: number | null;
  /** It spins before it rolls. */
  spin?: boolean;
  /** A tumble; any other name gives the barrel rolls. */
  tip?: string;
  /** It was hit from the side. */
  yanVur?: boolean;
  /** Something has fallen on it, and pushes it to higher (1) or lower (-1) lanes. */
  ykEz?: number;
  /** Its wreck's record, and the number that the record had then. */
  w3?: object;
  w3id?: number;
}

export const freshStage = () => ({
  /** Seconds since the mission began, and its phases and events. */
  t: 0,
  log: { ph: [], ev: [] } as Record<'ph' | 'ev', [name: string, t: number][]>,
  cops: [] as CrashRequest[],
  /** Crashes by their type. */
  st: { kazaTip: {} as Record<string, number> },
  /** The shake of the whole view, and of the camera. */
  kazaSars: 0,
  shk: 0,
  fx: [] as Particle[],
  /** A factor on the size of new tyre smoke. */
  lastikSz: 1,
  /** A factor on crash sounds, but for that of a falling structure. */
  kzsK: 1,
  /** While the plane's wreck burns: the most new particles in a frame, and those of this one. */
  wr: null as { ppf: number; ppfN: number } | null,
});

/** What wrecks need of the mission that they lie in. The cargo mission's record is this one, with more fields. */
export const STAGE = freshStage();

const MOST_EVENTS = 400;

export function kuEv(name: string): void {
  if (STAGE.log.ev.length < MOST_EVENTS) STAGE.log.ev.push([name, Math.round(STAGE.t * 100) / 100]);
}

export function shakeStage(view: number, camera = 0): void {
  STAGE.kazaSars = Math.max(STAGE.kazaSars, view);
  STAGE.shk = Math.max(STAGE.shk, camera);
}
