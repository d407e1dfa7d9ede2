/** The heist's logs, its radio balloon, and the work that it spreads over several frames. */

import { guard } from '../../core/guard';
import { _L, _T } from '../../i18n/text';
import { hundredths } from '../report';
import { msn3Click } from './sound/cues';
import { MSN3 } from './state';

/** Logs a phase. */
export function msn3Log(name: string): void {
  MSN3.log.ph.push([name, hundredths(MSN3.t)]);
}

/** Logs an event. */
export function msn3Ev(name: string): void {
  MSN3.log.ev.push([name, hundredths(MSN3.t)]);
}

/** Leaves a job to one of the next frames. */
export function msn3Defer(job: () => void): void {
  MSN3.dq.push(job);
}

export function msn3DeferTick(): void {
  const job = MSN3.dq.shift();
  if (job) guard(job);
}

/** The crew speaks by radio. Text and label are Turkish. */
export function msn3Pm(text: string, label = _T('EKİP TELSİZİ'), dur = 2.6): void {
  MSN3.pm = { t: 0, dur, text: _L(text), label: _L(label), lines: null };
  msn3Click();
}

/** A hint that the crew gives once in a launch of the game. */
export function msn3Hint(key: string, text: string, dur = 2.2): void {
  if (MSN3.hintSeen.has(key)) return;
  MSN3.hintSeen.add(key);
  msn3Pm(text, undefined, dur);
}
