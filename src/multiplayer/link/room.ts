/** The way into a room and out of it. */

import { bakimAktif } from '../../account/maintenance';
import { askServer, hasAccount } from '../../account/server';
import { monoNow } from '../../core/clock';
import { attempt } from '../../core/guard';
import { isOneOf, isRecord, parseJson, textOf } from '../../core/json';
import { ML } from '../../drive/loading';
import { modeHas } from '../../drive/mode';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { _L, _T } from '../../i18n/text';
import type { QueueEvent } from '../../rules/wire/leagues';
import type { RoomEvent, SpokenWord } from '../../rules/wire/rooms';
import { go, onScreen } from '../../shell/navigation';
import { S } from '../../vehicle/state';
import { isCarKnown, mpJoinCarSaved, mpJoinSaveWait, reenterRoom } from '../lobby/saveWait';
import { anyMatch, entryLost, type Heard, type Message } from '../matches';
import { onEvent } from '../messages/dispatch';
import { mpRetDuyur } from '../refusal';
import { MPN, multiplayer } from '../state';
import { mpApkKilitMesaj, sayFailure } from '../versionFloor';
import { roomAddress } from './address';
import { mpNetLost } from './loss';
import { ownState } from './ownState';
import { mpNetPong, mpNetReset, mpNetTick, racingOnline } from './quality';
import { takeFromOthers } from './received';

type Timer = ReturnType<typeof setTimeout>;

/** After so long a socket that still connects is replaced, and the entry is given up, ms. */
const SLOW_MS = 3500;
const GIVE_UP_MS = 10_000;
/** Coming back: how often it is tried, after a pause that grows by so much, and how long one try may take, ms. */
const MOST_TRIES = 3;
const PAUSE_MS = 600;
const TRY_MS = 2500;
const CREATE_MS = 8000;
/** Game seconds between two packets of the own car. */
const STATE_EVERY = 0.066;
/** What carries the id of its race. */
const OF_A_RACE = ['state', 'finish', 'elim', 'gate'];

const UNREACHABLE = _T('Sunucuya bağlanılamadı — interneti kontrol et.');
const ENTER_AGAIN = _T('Bağlantı koptu — odaya yeniden gir.');

/** One entry into a room, from the attempt to the last word. */
class Entry {
  /** The server has sent the player out. */
  kicked = false;
  private readonly address: string;
  private readonly timers: Timer[];
  private socket: WebSocket;

  constructor(address: string) {
    this.address = address;
    this.socket = this.connect();
    this.timers = [
      setTimeout(() => this.replaceSlowSocket(), SLOW_MS),
      setTimeout(() => this === entry && this.refuse(), GIVE_UP_MS),
    ];
  }

  get isOpen(): boolean {
    return this.socket.readyState === WebSocket.OPEN;
  }

  send(message: object): void {
    if (this.isOpen) attempt(() => this.socket.send(JSON.stringify(message)), undefined);
  }

  /** The server has answered. */
  settled(): void {
    for (const timer of this.timers) clearTimeout(timer);
  }

  close(): void {
    attempt(() => this.socket.close(), undefined);
  }

  private connect(): WebSocket {
    const socket = new WebSocket(this.address);
    const isCurrent = () => this === entry && this.socket === socket;
    socket.onmessage = ({ data }) => {
      const message = parseJson(data);
      if (isCurrent() && isRecord<QueueEvent | RoomEvent>(message)) receive(this, message);
    };
    socket.onclose = () => isCurrent() && closed(this);
    return socket;
  }

  /** Some networks swallow the first attempt without a word. */
  private replaceSlowSocket(): void {
    if (this !== entry || this.socket.readyState !== WebSocket.CONNECTING) return;
    const slow = this.socket;
    const next = attempt(() => this.connect(), null);
    if (next) this.socket = next;
    else this.refuse();
    attempt(() => slow.close(), undefined);
  }

  private refuse(): void {
    mpRetDuyur(sayFailure(UNREACHABLE));
    abandon(this);
  }
}

let entry: Entry | null = null;

/** The way back into the room ("yeniden bağlan": reconnect): tries made, and what comes next. */
const MP_RB = { n: 0, t: undefined as Timer | undefined };

function greet({ you, netv }: Heard<'hello'>): void {
  MP.you = textOf(you);
  MP.active = true;
  MPN.server = netv === 1;
  MPN.lastAck = monoNow();
}

function receive(from: Entry, message: Message): void {
  const type = textOf(message.t);
  // What follows a refusal is too late.
  if (MPL.joinRejected && !MP.active) return;
  if (type === 'hello') {
    from.settled();
    greet(message);
  } else if (type === 'netpong') {
    mpNetPong(message);
    return;
  }
  if (takeFromOthers(message)) return;
  from.kicked ||= type === 'kicked';
  onEvent(type, message);
  if (!from.kicked || MP.active) return;
  from.settled();
  from.close();
}

/** The results of a race that is over for everybody need no link: they stay until it is back. */
const showsResults = (): boolean => racingOnline() && MPR.over && !anyMatch('settles');

function closed(by: Entry): void {
  by.settled();
  entry = null;
  MP.active = false;
  MP.peers = {};
  if (racingOnline() && !showsResults() && !MP.kasitli) {
    mpNetLost();
  } else if (ML.lig5) {
    anyMatch('linkLost');
  } else if (MPL.joinRejected || by.kicked || MPN.lost) {
    // The player has been told why.
  } else if (!MP.kasitli && MPL.lastCode && (showsResults() || onScreen('mproom', 'market', 'cars'))) {
    MPL.err = _L('Bağlantı koptu — odaya yeniden bağlanılıyor…');
    mpYenidenBagla();
    return;
  } else {
    entryLost();
    if (onScreen('mproom', 'mplobby')) {
      MPL.err = sayFailure(ENTER_AGAIN);
      go('mplobby');
    }
  }
  // The end of an arranged match still goes by it.
  if (!anyMatch('settles')) MP.code = '';
}

/** Ends an entry whose far end may be beyond reach, and its farewell long in coming. */
function abandon(link: Entry): void {
  closed(link);
  link.close();
}

function stopReturning(): void {
  clearTimeout(MP_RB.t);
  MP_RB.n = 0;
}

/** The next step back into the room. A try ends when its socket closes, or when its time is up. */
function mpYenidenBagla(): void {
  clearTimeout(MP_RB.t);
  if (MP.active || !MPL.lastCode || MPL.joinRejected) {
    stopReturning();
  } else if (MP_RB.n >= MOST_TRIES && !showsResults()) {
    stopReturning();
    // A try that is still on its way would pull the player out of wherever he is by then.
    MP.leave(true);
    entryLost();
    MPL.err = sayFailure(ENTER_AGAIN);
    if (onScreen('mproom')) go('mplobby');
  } else {
    MP_RB.n++;
    MP_RB.t = setTimeout(tryToReturn, PAUSE_MS * Math.min(MP_RB.n, MOST_TRIES));
  }
}

function tryToReturn(): void {
  if (MP.active || MP.kasitli || !MPL.lastCode) {
    stopReturning();
    return;
  }
  MP_RB.t = setTimeout(mpYenidenBagla, TRY_MS);
  reenterRoom();
}

function join(code: string, pw: string, rn: string, limit: number | null, mayCreate: boolean): void {
  if (bakimAktif() || mpApkKilitMesaj()) return;
  // Whoever only comes back may have the coins of a race to save, which the server has yet to hear of.
  const isSaved = MP_RB.n > 0 ? isCarKnown() : mpJoinCarSaved();
  if (!ML.lig5 && !isSaved) {
    mpJoinSaveWait(code, pw, rn, limit, mayCreate);
    return;
  }
  MP.leave(entry !== null && code === MP.code);
  Object.assign(MPL, { joinRejected: false, err: '', lastCode: code, lastPw: pw });
  MP.kasitli = false;
  entry = attempt(() => new Entry(roomAddress(code, pw, rn, limit, mayCreate)), null);
  if (!entry) {
    mpRetDuyur(sayFailure(UNREACHABLE));
    return;
  }
  MP.code = code;
  mpNetReset(false);
}

function leave(same = false): void {
  if (!same) send({ t: 'cik' });
  multiplayer.MP_JOIN_REQ = null;
  const left = entry;
  entry = null;
  left?.settled();
  left?.close();
  Object.assign(MP, { kasitli: true, active: false, peers: {}, code: '' });
}

function send(message: SpokenWord): void {
  const ofRace = MPR.on && isOneOf(OF_A_RACE, message.t) && !('rid' in message);
  entry?.send(ofRace ? { ...message, rid: MPR.rid } : message);
}

/** Asks for the code of a new room. */
function create(then: (code: string | null) => void): void {
  if (!hasAccount() || bakimAktif()) then(null);
  else
    void askServer('/mp/create', { method: 'POST', ms: CREATE_MS }).then(({ body }) =>
      then(textOf(body?.code) || null),
    );
}

function tick(): void {
  if (!MP.active || !entry?.isOpen || modeHas('held')) return;
  if (!mpNetTick()) {
    abandon(entry);
    return;
  }
  // Whoever is out of the race only watches.
  if (MPR.elim || S.time - MP.lastTx < STATE_EVERY) return;
  MP.lastTx = S.time;
  send(ownState());
}

/** Gives `MP` its link to the server. */
export function loadRoomLink(): void {
  Object.assign(MP, { join, leave, send, create, tick });
}

/** A device that knows itself to be offline need not wait for the silence. */
export function startRoomLink(): void {
  addEventListener('offline', () => entry && MP.active && racingOnline() && abandon(entry));
}
