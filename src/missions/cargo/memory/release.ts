/** On devices with little memory the mission makes room for itself, and gives everything back afterwards. */

import { ES } from '../../../audio/samples/state';
import { compNeeds } from '../../../carart/look';
import { KIT_DUZ_C } from '../../../carart/state';
import { attempt, errorText } from '../../../core/guard';
import { OG, ogEtkin, ogManuel, ogUygula } from '../../../graphics/ladder';
import { releaseScopes } from '../../../shell/cache';
import { cihazBellekDusuk, zyfCihaz } from '../../../shell/device';
import { IMG } from '../../../shell/images';
import { resize } from '../../../shell/resize';
import { shell } from '../../../shell/state';
import { lsGet } from '../../../shell/storage';
import { tvkSifirla } from '../../../shell/surface';
import { CAR_ART } from '../../../vehicle/carArt';
import { vehicle } from '../../../vehicle/state';
import { preloadAgain } from '../../hooks';
import { KU } from '../state';
import { KU_SPR_IMG } from './images';

const TICK_MS = 1000;
/** Kits are released a few at a time, and fetched again, two at once, some time after the mission. */
const CHUNK = { size: 80, everyMs: 30 };
const RETURN = { afterMs: 3000, lanes: 2 };
/** The rung of the graphics ladder that the mission may be held at. */
const HELD_LEVEL = 4;
const SPRITE_SCALE = { hi: 1, mid: 0.7, lo: 0.5 };

/** It has its own record, so that a device's trouble can be read from the console. */
export const BKD = {
  /** The decision for this device, once it has been made; and whether the mission ran at the last tick. */
  kon: null as boolean | null,
  onceOn: false,
  /** Pictures released that wait to be loaded again. */
  bek: [] as string[],
  /** Released: kits, flattened kits, thumbnails, pictures of the plane; and loaded again. */
  n: { kat: 0, kd: 0, thumb: 0, spr: 0, geri: 0 },
  /** While the resolution is held: the ladder's level before, and whether it was locked at the held one. */
  dpr: null as number | null,
  kilit4: false,
  /** How many engines' samples were to be kept, while none are. */
  esTut: null as number | null,
  hata: '',
  aktif,
  kuOn: (): boolean => KU.on,
  tik,
};

function aktif(): boolean {
  const choice = lsGet('zq_bkd');
  if (choice === '0' || choice === '1') return choice === '1';
  BKD.kon ??= attempt(() => cihazBellekDusuk() || zyfCihaz(), false);
  return BKD.kon;
}

/** Whether the preload should wait, because the mission needs the memory. */
export const bkdBekle = (): boolean => attempt(() => aktif() && BKD.kuOn(), false);

/** The share of their size at which the plane's pictures are kept. */
export const bkdSprOlcek = (): number => attempt(() => (aktif() ? SPRITE_SCALE[shell.GQUAL] : 1), 1);

function trying(step: () => void): void {
  try {
    step();
  } catch (error) {
    BKD.hata = errorText(error).slice(0, 120);
  }
}

/** The car that a kit's picture belongs to; null for any other picture. */
const carOfKit = (name: string): string | null => /^(.+?)_kit_/.exec(name)?.[1] ?? null;

/** Drops a picture for good, also one that is still on its way. */
function dropPicture(name: string): boolean {
  const image = IMG.get(name);
  if (!image) return false;
  image.onload = image.onerror = null;
  image.removeAttribute('src');
  return IMG.delete(name);
}

function releaseKits(names: readonly string[]): void {
  if (!BKD.kuOn()) return;
  for (const name of names.slice(0, CHUNK.size)) {
    if (!dropPicture(name)) continue;
    BKD.bek.push(name);
    BKD.n.kat++;
  }
  const rest = names.slice(CHUNK.size);
  if (rest.length) setTimeout(releaseKits, CHUNK.everyMs, rest);
}

/** The kits of all cars but the player's, and what only menus show. */
function releaseCatalogue(): void {
  const needed = new Set(compNeeds());
  const cars = new Set([...[...needed].map(carOfKit), CAR_ART[vehicle.CAR]?.prefix]);
  const isSpare = (name: string) => !needed.has(name) && /_kit_\d+$/.test(name) && !cars.has(carOfKit(name));
  releaseKits([...IMG.keys()].filter(isSpare));
  for (const [name, picture] of KIT_DUZ_C) {
    if (needed.has(name)) continue;
    tvkSifirla(picture);
    KIT_DUZ_C.delete(name);
    BKD.n.kd++;
  }
  BKD.n.thumb += releaseScopes('menus');
}

function releaseSprites(): void {
  for (const [id, image] of KU_SPR_IMG) {
    tvkSifirla(image?.surface);
    dropPicture(`cargo/sprites/${id}`);
    BKD.n.spr++;
  }
  KU_SPR_IMG.clear();
}

function bringBack(): void {
  if (BKD.kuOn() || !BKD.bek.length) return;
  const names = BKD.bek.splice(0);
  BKD.n.geri += names.length;
  trying(() => preloadAgain(names, RETURN.lanes));
}

function applyLevel(level: number): void {
  ogUygula(level, 'bkd');
  OG.pendRes = false;
  resize();
}

/** Keeps the mission at few pixels, where a developer has asked for that. */
function holdResolution(): void {
  if (lsGet('zq_bkd_dpr') !== '1' || ogManuel() || shell.RES_MODE !== 'auto' || !ogEtkin(HELD_LEVEL)) return;
  BKD.dpr = shell.GAUTO_LV;
  BKD.kilit4 = OG.kilit.has(HELD_LEVEL);
  OG.kilit.add(HELD_LEVEL);
  if (shell.GAUTO_LV < HELD_LEVEL) applyLevel(HELD_LEVEL);
}

/** A level that has changed meanwhile is left alone. */
function freeResolution(): void {
  const before = BKD.dpr;
  if (before === null) return;
  BKD.dpr = null;
  if (!BKD.kilit4) OG.kilit.delete(HELD_LEVEL);
  if (before < HELD_LEVEL && shell.GAUTO_LV === HELD_LEVEL && !ogManuel()) applyLevel(before);
}

function keepNoEngines(): void {
  if (!ES.TUT_ON || ES.TUT === 0) return;
  BKD.esTut = ES.TUT;
  ES.TUT = 0;
}

function keepEnginesAgain(): void {
  if (BKD.esTut !== null && ES.TUT === 0) ES.TUT = BKD.esTut;
  BKD.esTut = null;
}

function switchedOff(on: boolean): void {
  keepEnginesAgain();
  freeResolution();
  if (!on) bringBack();
}

function switchedOn(on: boolean): void {
  keepNoEngines();
  if (on && !BKD.onceOn) {
    releaseCatalogue();
    trying(holdResolution);
  }
  if (!on && BKD.onceOn) {
    releaseSprites();
    freeResolution();
    setTimeout(bringBack, RETURN.afterMs);
  }
}

function tik(): void {
  trying(() => {
    const on = BKD.kuOn();
    if (aktif()) switchedOn(on);
    else switchedOff(on);
    BKD.onceOn = on;
  });
}

export function startMemoryRelease(): void {
  // Where runs are only simulated, there are no pictures, and nobody would stop the timer.
  if (globalThis.document) setInterval(tik, TICK_MS);
}
