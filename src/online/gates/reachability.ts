/** A race starts only within a minute of some answer from the server. One that has to wait starts by itself. */

import { playNetRequire } from '../../account/hooks';
import { mpFetchJson } from '../../account/server';
import { CLOUD } from '../../account/state';
import { monoNow, wallNow } from '../../core/clock';
import { errorText, guard } from '../../core/guard';
import { fieldsOf, finite, textOf } from '../../core/json';
import { playNetNote } from '../../drive/cardMessage';
import { career } from '../../drive/level';
import { _L } from '../../i18n/text';
import type { Manifest } from '../../rules/wire/status';
import { PROBE_URLS } from '../../shell/build';
import { onScreen } from '../../shell/navigation';
import { PLAY_NET, shell } from '../../shell/state';
import { TOAST } from '../../shell/toast';
import { vehicle } from '../../vehicle/state';
import { GATE } from '../state';

const PROOF_LASTS_MS = 60_000;
const TICKET_LASTS_MS = 20_000;
const PROBES_APART_MS = { forced: 2000, unforced: 15_000 };
const SECOND_MIRROR_AFTER_MS = 1200;

type Mirror = keyof typeof PROBE_URLS;

/** Taken just before a request whose answer may serve as a proof. */
export interface NetTicket {
  epoch: number;
  at: number;
}

export const playNetTicket = (): NetTicket => ({ epoch: PLAY_NET.epoch, at: monoNow() });

export const playNetReady = (): boolean => monoNow() - PLAY_NET.at < PROOF_LASTS_MS;

const connecting = (): string => _L('sunucuya bağlanıyor…');
const noteUnreachable = () => playNetNote(_L('Sunucuya bağlanılamadı — interneti kontrol et.'));

const startSetting = (): unknown[] => [career.LEVEL, JSON.stringify(career.LEVEL), vehicle.CAR, CLOUD.uid, CLOUD.token];

/** Runs the start that waits, unless the player has moved on. */
function playNetResume(): void {
  const { pending } = PLAY_NET;
  if (!pending || !playNetReady()) return;
  PLAY_NET.pending = null;
  // A new player may have got an account meanwhile.
  const isAsBefore = (value: unknown, i: number) => [value, ''].includes(pending.setting[i]);
  const unchanged = onScreen(pending.screen) && startSetting().every(isAsBefore);
  if (unchanged && !document.hidden && !GATE.kapi) guard(pending.run);
}

/** Takes an answer as a proof, unless it has taken too long or the network has changed meanwhile. */
export function playNetReceipt(ticket: NetTicket | null, source: Mirror | 'save' | 'presence'): boolean {
  if (ticket?.epoch !== PLAY_NET.epoch || monoNow() - ticket.at > TICKET_LASTS_MS) return false;
  Object.assign(PLAY_NET, { at: monoNow(), source, error: '' });
  queueMicrotask(playNetResume);
  return true;
}

/** A hotel's login page answers too: only a real manifest counts. */
async function askMirror(mirror: Mirror, seq: number): Promise<Mirror> {
  if (seq !== PLAY_NET.seq) throw new Error('stale');
  const manifest = await mpFetchJson(`${PROBE_URLS[mirror]}?net=${wallNow()}`, { cache: 'no-store' });
  const { vc, sha256 } = fieldsOf<Manifest>(manifest);
  if (!Number.isInteger(vc) || finite(vc) <= 0 || !/^[0-9a-f]{64}$/i.test(textOf(sha256))) throw new Error('response');
  return mirror;
}

/** The second mirror is asked once the first has failed or is slow; whichever then answers first counts. */
async function askMirrors(seq: number): Promise<Mirror> {
  const first = askMirror('game', seq);
  const slow = new Promise<null>((resolve) => setTimeout(resolve, SECOND_MIRROR_AFTER_MS, null));
  const early = await Promise.race([first.catch(() => null), slow]);
  return early ?? Promise.any([first, askMirror('pages', seq)]).catch(() => first);
}

async function probe(): Promise<void> {
  Object.assign(PLAY_NET, { busy: true, lastTry: monoNow(), next: monoNow() + PROBES_APART_MS.unforced });
  const seq = ++PLAY_NET.seq;
  const ticket = playNetTicket();
  const outcome = await askMirrors(seq).catch((error: unknown) => ({ error: errorText(error) || 'network' }));
  if (seq !== PLAY_NET.seq) return;
  PLAY_NET.busy = false;
  if (typeof outcome === 'string') playNetReceipt(ticket, outcome);
  else if (!playNetReady()) PLAY_NET.error = outcome.error;
  if (playNetReady()) return playNetResume();

  const { pending } = PLAY_NET;
  PLAY_NET.pending = null;
  if (pending && !document.hidden && onScreen(pending.screen)) noteUnreachable();
}

/** Looks for a proof when there is none: now and then, or soon when a start forces it. */
export function playNetProbe(force = false): void {
  if (playNetReady() || PLAY_NET.busy || document.hidden) return;
  const due = force
    ? monoNow() - PLAY_NET.lastTry >= PROBES_APART_MS.forced
    : monoNow() >= PLAY_NET.next && navigator.onLine !== false;
  if (due) void probe();
}

/** Forgets every proof, and whatever waits for one. */
export function playNetReset(): void {
  const never = Number.NEGATIVE_INFINITY;
  Object.assign(PLAY_NET, { at: never, lastTry: never, next: 0, busy: false, pending: null });
  PLAY_NET.seq++;
  PLAY_NET.epoch++;
}

function requireProof(run: () => void): boolean {
  if (playNetReady()) {
    // A start from a result card does not enter the race's screen anew, and the note would wait for the menu.
    if (TOAST.note === connecting()) TOAST.ttl = 0;
    return true;
  }
  playNetProbe(true);
  PLAY_NET.pending = PLAY_NET.busy ? { run, screen: shell.SCREEN, setting: startSetting() } : null;
  if (PLAY_NET.busy) playNetNote(connecting());
  else noteUnreachable();
  return false;
}

function probeAfresh(): void {
  playNetReset();
  playNetProbe();
}

export function startReachability(): void {
  playNetRequire.define(requireProof);
  addEventListener('offline', playNetReset);
  addEventListener('online', probeAfresh);
  document.addEventListener('visibilitychange', () => document.hidden || probeAfresh());
}
