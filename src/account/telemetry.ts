/** Telemetry: a launch as a short timeline of named events, each at most once. */

import { wallNow } from '../core/clock';
import { attempt } from '../core/guard';
import { bridges } from '../host/bridges';
import { GAME_VC } from '../rules/build';
import type { EventsBody } from '../rules/wire/reports';
import { shell } from '../shell/state';
import { crashOzet } from './crashSummary';
import { ev } from './events';
import { askServer, sendOnLeaving } from './server';
import { CLOUD, EVT } from './state';

const FLUSHES_MS = [60_000, 300_000];
const CRASH_REPORT_MS = 6000;
const LONGEST_KEY = 16;
const MOST_EXTRA = 12;

/** The text of a packet with these events. */
export function eventPacket(evs: EventsBody['evs']): string {
  const sec = Math.round((wallNow() - EVT.t0) / 1000);
  const packet: EventsBody = { sid: EVT.sid, uid: CLOUD.uid || null, vc: GAME_VC, taps: EVT.taps, sec, evs };
  return JSON.stringify(packet);
}

function send(evs: EventsBody['evs'], leaving: boolean): void {
  const json = eventPacket(evs);
  if (!(leaving && sendOnLeaving('/ev', json))) void askServer('/ev', { json, anonymous: true, keepalive: true });
}

/** Sends the events that wait; `beacon` on the way out of the page. */
export function evFlush(beacon: boolean): void {
  if (EVT.buf.length > 0) send(EVT.buf.splice(0), beacon);
}

const plain = (text: string): string => text.replace(/\W/g, '');

/** Reports at once why the game restarts, with further event keys: this launch does not live to send its buffer. */
export function rstKaydet(reason: string, extra: readonly string[] = []): void {
  const key = `rst_${plain(reason || 'bilinmez')}`.slice(0, LONGEST_KEY);
  const details = [
    `rs_${plain(shell.SCREEN).slice(0, 11)}`,
    ...extra.slice(0, MOST_EXTRA).filter((detail) => /^[a-z0-9_]{1,16}$/.test(detail)),
  ];
  send([[key, wallNow() - EVT.t0], ...details.map((detail): [string, number] => [detail, 0])], true);
}

function reportCrash(): void {
  const report = attempt(() => bridges.ZQDIAG?.crashInfo?.(), null);
  if (report) rstKaydet('crash', crashOzet(report));
}

const randomDigits = (): string => Math.random().toString(36).slice(2);

/** Before the save is read, which has events of its own. */
export function startTelemetry(): void {
  Object.assign(EVT, { on: true, t0: wallNow(), sid: (randomDigits() + randomDigits()).slice(0, 20) });
  ev('boot');
  for (const ms of FLUSHES_MS) setTimeout(evFlush, ms, false);
  setTimeout(reportCrash, CRASH_REPORT_MS);
  document.addEventListener('visibilitychange', () => document.hidden && evFlush(true));
  addEventListener('pagehide', () => evFlush(true));
}
