import { ev } from '../account/events';
import { monoNow } from '../core/clock';
import { clamp01, lerp } from '../core/math';
import { ML } from '../drive/loading';
import { diagEvent } from '../graphics/frameRate';
import { hwLevel } from '../graphics/smoothness';
import { PLOG } from '../shell/diagnostics';
import { S } from '../vehicle/state';

// How long the loading screen stays, and how long it waits for each thing.

/** The single-player screen's ceiling ("tavan"), s. */
export const ML_TAVAN_S = 10;
/** The host waits this long for the others; everybody leaves this much later if no start has come, s. */
export const ML_MP_TIMEOUT = 12;
export const HOST_GONE_AFTER = 8;
/** A car or a warm-up step that stalls for longer is left to the race, ms. */
export const ML_ADIM_MS = 2000;

const SHORTEST = 1.5;
const LEAGUE_INTRO = 7;
/** With rivals: on the fastest and on the slowest device. */
const WITH_RIVALS = { fast: 2, slow: 5 };

/** The least time on show, s. */
export function mlMinDur(): number {
  if (ML.lig5) return LEAGUE_INTRO;
  if (ML.total === 0) return SHORTEST;
  const smoothness = hwLevel();
  return lerp(WITH_RIVALS.slow, WITH_RIVALS.fast, smoothness < 0 ? 0.5 : clamp01(smoothness));
}

/** After this, nobody waits for a car's picture any longer, s. */
export const mlMaxDur = (): number => mlMinDur() + 1.5;

export const realSecondsOpen = (): number => (monoNow() - ML.t0) / 1000;

/** Seconds since it opened, by whichever clock has gone further: either may stand still. */
export const mlEl = (): number => Math.max(realSecondsOpen(), S.time - ML.ts0);

/** Reports that something was given up. */
export function mlEv(key: string): void {
  ev(key);
  if (PLOG.on) diagEvent(key);
}
