/** The pools of police wrecks, their loose parts and their fire. Records are only switched on and off. */

import { clamp } from '../../core/math';
import type { CarEntry } from '../../render/state';
import type { Body } from '../body/body';
import type { CarPainter } from '../gl/carPainter';
import { KU_PL_ATES, KU_PL_CFG } from './settings.data';

export class Wreck {
  on = false;
  /** The crash's number, and the police car's. */
  id = 0;
  ci = 0;
  /** Its tumble, or "ez" when it is squashed. */
  tip = 'duz';
  t = 0;
  /** Its middle (m) and speed, and its pivot's height in mesh units. */
  x = 0;
  vx = 0;
  y = 0;
  /** Its lane now, at the crash, and at the end of its drift. */
  lane = 1;
  lane0 = 1;
  laneT: number | null = null;
  /** Design units in a mesh unit. */
  kk = 80;
  /** Roll, yaw and pitch. */
  rx = 0;
  ry = 0;
  rz = 0;

  /** The tumble: its time, its whole turns, its sense (1 drifts to higher lanes), and the phase of its wobble. */
  T = 2;
  N = 1;
  sgn = 1;
  sec = 0;
  /** Its whole roll and pitch, its lean in mid-flip, and its corkscrew. */
  th = 0;
  thz = 0;
  thx = 0;
  tirRy = 0;
  /** The spin before it, if any: time and yaw. */
  spinT = 0;
  spinRy = 0;
  /** When the fireball comes, whether it has, and when the second blast does (-1 never). */
  patlaT = 0;
  patladi = false;
  ikiT = -1;

  /** A bit for each part that is torn off. */
  maske = 0;
  /** Landings so far; whether its glass has been heard. */
  temas = 0;
  camSes = false;
  /** The wait for its next puff, the puffs so far, and when it may squeal again. */
  dumanT = 0;
  dumanN = 0;
  skSesT = 0;
  /** The flames and the smoke that it owes. */
  fa = 0;
  sa = 0;

  /** Squashed: the push's sense, length and yaw; the share of its height that is left; its hop, speed and bounces. */
  ezD = 1;
  ezIt = 0;
  ezYaw = 0;
  ezS = 1;
  ezH = 0;
  ezVh = 0;
  ezSek = 0;

  /** The rigid body that it follows, and the step that takes the place of its tumble. */
  kzf: Body | null = null;
  drive: ((wreck: Wreck, dt: number) => void) | null = null;
  /** Its entry in the list of cars, and whether it is in this frame's. */
  rc: CarEntry | null = null;
  rcK = false;
}

export class LoosePart {
  on = false;
  w: Wreck | null = null;
  /** Its number in the mesh; whether it is a wheel. */
  pid = 0;
  tek = false;
  /** Metres along the road; mesh units above it and towards the viewer. */
  x = 0;
  y = 0;
  z = 0;
  vx = 0;
  vy = 0;
  vz = 0;
  /** Its angles and spins, about its pivot on the car. */
  rx = 0;
  ry = 0;
  rz = 0;
  wx = 0;
  wy = 0;
  wz = 0;
  px = 0;
  py = 0;
  pz = 0;
  rad = 0.1;
  /** Its age and life. */
  t = 0;
  omur = 3;
}

export type FireKind = 'flame' | 'smoke' | 'ember' | 'flash' | 'ring';

/** Metres along the road, design units above the lane `ln`; `kk` is its wreck's scale. */
const newFire = () => ({
  on: false,
  k: 'flame' as FireKind,
  x: 0,
  y: 0,
  vx: 0,
  vy: 0,
  t: 0,
  max: 0,
  r: 0,
  ph: 0,
  ln: 0,
  kk: 0,
});
export type Fire = ReturnType<typeof newFire>;

export const KU_PL = {
  /** The mesh in the shared context, the generation that it was built in, and one in which that failed. */
  painter: null as CarPainter | null,
  gen: -1,
  hataGen: -1,
  hata: '',
  /** Set-ups, pictures and crashes so far. */
  kurN: 0,
  bas: 0,
  kazaN: 0,
  W: [] as Wreck[],
  D: [] as LoosePart[],
  F: [] as Fire[],
};

export function kuPlHavuz(): void {
  const { W, D, F } = KU_PL;
  while (W.length < KU_PL_CFG.maxW) W.push(new Wreck());
  while (D.length < KU_PL_CFG.maxDeb) D.push(new LoosePart());
  while (F.length < KU_PL_ATES.capHi) F.push(newFire());
}

export function kuPlSifirla(): void {
  for (const record of [...KU_PL.W, ...KU_PL.D, ...KU_PL.F]) record.on = false;
}

export function dropPartsOf(wreck: Wreck): void {
  for (const part of KU_PL.D) if (part.w === wreck) part.on = false;
}

export const kuKazaSerit = (lane: number): number => clamp(lane, KU_PL_CFG.lnMin, KU_PL_CFG.lnMax);

/** Whether a tumble goes end over end. */
export const kuKazaDik = (tip: string): boolean => tip === 'dik' || tip === 'burun';
