/** Tells the server how levels go: start, failure and win, in very few requests. */

import { askServer, sendOnLeaving } from '../../account/server';
import { CLOUD, EVT } from '../../account/state';
import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { own } from '../../core/json';
import { clamp } from '../../core/math';
import { career, curChapterKey, LS } from '../../drive/level';
import { ML } from '../../drive/loading';
import { type FailClass, ustaFailClass } from '../../mentor/failClass';
import { GAME_VC } from '../../rules/build';
import { isReplay } from '../progress/progress';

/** Most posts in a launch, and the least time between two planned ones (ara: interval), ms. */
const LVEV_MAX = 5;
const LVEV_ARA = 60_000;
const MOST_EVENTS = 60;
const EVENTS_PER_POST = 40;
/** An event repeated within this time is a quick retry and counts once, ms. */
const REPEAT_PAUSE = 8000;
const HOUR = 3_600_000;
/** Upper ends of the duration buckets, s. */
const BUCKETS = [20, 40, 60, 90, 150];

/** The code of each class of failure (neden: reason), and of those that a mission names itself. */
// biome-ignore format: a table
export const LVEV_NEDEN: Readonly<Record<FailClass, string> & Record<string, string>> = {
  barricade: 'ba', police: 'po', fade: 'fd', oil: 'oi', brake: 'br', overshoot: 'ov', race: 'ra', sprint: 'sp', slow: 'sl',
  stall: 'st', spin: 'sn', roll: 'ro', overrev: 'or', fuel: 'fu', comfort: 'cf', reverse: 'rv', limit: 'li', jump: 'ju',
  other: 'ot', pert: 'pt', kayip: 'ky', hasar: 'hs', kaza: 'kz', sure: 'sr', yetis: 'yt', kistir: 'ks',
};

type LevelEvent = [name: string, ms: number];

/** The levels' telemetry. */
export const LVEV = {
  buf: [] as LevelEvent[],
  /** Events accepted and posts made in this launch, and the wall time of the last post. */
  n: 0,
  posts: 0,
  last: 0,
  tm: null as ReturnType<typeof setTimeout> | null,
  /** A failed post has had its one retry. */
  rt: false,
  /** When each name was last accepted. */
  son: new Map<string, number>(),
};

/** An event's name (ad) for the running level. */
export function lvEvAd(prefix: string, extra?: string): string {
  const key = (curChapterKey() ?? '').replace(/[^a-z0-9]/g, '');
  return `${prefix}_${key}_${career.LEVEL?.idx ?? 0}${extra ? `_${extra}` : ''}`.slice(0, 16);
}

/** Queues an event of the levels' telemetry. */
export function lvEvPush(name: string): void {
  // Events are filed under the launch's id; until the launch has one, nobody is listening.
  if (!name || !EVT.sid || LVEV.n >= MOST_EVENTS || LVEV.posts >= LVEV_MAX) return;
  const now = wallNow();
  const before = LVEV.son.get(name);
  if (before !== undefined && now - before < REPEAT_PAUSE) return;
  LVEV.son.set(name, now);
  LVEV.n++;
  LVEV.buf.push([name, clamp(now - EVT.t0, 0, HOUR)]);
  // A first start travels with its outcome.
  if (!name.startsWith('s')) lvEvPlan();
}

const untilNextPost = () => LVEV_ARA - (wallNow() - LVEV.last);

/** Plans the next post of the levels' telemetry. */
export function lvEvPlan(): void {
  if (LVEV.tm !== null || !LVEV.buf.length) return;
  LVEV.tm = setTimeout(
    () => {
      LVEV.tm = null;
      const wait = untilNextPost();
      if (wait > 50 && wait <= LVEV_ARA) lvEvPlan();
      else lvEvFlush(false);
    },
    clamp(untilNextPost(), 0, LVEV_ARA),
  );
}

function putBack(events: LevelEvent[]): void {
  if (LVEV.rt) return;
  LVEV.rt = true;
  LVEV.buf = [...events, ...LVEV.buf].slice(0, MOST_EVENTS);
}

async function post(json: string, events: LevelEvent[]): Promise<void> {
  const { status } = await askServer('/ev', { json, anonymous: true, keepalive: true });
  if (status) return;
  putBack(events);
  lvEvPlan();
}

/** Posts the next events; `beacon` tries the channel that outlives the page first. */
export function lvEvFlush(beacon: boolean): void {
  if (!LVEV.buf.length || LVEV.posts >= LVEV_MAX) return;
  const evs = LVEV.buf.splice(0, EVENTS_PER_POST);
  const more = LVEV.buf.length > 0;
  LVEV.posts++;
  LVEV.last = wallNow();
  const sec = Math.floor((LVEV.last - EVT.t0) / 1000);
  const body = JSON.stringify({ sid: EVT.sid, uid: CLOUD.uid || null, vc: GAME_VC, taps: EVT.taps, sec, evs });
  if (!(beacon && sendOnLeaving('/ev', body))) void post(body, evs);
  if (more) lvEvPlan();
}

/** Reports a level's start, once it has really begun. */
export function lvEvStart(): void {
  if (career.LEVEL && !ML.on && !LS.evS) noteLevelStart();
}

export function noteLevelStart(): void {
  LS.evS = true;
  LS.evT0 = wallNow();
  LS.evR = isReplay();
  lvEvPush(lvEvAd(LS.evR ? 'r' : 's'));
}

/** `why` is the failure's class, where the mode knows it; else the reason's text tells it. */
export function lvEvFail(reason: string, why?: string): void {
  if (!career.LEVEL || LS.evF) return;
  LS.evF = true;
  lvEvPush(lvEvAd(LS.evR ? 'g' : 'f', own(LVEV_NEDEN, why ?? guard(ustaFailClass, reason)) ?? LVEV_NEDEN.other));
}

/** Reports a level's win, once. */
export function lvEvDone(): void {
  if (!career.LEVEL || LS.evD) return;
  LS.evD = true;
  const seconds = LS.evT0 ? (wallNow() - LS.evT0) / 1000 : 0;
  lvEvPush(lvEvAd(LS.evR ? 'h' : 'd', `b${BUCKETS.filter((end) => seconds >= end).length}`));
}

export function startLevelTelemetry(): void {
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) lvEvFlush(true);
  });
  addEventListener('pagehide', () => lvEvFlush(true));
}
