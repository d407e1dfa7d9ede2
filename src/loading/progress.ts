import { ISIT, isitBekleyen } from '../carart/peers/store';
import { guard } from '../core/guard';
import { isRecord } from '../core/json';
import { ML } from '../drive/loading';
import { MAPS, MAPS_TABAN_N, mapsReady, moduleOf } from '../drive/maps/current';
import type { MapModule } from '../drive/maps/module';
import { maps } from '../drive/maps/state';
import { toComeIsBaked } from '../render/world/prepare';
import { shell } from '../shell/state';
import { STEP_COUNT } from './preparations';
import { ML_TAVAN_S, mlEl, mlEv, mlMaxDur, realSecondsOpen } from './timing';

// What the loading screen still waits for, and how far it has come.

/** The longest wait for a map's pictures, and the same on low graphics, s. */
export const ML_HRT_S = 8;
/** The longest wait for a map's pictures on the low tier, s. */
export const ML_HRT_LO_S = 5;
/** The extra seconds that the cars' warm-up may hold a single player. */
export const ISIT_ML_EK = 3;

const SHARE = { rivals: 0.3, warmUp: 0.25, map: 0.25, sprites: 0.2 };
const NEARLY_DONE = 0.97;

/** The module of the map ("harita") that the run will draw, once that is known. */
export function mlHaritaMod(): MapModule | null {
  if (ML.mode === 'mp' && ML.ag3dIdx < MAPS_TABAN_N) return null;
  const map = MAPS[ML.mode === 'mp' ? ML.ag3dIdx : maps.CUR_MAP];
  return map ? moduleOf(map) : null;
}

/** How many of its pictures are pending ("bekleyen"): still loading, or marked as being decoded. */
export function mlHaritaBekleyen(): number {
  const pictures = Object.values(mlHaritaMod()?.state.img ?? {}).filter(isRecord);
  ML.hrtTop = pictures.length;
  return pictures.filter((picture) => picture.complete === false || picture._coz === 1).length;
}

/** Whether the loading screen is done waiting for the map. */
export function mlHaritaBitti(): boolean {
  ML.hrtOk ||= mlHaritaBekleyen() === 0;
  if (!ML.hrtOk && mlEl() >= (shell.GQUAL === 'lo' ? ML_HRT_LO_S : ML_HRT_S)) {
    ML.hrtOk = true;
    mlEv('ml_hrt_asimi');
  }
  return ML.hrtOk;
}

/** Whether the cars' warm-up has nothing more that it can do, or has had its time. */
export function isitMlBitti(): boolean {
  return realSecondsOpen() >= mlMaxDur() + (ML.mode === 'sp' ? ISIT_ML_EK : 0) || !guard(isitBekleyen);
}

/** Whether all is there that the race's first picture shows. */
const allPrepared = (): boolean =>
  ML.done >= ML.total &&
  ML.isinmaAdim >= STEP_COUNT &&
  toComeIsBaked() &&
  !mlHaritaMod()?.busy?.() &&
  isitMlBitti() &&
  mlHaritaBitti();

/**
 * The race is drawn whole behind the screen, once all is there or so many seconds before time is up. Never before its
 * scenery, which would be painted in that single frame.
 */
const DRAWING_S = 1;
const lastMoment = (): number => Math.min(ML_TAVAN_S, mlMaxDur() + ISIT_ML_EK + (ML.mode === 'sp' ? ML.baked : 0));
export const canBeDrawn = (): boolean => allPrepared() || (ML.scenery && mlEl() >= lastMoment() - DRAWING_S);

/**
 * What a single player's first picture lacks when time is up would halt the game for as long as it still takes. So the screen
 * stays while that is being made, which takes no longer; but not for ever, s.
 */
const LONGEST_DRAWING_S = 6;
const withDrawing = (limit: number): number =>
  ML.mode !== 'sp' || ML.painted ? limit : Math.min(limit + LONGEST_DRAWING_S, Math.max(limit, ML.drawnAt) + DRAWING_S);

/** Whether this device has loaded everything. */
export const mlMyDone = (): boolean =>
  allPrepared() && mapsReady() && (ML.painted || mlEl() >= withDrawing(lastMoment()));
/** Whether a single player has waited long enough in any case. */
export const isTimeUp = (): boolean => mlEl() >= withDrawing(ML_TAVAN_S);

function workDone(): number {
  const unmade = ISIT.q.size + ISIT.sprites.size;
  ML.isit0 = Math.max(ML.isit0, unmade);
  if (mlMyDone()) return 1;
  const rivals = ML.total ? ML.done / ML.total : 1;
  const warmUp = ML.isinmaAdim / STEP_COUNT;
  const map = ML.hrtOk ? 1 : 1 - mlHaritaBekleyen() / Math.max(1, ML.hrtTop);
  const sprites = isitMlBitti() ? 1 : 1 - unmade / Math.max(1, ML.isit0);
  const sum = SHARE.rivals * rivals + SHARE.warmUp * warmUp + SHARE.map * map + SHARE.sprites * sprites;
  return Math.min(NEARLY_DONE, sum);
}

/** The progress ("ilerleme") of the real work, 0 to 1. It never goes back. */
export function mlIlerleme(): number {
  ML.fMax = Math.max(ML.fMax, guard(workDone) ?? 1);
  return ML.fMax;
}
