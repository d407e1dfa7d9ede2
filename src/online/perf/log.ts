/** The performance log, on a device that the server has marked: a report for each minute of racing or of menus. */

import { askServer, hasAccount } from '../../account/server';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { ML } from '../../drive/loading';
import { DIAG, emptyCompositions, emptyMenuWindow, emptySegment, keepSlowest, PLOG } from '../../shell/diagnostics';
import { RAW, shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { diagFrame } from './overlay';
import { menuReport, raceReport, rounded, total } from './reports';

const REPORT_EVERY_MS = 60_000;
/** A shorter race is not worth a report, nor is a minute of menus with so few frames. */
const LEAST = { raceMs: 5000, raceFrames: 30, menuFrames: 60 };
const HISTOGRAM_MS = [9, 13, 19, 25, 36, 50, Number.POSITIVE_INFINITY];
const SLOW = { frameMs: 40, frames: 5 };
const JUST_LOADED_MS = 3000;
const LONGEST_KEY = 16;
const EVENTS = { kept: 60, trimEveryMs: 30_000 };

/** The last mark inside a race frame. */
let lapStart = 0;

/** Sends a report, and lets the counts that both kinds share begin anew. */
function post(report: object | undefined): void {
  RAW.hist.fill(0);
  RAW.skip = 0;
  PLOG.cmp = emptyCompositions();
  if (report && hasAccount()) void askServer('/perflog', { json: report });
}

function plogFlush(): void {
  post(guard(raceReport));
  DIAG.ev.length = 0;
  Object.assign(PLOG, emptySegment(), { meta: true, mlN: 0, mlMs: 0, mlMx: 0, mls: [] });
}

/** After a race: reports its last stretch, or drops one that is too short. */
export function plogFlushIdle(): void {
  if (PLOG.on && PLOG.n >= LEAST.raceFrames && monoNow() - PLOG.t0 >= LEAST.raceMs) plogFlush();
  Object.assign(PLOG, emptySegment());
}

function loadingFrame(ms: number): void {
  PLOG.mlN++;
  PLOG.mlMs += ms;
  PLOG.mlMx = Math.max(PLOG.mlMx, ms);
}

function menuFrame(ms: number): void {
  PLOG.mt0 ||= monoNow();
  PLOG.mn++;
  PLOG.msum += ms;
  PLOG.mmx = Math.max(PLOG.mmx, ms);
  if (ms > 33) PLOG.mo33++;
  if (monoNow() - PLOG.mt0 < REPORT_EVERY_MS || PLOG.mn <= LEAST.menuFrames) return;
  post(guard(menuReport));
  Object.assign(PLOG, emptyMenuWindow());
}

function noteSlowFrame(ms: number): void {
  const frame = {
    ms: Math.round(ms),
    cmp: PLOG.fcmp,
    ph: rounded(PLOG.fph, 1),
    t: Math.round(S.time),
    d: Math.round(S.dist),
    ml: monoNow() - PLOG.mlEndT < JUST_LOADED_MS ? 1 : 0,
    ev: PLOG.lastEv.slice(0, LONGEST_KEY),
  };
  keepSlowest(PLOG.slow, frame, SLOW.frames);
}

function raceFrame(ms: number): void {
  if (!PLOG.n) PLOG.t0 = monoNow();
  PLOG.n++;
  PLOG.sum += ms;
  PLOG.mx = Math.max(PLOG.mx, ms);
  PLOG.hist[HISTOGRAM_MS.findIndex((limit) => ms < limit)]++;
  if (ms > 20) PLOG.o20++;
  if (ms > 33) PLOG.o33++;
  diagFrame(ms, total(PLOG.fph));
  if (ms > SLOW.frameMs) noteSlowFrame(ms);
  if (monoNow() - PLOG.t0 >= REPORT_EVERY_MS) plogFlush();
}

/** Counts a frame by the time since the one before. */
export function plogFrame(ms: number): void {
  if (PLOG.mlPrev && !ML.on) PLOG.mlEndT = monoNow();
  PLOG.mlPrev = ML.on;
  if (ML.on) loadingFrame(ms);
  else if (shell.SCREEN === 'game') raceFrame(ms);
  else menuFrame(ms);
}

/** Ends a phase of the race frame; null begins a frame. */
export function plap(phase: string | null): void {
  if (!PLOG.on || shell.SCREEN !== 'game' || ML.on) return;
  const now = monoNow();
  if (phase) {
    PLOG.ph[phase] = (PLOG.ph[phase] ?? 0) + now - lapStart;
    PLOG.fph[phase] = (PLOG.fph[phase] ?? 0) + now - lapStart;
  } else Object.assign(PLOG, { fph: {}, fcmp: 0 });
  lapStart = now;
}

/** The list of events fills whether or not the log is on. */
export function startPerformanceLog(): void {
  setInterval(() => DIAG.ev.splice(0, DIAG.ev.length - EVENTS.kept), EVENTS.trimEveryMs);
}
