/** Stand-ins for the native shell's bridges in a plain browser. A real bridge always wins. */

import { type Bridges, bridges, host } from './bridges';
import { newMusicPlayer } from './musicPlayer';
import { signInStandIn } from './signIn';

/** New enough for every car pack and map. */
const APP_BUILD = 431;
/** Browsers tell the memory in powers of two, or not at all: their "4 GB" may be a phone of 6. */
const SURELY_LITTLE_GB = 2;
const AMPLE_GB = 8;
const NATIVE_BRIDGES = ['ZQUPD', 'ZQDIAG', 'ZQWIN', 'ZQSHARE', 'ZQHAP', 'ZQRATE', 'ZQPGS', 'ZQPUSH', '__ZQQ'] as const;
const COMMON_RATES = [60, 75, 90, 120, 144, 165, 240];

function probe(): string {
  const device: Navigator & { deviceMemory?: number } = navigator;
  const told = device.deviceMemory ?? AMPLE_GB;
  const memTot = (told <= SURELY_LITTLE_GB ? told : AMPLE_GB) * 1024;
  return JSON.stringify({ kbuild: APP_BUILD, apkVc: APP_BUILD, memTot, model: 'browser' });
}

/** No browser tells its display's rate; the shortest steady interval between its callbacks does. */
function refreshRate(callbackMs: () => number): () => string {
  let fastest = 0;
  return () => {
    const measured = callbackMs() > 0 ? 1000 / callbackMs() : 0;
    fastest = Math.max(fastest, COMMON_RATES.findLast((rate) => rate <= measured * 1.05) ?? COMMON_RATES[0]);
    return `${fastest}|0|${fastest}`;
  };
}

function standIns(callbackMs: () => number): Bridges {
  return {
    // Nothing to download, and no store. With a `restart` the game would restart itself soon after every launch.
    ZQUPD: { apkVc: () => APP_BUILD, state: () => '{"p":"none"}' },
    ZQPGS: signInStandIn(),
    ZQDIAG: { probe },
    ZQWIN: { disp: refreshRate(callbackMs) },
    ZQMUS: host.native ? undefined : newMusicPlayer(),
    // Sharing and haptics need no stand-in: without a bridge their callers use the browser's own facilities.
  };
}

/** Whether the native shell has put any bridge into the page. To be asked before the stand-ins are there. */
const inNativeShell = (): boolean => NATIVE_BRIDGES.some((name) => bridges[name] !== undefined);

/** `callbackMs` gives the smoothed interval of the display's callbacks. */
export function startHost(callbackMs: () => number = () => 0): void {
  host.native = inNativeShell();
  for (const [name, standIn] of Object.entries(standIns(callbackMs))) {
    if (!Reflect.get(bridges, name)) Reflect.set(bridges, name, standIn);
  }
}
