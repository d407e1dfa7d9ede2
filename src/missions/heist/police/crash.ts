/** A police car crashes: it spins, rises onto one wheel, slides aside and comes to a stop. */

import { vib } from '../../../audio/sfx/haptics';
import { clamp } from '../../../core/math';
import { chance } from '../../../core/random';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { PXM } from '../../../shell/raceLayout';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../../chase/helpers';
import { msn3Defer, msn3Ev } from '../log';
import { msn3Kv } from '../rating';
import { msn3CrashSnd } from '../sound/crash';
import { msn3Chime } from '../sound/cues';
import { msn3Sparks } from '../sparks';
import { MSN3 } from '../state';
import { msn3Sync } from '../traffic';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy, Cop } from '../types';
import { msn3YawKick } from '../yaw';
import { msn3CopPart, queueParticles } from './particles';

/** By the swinging container, from behind by the player, into another wreck, or at the end into the loose container. */
type Why = 'savur' | 'carp' | 'zincir' | 'birak';

/** How wide a car looks from its end, as a share of its length. */
const END_ON = 0.38;
/** The lift onto one wheel and its two rebounds: until when (s), and how high. */
const LIFTS = [
  [0.6, 1],
  [1, 0.25],
  [1.25, 0.08],
] as const;
/** m */
const MOST_SHIFT = 1;
const HOP = { t: 0.3, height: 5 };
/** It is drawn over all others for this long after its spin, s. */
const IN_FRONT = 0.9;
/** The first sparks, s; and the speed from which on it smokes, m/s. */
const SPARKS_T = 0.6;
const SMOKES_FROM = 2;

const randomSign = (): number => (Math.random() < 0.5 ? -1 : 1);

/** The breadth of a car that has turned by `yaw`, as its side picture is squeezed to it. */
export const breadthAt = (yaw: number): number =>
  Math.max(0.2, Math.abs(Math.cos(yaw)) + END_ON * Math.abs(Math.sin(yaw)));

/** Keeps a sliding car on the road. */
export const onAsphalt = (lane: number): number => clamp(lane, -0.45, LNS.lanes - 0.55);

function turns(): number {
  const draw = Math.random();
  return draw < 0.35 ? 1 : draw < 0.8 ? 2 : 3;
}

/** It ends up behind the wreck that it ran into, if that is no visible jump, and hardly faster. */
function stopAt({ tr }: Cop, K: Convoy, into: Cop | undefined): void {
  const position = trfPos(tr);
  if (!into) {
    msn3Sync(tr, position, Math.min(tr.v, 0.85 * K.v));
    return;
  }
  const behind = trfPos(into.tr) - 0.3 - C.carLen;
  msn3Sync(tr, clamp(behind, position - MOST_SHIFT, position), Math.min(tr.v, into.tr.v + 2));
}

function hitByContainer({ tr }: Cop, K: Convoy): void {
  msn3Sparks(10, (trfPos(tr) + C.carLen - K.pos) * PXM, -8);
  msn3YawKick(K.latV < 0 ? 1 : -1, Math.abs(K.latV) >= C.yawSpinLatV || chance(C.yawSpinP));
}

function tell(chained: boolean): void {
  if (chained) showMsg(_L('🚓 ZİNCİRLEME KAZA!'), CHASE_COL.caught, 1.6);
  else {
    showMsg(_L('🚓 POLİS KAZA YAPTI!'), CHASE_COL.caught, 1.8);
    msn3Chime(C.crashDefer);
  }
}

/** One of them in each of the next frames. */
function soon(jobs: readonly (() => void)[]): void {
  for (const job of jobs) {
    if (C.crashDefer) msn3Defer(job);
    else job();
  }
}

export function msn3CopCrash(cop: Cop, why: Why, into?: Cop): void {
  const { K } = MSN3;
  if (cop.crashed || !K) return;
  const { tr } = cop;
  const lane0 = tr.lane;
  // biome-ignore format: one concern a line
  Object.assign(cop, {
    crashed: true, crashT: 0, ahead: false, stumble: 0, ram: null, blok: null,
    cr: {
      t: 0, yaw: 0, yawTot: randomSign() * Math.PI * turns(), liftDir: randomSign(),
      slideDir: lane0 >= (into ? into.tr.lane : K.dLaneVis) ? 1 : -1, lane0, why,
    },
  } satisfies Partial<Cop>);
  Object.assign(tr, { wreck: 1, brk: 1 });
  stopAt(cop, K, into);

  MSN3.copCrash++;
  if (into) MSN3.copChain++;
  else MSN3.savurAt = S.time;
  MSN3.camKick = S.time + C.crashCamT;
  MSN3.shk = Math.max(MSN3.shk, 1);
  msn3Ev(`cop_crash:${cop.i}:${why}`);
  queueParticles(cop, C.copPartN, into ? C.carLen : C.carLen / 2);
  if (why === 'savur') hitByContainer(cop, K);
  soon([() => msn3CrashSnd(0.9), () => vib([60, 40, 60]), () => tell(into !== undefined)]);
}

function liftAt(t: number): number {
  let from = 0;
  for (const [to, height] of LIFTS) {
    if (t < to) return height * Math.sin((Math.PI * (t - from)) / (to - from));
    from = to;
  }
  return 0;
}

export function msn3CopCrashTick(cop: Cop, dt: number, position: number): void {
  const { cr, tr } = cop;
  if (!cr) return;
  cop.crashT += dt;
  cr.t += dt;
  const { t } = cr;
  const spun = 1 - (1 - Math.min(1, t / C.copSpinT)) ** 2;
  cr.yaw = cr.yawTot * spun;
  tr.ys = (Math.cos(cr.yaw) < 0 ? -1 : 1) * breadthAt(cr.yaw);
  tr.rot = cr.liftDir * C.copLift * liftAt(t);
  tr.hop = t < HOP.t ? HOP.height * Math.sin((Math.PI * t) / HOP.t) : 0;
  tr.zl = t < C.copSpinT + IN_FRONT ? -1 : undefined;
  tr.lane = onAsphalt(cr.lane0 + cr.slideDir * C.copSlide * spun);
  tr.brk = 1;

  const v = Math.max(0, tr.v - msn3Kv('copCrashDec') * dt);
  cop.stopped = v < 0.5;
  if (v > SMOKES_FROM && chance(C.copSmokeRate * dt)) msn3CopPart(cop, 'smoke');
  if (t < SPARKS_T && chance(C.copSparkRate * dt)) msn3CopPart(cop, 'spark');
  msn3Sync(tr, position, v);
}
