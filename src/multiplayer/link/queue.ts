/** The socket on which an opponent is waited for. What is found there concerns the league and the prize races. */

import { bakimAktif } from '../../account/maintenance';
import { CLOUD } from '../../account/state';
import { attempt } from '../../core/guard';
import { isRecord, parseJson, textOf } from '../../core/json';
import { MP } from '../../drive/racers';
import type { QueueEvent } from '../../rules/wire/leagues';
import type { RoomEvent } from '../../rules/wire/rooms';
import { MATCHES, type Message } from '../matches';
import { onEvent } from '../messages/dispatch';
import { mpApkKilitMesaj } from '../versionFloor';
import { queueAddress } from './address';

const MATCHED = { code: 1000, reason: 'eslesme' };

let queue: WebSocket | null = null;

/** An opponent has been found. True: the match decides itself about his room. */
function matched(match: Message): boolean {
  const found = queue;
  queue = null;
  Object.assign(MP, { searching: false, matched: true });
  attempt(() => found?.close(MATCHED.code, MATCHED.reason), undefined);
  for (const each of MATCHES) if (each.matched?.(match)) return true;
  MP.join(textOf(match.code), '', '', null, true);
  return false;
}

function receive(message: Message): void {
  if (message.t === 'match') {
    if (matched(message)) return;
  } else {
    for (const each of MATCHES) each.queued?.(message);
    if (message.t === 'qping') return;
    if (message.t === 'queued') MP.cls = textOf(message.cls);
  }
  onEvent(textOf(message.t), message);
}

function closed(): void {
  queue = null;
  MP.searching = false;
  for (const each of MATCHES) each.queueLost?.();
}

function cancelMatch(): void {
  const left = queue;
  queue = null;
  MP.searching = false;
  attempt(() => left?.close(), undefined);
}

function findMatch(kind?: string): void {
  if (!CLOUD.uid || MP.searching || mpApkKilitMesaj() || bakimAktif()) return;
  MP.matched = false;
  MP.leave();
  cancelMatch();
  const socket = attempt(() => new WebSocket(queueAddress(kind)), null);
  if (!socket) return;
  queue = socket;
  MP.searching = true;
  socket.onmessage = ({ data }) => {
    const message = parseJson(data);
    if (queue === socket && isRecord<QueueEvent | RoomEvent>(message)) receive(message);
  };
  socket.onclose = () => queue === socket && closed();
  socket.onerror = () => attempt(() => socket.close(), undefined);
}

/** Gives `MP` its way into the queues. */
export function loadQueueLink(): void {
  Object.assign(MP, { findMatch, cancelMatch });
}
