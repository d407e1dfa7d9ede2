/** A recorded run driven again, as one more car of a drag race. */

import { clamp, clamp01, lerp } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { GHOST, MP, type Peer } from '../../drive/racers';
import { ghostCross, SAMPLE_S } from '../../rules/ghostTrace';
import type { Ghost } from '../../rules/wire/rooms';
import { S } from '../../vehicle/state';

/** The ghost's id among the racers. */
export const GHOST_UID = 'ghost';
/** For so long it rolls on behind its last sample. */
const COAST_S = 0.6;
const LANE = 1;

/** Speed between a sample and the one before, m/s. */
const speedInto = (trace: readonly number[], sample: number): number =>
  sample > 0 ? (trace[sample] - trace[sample - 1]) / SAMPLE_S : 0;

/** Writes a run's distance (m) and speed (m/s) at `t` seconds after green into `at`. */
export function ghostPos(trace: readonly number[], t: number, at = { d: 0, v: 0 }): { d: number; v: number } {
  const last = trace.length - 1;
  const end = last * SAMPLE_S;
  if (last < 0) {
    at.d = at.v = 0;
  } else if (t >= end) {
    at.v = Math.max(0, speedInto(trace, last));
    at.d = trace[last] + at.v * Math.min(COAST_S, t - end);
  } else {
    const sample = Math.max(0, Math.floor(t / SAMPLE_S));
    at.v = Math.max(0, speedInto(trace, sample + 1));
    at.d = lerp(trace[sample], trace[sample + 1], clamp01(t / SAMPLE_S - sample));
  }
  return at;
}

/** How much faster a run is replayed, so that it crosses the line exactly at its recorded time. */
function paceOf({ trace, time }: Ghost): number {
  const crossing = ghostCross(trace, MPR.dist);
  return crossing > 0.5 && time > 0.5 ? clamp(crossing / time, 0.7, 1.3) : 1;
}

/** Engine speeds: at the line, and on the way. */
const IDLE_RPM = 1000;
const RACE_RPM = 5200;

const replay = { ghost: null as Ghost | null, pace: 1, at: { d: 0, v: 0 } };

/** The ghost's step in each frame of its race. Until green it waits at the line. */
export function replayGhost(): void {
  const { data: ghost } = GHOST;
  if (!GHOST.on || !ghost) return;
  if (replay.ghost !== ghost) Object.assign(replay, { ghost, pace: paceOf(ghost) });
  const sinceGreen = MPR.green ? S.time - MPR.t0 - MPR.goT : 0;
  const { d, v } = ghostPos(ghost.trace, sinceGreen * replay.pace, replay.at);

  MP.peers[GHOST_UID] ??= { uid: GHOST_UID, d: 0, v: 0 };
  const peer: Peer = MP.peers[GHOST_UID];
  peer.d = d;
  peer.v = MPR.green ? v * replay.pace : 0;
  peer.l = LANE;
  peer.f = peer.off = 0;
  peer.rxT = peer.ts = S.time;
  peer.c = ghost.car;
  peer.k = ghost.cfg;
  peer.r = MPR.green ? RACE_RPM : IDLE_RPM;
  peer.g = '4';
  if (sinceGreen >= ghost.time) MPR.fins[GHOST_UID] ??= ghost.time;
}
