/** The gates of an elimination race. The first racer to pass one opens it for all, and its countdown begins. */

import { peerAudioStop } from '../../audio/opponents';
import { MPR } from '../../drive/netRace';
import { MP, PEER_VIS } from '../../drive/racers';
import { S } from '../../vehicle/state';

/** The server tells everybody that a gate has opened. Without a word from it the gate opens here after so long, s. */
const ECHO_SECONDS = 2;

/** Reports a gate that a car of this device has passed, unless it is open or reported. */
export function reportGate(index: number): void {
  const gate = MPR.gates[index];
  if (gate.openT || gate.sent) return;
  gate.sent = true;
  gate.sentT = S.time;
  MP.send({ t: 'gate', i: index });
}

export function openUnansweredGates(): void {
  for (const gate of MPR.gates) {
    if (gate.sent && !gate.openT && S.time - gate.sentT >= ECHO_SECONDS) gate.openT = S.time;
  }
}

/** Seconds left to pass an open gate; infinite while it is closed or there is none. */
export function timeLeftFor(index: number): number {
  const gate = MPR.gates[index];
  return gate?.openT ? gate.openT + gate.pay - S.time : Number.POSITIVE_INFINITY;
}

/** Notes that a racer is out at a gate. */
export function putOut(uid: string, gi: number): void {
  MPR.elims[uid] = { gi, ord: ++MPR.elimN };
  if (uid === MP.you) return;
  delete MP.peers[uid];
  delete PEER_VIS[uid];
  peerAudioStop(uid);
}

/** Two who miss the same gate are out together. The one of whom the server has told last is ahead, on every board. */
export function outLast(uid: string): void {
  const own = MPR.elims[uid];
  if (!own) return;
  for (const other of Object.values(MPR.elims)) if (other && other.ord > own.ord) other.ord--;
  own.ord = MPR.elimN;
}
