/** Giving memory back. Every cache here is rebuilt on demand; each function tells how many entries went. */

import { releaseCarSprites, releaseStaleCarSprites } from '../../carart/memory';
import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { NEON_SPR } from '../../garage/state';
import { LIG3Q, PRIZE } from '../../league/state';
import { gorevGecis, gorevKalkan, releaseVoiceClips } from '../../missions/hooks';
import { MP, MPR } from '../../multiplayer/state';
import { ev } from '../../online/hooks';
import { KEPT_LIGHTS } from '../../render/lights/keptLight';
import { PROP_SPRITES } from '../../render/scenery/props';
import { STRIPS } from '../../render/scenery/strips';
import { TREE_SPR } from '../../render/state';
import { GROUND_SPRITES } from '../../render/world/road/ground';
import { SHEET_TILES } from '../../render/world/weather/sheet';
import { releaseShopThumbs } from '../../shop/cars/looks';
import { gfillHavuzBosalt } from '../draw/gradientFill';
import { dropGradients, FACE } from '../gradients';
import { KEPT } from '../keptPicture';
import type { Screen } from '../state';
import { shell, ZQ_MEM } from '../state';
import { lsGet } from '../storage';
import { UISPR, uiSprClear } from '../uiSprites';

export const MEMORY_LOW = 10;
const MEMORY_CRITICAL = 15;
/**
 * Measured for each level on its own, so a critical signal five seconds after a low one still gets
 * through.
 */
const SAME_SIGNAL_MS = 30_000;
const NEAR_A_RACE: readonly Screen[] = ['game', 'ghost', 'mproom', 'mplobby'];

/**
 * Both arguments are handed on from the caller: `level` is one of the two memory levels, `racing`
 * tells whether a race must be spared.
 */
type Release = (level: number, racing: boolean) => void;

/** What other rooms release, by name; `yaris` if also during a race. */
const ZQ_ONB = new Map<string, { fn: Release; yaris: boolean }>();

/** "Cache registration". A second one of a name replaces the first. */
export function ZQ_ONBELLEK_KAYIT(name: string, fn: Release, { yaris = false } = {}): boolean {
  // A name that doesn't fit registers nothing and gives false, so the caller has to look at the
  // result to know that its release will ever run.
  if (!/^[a-z0-9_]{1,24}$/.test(name)) return false;
  ZQ_ONB.set(name, { fn, yaris });
  return true;
}

/**
 * Unlike the sums of cache sizes, this counts the releases that ran to their end, not the entries
 * they dropped.
 */
export function releaseRegistered(level: number, racing: boolean): number {
  let count = 0;
  for (const { fn, yaris } of ZQ_ONB.values()) {
    if (racing && !yaris) continue;
    // Each release has a guard of its own. The count goes up after the call, so one that throws is
    // not counted.
    guard(() => {
      fn(level, racing);
      count++;
    });
  }
  return count;
}

/**
 * The size has to be read before the clearing, or the count would be zero each time.
 */
function emptied(cache: Map<unknown, unknown>): number {
  const count = cache.size;
  cache.clear();
  return count;
}

/** What no race draws. */
export function releaseMenuCaches(): number {
  // Taken before the clearing for the same reason. What `gfillHavuzBosalt` frees is not part of
  // the count.
  const buttons = UISPR.m.size;
  uiSprClear();
  gfillHavuzBosalt();
  return buttons + releaseShopThumbs();
}

export function releaseDrawingCaches(): number {
  const scenery = emptied(TREE_SPR) + emptied(STRIPS) + emptied(PROP_SPRITES) + emptied(GROUND_SPRITES);
  const atmosphere = emptied(SHEET_TILES) + emptied(KEPT_LIGHTS) + emptied(NEON_SPR);
  return scenery + atmosphere + emptied(FACE) + emptied(KEPT) + dropGradients();
}

/** Whether releasing must spare "the race": one is on, or about to begin. */
export function zqMemYarista(): boolean {
  // These flags count on every screen, so a search for opponents that runs on while the menu is
  // open spares the race too.
  const online = MP.active || MP.searching || MPR.on || PRIZE.active || LIG3Q.on;
  return NEAR_A_RACE.includes(shell.SCREEN) || online || gorevKalkan() || gorevGecis();
}

/**
 * The narrow step for a critical signal during a race. It leaves scenery, lights and weather
 * alone, since the running race would have to rebuild them at once.
 */
function releaseBesideRace(): number {
  gfillHavuzBosalt();
  return releaseStaleCarSprites() + releaseShopThumbs();
}

/**
 * Used only when no race is to be spared. `zqMemLow` runs them in this order, each under its own
 * guard.
 */
const RELEASE_ALL = [releaseCarSprites, releaseDrawingCaches, releaseMenuCaches, releaseVoiceClips];

/** The native shell's signal that memory is low (10) or critical (15). */
export function zqMemLow(level: unknown): { n: number } {
  // The level comes from outside as `unknown` and is compared strictly, so a text such as "10" is
  // ignored like any other value. A stored '1' switches the whole reaction off.
  if ((level !== MEMORY_LOW && level !== MEMORY_CRITICAL) || lsGet('zq_memlow_kapali') === '1') return { n: 0 };
  // With no earlier signal the difference is taken from 0 and is huge, so the first one passes.
  // The absolute value matters when the clock is set back: an hour gives -3,600,000, which without
  // it would count as below 30,000 and block signals for that hour.
  if (Math.abs(wallNow() - (ZQ_MEM.son[level] ?? 0)) < SAME_SIGNAL_MS) return { n: 0 };
  // Noted before the race is looked at, so a low signal that a race skips also silences its
  // repeats for 30 seconds.
  ZQ_MEM.son[level] = wallNow();
  ZQ_MEM.n++;
  const racing = zqMemYarista();
  ev(level === MEMORY_CRITICAL ? 'mem_kritik' : 'mem_dusuk');
  // A low signal in a race frees nothing at all, not even what is registered with `yaris`. From
  // here, those releases run during a race only at the critical level.
  if (racing && level === MEMORY_LOW) {
    ev('mem_yaris_atla');
    return { n: 0 };
  }
  const steps = racing ? [releaseBesideRace] : RELEASE_ALL;
  const n = steps.reduce((sum, release) => sum + (guard(release) ?? 0), 0) + releaseRegistered(level, racing);
  ev(racing ? 'mem_bosalt_yaris' : 'mem_bosalt');
  return { n };
}
