/** The police car's mesh in the shared context. */

import { TRAFFIC_SIZE } from '../../carart/peers/laneScale';
import { errorText } from '../../core/guard';
import { own } from '../../core/json';
import { clamp } from '../../core/math';
import { lanePeerS } from '../../shell/raceLayout';
import { CARS, type Car } from '../../vehicle/cars';
import { CarPainter } from '../gl/carPainter';
import { bucketOf, growCanvas, KU_GL, LARGEST, type Pass, sharedContext } from '../gl/context';
import { kuPlOnar } from '../hooks';
import { patrol } from '../patrolMesh';
import { fewEffects } from '../view';
import { KU_PL_CFG, WHEELBASE } from './settings.data';
import { KU_PL, kuPlSifirla } from './state';

/** The design units in a mesh unit from which the fine level is drawn. */
const FINE_FROM = 46;
const KU_PL_SUN = [0, 0.85, 0.45];

/** The patrol car's record, once a mission has entered it. */
export const patrolCar = (): Car | undefined => own(CARS, 'devriye');

/** The scale of a police car's side picture in a lane. */
export const policeScale = (C: Car, lane: number): number => lanePeerS(lane) * TRAFFIC_SIZE * C.art;

/** The design units in a mesh unit at which the wheelbase is that of the side picture at the scale `ts`. */
export const kuPlKk = ({ wheels }: Car, ts: number, size = KU_PL_CFG.ts0): number =>
  (Math.abs(wheels[1][0] - wheels[0][0]) * ts * size) / WHEELBASE;

export const kuPlLo = (kk: number): boolean => fewEffects() || kk < FINE_FROM;

/** The light comes from a fixed place on the screen. */
export function kuPlSun(x: number): readonly number[] {
  KU_PL_SUN[0] = -clamp((x - 356) / 520, -0.9, 0.9);
  return KU_PL_SUN;
}

/** Builds the renderer, at most once in each generation of the context. May be called in every frame. */
export function kuPlKur(): boolean {
  const gl = sharedContext();
  if (gl && KU_PL.painter && KU_PL.gen === KU_GL.kurN) return true;
  KU_PL.painter = null;
  if (!gl || !patrol.mesh) {
    KU_PL.hata = gl ? 'veri yok' : 'gl yok';
    return false;
  }
  if (KU_PL.hataGen === KU_GL.kurN) return false;
  try {
    const origin = [KU_PL_CFG.X0, KU_PL_CFG.Y0] as const;
    KU_PL.painter = new CarPainter(gl, patrol.mesh, { label: 'polis ', grey: [200, 200, 205], origin });
  } catch (error) {
    KU_PL.hata = errorText(error);
    KU_PL.hataGen = KU_GL.kurN;
    return false;
  }
  KU_PL.gen = KU_GL.kurN;
  KU_PL.hata = '';
  KU_PL.kurN++;
  KU_GL.tenants.add(kuPlBirak);
  return true;
}

const isPainted = (): boolean => kuPlKur() && KU_PL.painter?.painted() === true;

export const kuPlHazir = (): boolean => isPainted() || kuPlOnar();

export function kuPlBirak(): void {
  if (KU_PL.gen === KU_GL.kurN) KU_PL.painter?.release();
  KU_PL.painter = null;
  KU_PL.gen = -1;
  kuPlSifirla();
}

/** Makes the shared canvas at least this large, and keeps it so. */
export function kuPlTuval(W: number, H: number): boolean {
  if (!KU_GL.cv) return false;
  const w = bucketOf(W, LARGEST.w);
  const h = bucketOf(H, LARGEST.h);
  if (growCanvas(KU_GL.cv, w, h)) KU_GL.boyutN++;
  KU_GL.minW = Math.max(KU_GL.minW, w);
  KU_GL.minH = Math.max(KU_GL.minH, h);
  return true;
}

/** Begins the picture of a car that stands at x. Null if there can be none. */
export function kuPlBas(pass: Pass, x: number): CarPainter | null {
  const { painter } = KU_PL;
  if (!painter || !kuPlTuval(pass.W, pass.H)) return null;
  painter.begin(pass, kuPlLo(pass.k / pass.q), kuPlSun(x));
  KU_PL.bas++;
  return painter;
}

/** Lights the following parts in one of the light bar's colours. */
export function kuPlEmis(painter: CarPainter, red: boolean, power: number): void {
  if (red) painter.glow(1, 0.16, 0.1, power);
  else painter.glow(0.18, 0.42, 1, power);
}
