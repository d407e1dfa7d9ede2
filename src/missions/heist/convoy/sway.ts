/** How the load sways when the tractor changes lane: the trailer follows it late, and a spring follows the trailer. */

import { clamp, clamp01 } from '../../../core/math';
import type { SwayState } from '../types';
import { ayar, type ConvoySettings } from './settings';

const RADIANS = Math.PI / 180;
/** Per second, of the lean under braking. */
const LEAN_PACE = 8;

export function sallanmaDurum(y: number, settings?: Partial<ConvoySettings>): SwayState {
  const cfg = ayar(settings);
  return {
    t: 0,
    y,
    dorseY: y,
    hedefY: y,
    gecmis: [{ t: 0, y }],
    aci: 0,
    aciHiz: 0,
    aciHedef: 0,
    egilim: 0,
    fren: 0,
    aciToplam: 0,
    aciRad: 0,
    laneW: cfg.laneW,
    seritHiz: cfg.laneW / cfg.seritSure,
    cfg,
  };
}

/** Where the tractor was at a time, by the samples of its path that are kept. */
function pathAt([first, second = first]: SwayState['gecmis'], t: number): number {
  if (t <= first.t) return first.y;
  if (second.t <= first.t) return second.y;
  return first.y + (second.y - first.y) * clamp01((t - first.t) / (second.t - first.t));
}

function follow(d: SwayState, dt: number): void {
  const reach = d.seritHiz * dt;
  d.t += dt;
  d.y += clamp(d.hedefY - d.y, -reach, reach);
  d.gecmis.push({ t: d.t, y: d.y });
  const then = d.t - d.cfg.gecikme;
  while (d.gecmis.length > 2 && d.gecmis[1].t <= then) d.gecmis.shift();
  d.dorseY = pathAt(d.gecmis, then);
}

function swing(d: SwayState, dt: number): void {
  const { kDeg, kademe, aciMax, omega, zeta } = d.cfg;
  const lanes = (d.y - d.dorseY) / d.laneW;
  d.aciHedef = clamp(Math.round((lanes * kDeg) / kademe) * kademe, -aciMax, aciMax);
  d.aciHiz += (omega * omega * (d.aciHedef - d.aci) - 2 * zeta * omega * d.aciHiz) * dt;
  d.aci += d.aciHiz * dt;
  if (Math.abs(d.aci) <= aciMax) return;
  d.aci = clamp(d.aci, -aciMax, aciMax);
  d.aciHiz = 0;
}

function lean(d: SwayState, dt: number): void {
  const [light, full] = d.cfg.frenEgilim;
  const target = d.fren > 0 ? light + (full - light) * d.fren : 0;
  d.egilim += (target - d.egilim) * Math.min(1, LEAN_PACE * dt);
}

/** One frame, towards `target` across the road and with the brake at 0..1; either stays as it was when left out. */
export function sallanmaGuncelle(d: SwayState, dt: number, target?: number, brake?: number): SwayState {
  if (target !== undefined) d.hedefY = target;
  if (brake !== undefined) d.fren = clamp01(brake);
  follow(d, dt);
  swing(d, dt);
  lean(d, dt);
  d.aciToplam = clamp(d.aci + d.egilim, -d.cfg.aciMax, d.cfg.aciMax);
  d.aciRad = d.aciToplam * RADIANS;
  return d;
}
