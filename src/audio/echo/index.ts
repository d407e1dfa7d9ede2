/** The tunnels' echo, frame by frame. A chain is built when its map's race begins, and fed only around tunnels. */

import { ev } from '../../account/events';
import { guard } from '../../core/guard';
import { clamp } from '../../core/math';
import { curModule } from '../../drive/maps/current';
import type { TunnelEcho } from '../../drive/maps/echo';
import { MPR } from '../../drive/netRace';
import { RACE_VIEW } from '../../drive/racers';
import { shell } from '../../shell/state';
import { lsGet } from '../../shell/storage';
import { S } from '../../vehicle/state';
import type { Seconds } from '../nodes';
import { popkL3 } from '../pops/protection';
import { audio } from '../state';
import { ekoKur, ekoSok, hush, tsEkoPrm, tsWetYaz } from './chain';
import { tsGiris } from './inputs';
import { tsPop } from './popSend';
import { ECHOES, type Echo, TSF, TSK } from './state';

/** The look ahead ("ön") for a tunnel: seconds of travel, least and most metres, and the most speed believed in m/s. */
const TS_EKO = { onSn: 1.25, onMinM: 25, onMaxM: 220, vMax: 140 };
const PROBES = 4;
/** The time constant with which the wet ratio follows the tunnel. */
const FOLLOW: Seconds = 0.2;

const ALL = Object.values(ECHOES);

/** Reads the developer's two switches. */
export function loadEcho(): void {
  TSF.on = lsGet('zq_ts_mod') !== 'k';
  TSK.kap = lsGet('zq_ts_acil') === '0';
}

/** Whether the device cannot afford any echo ("yankı kapalı"). */
const tsYankiKapali = (): boolean => (popkL3() && !TSF.on) || (TSK.acil && !TSK.kap);

/** The speed ("hız") of the view, which jumps when a spectator changes cars. */
function tsHiz(Z: Echo, d: number, h: Seconds): number {
  const raw = (d - Z.tsD) / h;
  Z.tsD = d;
  Z.tsV += ((Number.isFinite(raw) ? clamp(raw, 0, TS_EKO.vMax) : 0) - Z.tsV) * Math.min(1, 4 * h);
  return Z.tsV;
}

/** Whether a tunnel draws near ("yaklaş"). */
function tsYaklas(tunnel: TunnelEcho, d: number, speed: number): boolean {
  const reach = clamp(speed * TS_EKO.onSn, TS_EKO.onMinM, TS_EKO.onMaxM);
  for (let probe = 1; probe <= PROBES; probe++) if (tunnel.hedef(d + (reach * probe) / PROBES) > 0) return true;
  return false;
}

/** `tunnel` is the current map's, if it plays through this echo. */
function stepEcho(Z: Echo, tunnel: TunnelEcho | null, h: Seconds): void {
  const d = (RACE_VIEW.on ? RACE_VIEW.dist : S.dist) + MPR.rollVis;
  Z.hedef = tunnel?.hedef(d) ?? 0;
  const speed = tunnel ? tsHiz(Z, d, h) : 0;
  if (Z.bekle > 0) Z.bekle -= h;
  if (Z.chain && Z.chain.wet.context !== audio.AC) ekoSok(Z);
  if (tsYankiKapali()) {
    if (Z.tsSfx || Z.cur !== 0) hush(Z);
    return;
  }

  if (tunnel) {
    const { acoustics } = tunnel;
    Z.max = acoustics.max;
    if (!Z.chain && audio.AC && audio.SFX_BUS) ekoKur(Z, audio.AC, acoustics);
    if (Z.chain && Z.shared) tsEkoPrm(Z, Z.chain, acoustics);
  }
  Z.cur += (Z.hedef - Z.cur) * Math.min(1, h / FOLLOW);
  if (Math.abs(Z.hedef - Z.cur) < 0.002) Z.cur = Z.hedef;
  if (!Z.chain) return;
  tsWetYaz(Z.chain, Z.cur * Z.max);
  tsGiris(Z, Z.chain, Z.hedef > 0 || Z.cur > 0 || (tunnel !== null && tsYaklas(tunnel, d, speed)), h);
  tsPop(Z, Z.chain);
}

/** One frame of every echo ("eko"): those of other maps die away. */
export function ekoTick(dt: Seconds): void {
  const h = dt > 0 && dt < 1 ? dt : 1 / 60;
  const tunnel = shell.SCREEN === 'game' ? curModule().echo : undefined;
  for (const Z of ALL) guard(stepEcho, Z, tunnel && ECHOES[tunnel.acoustics.chain] === Z ? tunnel : null, h);
}

/** Silences ("sus") every echo at once. Only a shared chain stays built. */
export function ekoSus(): void {
  for (const Z of ALL) {
    Z.hedef = Z.tsV = 0;
    Z.tsD = Number.NaN;
    guard(Z.shared ? hush : ekoSok, Z);
  }
}

/** Whether the car is in a tunnel, also where no echo is heard. */
export const inEchoingTunnel = (): boolean => ALL.some(({ hedef }) => hedef > 0);

/**
 * Watches ("gözle") the dropouts that are new at `w` ms, and ends all echo for this launch when they are too many.
 * Tells whether it has just done so.
 */
export function tskGozle(w: number, events: number, seconds: number): boolean {
  if (TSK.acil || TSK.kap || !(w >= 0)) return false;
  const clockWentBack = w < (TSK.n.at(-1)?.[0] ?? 0);
  TSK.n = clockWentBack ? [] : TSK.n.filter(([at]) => w - at < TSK.pen);
  if (events > 0 || seconds > 0) TSK.n.push([w, Math.max(0, events || 0), Math.max(0, seconds || 0)]);
  const sum = (column: 1 | 2) => TSK.n.reduce((total, row) => total + row[column], 0);
  if (sum(1) < TSK.sn && sum(2) < TSK.sd) return false;

  TSK.acil = true;
  TSK.n = [];
  ekoSus();
  ev('ac_tsacil');
  return true;
}
