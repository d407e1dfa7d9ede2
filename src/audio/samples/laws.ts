// The rules that the players of loops share.
import { clamp, clamp01, lerp } from '../../core/math';
import { IDLE_RPM } from '../../vehicle/constants';
import { fromDb, type Seconds } from '../nodes';
import type { RawNode } from './bank';
import { POP } from './pops/settings.data';
import { heard } from './state';
import type { Version } from './versions.data';

/** From this throttle on, an engine is heard by its open loops. */
export const OPEN_FROM = 0.15;
/** A node's voice that has not been needed for so long is stopped. */
export const GRACE: Seconds = 0.4;
/** The gain of the two-node player at full throttle, and at full load, dB. */
const yukDb = 5;
const yukLDb = 2;

/** Two turns of the crankshaft. */
export const cycleTime = (rpm: number): Seconds => 120 / Math.max(300, rpm);

/** The share of its way that a value has gone after `dt`. */
export const eased = (dt: Seconds, tau: Seconds): number => 1 - Math.exp(-dt / tau);

/** The time since a voice's last (son) step, which is this one from now on. */
export function stepOf(voice: { son: Seconds }): Seconds {
  const dt = voice.son < 0 ? 0.016 : clamp(heard.t - voice.son, 0, 0.1);
  voice.son = heard.t;
  return dt;
}

/** A player's smoothed throttle and load, and the time of its last step (-1: none). */
export const newPedals = () => ({ gs: 0, ls: 0, son: -1 });
export type Pedals = ReturnType<typeof newPedals>;

/** Moves them on by one frame, and tells its length. */
export function followPedals(pedals: Pedals): Seconds {
  const dt = stepOf(pedals);
  pedals.gs = lerp(pedals.gs, heard.gas, eased(dt, 0.06));
  pedals.ls = lerp(pedals.ls, heard.running ? heard.load : 0, eased(dt, 0.12));
  return dt;
}

/** Where a speed lies among the nodes' (seç: choose): 2.5 is halfway in pitch between the third and the fourth. */
export function sec(rs: readonly number[], rpm: number): number {
  if (rpm <= rs[0]) return 0;
  let low = 0;
  while (low < rs.length - 1 && rpm >= rs[low + 1]) low++;
  return low === rs.length - 1 ? low : low + Math.log(rpm / rs[low]) / Math.log(rs[low + 1] / rs[low]);
}

/** Where a speed lies among the nodes, if two sound together only in a narrow (dar) window of the way between them. */
export function secDar(rs: readonly number[], rpm: number, window: readonly [start: number, width: number]): number {
  const place = sec(rs, rpm);
  return Math.floor(place) + clamp01(((place % 1) - window[0]) / window[1]);
}

/** How long one node takes to take over from the next. */
const TAKEOVER: Seconds = 0.08;
/** How far a speed must be on its way to another node, so that one held in the middle does not change to and fro. */
const FAR_ENOUGH = 0.6;

/** The node that a player has chosen (-1: none), and where it stands on its way there. */
export const newStand = () => ({ node: -1, place: 0 });

/**
 * Moves it on towards a place. No engine keeps quite even time: two of its loops that went on together would drift out of
 * step, and cancel each other now and then. So they do that only while one takes over.
 */
export function takeOver(stand: ReturnType<typeof newStand>, place: number, dt: Seconds): number {
  if (stand.node < 0) stand.node = stand.place = Math.round(place);
  if (Math.abs(place - stand.node) > FAR_ENOUGH) stand.node = Math.round(place);
  const way = stand.node - stand.place;
  const step = (dt / TAKEOVER) * Math.max(1, Math.abs(way));
  stand.place += clamp(way, -step, step);
  return stand.place;
}

/** The weight of a node at such a place. The squares of all weights add up to 1. */
export function weightAt(place: number, node: number): number {
  const away = Math.abs(place - node);
  return away < 1 ? Math.cos((away * Math.PI) / 2) : 0;
}

/** What the weights at a place add up to. Loops in step are divided by it, since it is their levels that add up. */
export function weightsAt(place: number): number {
  const lower = Math.floor(place);
  return weightAt(place, lower) + weightAt(place, lower + 1);
}

/** The rate (oran) at which a node's loops are played; those of the top one hardly faster than recorded. */
export const oran = (rpm: number, nodeRpm: number, top = false): number => clamp(rpm / nodeRpm, 0.5, top ? 1.03 : 2);

/** The gain of a node's open or closed loop, at the throttle `gas`. */
export function dugumK(node: RawNode, engine: string, version: Version, gas: number, open: boolean): number {
  const even = version.norm ? (open ? node.na : node.nk) : 1;
  const listed = version.kapaliDb[engine];
  if (node.rol) {
    const common = listed === undefined ? version.rolantiVar : undefined;
    return even * fromDb(common ?? version.rolantiDb[engine] ?? 0);
  }
  if (open) return even;
  const shut = version.norm ? 1 - clamp01(gas / OPEN_FROM) : 1;
  return even * fromDb(shut * (listed ?? version.kapaliVar ?? 0));
}

/** Stretches the game's speeds (devir), from idle to `red`, onto those from `idle` to `top`. */
export function devirEsle(rpm: number, idle: number, top: number, red: number | undefined): number {
  if (!red) return rpm;
  return rpm <= IDLE_RPM ? (rpm * idle) / IDLE_RPM : lerp(idle, top, (rpm - IDLE_RPM) / Math.max(1, red - IDLE_RPM));
}

/** The gain of throttle and load (yük). */
export const yukK = (gas: number, load: number): number => fromDb(yukDb * gas * (0.5 + 0.5 * load) + yukLDb * load);

/** The gain of speed: `db` from the lowest node to the highest. */
export const devK = (rs: readonly number[], rpm: number, db: number): number =>
  fromDb(db * clamp01((rpm - rs[0]) / (rs[rs.length - 1] - rs[0])));

/** What is left of the hush after a lift in the long run, and how soon. */
const GROWLING = { share: 0.5, tau: 1.2 };
/** How soon an exhaust dies away. At once, it would sound switched off. */
const DYING_AWAY: Seconds = 0.02;
/** A foot that has been off for so long in gear is coasting, and no clutch makes the engine loud again. */
const COASTS_AFTER: Seconds = 0.3;
const lift = { fresh: 1, coasted: 0, bang: 0 };

/**
 * An engine is softest at the lift itself, where its bangs are, and then growls again. `share` is that of the red line: a
 * lift at low speed brings no bangs, and needs no hush. Nor does a gear change.
 */
export function hush(gas: number, clutch: number, share: number, dt: Seconds): void {
  const shut = 1 - clamp01(gas / OPEN_FROM);
  if (shut < 1) {
    lift.bang = clamp01((share - POP.alt) / (POP.esik - POP.alt));
    lift.fresh = 1;
    lift.coasted = 0;
  } else {
    lift.fresh = lerp(lift.fresh, GROWLING.share, eased(dt, GROWLING.tau));
    lift.coasted = clamp01(lift.coasted + ((1 - clutch) * dt) / COASTS_AFTER);
  }
  const wanted = shut * lift.bang * lift.fresh * Math.max(1 - clutch, lift.coasted);
  heard.hush = Math.min(wanted, lerp(heard.hush, wanted, eased(dt, DYING_AWAY)));
}

/** The gain of a coasting engine, if a lift takes `db`; at idle it is 1. */
export const coastK = (db: number): number => fromDb(db * heard.hush * clamp01(heard.rpm / IDLE_RPM - 1));
