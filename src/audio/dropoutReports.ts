// Telemetry of dropouts: after a minute, after five, and for two windows of four minutes together with what was being
// played. An event is only a name, so counts are folded into it as digits.

import { ev } from '../account/events';
import { own } from '../core/json';
import { career, curLevel } from '../drive/level';
import { curMap } from '../drive/maps/current';
import { weather } from '../drive/weather/state';
import { deviceProbe } from '../host/bridges';
import { cihazBellekDusuk } from '../shell/device';
import { shell } from '../shell/state';
import { axBellek, axMarka } from './deviceClass';
import { playoutCount } from './dropouts';
import { inEchoingTunnel } from './echo';
import { ACB, POPK } from './state';

const FIRST_REPORT_MS = 60000;
const WINDOW_MS = 240000;
/** Each window is named for the minute at which it ends. */
const WINDOWS = ['5', '9'];
const MAP_CODES = { fjord: 'fj', bogaz3d: 'bg', jp3d: 'jp', us3d: 'us', eu3d: 'eu' };

/** A window's ms of racing; of them in tunnels, rain and night; its dropouts inside and outside tunnels; its map. */
const emptyWindow = () => ({ gMs: 0, tMs: 0, rMs: 0, nMs: 0, si: 0, so: 0, map: 'mn' });
let AX = emptyWindow();
let deviceReported = false;

/** A count as one digit. */
const axB = (count: number): number => (count <= 0 ? 0 : count < 10 ? 1 : count < 100 ? 2 : 3);

function axHarita(): string {
  const { key } = curMap();
  return own(MAP_CODES, key) ?? 'lg';
}

const axTunel = (): boolean => inEchoingTunnel();
const axGece = (): boolean => Boolean(weather.NIGHT || (career.LEVEL && curLevel().night));

/** Counts (say) a slice of time and its dropouts. */
function axSay(ms: number, dropouts: number): void {
  if (!deviceReported)
    ev(`ad_${axMarka(deviceProbe().model, navigator.userAgent)}_m${axBellek()}l${cihazBellekDusuk() ? 1 : 0}`);
  deviceReported = true;
  if (shell.SCREEN !== 'game') return;
  AX.gMs += ms;
  if (weather.RAINY) AX.rMs += ms;
  if (axGece()) AX.nMs += ms;
  if (axTunel()) {
    AX.tMs += ms;
    AX.si += dropouts;
  } else AX.so += dropouts;
  AX.map = AX.map === 'mn' || AX.map === axHarita() ? axHarita() : 'mx';
}

/** Reports (bildir) the circumstances of a window. */
function axBildir(name: string): void {
  const share = (ms: number) => (AX.gMs ? ms / AX.gMs : 0);
  const mostly = (ms: number) => (share(ms) > 0.5 ? 1 : 0);
  const tunnels = AX.tMs === 0 ? 0 : share(AX.tMs) < 0.25 ? 1 : share(AX.tMs) < 0.75 ? 2 : 3;
  ev(`ax${name}_${AX.map}${tunnels}${axB(AX.si)}${axB(AX.so)}${mostly(AX.rMs)}${mostly(AX.nMs)}${POPK.lvl}`);
}

/** One reading of a window (pencere). `count` is -1 where the platform keeps none. */
function acPencere(w: number, count: number): void {
  if (ACB.pW >= 0 && w > ACB.pW) {
    const dropouts = ACB.pN >= 0 ? Math.max(0, count - ACB.pN) : 0;
    ACB.pS += w - ACB.pW;
    ACB.pD += dropouts;
    axSay(w - ACB.pW, dropouts);
  }
  ACB.pW = w;
  ACB.pN = count;
  if (ACB.pS < WINDOW_MS) return;
  const name = WINDOWS[ACB.pF++];
  if (count >= 0) {
    ev(`ac_d${name}_${axB(ACB.pD)}`);
    axBildir(name);
  }
  ACB.pD = ACB.pS = 0;
  AX = emptyWindow();
}

function firstReport(w: number, count: number): void {
  if (ACB.poT < 0) ACB.poT = w;
  ACB.po = w - ACB.poT >= FIRST_REPORT_MS;
  if (ACB.po) ev(count < 0 ? 'ac_poyok' : `ac_po${axB(count)}`);
}

function fiveMinuteReport(w: number, count: number): void {
  if (ACB.po5T >= 0) ACB.po5A += w - ACB.po5T;
  ACB.po5T = w;
  ACB.po5 = ACB.po5A >= WINDOW_MS;
  if (ACB.po5 && count >= 0) ev(`ac_p5_${axB(count)}`);
}

/** For every round of the watchdog in which the context runs. */
export function reportDropouts(ac: AudioContext, w: number): void {
  const count = playoutCount(ac)?.n ?? -1;
  if (!ACB.po) firstReport(w, count);
  else if (!ACB.po5) fiveMinuteReport(w, count);
  if (ACB.po && ACB.pF < WINDOWS.length) acPencere(w, count);
}
