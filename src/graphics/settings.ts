/** The graphics settings: loading them, the player's choices, and putting them into force. */

import { guard } from '../core/guard';
import { MODES } from '../drive/mode';
import { gq4Oto, zyfOto } from '../shell/device';
import { RES_OPTS, tvkIzin } from '../shell/pixelRatio';
import { resize } from '../shell/resize';
import type { ResMode, Tier } from '../shell/state';
import { shell } from '../shell/state';
import { lsGet, lsSet } from '../shell/storage';
import type { PlainKey } from '../shell/storedKeys';
import { pinShadowBlur } from '../shell/surface';
import { FrameWindow } from './frameWindow';

export const QUALITY_TIERS: readonly Tier[] = ['lo', 'mid', 'hi'];

/** The slow-frame watchdog: measuring since `t0` on the screen `scr`; `drops` counts its requests in this launch. */
export const GFXG = { t0: 0, scr: '', strikes: 0, drops: 0, window: new FrameWindow() };

/** Starts the watch for slow frames afresh. */
export function gfxgReset(): void {
  Object.assign(GFXG, { t0: 0, scr: '', strikes: 0 });
  GFXG.window.clear();
}

/** Derives the effects level. */
export function eqSync(): void {
  shell.EQNB = QUALITY_TIERS.indexOf(shell.GFX_OZEL ? shell.EFXQ : shell.GQUAL);
  shell.EQN = !shell.GFX_OZEL && shell.GAUTO_LV >= 3 ? 0 : shell.EQNB;
}

/** Derives the tier's number and the effects level. */
export function gqSync(): void {
  shell.GQN = QUALITY_TIERS.indexOf(shell.GQUAL);
  eqSync();
  for (const { qualityChanged } of MODES) if (qualityChanged) guard(qualityChanged);
}

/** Switches blurred "shadows" off or on. */
export function ogGolge(): void {
  pinShadowBlur(shell.ctx, shell.GQUAL === 'lo' || shell.GAUTO_LV >= 1);
}

export function applyGfx(): void {
  gqSync();
  ogGolge();
  resize();
}

/** The low tier for this launch only: at the next one the player's own choice wins again. */
export function dropToLowTier(): void {
  shell.GQUAL = 'lo';
  applyGfx();
}

export function saveGfx(): void {
  tvkIzin();
  lsSet('zq_gfx2', shell.GQUAL);
  lsSet('zq_gfx', shell.GQUAL === 'lo' ? 'lo' : 'hi');
}

/** Stores the effects level. */
export function saveEfx(): void {
  lsSet('zq_efx', shell.EFXQ);
  lsSet('zq_gfxozel', shell.GFX_OZEL ? '1' : '0');
}

export function saveRes(): void {
  tvkIzin();
  lsSet('zq_res', shell.RES_MODE);
}

/** The stored tier; empty when the player never chose one. */
export function gfxSaved(): string {
  return lsGet('zq_gfx2') || lsGet('zq_gfx') || '';
}

export function resSet(mode: ResMode): void {
  shell.RES_MODE = mode;
  saveRes();
  resize();
}

/** The player picks a preset. From then on nothing tunes itself on this device. */
export function choosePreset(tier: Tier): void {
  shell.GFX_OZEL = false;
  shell.EFXQ = tier;
  saveEfx();
  if (shell.RES_MODE !== 'auto') resSet('auto');
  shell.GQUAL = tier;
  saveGfx();
  gfxgReset();
  applyGfx();
  lsSet('zq_gfxman', '1');
}

/** The player picks an effects level. */
export function chooseEffects(level: Tier): void {
  shell.GFX_OZEL = true;
  shell.EFXQ = level;
  saveEfx();
  eqSync();
}

/** The player switches to custom settings; the look stays. */
export function chooseCustom(): void {
  if (!shell.GFX_OZEL) chooseEffects(QUALITY_TIERS[shell.EQNB]);
}

export function chooseResolution(mode: ResMode): void {
  if (mode === shell.RES_MODE) return;
  if (mode !== 'auto') chooseCustom();
  resSet(mode);
  gfxgReset();
}

export function loadGraphicsSettings(): void {
  const stored = <T>(options: readonly T[], key: PlainKey) => options.find((option) => option === lsGet(key));
  shell.EFXQ = stored(QUALITY_TIERS, 'zq_efx') ?? 'mid';
  shell.GFX_OZEL = lsGet('zq_gfxozel') === '1';
  shell.GQUAL = stored(QUALITY_TIERS, 'zq_gfx2') ?? (lsGet('zq_gfx') === 'lo' ? 'lo' : 'mid');
  if (zyfOto() || gq4Oto()) shell.GQUAL = 'lo';
  shell.RES_MODE = stored(RES_OPTS, 'zq_res') ?? 'auto';
  gqSync();
}
