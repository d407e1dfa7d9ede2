/** What the performance log sends. The fields are short, since a marked device sends them every minute. */

import { PEER_COMP, SPR_CACHE } from '../../carart/state';
import { monoNow } from '../../core/clock';
import { attempt } from '../../core/guard';
import { fieldsOf, finite } from '../../core/json';
import { roundTo } from '../../core/math';
import { LNS } from '../../drive/lanes';
import { career } from '../../drive/level';
import { maps } from '../../drive/maps/state';
import { MPR } from '../../drive/netRace';
import { _nite } from '../../drive/weather/darkness';
import { WX, weather } from '../../drive/weather/state';
import { panelState } from '../../graphics/frameRate';
import { GPUG } from '../../graphics/gpuGuard';
import { GFXG, gfxSaved } from '../../graphics/settings';
import { gfxRecommend } from '../../graphics/smoothness';
import { JMP, particles } from '../../render/fx/state';
import { DROPS } from '../../render/fx/weather/windscreen';
import { TREE_SPR } from '../../render/state';
import { GAME_VC } from '../../rules/build';
import { DIAG, PLOG } from '../../shell/diagnostics';
import { FACE, GRAD } from '../../shell/gradients';
import { headroomBytes } from '../../shell/headroom';
import { displayKeepsPace, takeRafLate } from '../../shell/pacer';
import { deviceRatio } from '../../shell/pixelRatio';
import { BOOT, DRAWN, RAW, shell } from '../../shell/state';
import { cvCensus } from '../../shell/surface';
import { diagDevice, diagNative } from './device';

/**
 * Builds the two kinds of report that the log posts, one for a stretch of racing and one for a
 * stretch of menus. Both read the counters that log.ts has gathered in PLOG and RAW, and change
 * none of these themselves; the log clears them after the report is built. Parts that may fail or
 * be absent become undefined and so drop out of the JSON, which keeps the rest of the report
 * alive.
 */
const EVENTS_SENT = 6;
const MENU_FACTS = ['therm', 'hz', 'batT', 'memAvail'];
const RACE_FACTS = [...MENU_FACTS, 'batL', 'chg', 'psave', 'lowMem', 'mode'];

type Phases = Record<string, number>;

export const total = (phases: Phases): number => Object.values(phases).reduce((sum, ms) => sum + ms, 0);

/** Each phase's time, divided by `frames`. */
export function rounded(phases: Phases, decimals: number, frames = 1): Phases {
  // A phase of 120 ms over 60 frames comes out as 2 ms per frame. With the default of 1 the times
  // are just rounded, as for a single slow frame.
  return Object.fromEntries(Object.entries(phases).map(([phase, ms]) => [phase, roundTo(ms / frames, decimals)]));
}

const flag = (on: boolean) => (on ? 1 : 0);
const unlessEmpty = <T>(list: T[]) => (list.length ? list : undefined);
const secondsUp = () => Math.round((monoNow() - BOOT.t0) / 1000);

function nativeFacts(names: readonly string[]) {
  const facts = diagNative();
  // A fact that the shell does not give is undefined here, and is left out of the JSON like the
  // whole list when there is no answer.
  return facts ? Object.fromEntries(names.map((name) => [name, facts[name]])) : undefined;
}

function pace(): string {
  const cap = shell.FPS_CAP;
  // A cap of 60 reads "native60" if displayKeepsPace holds for it, otherwise "skip60".
  return cap === 120 ? 'free' : `${displayKeepsPace(cap) ? 'native' : 'skip'}${cap}`;
}

/**
 * The histogram must be copied: the log fills RAW.hist with zeros before it sends the report, and
 * a shared array would arrive empty of counts.
 */
const pacerCounts = () => ({ raw: [...RAW.hist], skip: RAW.skip, ema: roundTo(RAW.ema, 1), cvs: cvCensus() });

function heapMb(): number {
  // `performance.memory` exists in some browsers only. Elsewhere the result is -1, which cannot be
  // mistaken for a real size.
  const { usedJSHeapSize } = fieldsOf(Reflect.get(performance, 'memory'));
  const bytes = finite(usedJSHeapSize, -1);
  return bytes < 0 ? -1 : Math.round((bytes - headroomBytes()) / 2 ** 20);
}

/**
 * raceReport calls this through `attempt`, so an error in here costs the field `x` and not the
 * report. In `soft`, 1 stands for GPU_SOFT, 2 for a positive cvSlow without it, and 0 for neither.
 */
function sceneLoad() {
  const panel = panelState();
  return {
    rain: flag(weather.RAINY),
    eq: shell.EQN,
    lt: flag(WX.flashT > 0),
    jmp: flag(JMP.on),
    drops: DROPS.length,
    parts: particles.length,
    spr: SPR_CACHE.size,
    peer: PEER_COMP.size,
    grad: GRAD.size,
    tree: TREE_SPR.size,
    face: FACE.size,
    heal: GPUG.heals,
    soft: shell.GPU_SOFT ? 1 : 2 * flag(BOOT.cvSlow > 0),
    cvMs: BOOT.cvMs,
    ff: BOOT.ff,
    up: secondsUp(),
    lost: BOOT.lost,
    pHz: panel.hz,
    pMod: panel.modes,
    pSav: panel.psave,
    ...pacerCounts(),
    pace: pace(),
    mem: heapMb(),
  };
}

const common = () => ({
  vc: GAME_VC,
  gq: shell.GQUAL,
  cap: shell.FPS_CAP,
  bs: `${shell.cv.width}x${shell.cv.height}`,
  rafLate: takeRafLate(),
});

function raceSetting() {
  // Used when no net race is on; in one, its own mode is sent.
  const alone = career.LEVEL ? 'sp' : 'free';
  return {
    fm: shell.FPS_MODE,
    map: maps.CUR_MAP,
    ngt: flag(_nite()),
    gqSel: gfxSaved() || 'auto',
    gqRec: gfxRecommend(),
    gpuN: shell.GPU_NAME,
    gqDrop: GFXG.drops,
    ga: shell.GAUTO_LV,
    drwFps: DRAWN.ema ? Math.round(1000 / DRAWN.ema) : 0,
    trf: LNS.trf.length,
    md: MPR.on ? MPR.mode : alone,
    rs: roundTo(shell.RS, 2),
    // The world is always drawn at full scale.
    ws: 1,
  };
}

/**
 * Goes out while PLOG.meta is unset; the log sets it after a race report. diagDevice may have to
 * run its benchmark for this.
 */
const onceALaunch = () => ({
  ua: navigator.userAgent.slice(0, 150),
  scr: `${screen.width}x${screen.height}@${deviceRatio()}`,
  dev: diagDevice(),
});

export function raceReport(): object {
  const { n, o20, o33, hist, cmp, mlN } = PLOG;
  // Needs at least one counted frame. raceFrame counts before it flushes, and plogFlushIdle asks
  // for 30.
  const avg = roundTo(PLOG.sum / n, 2);
  // Per frame, like the average, so that `unattr` can be the difference: with 16.7 ms on average
  // and phases of 9.2 and 3.1, 4.4 ms belong to no phase.
  const ph = rounded(PLOG.ph, 2, n);
  return {
    avg,
    mx: roundTo(PLOG.mx, 1),
    dur: roundTo((monoNow() - PLOG.t0) / 1000, 1),
    n,
    o20,
    o33,
    ...common(),
    ...raceSetting(),
    ph,
    unattr: roundTo(avg - total(ph), 2),
    cmp: rounded(cmp, 0),
    x: attempt(sceneLoad, undefined),
    hist,
    nat: nativeFacts(RACE_FACTS),
    ev: unlessEmpty(DIAG.ev.slice(0, EVENTS_SENT)),
    slow: PLOG.slow,
    ...(mlN ? { mlMx: roundTo(PLOG.mlMx, 1), mlN, mlMs: Math.round(PLOG.mlMs) } : {}),
    mls: unlessEmpty(PLOG.mls),
    ...(PLOG.meta ? {} : onceALaunch()),
  };
}

/**
 * The "menu:" in `md` tells this report from a race's, as both go to the same endpoint. The log
 * calls it with more than 60 frames counted, so the divisions by PLOG.mn are sound.
 */
export function menuReport(): object {
  const { ff, img, imgN, cvMs, hwMs, cvSlow, lost } = BOOT;
  return {
    md: `menu:${shell.SCREEN}`,
    avg: roundTo(PLOG.msum / PLOG.mn, 2),
    mx: roundTo(PLOG.mmx, 1),
    n: PLOG.mn,
    o33: PLOG.mo33,
    js: roundTo(PLOG.mjs / PLOG.mn, 2),
    cmp: { n: PLOG.cmp.n, ms: Math.round(PLOG.cmp.ms) },
    ...common(),
    boot: { ff, img: `${img}/${imgN}`, cvMs, hwMs, cvSlow, up: secondsUp(), lost },
    ...pacerCounts(),
    nat: nativeFacts(MENU_FACTS),
  };
}
