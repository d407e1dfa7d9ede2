/** Decides whether a race may start, where the server authorises each. Clock, storage and requests are the caller's. */

import { attempt } from '../../core/guard';
import { fieldsOf, isCount, isRecord } from '../../core/json';
import { isAccountId, isPermitId, isWhole } from './formats';

/** How old a ticket may be; how long a receipt counts as being online, and allows one start without, ms. */
const LASTS = { ticket: 20_000, online: 60_000, grace: 300_000 };
const RACES_PER_CHECKPOINT = 4;

const UNBOUND = {
  /** The account, and the number that the server has given to this binding of it. */
  uid: '',
  epoch: 0,
  /** The number of the last receipt. */
  seq: 0,
  /** Races finished, and how many of them the server has confirmed. */
  count: 0,
  checkpoint: 0,
  usedGrace: true,
  /** The binding has been taken over elsewhere. */
  stopped: false,
};
type State = typeof UNBOUND;

interface Options {
  clock(): number;
  /** Throws when it cannot store. */
  persist(state: State): void;
  saved?: unknown;
}

/** Kept with a request, and shown again with its answer. */
interface Ticket extends Pick<State, 'uid' | 'epoch' | 'seq'> {
  at: number;
  generation: number;
}

type Mode = 'online' | 'grace';
type Reason =
  | 'session_replaced'
  | 'session_required'
  | 'already_running'
  | 'checkpoint_required'
  | 'connection_required'
  | 'permit_required'
  | 'storage_error'
  | 'unknown_result';
type Outcome<T> = ({ ok: true } & T) | { ok: false; reason: Reason };

const refuse = (reason: Reason) => ({ ok: false, reason }) as const;
const blockOf = (races: number): number => Math.floor(races / RACES_PER_CHECKPOINT);

/** A restarted client has no grace: it needs a new receipt first. */
function readState(saved: unknown): State {
  const { uid, epoch, seq, count, checkpoint, stopped }: Record<string, unknown> = { ...UNBOUND, ...fieldsOf(saved) };
  const counted = isWhole(epoch) && isWhole(seq) && isWhole(count) && isWhole(checkpoint) && checkpoint <= count;
  const readable = saved === undefined || saved === null || isRecord(saved);
  if (readable && counted && (uid === '' || isAccountId(uid)) && typeof stopped === 'boolean') {
    return { uid, epoch, seq, count, checkpoint, usedGrace: true, stopped };
  }
  throw new Error('state_corrupt');
}

class PermitGate {
  private readonly options: Options;
  private state: State;
  private receiptAt = Number.NEGATIVE_INFINITY;
  private reachable = false;
  private running: { id: string; epoch: number } | null = null;
  /** Raised by whatever voids the tickets that are out. */
  private generation = 0;

  constructor(options: Options) {
    this.options = options;
    this.state = readState(options.saved);
  }

  bind(uid: string, epoch: number): void {
    if (!isAccountId(uid) || !isCount(epoch)) throw new Error('identity');
    if (uid === this.state.uid && epoch === this.state.epoch) return;
    this.running = null;
    this.breakWith({ ...UNBOUND, uid, epoch });
  }

  ticket(): Ticket {
    const { uid, epoch, seq } = this.state;
    return { uid, epoch, seq, at: this.options.clock(), generation: this.generation };
  }

  /** Applies a receipt of the server; one that is stale, replayed or foreign changes nothing. */
  accept(answer: unknown, ticket?: Ticket | null): boolean {
    const { state } = this;
    const { ok, uid, epoch, sequence, completed, checkpoint, gracePermit } = fieldsOf(answer);
    if (state.stopped || !ticket || !this.honours(ticket)) return false;
    if (ok !== 1 || gracePermit !== true || uid !== state.uid || epoch !== state.epoch) return false;
    if (!isWhole(sequence) || !isWhole(completed) || !isWhole(checkpoint) || checkpoint > completed) return false;
    if (sequence <= state.seq || completed < state.count || checkpoint < state.checkpoint) return false;
    if (!this.commit({ seq: sequence, count: completed, checkpoint, usedGrace: false })) return false;
    this.receiptAt = this.options.clock();
    this.reachable = true;
    return true;
  }

  disconnect(): void {
    this.reachable = false;
    this.generation++;
  }

  stop(): void {
    this.breakWith({ ...this.state, stopped: true });
  }

  decision(): Outcome<{ mode: Mode }> {
    const { stopped, uid, epoch, count, checkpoint, usedGrace } = this.state;
    if (stopped) return refuse('session_replaced');
    if (!uid || !epoch) return refuse('session_required');
    if (this.running) return refuse('already_running');
    if (blockOf(count) > blockOf(checkpoint)) return refuse('checkpoint_required');
    const age = this.options.clock() - this.receiptAt;
    if (this.reachable && age >= 0 && age < LASTS.online) return { ok: true, mode: 'online' };
    if (!usedGrace && age >= 0 && age < LASTS.grace) return { ok: true, mode: 'grace' };
    return refuse('connection_required');
  }

  start(id: string): Outcome<{ id: string; mode: Mode }> {
    const decision = this.decision();
    if (!decision.ok) return decision;
    if (!isPermitId(id)) return refuse('permit_required');
    if (!this.commit({ usedGrace: this.state.usedGrace || decision.mode === 'grace' })) return refuse('storage_error');
    this.running = { id, epoch: this.state.epoch };
    return { ...decision, id };
  }

  /** What the race has earned stays pending: the server settles that. */
  finish(id: string, { counted = true } = {}): Outcome<{ pending: true; id: string; epoch: number }> {
    const race = this.running;
    if (!race || race.id !== id) return refuse('unknown_result');
    if (!this.commit({ count: this.state.count + (counted ? 1 : 0) })) return refuse('storage_error');
    this.running = null;
    return { ok: true, pending: true, ...race };
  }

  snapshot(): State & { running: string | null } {
    return { ...this.state, running: this.running?.id ?? null };
  }

  private honours({ uid, epoch, seq, at, generation }: Ticket): boolean {
    const now = this.ticket();
    const current = generation === now.generation && uid === now.uid && epoch === now.epoch && seq === now.seq;
    return current && now.at >= at && now.at - at <= LASTS.ticket;
  }

  /** A change counts only once it is stored. */
  private commit(change: Partial<State>): boolean {
    const next = { ...this.state, ...change };
    return attempt(() => {
      this.options.persist({ ...next });
      this.state = next;
      return true;
    }, false);
  }

  /** Ends a binding's credit with the server. That holds even if it cannot be stored. */
  private breakWith(state: State): void {
    this.disconnect();
    this.receiptAt = Number.NEGATIVE_INFINITY;
    this.state = state;
    this.options.persist({ ...state });
  }
}

export function createHybrid(options: Options): PermitGate {
  if (typeof options?.clock !== 'function' || typeof options.persist !== 'function') {
    throw new Error('clock/persist required');
  }
  return new PermitGate(options);
}
