import { LNS } from '../../drive/lanes';
import { ML } from '../../drive/loading';
import { waitingForGreen } from '../../drive/standing';
import { Jobs } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { CARS_PENDING } from '../../vehicle/carGates';
import { S } from '../../vehicle/state';
import { dropSprites } from '../sprites';
import { carart, PEER_COMP, type PeerComposite, TRF_TAB } from '../state';
import { SHARED_TYRE, stokJantAd } from '../stockRims';

/** The most composites of other cars that are kept. */
export const PEER_CAP = 48;
/** The stand-in ("yedek") for a car that this app can't show. */
export const PEER_YEDEK = 'golf8';

/** The compositions under way, by uid. */
export const PEER_JOBS = new Jobs();

/**
 * Whether a car of a drive is being composed. There is one at a time: each holds megabytes of pixels, and the first of the
 * traffic leaves a base on which its other colours are soon painted. Previews, whose uids begin with "_", wait for none.
 */
export function driveCarUnderWay(): boolean {
  for (const uid of PEER_JOBS.names) if (!uid.startsWith('_')) return true;
  return false;
}

/** Slower than this counts as standing, m/s. */
const STANDING = 0.5;
/** Whether a stall would be felt. */
export const isDriving = (): boolean => shell.SCREEN === 'game' && Math.abs(S.speed) >= STANDING && !waitingForGreen();

/** Behind a loading screen, the scenery comes first: the race can do without some of the traffic. */
const mayWarm = (): boolean => (ML.on ? ML.scenery : shell.SCREEN === 'game' && !isDriving());
/** Whether it is known how large the other cars are drawn. */
const lanesKnown = (): boolean => shell.SCREEN === 'game' && LNS.on;

/**
 * The cars that are prepared for a race, by uid: those to be composed, how many of them wait for pictures that may never
 * come, and those to be cut to sprites; with the count and last time of the looks ahead ("erken": early).
 */
export const ISIT = {
  q: new Jobs({ mayWork: mayWarm, oneByOne: true }),
  standingBy: 0,
  sprites: new Jobs({ mayWork: () => mayWarm() && lanesKnown() }),
  erken: 0,
  sonT: 0,
};

/** Whether any of them can go on. The loading screen waits for no other. */
export const isitBekleyen = (): boolean => ISIT.q.size > ISIT.standingBy || (ISIT.sprites.size > 0 && lanesKnown());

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

/** How many pictures of stock rims have arrived. */
export const rims = { arrived: 0 };

/** One has arrived: the cars that were composed without it are to be made fresh ("taze"), those under way included. */
export function stokJantTaze(name: string): void {
  rims.arrived++;
  const wears = (car: string) => name === SHARED_TYRE || stokJantAd(car) === name;
  for (const peer of PEER_COMP.values()) if (peer.key && wears(peer.key.split('@')[0])) peer.key = null;
  for (const key of TRF_TAB.keys()) if (wears(key.split('|')[0])) TRF_TAB.delete(key);
}
