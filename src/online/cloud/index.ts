/** The cloud save's start, and the timers that drive all the server's services. */

import { cloudPush, cloudRegister, entsSenkron, presencePing } from '../../account/hooks';
import { guard } from '../../core/guard';
import { mpPayoutRetry } from '../../multiplayer/race/pay';
import { svPing } from '../presence/statusServer';
import { cloudApplyPending } from './conflict';
import './entitlements';
import { noteAckGonder } from '../inbox/acknowledge';
import { svHello } from '../presence/statusServer';
import { garSahiplikCek } from './garagePull';
import { cloudGizlendi } from './pacing';
import './push';
import { loadSpendLog } from '../../account/spendLog';
import { choicesOf } from '../../rules/save/choices';
import { buildSave } from './record';
import { loadCredentials } from './register';
import { loadTold, noteFound } from './told';

const FIRST_CALLS: readonly [ms: number, call: () => void][] = [
  [2500, cloudRegister],
  [3000, entsSenkron],
  [4000, presencePing],
  [5000, garSahiplikCek],
  [5000, svHello],
  [7000, mpPayoutRetry],
];

const CYCLE_MS = 45_000;
/** Each finds out for itself whether it has work. A waiting save and the account come before the push. */
const CYCLE = [
  cloudApplyPending,
  cloudRegister,
  cloudPush,
  presencePing,
  svPing,
  mpPayoutRetry,
  noteAckGonder,
  entsSenkron,
  garSahiplikCek,
];

/** Before the garage and the career, which read the account. */
export function loadCloud(): void {
  loadCredentials();
  loadSpendLog();
  loadTold();
}

export function startCloud(): void {
  noteFound(choicesOf(buildSave().save));
  for (const [ms, call] of FIRST_CALLS) setTimeout(() => guard(call), ms);
  setInterval(() => {
    for (const call of CYCLE) guard(call);
  }, CYCLE_MS);
  addEventListener('pagehide', () => cloudGizlendi('closing'));
}
