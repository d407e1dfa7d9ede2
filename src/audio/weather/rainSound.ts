/** Decides when the rain has a voice: in a rainy race, but not deep in a tunnel. */

import { report } from '../../core/guard';
import { finite } from '../../core/json';
import { clamp } from '../../core/math';
import { ML } from '../../drive/loading';
import { weather, YAG } from '../../drive/weather/state';
import { yagTunelHedef } from '../../drive/weather/tunnelRain';
import { shell } from '../../shell/state';
import { lsGet } from '../../shell/storage';
import { sfxOut } from '../buses';
import type { Seconds } from '../nodes';
import { popkL3 } from '../pops/protection';
import { RAIN_KIT_A } from './rainKitA';
import { RAIN_KIT_B } from './rainKitB';
import type { RainKit } from './rainVoice';
import { RainVoice } from './rainVoice';
import { killAll, WX4, wx4Ready } from './voicePack';

const KITS = { A: RAIN_KIT_A, B: RAIN_KIT_B };
/** Which kit of rain sounds is played. */
export const RAIN_SND_TYPE: keyof typeof KITS = 'B';

/** Making a kit holds the game up for a moment, so a failed one is not tried in every frame. */
const RETRY: Seconds = 2;
/** The voice goes after so long deep in a tunnel, but not within so long of its last return. */
const DEEP: Seconds = 0.5;
const SETTLE: Seconds = 3;

/** The rain's voice in tunnels. Times are seconds of frames. */
export const YTK = {
  /** Held off ("closed"), and the time spent deep inside. */
  kapali: false,
  sure: 0,
  /** The clock, and its time at the last re-opening. */
  saat: 0,
  acT: -1e9,
  /** The rebuilding after that re-opening is being watched; if it fails, the rain is silent ("dead") for good. */
  dene: false,
  olu: false,
  /** A stored switch keeps the voice through tunnels. */
  kap: false,
};

let voice: RainVoice | null = null;
/** Audio time before which no voice is built. */
let retryAt = 0;

export function loadRainSwitches(): void {
  YTK.kap = lsGet('zq_yag_tunel') === '0';
}

const raining = (): boolean => weather.RAINY && shell.SCREEN === 'game';

/** Whether a tunnel holds the voice off in this frame. */
function yagTunelKapat(dt: Seconds): boolean {
  if (YTK.kap) return false;
  const step = dt > 0 && dt < 1 ? dt : 0;
  YTK.saat += step;
  if (YTK.olu) return true;
  if (!raining()) {
    YTK.kapali = YTK.dene = false;
    YTK.sure = 0;
  } else if (!YTK.kapali) {
    YTK.sure = YAG.t >= 0.98 ? YTK.sure + step : 0;
    YTK.kapali = YTK.sure >= DEEP && YTK.saat - YTK.acT >= SETTLE;
    if (YTK.kapali) YTK.dene = false;
  } else if (YAG.t < 0.9 || yagTunelHedef() < 0.95) {
    YTK.kapali = false;
    YTK.sure = retryAt = 0;
    YTK.acT = YTK.saat;
    YTK.dene = true;
  }
  return YTK.kapali;
}

function yagTunelDene(): void {
  if (!YTK.dene || voice?.closing) return;
  YTK.dene = false;
  YTK.olu = !voice && raining();
}

function startVoice(ac: AudioContext, kit: RainKit): void {
  const out = sfxOut();
  if (!out || ac.currentTime < retryAt) return;
  try {
    voice = new RainVoice(ac, kit);
    voice.open(out);
  } catch (error) {
    killAll(WX4.rain);
    voice = null;
    retryAt = ac.currentTime + RETRY;
    report(error);
  }
}

/** The rain's step. A voice that no longer fits fades out before the next is built. */
export function wx4RainTickAB(dt: Seconds, type: keyof typeof KITS, unseen = false): void {
  const ac = wx4Ready();
  if (voice?.dead) voice = null;
  // The rain is heard when it is seen: its samples are made meanwhile.
  if (!ac || (!voice && unseen)) return;
  if (popkL3() || yagTunelKapat(dt) || !raining()) {
    voice?.close();
    return;
  }
  if (!voice && ML.on && !KITS[type].isReady(ac)) return;
  if (!voice) startVoice(ac, KITS[type]);
  else if (voice.kit !== KITS[type] || voice.lowQuality !== (shell.GQN === 0)) voice.close();
  if (voice && !voice.closing) voice.tick(clamp(finite(dt), 0, 0.1));
  yagTunelDene();
}

/** The frame's rain step on every screen: the rain's sound. */
export function rainTick(dt: number, unseen = false): void {
  wx4RainTickAB(dt, RAIN_SND_TYPE, unseen);
}

/** Fades rain and thunder out. */
export function rainSilence(): void {
  voice?.close();
  for (const layer of WX4.thunder) layer.close();
}
