import type { Job } from '../../core/job';
import { CARS_PENDING } from '../../vehicle/carGates';
import { dropSprites } from '../sprites';
import { carart, PEER_COMP, type PeerComposite, TRF_TAB } from '../state';
import { SHARED_TYRE, stokJantAd } from '../stockRims';

/** The most composites of other cars that are kept. */
export const PEER_CAP = 48;
/** The stand-in ("yedek") for a car that this app can't show. */
export const PEER_YEDEK = 'golf8';

/** The compositions under way, by uid. One that is taken out is given up. */
export const PEER_JOBS = new Map<string, Job<PeerComposite | null>>();

/**
 * Whether a car of a drive is being composed. There is one at a time: each holds megabytes of pixels, and the first of the
 * traffic leaves a base on which its other colours are soon painted. Previews, whose uids begin with "_", wait for none.
 */
export function driveCarUnderWay(): boolean {
  for (const uid of PEER_JOBS.keys()) if (!uid.startsWith('_')) return true;
  return false;
}

/** A car to be prepared for a race. */
export interface WarmUpJob {
  uid: string;
  car: string;
  cfg: string;
  /** Traffic, which is drawn at a scale of its own. */
  trf: boolean;
  /** The lane whose sprites come next, once it is composed. */
  lane?: number;
  /** Failed compositions, and frames spent waiting for pictures. */
  dene: number;
  bek: number;
}

/** Their queue, with the jobs done, their time (ms), and the count and last time of the looks ahead ("erken": early). */
export const ISIT = { q: [] as WarmUpJob[], n: 0, ms: 0, erken: 0, sonT: 0 };

/** The car and look string to show: as given, or the stand-in with only paint, wing and exhaust. */
export function peerCarFix(car: string, cfg: string): [car: string, cfg: string] {
  if (!CARS_PENDING[car]) return [car, cfg];
  const fields = cfg.split('|');
  const kept = [0, 1, 2].map((field) => Number.parseInt(fields[field], 10) || 0);
  return [PEER_YEDEK, `${kept.join('|')}|0|0|0|0|0|0|0|`];
}

/** A uid's composite, if it shows this car with this look. Asked for every car in every frame: it builds no text. */
export function readyPeer(uid: string, car: string, cfg: string): PeerComposite | null {
  const peer = PEER_COMP.get(uid);
  const key = peer?.key;
  if (!key || key.length !== car.length + 1 + cfg.length || key[car.length] !== '@') return null;
  return key.startsWith(car) && key.endsWith(cfg) ? peer : null;
}

/** Marks a composite as in use. */
export function touched(peer: PeerComposite): PeerComposite {
  peer.u = ++carart.PEER_USE;
  return peer;
}

/** Stores ("koy") a finished picture under its uid; in a full cache, in place of the least recently used. */
export function peerCompKoy(
  uid: string,
  car: string,
  cfg: string,
  picture: Pick<PeerComposite, 'cv' | 'hi' | 'ws' | 'gt'>,
): PeerComposite {
  const replaced = PEER_COMP.get(uid);
  if (replaced) dropSprites(`${replaced.spriteKey}|`);
  PEER_COMP.delete(uid);
  const byAge = [...PEER_COMP].sort((a, b) => a[1].u - b[1].u);
  for (const [oldUid] of byAge.slice(0, Math.max(0, byAge.length + 1 - PEER_CAP))) PEER_COMP.delete(oldUid);

  const u = ++carart.PEER_USE;
  const key = `${car}@${cfg}`;
  const peer: PeerComposite = { ...picture, key, spriteKey: `peer|${key}#${u}`, ok: true, u };
  PEER_COMP.set(uid, peer);
  return peer;
}

/** A stock rim's picture has arrived: the cars that were composed without it are to be made fresh ("taze"). */
export function stokJantTaze(name: string): void {
  const wears = (car: string) => name === SHARED_TYRE || stokJantAd(car) === name;
  for (const peer of PEER_COMP.values()) if (peer.key && wears(peer.key.split('@')[0])) peer.key = null;
  PEER_JOBS.clear();
  for (const key of TRF_TAB.keys()) if (wears(key.split('|')[0])) TRF_TAB.delete(key);
}
